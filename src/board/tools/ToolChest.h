#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "app/Singleton.h"
#include "base/Json.h"
#include "base/Ref.h"
#include "base/Task.h"
#include "board/Announcements.h"
#include "board/tools/ToolChestPlan.h"
#include "state/Announcements.h"
#include "state/neighbours/ToolBox.h"
#include "state/records/RoundStatus.h"
#include "state/store/StoredValue.h"

namespace game {

struct Tool;

// Decides when a chest with tools appears beside the board: after so many cleared rows, at a level, or near
// the best score. It stays for a few seconds and gives as many tools as there are videos. Configured
// differently, a cleared gold block opens it instead. The configuration holds for as long as the game runs.
class ToolChest : public ToolBox, public Singleton<ToolChest>, public engine::Living {
 public:
  // --- ToolBox ---
  void Load() override;
  void GoOn() override;
  bool ReplacesGold() override;
  std::string UsingToolName() override { return _using; }
  void EndUsing() override { _using.clear(); }
  int GuideStep() override { return _guideStep; }
  void AddGuideStep() override { ++_guideStep; }
  void EndGuide() override { _isExplained = false; }

  // --- what is in it ---
  bool IsOpen() const { return !_offer.tools.empty(); }
  const std::vector<std::string>& ToolNames() const { return _offer.tools; }
  int UsesLeft(size_t place) const;  // of the tool with that place; none for one that would do nothing now
  void TakeVideo();                  // the player has chosen one: with the last video the chest goes
  void Use(std::string_view tool, std::string_view opened);  // as soon as it is the player's turn

  // --- the chest beside the board ---
  void Appeared();
  void Opened();
  void Disappeared();
  int SecondsLeft() const;
  bool StandsStill() const { return _isExplained || isWatching; }  // its time does
  bool isWatching = false;                                         // a video for one of its tools

  // What every report says about it.
  engine::Json Facts(engine::Json::Members more = {}) const;
  std::string_view Mode() const { return toolChestPlan->replacesGold ? "gold_block" : "box"; }
  bool IsFirst() const { return _isFirst; }

 private:
  using Offer = ToolChestPlan::Offer;
  using Figures = RoundStatus::ToolChestFigures;
  static bool MayAppear(const Figures& figures);
  // What the change brings, if anything. Levels and cleared rows bring it once a round.
  static const Offer* TakeOffer(RoundProgressed::By change, RoundStatus& counts);
  bool IsToastDue() const;

  void Consider(const RoundProgressed& progress);
  void TakeGold(const GoldLeftToChest& gold);
  void OpenAgain(const OfferTools& offer);

  void Fill(const Offer& offer);
  void Empty();
  void Attract();
  bool IsUsedUp() const { return _videos >= VideosInAll(); }
  int VideosInAll() const { return IsOpen() ? _offer.videos : -1; }
  std::vector<int> UsesInAll() const;
  int UsesLeftOf(std::string_view tool) const;
  void CountUse(const Tool& tool, std::string_view opened, Figures& figures) const;
  void Remember(const Tool& tool);
  engine::Task<> Work(const Tool& tool, std::string opened, Figures& figures);
  // In the player's turn, and not before he has seen the chest.
  template <class Do>
  engine::Task<> InHisTurn(Do what);

  StoredValue<int> _ignored{"NOT_CLICK_BTN_TIMES_TIME_LIMITED"};  // chests that the player has left alone
  StoredValue<int> _isIntroduced{"FIRST_SHOW_TIME_LIMITED_BTN"};
  StoredTable<std::vector<std::string>> _known{"LimitedRewardUsedTools"};  // tools that he has used before

  Offer _offer;  // nothing in it: there is no chest
  std::map<std::string, int, std::less<>> _used;
  int _videos = 0;
  int64_t _appearedAt = 0;
  bool _isOut = false;  // beside the board, or a gold block has opened it
  bool _wasTapped = false, _isForced = false, _hasToast = false, _isFirst = false;
  std::string _using;
  int _guideStep = 0;
  bool _isExplained = false, _isNoteRead = false, _isLoaded = false;
};

}  // namespace game
