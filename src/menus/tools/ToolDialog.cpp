#include "menus/tools/ToolDialog.h"

#include "board/Requests.h"
#include "board/loops/BaseGameLoop.h"
#include "board/loops/RoundNow.h"
#include "board/round/VideoOffer.h"
#include "board/tools/Tool.h"
#include "board/tools/ToolChest.h"
#include "canvas/Words.h"
#include "menus/tools/ToolCard.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/BlockEffect.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/notices/Hover.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"
#include "state/store/StoredValue.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view refusedKey = "NOT_CLICK_RV_BTN_TIMES_TIME_LIMITED", topic = "topic-8wpy9xzq5";

ToolChest& Chest() { return ToolChest::Instance(); }
bool IsByGold() { return Chest().ReplacesGold(); }

// The dialog comes out of the chest, or out of the gold block that has opened it. The player may have slid a
// block in the last moment, or opened something else: it lies over no board that moves, and over no other
// one. When he begins a new round there, that has no such chest.
class ChestOpener : public BlockEffect {
 public:
  void Show(const OpenToolChest& chest) {
    auto soon = [](Ref<ChestOpener> opener, OpenToolChest chest) -> Task<> {
      co_await Until(&RoundNow::IsBoardFree);
      if (opener) opener->Open(chest);
    };
    if (BaseGameLoop* round = BaseGameLoop::Current()) round->Run(soon(Ref(this), chest));
  }

 private:
  void Open(const OpenToolChest& chest) {
    Object* box = Stage().effGroup ? Stage().effGroup->Child("btnTimeLimited") : nullptr;
    BlockItem* gold = BlockAt(chest.gold);
    Object* from = box ? box : gold ? &gold->Owner() : nullptr;
    Vec2 place = from ? from->ToScreen() * from->Rect().Center() : Vec2();
    DialogController::Open<ToolDialog>(chest.opened, place);
  }
};
const Shows<ChestOpener, OpenToolChest> shows;

}  // namespace

std::string_view ToolDialog::Entrance() {
  return NameOf(IsByGold() ? VideoReward::ToolsByGold : VideoReward::Tools);
}
std::string_view ToolDialog::Offer() { return IsByGold() ? "TimeLimitedGoldBlock" : "TimeLimited"; }

void ToolDialog::Opened(std::string_view trigger, Vec2 from) {
  if (!Chest().IsOpen()) return Close();
  _trigger = Chest().IsFirst() ? "first" : trigger;
  Grow(from);
  ShowCards();
  ReportOpening(trigger);
}

void ToolDialog::Grow(Vec2 from) {
  constexpr float seconds = 0.35f;
  if (!content || from == Vec2()) return;
  Vec2 home = content->Position();
  content->SetPosition(content->Parent()->FromScreen(from));
  Start(Tween::Move(*content, home, seconds).With(Ease::OutBack));
}

void ToolDialog::ShowCards() {
  const std::vector<std::string>& names = Chest().ToolNames();
  for (size_t i = 0; i < names.size(); ++i) {
    const Tool* tool = Tool::Find(names[i]);
    Object* card = tool ? Object::Make(Templates::Find("ToolCard"), cards.Get()) : nullptr;
    if (card) card->Part<ToolCard>().Show(*tool, Chest().UsesLeft(i) > 0);
  }
}

void ToolDialog::ReportOpening(std::string_view trigger) const {
  Json values = Chest().Facts({{"TimeLimitedMode", Chest().Mode()}, {"TriggerType", trigger}});
  if (IsByGold())
    values = Json::Object(
        {{"ShowTotalTimes", values["ShowTotalTimes"]}, {"TimeLimitedMode", values["TimeLimitedMode"]}});
  Reports& reports = Reports::Get();
  reports.Event("Time_Limited_Box_Popup", values);
  std::string_view why = _trigger == "after_get"     ? "after_get"
                         : _trigger == "force_popup" ? "force"
                         : _trigger == "first"       ? "first"
                                                     : "click";
  reports.TopicEvent(topic, fmt::format("time_limited_box_popup_{}", why));
  VideoOffer::Shown(Entrance(), ManagerLocalData::GetIntData(refusedKey));
  reports.TopicEvent(topic, "time_limited_box_popup");
}

bool ToolDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "get") {
    Take(argument);
  } else if (operation == "close" && !std::exchange(_isDecided, true)) {
    ManagerLocalData::SetInt(refusedKey, CountOn(ManagerLocalData::GetIntData(refusedKey)));
    Reports::Get().VideoOfferShown(Offer(), false);
    Close();
  }
  return operation == "get" || operation == "close";
}

void ToolDialog::Take(std::string_view tool) {
  if (std::exchange(_isDecided, true)) return;
  ManagerLocalData::SetInt(refusedKey, 0);
  Reports& reports = Reports::Get();
  reports.VideoOfferShown(Offer(), true);
  reports.ShouldShowRewardVideo(Entrance());
  if (!VideoOffer::Accept(Entrance())) {
    DialogController::Open<Hover>(Words::Say("190006"), 2);
    return Close();
  }
  Chest().TakeVideo();
  Chest().isWatching = true;
  auto end = [dialog = Ref(this)] {
    Chest().isWatching = false;
    if (dialog) dialog->Close();
  };
  Ads::Get().PlayVideo(
      IsByGold() ? VideoReward::ToolsByGold : VideoReward::Tools,
      [end, tool = std::string(tool), trigger = _trigger] {
        Chest().Use(tool, trigger);
        end();
      },
      end);
}

}  // namespace game
