#pragma once

#include <string>
#include <vector>

#include "PlayerFolder.h"
#include "base/Clock.h"
#include "base/DateTime.h"
#include "framework/FreshGame.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/RemoteRules.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/RoundRules.h"
#include "state/records/GuideData.h"
#include "state/records/LoginData.h"
#include "state/store/OldStore.h"

namespace game {

// Rules that a test may change.
struct TestRules final : RemoteRules, RoundRules {
  BestScoreRules bestScores;
  RatePromptRules ratePrompt;
  bool isLastGuideStep = false;

  BestScoreRules BestScores() override { return bestScores; }
  RatePromptRules RatePrompt() override { return ratePrompt; }
  bool IsLastGuideStep(int) override { return isLastGuideStep; }
};

// What was reported, one line each.
struct Diary final : Reports {
  std::vector<std::string> lines;
  void Event(std::string_view name, const engine::Json& values) override {
    lines.push_back(std::string(name) + (values.IsNull() ? "" : " " + values.Text()));
  }
  void RuleEvent(std::string_view name, std::string_view value) override {
    lines.push_back(std::string(name) + "=" + std::string(value));
  }
  void TopicEvent(std::string_view, std::string_view name, std::string_view) override {
    lines.emplace_back(name);
  }
  void TriggerEvent(std::string_view name) override { lines.push_back("trigger " + std::string(name)); }
};

// A player with a phone of its own, on a summer's morning.
struct FreshState : FreshGame, PlayerFolder {
  TestRules rules;
  Diary diary;

  void SetUp() override { Start("2026-06-24 08:00:00"); }

  // Opens the game at that time, as after a kill: only what was saved is still there.
  void Start(std::string_view time) {
    FreshGame::SetUp();
    engine::Preferences::Reset();
    SetTime(time);
    RemoteRules::Register(&rules);
    RoundRules::Register(&rules);
    Reports::Register(&diary);
    diary.lines.clear();
    OldStore::Import();
    PlayerProfile::Load();
    GameGlobals::Load();
  }
  static void SetTime(std::string_view time) { engine::Clock::SetLocal(*engine::DateTime::Parse(time)); }
  static void EndGuide() {
    ManagerLocalData::SetTable("GUIDE", GuideData{.step = 4, .end = true});
    PlayerProfile::Load();
  }
};

}  // namespace game
