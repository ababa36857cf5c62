/*
 * Turns messages about tools and their chest into bubbles, made by GuideEffects, and a chest
 * object on the board's effect layer. Both sorts of bubble come from MakeBubble, which keeps the
 * latest in _bubble for CloseToolsGuide and attaches what shall follow the closing. A tool's note
 * ends with the announcement ToolNoteRead. The chest's guide moves from bubble to bubble by the
 * step that ToolBox holds and ends with OfferTools. The chest itself is not stored but looked up
 * by name, so each use has to allow for its absence.
 */
#include "screen/guide/ToolGuide.h"

#include <algorithm>
#include <array>

#include "app/Tools.h"
#include "assets/Pictures.h"
#include "board/Announcements.h"
#include "board/model/CurrentBoard.h"
#include "board/tools/ToolChestPlan.h"
#include "buses/Announce.h"
#include "buses/MessageQueue.h"
#include "controls/Button.h"
#include "scene/Template.h"
#include "screen/effects/EffectStage.h"
#include "screen/guide/AdventureGuideEff.h"
#include "screen/guide/GuideEffects.h"
#include "state/GameGlobals.h"
#include "state/ModeOfPlay.h"
#include "state/neighbours/ToolBox.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view boxName = "btnTimeLimited";

bool StandsAtTheRight() { return toolChestPlan->place == 1; }

// The bomber's picture has a name of its own. For an unknown tool the result is null, which
// SetGuidePhoto takes as leaving Kip in place.
const Sprite* IconOf(std::string_view tool) {
  if (tool == "bomber") return Pictures::Find("tool/bomb");
  if (tool == "hammer" || tool == "shuffle") return Pictures::Find("tool/" + std::string(tool));
  return nullptr;
}

// A key that is absent reads as an empty string, so callers need not check first.
std::string ValueOf(const ToolGuide::Parameters& parameters, std::string_view key) {
  auto found = parameters.find(std::string(key));
  return found == parameters.end() ? "" : found->second;
}

}  // namespace

void ToolGuide::Started() {
  MessageQueue::Subscribe<GameMessage>({this, &ToolGuide::TakeGameMessage}, &Owner());
  MessageQueue::Subscribe<EffectMessage>({this, &ToolGuide::TakeEffectMessage}, &Owner());
}

void ToolGuide::TakeGameMessage(const Message& message) {
  if (message.name == GameMessage::SHOW_LIMIT_REWRAD_GUIDE) {
    const Parameters* parameters = message.Get<Parameters>();
    ShowToolsGuide(parameters ? *parameters : Parameters());
  } else if (message.name == GameMessage::FIRST_SHOW_LIMIT_REWRAD_GUIDE) {
    ShowBoxGuide();
  } else if (message.name == GameMessage::SHOW_LIMIT_REWRAD_BTN) {
    const bool* isShown = message.Get<bool>();
    // A message that carries no bool counts as a request to hide the chest.
    ShowBox(isShown && *isShown);
  }
}

void ToolGuide::TakeEffectMessage(const Message& message) {
  if (message.name == EffectMessage::CloseToolsGuide) CloseToolsGuide();
}

Object* ToolGuide::Board() const {
  EffectStage* stage = Owner().Get<EffectStage>();
  return stage ? stage->effGroup.Get() : nullptr;
}
Object* ToolGuide::Box() const { return Board() ? Board()->Child(boxName) : nullptr; }

// When no bubble can be made, `closed` is dropped without being called, so a caller that depends
// on it has to handle null itself.
AdventureGuideEff* ToolGuide::MakeBubble(std::function<void()> closed) {
  _bubble = Owner().GetOrAdd<GuideEffects>().MakeBubble();
  if (!_bubble) return nullptr;
  _bubble->SetDirectClose(true);
  _bubble->AwaitTap(Answer(std::move(closed)));
  return _bubble.Get();
}

void ToolGuide::CloseToolsGuide() {
  if (_bubble) _bubble->Close();
}

// --- before a tool is used ---

