#include "state/player/PlayerScores.h"

#include <optional>
#include <string>

#include "app/FixedSizeList.h"
#include "app/Lasting.h"
#include "state/neighbours/RoundRules.h"
#include "state/store/LifeTotal.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view historyKey = "HISTORY_SCORE_LIST";
constexpr LifeTotal clearedRows{"TOTAL_REMOVE_LINE"};

struct Scores {
  StoredValue<int> curScore{"SCORE_CUR", 0, Belongs::ToMainGame};
  StoredValue<int> best{"SCORE_BEST", 0, Belongs::ToMainGame};
  StoredValue<int> curBest{"CUR_BEST_SCORE", 0, Belongs::ToMainGame};
  StoredValue<std::string> newBestStatus{"NEW_BEST_STATUS", "no"};
  StoredValue<int> newBestRound{"NEW_BEST_ROUND", 0, Belongs::ToMainGame};
  StoredValue<int> breakStreak{"ContinuousBreakBestScoreRound"};
  StoredValue<int> unbreakStreak{"ContinuousUnBreakBestScoreRound"};
  StoredValue<int> totalScore{"TOTAL_SCORE", 0, Belongs::ToMainGame};
  StoredValue<int> totalRound{"TOTAL_ROUND", 0, Belongs::ToMainGame};
  StoredValue<float> playedSeconds{"LEFT_INNING_TIME"};
  std::optional<FixedSizeList> history;
};
Scores& My() { return Lasting<Scores>(); }

FixedSizeList& History() {
  if (!My().history) My().history = FixedSizeList(RoundRules::Get().HistoryRoundCount());
  return *My().history;
}

}  // namespace

int PlayerScores::CurScore() { return My().curScore; }
void PlayerScores::SetCurScore(int score) { My().curScore.Set(score); }

int PlayerScores::BestScore() { return My().best; }
void PlayerScores::RaiseBestScore(int score) {
  if (score > My().best) My().best.Set(score);
}
int PlayerScores::CurBestScore() { return My().curBest; }
void PlayerScores::RaiseCurBestScore(int score) {
  if (score > My().curBest) My().curBest.Set(score);
}
void PlayerScores::ResetCurBestScore() { My().curBest.Set(0); }
bool PlayerScores::IsNewBest() { return My().newBestStatus.Get() == "yes"; }
void PlayerScores::MarkNewBest() { My().newBestStatus.Set("yes"); }
void PlayerScores::ClearNewBest() { My().newBestStatus.Set("no"); }

void PlayerScores::UpdateBestScoreStreak(bool isBroken) {
  My().breakStreak.Set(isBroken ? CountOn(My().breakStreak) : 0);
  My().unbreakStreak.Set(isBroken ? 0 : CountOn(My().unbreakStreak));
}
int PlayerScores::ContinuousBreakBestScoreRound() { return My().breakStreak; }
int PlayerScores::ContinuousUnBreakBestScoreRound() { return My().unbreakStreak; }

int PlayerScores::TotalScore() { return My().totalScore; }
void PlayerScores::AddTotalScore() { My().totalScore.Add(CurScore()); }
int PlayerScores::TotalRound() { return My().totalRound; }
void PlayerScores::AddTotalRound() { My().totalRound.Add(1); }
int PlayerScores::TotalRemoveLine() { return clearedRows.Get(); }
void PlayerScores::AddTotalRemoveLine(int rows) { clearedRows.Add(rows); }
int PlayerScores::NewBestRound() { return My().newBestRound; }
void PlayerScores::AddNewBestRound() {
  if (IsNewBest()) My().newBestRound.Add(1);
}
float PlayerScores::PlayedSeconds() { return My().playedSeconds; }
void PlayerScores::AddPlayedSeconds(float seconds) { My().playedSeconds.Add(seconds); }

void PlayerScores::AddHistoryScore() {
  History().Add(CurScore());
  ManagerLocalData::SetTableData(historyKey, History());
}
double PlayerScores::HistoryScoreAverage() { return My().history ? My().history->GetAverageDouble() : 0; }
int PlayerScores::HistoryScoreCount() { return My().history ? My().history->Size() : 0; }

void PlayerScores::LoadHistory() {
  My().history = ManagerLocalData::GetTableData<FixedSizeList>(historyKey);
  if (My().history) My().history->ChangeMaxSize(RoundRules::Get().HistoryRoundCount());
}

void PlayerScores::LoadScores() {
  Scores& my = My();
  my.playedSeconds.Load();
  if (!my.curScore.IsStored()) return;  // never played
  for (StoredValue<int>* value : {&my.curScore, &my.best, &my.curBest, &my.newBestRound, &my.breakStreak,
                                  &my.unbreakStreak, &my.totalScore, &my.totalRound}) {
    value->Load();
  }
  my.newBestStatus.Load();
}

}  // namespace game
