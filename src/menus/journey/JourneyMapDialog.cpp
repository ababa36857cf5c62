#include "menus/journey/JourneyMapDialog.h"

#include <fmt/format.h>

#include <algorithm>
#include <memory>

#include "app/Tools.h"
#include "base/Answered.h"
#include "base/Clock.h"
#include "board/modes/GameMode.h"
#include "board/round/GuidePlan.h"
#include "board/round/LastItemLight.h"
#include "buses/Announce.h"
#include "buses/MessageQueue.h"
#include "host/PlatformBridge.h"
#include "menus/Announcements.h"
#include "menus/TimeLeft.h"
#include "menus/journey/JourneyGuide.h"
#include "modes/collection/CollectionRegistry.h"
#include "modes/journey/InsertedRound.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/journey/JourneyReports.h"
#include "modes/journey/JourneyRound.h"
#include "services/audio/ManagerAudio.h"
#include "services/dialogs/DialogController.h"
#include "services/phone/BoardBanner.h"
#include "state/Announcements.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/neighbours/AssetBundles.h"
#include "state/neighbours/Reports.h"

using namespace engine;

namespace game {

using Inserted = InsertedLevels::State;
using Point = MapPoint::State;

namespace {

constexpr float scrollSeconds = 0.5f, travelSeconds = 3;
constexpr double beforeTravel = 1, giftSeconds = 1.5, bonusSeconds = 1;
constexpr float besideSkip = -141;  // where the play button stands then
constexpr std::string_view journeyAds = "journey";

JourneyProgress& My() { return JourneyProgress::Instance(); }

Point PointOf(Inserted state) {
  constexpr Point points[] = {Point::Ahead, Point::Now, Point::Passed, Point::Skipped};
  return points[static_cast<size_t>(state)];
}

}  // namespace

// --- the map opens ---

void JourneyMapDialog::Opened(std::string_view entrance) {
  JourneyReports::Tell("Events_Map_Show", {}, -1, entrance);
  Reports::Get().RuleEvent("journey_map_show");
  My().MapOpened();
  BoardBanner::Hide(journeyAds);
}

void JourneyMapDialog::Started() {
  _madeUpFor = My().inserted.TakeMadeUpFor();
  _from = My().LastMapPlace();
  map->Show(My().CurJourneyId(), ReadPlaces());
  Dress();
  ShowGoal();
  map->LetKipStandAt(_from);
  map->LookAt(_from);
  selectLevel->Owner().Show(PlatformBridge::isDebug());
  selectLevel->entered.Add({this, &JourneyMapDialog::Choose});
  ShowButtons();
  CountDown();
  ShowSkipButton();
  MessageQueue::Subscribe<GameMessage>({this, &JourneyMapDialog::TakeGameMessage}, &Owner());
  if (My().HasSeenMap()) {
    Run(ShowProgress());
  } else if (My().CurJourneyId() == 1 && guidePlan->LeadsToJourney()) {
    Run(LeadToLevel());
  } else {
    Run(ShowWholeCoast());
  }
}

void JourneyMapDialog::Dress() {
  int journey = My().CurJourneyId();
  water->SetSprite(fmt::format("journey/{}/water", journey));
  head->SetSprite(fmt::format("journey/{}/head", journey));
  title->Say(My().Name(journey));
  title->style = CoastLook::TitleOf(journey);
}

// Bonus levels stand right behind a level of the journey's own.
JourneyMap::Places JourneyMapDialog::ReadPlaces() {
  JourneyProgress& journey = My();
  const std::vector<int>& inserted = journey.inserted.Places();
  JourneyMap::Places places;
  _now = 0;
  auto add = [&](MapPoint::Place place) {
    auto number = static_cast<int>(places.size()) + 1;
    if (number == _from) place.state = Point::Now;
    if (number > _from) place.state = Point::Ahead;
    places.push_back(place);
    return number;
  };
  for (int level = 1; level <= journey.LevelCount(); ++level) {
    bool isLast = level == journey.LevelCount();
    int number = add({.level = level, .gift = isLast ? 0 : journey.GiftOf(level), .state = Point::Passed});
    if (_now == 0 && level == journey.CurLevel()) _now = number;
    for (size_t i = 0; i < inserted.size(); ++i) {
      if (inserted[i] != level) continue;
      int id = static_cast<int>(i) + 1;
      Inserted state = journey.inserted.StateOf(id);
      number = add({.inserted = id, .state = id == _madeUpFor ? Point::Skipped : PointOf(state)});
      if (_now == 0 && state == Inserted::Waiting) _now = number;
    }
  }
  if (_now == 0) _now = static_cast<int>(places.size()) + 1;
  return places;
}

void JourneyMapDialog::ShowGoal() {
  Object& theme = map->Goal().Part("ThemeItem");
  _theme = theme.Get<ThemeItem>();
  if (int id = My().Theme(); _theme && id != 0) {
    _theme->Set(id, CollectionRegistry::Instance().IsCollected(id) && _from > map->Count());
  } else {
    theme.Hide();
  }
}

// --- what the player sees first ---

// The first time: from the goal down to the shore, where he begins.
Task<> JourneyMapDialog::ShowWholeCoast() {
  HideButtons();
  LetTouch(false);
  map->LookAtGoal();
  My().MarkMapSeen();
  co_await Seconds(beforeTravel);
  Announce(NewsChanged{});  // the home page changes when the map covers it
  co_await map->TravelFromGoal(travelSeconds);
  bool isNew = My().guide == JourneyGuideStep::ReadIntroduction || !JourneyGuide::IsIntroduced();
  if (isNew) {
    JourneyGuide::SetIntroduced(true);
    JourneyReports::Took(JourneyReports::Step::SawTheme);
    co_await Answered(
        [](Answer read) { DialogController::Open("JourneyIntroDialog", "must_read", std::move(read)); });
    My().guide = JourneyGuideStep::None;
  }
  ShowButtons(!isNew);
  LetTouch(true);
}

// Who comes from the first lessons knows already what to do.
Task<> JourneyMapDialog::LeadToLevel() {
  My().MarkMapSeen();
  JourneyGuide::SetIntroduced(true);
  JourneyRound& round = JourneyRound::Instance();
  round.tips->IsCollectShowed = true;
  round.tips.StoreAlways();
  HideButtons();
  ShowPlayButton();
  My().guide = JourneyGuideStep::PlayLevel;
  co_await JourneyGuide::Point(0.5);
}

Task<> JourneyMapDialog::ShowProgress() {
  if (_from < _now) {
    LetTouch(false);
    for (int place = _from; place < _now; ++place) {
      co_await PassPlace(place);
      if (place == map->Count()) {
        co_await HandOverTheme();
        break;
      }
      co_await map->FillWayTo(place + 1);
    }
    if (_now <= map->Count()) map->Change(_now, Point::Now);
    LetTouch(true);
  }
  if (_madeUpFor != 0) co_await MakeUpForSkipped();
}

Task<> JourneyMapDialog::PassPlace(int place) {
  const MapPoint::Place& passed = map->At(place);
  if (passed.inserted != 0) {
    co_await Seconds(bonusSeconds);
    map->Change(place, PointOf(My().inserted.StateOf(passed.inserted)));
  } else {
    map->Change(place, Point::Passed);
    if (passed.gift != 0) co_await Seconds(giftSeconds);
  }
  co_await (place < map->Count() ? map->MoveTo(place + 1, scrollSeconds) : map->MoveToGoal(scrollSeconds));
}

Task<> JourneyMapDialog::HandOverTheme() {
  map->LetKipStandAt(0);
  co_await map->FillWayTo(map->Count() + 1);
  ManagerAudio::PlaySound("sound_events_gift_box_show");
  co_await Answered([](Answer taken) {
    DialogController::Open("BackGroundSelectionDialog", fmt::format("{} Collect", My().Theme()),
                           std::move(taken));
  });
  if (_theme) _theme->BecomeCollected();
  if (My().CurJourneyId() != 1) co_return;
  My().guide = JourneyGuideStep::OpenCollection;
  co_await JourneyGuide::Point(0.5);
}

Task<> JourneyMapDialog::MakeUpForSkipped() {
  int place = FindPlace(_madeUpFor);
  if (place == 0) co_return;
  map->LookAt(place);
  co_await Seconds(1);
  map->Change(place, Point::Passed);
  co_await Seconds(1);
  co_await map->MoveTo(std::min(_now, map->Count()), scrollSeconds);
}

int JourneyMapDialog::FindPlace(int inserted) const {
  for (int place = 1; place <= map->Count(); ++place)
    if (map->At(place).inserted == inserted) return place;
  return 0;
}

// --- buttons ---

void JourneyMapDialog::ShowButtons(bool withReturn) {
  returnButton->Show(withReturn);
  introButton->Show();
  ShowPlayButton();
}

void JourneyMapDialog::HideButtons() {
  for (auto& button : {returnButton, introButton, playButton, bonusButton, skipButton}) button->Hide();
}

void JourneyMapDialog::LetTouch(bool isOn) {
  for (auto& button : {returnButton, introButton, playButton, bonusButton, skipButton})
    button->takesTouches = isOn;
  map->scroll->follows = isOn;
  map->points->takesTouches = isOn && My().IsOpen();
  if (_theme) _theme->Owner().takesTouches = isOn;
}

void JourneyMapDialog::ShowPlayButton() {
  bool isOpen = My().IsOpen(), hasBonus = My().HasInsertedLevel();
  playText->SayWords("140021", {{"0", std::to_string(My().CurLevel())}});
  playButton->Show(isOpen && !hasBonus);
  bonusButton->Show(isOpen && hasBonus);
  timePanel->Show(isOpen);
  map->points->takesTouches = isOpen;
}

void JourneyMapDialog::ShowSkipButton() {
  int bonus = My().inserted.Waiting();
  bool maySkip = My().IsOpen() && bonus != 0 && InsertedRound::MaySkip(bonus);
  skipButton->Show(maySkip);
  _offersSkip = maySkip;
  if (!maySkip) return;
  bonusButton->SetPosition({besideSkip, bonusButton->Position().y});
  videoMark->Show(InsertedRound::SkipShowsVideo());
  InsertedRound::SkipOffered();
}

// The video that pays for a skip may arrive when the map is open already.
void JourneyMapDialog::TakeGameMessage(const Message& message) {
  const bool* isLoaded = message.Get<bool>();
  if (message.name != GameMessage::RewardVideoLoadStatus || !isLoaded || !*isLoaded) return;
  if (!_offersSkip && bonusButton->IsVisible()) ShowSkipButton();
}

bool JourneyMapDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "play") {
    My().Play();
  } else if (operation == "skip") {
    InsertedRound::PayForSkip([self = Ref(this)] {
      if (self) self->SkipBonus();
    });
  } else if (operation == "return") {
    Leave();
  } else if (operation == "intro") {
    DialogController::Open("JourneyIntroDialog");
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

// From the board of a level the way leads to the main game.
void JourneyMapDialog::Leave() {
  if (GameMode::Current().KeepsRound()) {
    Close();
    return;
  }
  LastItemLight::Instance().End();
  AssetBundles::Get().EnterScene("GameScene3");
}

void JourneyMapDialog::SkipBonus() {
  int bonus = My().inserted.Waiting();
  if (bonus == 0) return;
  InsertedRound::Skip(bonus);
  skipButton->Hide();
  _offersSkip = false;
  ShowPlayButton();
  Announce(JourneyMoved{});
  Run(GoOnBehindBonus(bonus));
}

Task<> JourneyMapDialog::GoOnBehindBonus(int bonus) {
  int place = FindPlace(bonus);
  if (place == 0) co_return;
  map->Change(place, Point::Skipped);
  co_await Seconds(0.5);
  _now = place + 1;
  if (_now > map->Count()) co_return;
  map->LetKipStandAt(_now);
  co_await map->FillWayTo(_now);
  map->Change(_now, Point::Now);
}

// --- time ---

void JourneyMapDialog::CountDown() {
  My().CloseWhenOver();
  int seconds = My().SecondsLeft();
  if (seconds <= 0) return ShowPlayButton();
  _timer.emplace(seconds + 1, Action<>(this, &JourneyMapDialog::TimeIsUp),
                 Action<int>(this, &JourneyMapDialog::ShowTime));
}

void JourneyMapDialog::ShowTime(int seconds) { timeText->Say(TimeLeft(seconds)); }

void JourneyMapDialog::TimeIsUp() {
  My().CloseWhenOver();
  skipButton->Hide();
  _offersSkip = false;
  ShowPlayButton();
}

// --- the map closes ---

void JourneyMapDialog::KeepPlace() { My().KeepMapPlace(_now); }

void JourneyMapDialog::Hidden() {
  KeepPlace();
  _timer.reset();
  Announce(JourneyMapClosed{});
  if (!DialogController::IsOpen("GameOverDialog")) BoardBanner::ShowSoon();
  if (_offersSkip) InsertedRound::SkipRefused();
}

void JourneyMapDialog::Choose(const std::string& level) {
  int number = 0;
  if (Tools::TryParseInt(level, number)) return My().JumpTo(number);
  LogHelper::LogErrorFormat("\"{}\" is no level", level);
}

}  // namespace game
