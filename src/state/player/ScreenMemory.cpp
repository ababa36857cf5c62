#include "state/player/ScreenMemory.h"

#include "app/Lasting.h"
#include "app/tools/NumberText.h"
#include "state/GameGlobals.h"
#include "state/store/DayCounter.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

struct Memory {
  StoredValue<int> background{"BACKGROUND_ID", 510001, Belongs::ToMainGame};
  StoredValue<int> receivedCollection{"RECEIVED_COLLECTION"};
  StoredValue<int> redPoint{"IsAlreadyShowHomeMainPageRedPoint"};
  StoredValue<int> journeyIntro{"IsShowJourneyIntro", 0, Belongs::ToMainGame};
  StoredValue<int> eventsGuide{"IsEventsGuideInHomeMain"};
  StoredValue<int> miniGuide{"IsMiniGuideInHomeMain"};
  StoredValue<std::string> quitBackType{"LAST_QUIT_BACK_TYPE"};
  StoredValue<std::string> roundStartFrom{"RoundStartFrom"};
  StoredValue<std::string> journeyAdTime{"JOURNEY_INTERSTITAL_COOL_TIME", "0"};
  StoredValue<std::string> firstJourneyLevel{"IS_FIRST_START_JOURNEY_LEVEL"};
  StoredValue<int> journeyLevels{"ALL_JOURNEY_LEVEL_COUNT", 0, Belongs::ToMainGame};
};
Memory& My() { return Lasting<Memory>(); }

}  // namespace

int ScreenMemory::BackgroundId() { return My().background; }
void ScreenMemory::BackgroundId(int id) { My().background.Set(id); }
bool ScreenMemory::HasReceivedCollection() { return My().receivedCollection == 1; }
void ScreenMemory::MarkReceivedCollection() {
  if (!HasReceivedCollection()) My().receivedCollection.Set(1);
}

int ScreenMemory::IsAlreadyShowHomeMainPageRedPoint() { return My().redPoint; }
void ScreenMemory::IsAlreadyShowHomeMainPageRedPoint(int shown) { My().redPoint.Set(shown); }
int ScreenMemory::IsShowJourneyIntro() { return My().journeyIntro; }
void ScreenMemory::IsShowJourneyIntro(int shown) { My().journeyIntro.Set(shown); }
int ScreenMemory::IsEventsGuideInHomeMain() { return My().eventsGuide; }
void ScreenMemory::IsEventsGuideInHomeMain(int shown) { My().eventsGuide.Set(shown); }
int ScreenMemory::IsMiniGuideInHomeMain() { return My().miniGuide; }
void ScreenMemory::IsMiniGuideInHomeMain(int shown) { My().miniGuide.Set(shown); }

std::string ScreenMemory::LastQuitBackType() { return My().quitBackType; }
void ScreenMemory::LastQuitBackType(std::string type) { My().quitBackType.Set(std::move(type)); }
std::string ScreenMemory::RoundStartFrom() { return My().roundStartFrom; }
void ScreenMemory::RoundStartFrom(std::string place) { My().roundStartFrom.Set(std::move(place)); }

int64_t ScreenMemory::JourneyInterstitialCoolTime() {
  return NumberText::Read<int64_t>(My().journeyAdTime.Get(), NumberText::Whole).value_or(0);
}
void ScreenMemory::JourneyInterstitialCoolTime(int64_t millis) {
  My().journeyAdTime.SetAndSave(std::to_string(millis));
}
bool ScreenMemory::IsFirstStartJourneyLevel() { return My().firstJourneyLevel.Get() != "no"; }
void ScreenMemory::IsFirstStartJourneyLevel(bool isFirst) {
  My().firstJourneyLevel.SetAndSave(isFirst ? "yes" : "no");
}
int ScreenMemory::JourneyLevelCount() { return My().journeyLevels; }
void ScreenMemory::AddJourneyLevelCount() { My().journeyLevels.AddAndSave(1); }

bool ScreenMemory::IsNewUnlockDay() {
  return DayCounter("LastUnlockGameModeDate", "yyyyMMdd")
      .IsAgainAfterDays(GameGlobals::GameModeUnlockDayInterval);
}

void ScreenMemory::LoadIntroductions() {
  for (StoredValue<int>* value : {&My().background, &My().receivedCollection, &My().redPoint,
                                  &My().journeyIntro, &My().eventsGuide, &My().miniGuide}) {
    value->Load();
  }
  My().quitBackType.Load();
  My().roundStartFrom.Load();
}
void ScreenMemory::LoadJourney() {
  My().journeyAdTime.Load();
  My().firstJourneyLevel.Load();
  My().journeyLevels.Load();
}

}  // namespace game
