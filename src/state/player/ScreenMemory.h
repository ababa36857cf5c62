#pragma once
#include <cstdint>
#include <string>

namespace game {

// What the screens have to remember about the player: what was introduced, chosen or received, and when.
class ScreenMemory {
 public:
  static int BackgroundId();
  static void BackgroundId(int id);
  static bool HasReceivedCollection();
  static void MarkReceivedCollection();

  static int IsAlreadyShowHomeMainPageRedPoint();
  static void IsAlreadyShowHomeMainPageRedPoint(int shown);
  static int IsShowJourneyIntro();
  static void IsShowJourneyIntro(int shown);
  static int IsEventsGuideInHomeMain();
  static void IsEventsGuideInHomeMain(int shown);
  static int IsMiniGuideInHomeMain();
  static void IsMiniGuideInHomeMain(int shown);

  static std::string LastQuitBackType();
  static void LastQuitBackType(std::string type);
  static std::string RoundStartFrom();  // the button that started the round
  static void RoundStartFrom(std::string place);
  inline static std::string PendingRoundStartFrom;

  static int64_t JourneyInterstitialCoolTime();
  static void JourneyInterstitialCoolTime(int64_t millis);
  static bool IsFirstStartJourneyLevel();
  static void IsFirstStartJourneyLevel(bool isFirst);
  static int JourneyLevelCount();
  static void AddJourneyLevelCount();
  static bool IsNewUnlockDay();  // the next game mode may be opened today

 protected:
  static void LoadIntroductions();
  static void LoadJourney();
};

}  // namespace game
