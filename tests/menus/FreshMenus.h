#pragma once
#include <map>
#include <string>
#include <vector>

#include "buses/CommandQueue.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "menus/MenusRoom.h"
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
    ManagerDialog::InitData(dialogs);
    CommandQueue::Register<GameCommand>([this](const Command& command) { commands.push_back(command.name); });
    _round.Start(Listen());
  }
  void TearDown() override {
    _round.StopAll();
    FreshServices::TearDown();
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