void ToolGuide::ShowToolsGuide(const Parameters& parameters) {
  // The bubble's callback holds a Ref and checks it, because this component may be gone by the
  // time the player closes the bubble.
  AdventureGuideEff* bubble = MakeBubble([self = Ref(this)] {
    if (self) Announce(ToolNoteRead{});
  });
  if (!bubble) return;
  std::string tool = ValueOf(parameters, "name"), text = ValueOf(parameters, "desId");
  bubble->SetTextType(GuideText::Type::Tools);
  bubble->Light({}, false, CurrentBoard::Rows(), nullptr);
  bubble->guideText->SetGuidePhoto(IconOf(tool));
  if (parameters.contains("curNums")) {
    int blow = Tools::ParseInt(ValueOf(parameters, "curNums")),
        most = Tools::ParseInt(ValueOf(parameters, "maxNums"));
    // The text's arguments go by position, with the maximum both first and last: blow 2 of 5 gives
    // "0" = 5, "1" = 2, "2" = 5.
    bubble->guideText->SetText(text, std::array{most, blow, most});
    bubble->guideText->PlayPhotoIdleAnim("ToolsHammerIdle");
  } else {
    bubble->guideText->SetText(text);
  }
  // The hammer waits for the block that the player chooses.
  bool isHammer = tool == "hammer";
  bubble->TakeTouches(!isHammer);
  // SetTextType has just shown the hint for this type, so it can be hidden only afterwards. With
  // the hammer it would mislead, as a tap is meant for a block.
  if (isHammer) bubble->guideText->continueText->Hide();
}

// --- the chest ---

void ToolGuide::ShowBox(bool isShown) {
  // In modes that do not count for the player the chest neither comes nor goes.
  if (!ModeOfPlay::Current().CountsForPlayer() || !Board()) return;
  if (!isShown) {
    Object* box = Box();
    // The chest is asked to leave by its own operator; without a box or an operator nothing
    // happens.
    if (auto chest = box ? box->Get<Operator>() : nullptr) chest->Operate("leave", {});
    return;
  }
  if (!Templates::Exists(boxName)) return;
  constexpr Vec2 atTheRight{440, 580}, atTheLeft{-389, 640};  // on the edge of the board's frame
  Object* box = Object::Make(Templates::Find(boxName), Board());
  if (!box) return;
  // Box() searches by this name, so without it the chest could be neither sent away nor lifted
  // above the veil.
  box->Rename(boxName);
  box->SetPosition(StandsAtTheRight() ? atTheRight : atTheLeft);
}

void ToolGuide::ShowBoxGuide() {
  int step = ToolBox::Get().GuideStep();
  // The step is captured by value, so closing acts on the step that this bubble was made for.
  AdventureGuideEff* bubble = MakeBubble([self = Ref(this), step] {
    if (self) self->BoxGuideClosed(step);
  });
  // With no bubble there would be no closing to carry the guide on, so it ends here.
  if (!bubble) return ToolBox::Get().EndGuide();
  constexpr float belowBox = 270, reach = 330;  // the bubble's tail must stay on its edge
  bubble->SetTextType(GuideText::Type::Above);
  bubble->Light({}, false, 0, nullptr);
  if (Object* box = Box()) {
    box->order = bubble->Owner().order.value_or(0) + 1;  // above the veil
    // A chest at 440 puts the tail at 330 and one at -389 puts it at -330. The bubble itself stays
    // centred, 270 below the chest: at height 310 for a chest at 580.
    float x = std::clamp(box->Position().x, -reach, reach);
    bubble->MoveBubble({0, box->Position().y - belowBox});
    bubble->guideText->SetArrowPos({x, bubble->guideText->topArrow->Position().y}, GuideText::Type::Above);
  }
  bubble->guideText->SetText(step == 2 ? "260015" : "260014");
}

// Any step but 2 is counted on and the next bubble opened. Step 2 is the last: the chest gives
// back the order that lifted it above the veil, and the tools are offered before the guide ends.
void ToolGuide::BoxGuideClosed(int step) {
  if (step != 2) {
    ToolBox::Get().AddGuideStep();
    return ShowBoxGuide();
  }
  if (Object* box = Box()) box->order.reset();
  Announce(OfferTools{"first"});
  ToolBox::Get().EndGuide();
}

}  // namespace game
