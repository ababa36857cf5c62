#pragma once
#include <map>
#include <string>
#include <vector>

#include "buses/CommandQueue.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "host/topics/RemoteRecord.h"
#include "menus/MenusRoom.h"
#include "modes/daily/DailyProgress.h"
#include "services/FreshServices.h"
#include "services/dialogs/ManagerDialog.h"

namespace game {

// The screens around the board with their real templates; the round's side of the buses is the test.
struct FreshMenus : FreshServices {
  using Texts = std::map<std::string, std::string>;
  std::vector<std::string> commands;  // what the round was told

  void SetUp() override {
    FreshServices::SetUp();
    MenusRoom::Open();
    EndGuide();
    engine::Object& dialogs = engine::Object::Make("CanvasDialogGroup");
    dialogs.place.size = {1080, 1920};
    ManagerDialog::ShowIn(dialogs);
    CommandQueue::Register<GameCommand>([this](const Command& command) { commands.push_back(command.name); });
    _round.Start(Listen());
  }
  void TearDown() override {
    _round.StopAll();
    FreshServices::TearDown();
  }

  // Its first level is there to be played.
  void OpenDailyChallenge() {
    phone.Set("topic-8kiwr54pb/dc_switch", R"({"dc_switch": "on"})");
    phone.Set("topic-8kiwr54pb/unlock_condition",
              R"({"unlock_condition": {"main_game_round_count": 0, "main_game_bestscore": 0}})");
    phone.Set("Application.DailyChallenge.dc_level_lib",
              R"({"data_level_config": [{"index": 0, "level_id": 200000, "win_condition_data": "101,1"}]})");
    AnyRemoteRecord::DropAll();
    engine::Tasks().Start(DailyProgress::Instance().Load());
    DailyProgress::Instance().OpenIntroduction(false);
  }

  static void Pass(double seconds) { engine::World::Pass(seconds); }
  static engine::Object& Find(std::string_view name) {
    engine::Object* object = engine::Object::Find(name);
    if (!object) throw std::runtime_error(std::string(name) + " is not to be seen");
    return *object;
  }
  static std::string Reads(std::string_view label) { return Find(label).Get<engine::Label>()->text; }
  static bool IsSeen(std::string_view name) { return engine::Object::Find(name) != nullptr; }
  static void Tap(std::string_view name) { Find(name).GetBelow<engine::Button>()->Tap(); }

 private:
  static engine::Task<> Listen() {
    for (;;) co_await CommandQueue::Dispatch();
  }
  engine::Tasks _round;
};

}  // namespace game
