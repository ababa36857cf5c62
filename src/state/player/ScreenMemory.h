#pragma once
#include <cstdint>
#include <string>

namespace game {

// What the screens have to remember about the player: what was introduced, chosen or received, and when.
class ScreenMemory {
 public:
  static int BackgroundId();
  static void SetBackgroundId(int id);

  // The home page has pointed out the way there.
  static bool IsJourneyGuided();
  static void MarkJourneyGuided();
  static bool AreMiniGamesGuided();
  static void MarkMiniGamesGuided();

  static std::string LastQuitBackType();
  static void SetLastQuitBackType(std::string type);
  static std::string RoundStartFrom();  // the button that started the round
  static void SetRoundStartFrom(std::string place);
  inline static std::string PendingRoundStartFrom;

  static int64_t JourneyInterstitialCoolTime();
  static void SetJourneyInterstitialCoolTime(int64_t millis);
  static bool IsFirstStartJourneyLevel();
  static void SetFirstStartJourneyLevel(bool isFirst);
  static int JourneyLevelCount();
  static void AddJourneyLevelCount();
  static bool IsNewUnlockDay();  // the next game mode may be opened today ...
  static void MarkUnlockDay();   // ... and has been: the one after it has to wait

 protected:
  static void LoadIntroductions();
  static void LoadJourney();
};

}  // namespace game
