#include "LevelTrial.h"

#include "app/Resets.h"
#include "board/headless/HeadlessGame.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/GoalMode.h"
#include "board/round/ObstacleStep.h"
#include "board/rows/LevelMap.h"
#include "board/rows/WaitingRows.h"
#include "host/LocalHost.h"
#include "modes/daily/DailyRows.h"
#include "modes/journey/JourneyRows.h"
#include "modes/level/LevelLoop.h"
#include "modes/level/PlayedLevel.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/scores/RoundScore.h"

using engine::Task;

namespace game {

namespace {

// The draft as the board knows it.
class TriedLevel final : public PlayedLevel, public DailyChallenge {
 public:
  LevelTrial::Mode mode = LevelTrial::Mode::Daily;
  int script = 1;
  LevelDraft draft;

  static TriedLevel& Current() {
    static TriedLevel level;
    return level;
  }
  GoalLevel& Level() override { return *this; }

  void Begin() {
    ForgetAttempt();
    if (mode == LevelTrial::Mode::Journey) RoundScore::Instance().BeginLevel();
    SetGoal(draft.goal);
    PlanRows();
    QueueRows(LevelMap::Write(draft.picture), LevelMap::Write(draft.below));
    BoardRests();
  }

 protected:
  std::unique_ptr<GoalRows> MakeRows() override {
    if (mode == LevelTrial::Mode::Daily) return std::make_unique<DailyRows>(DailyTuning::Of());
    return std::make_unique<JourneyRows>(journeyTuning->ItemsOf(Goal().type));
  }
  int ChooseScript() override { return script; }
};

class TrialLoop final : public LevelLoop {
 public:
  void Again() { Begin(true); }

 protected:
  Task<> GameStart(bool) override {
    co_await ScreenReady();
    Again();
  }
  PlayedLevel& Level() override { return TriedLevel::Current(); }
  void Prepare(bool) override { TriedLevel::Current().Begin(); }
  Task<> LayFirstRows(bool) override {
    for (int row = 0; row < Level().PictureRows(); ++row) co_await RaiseOwnRow();
    Enter(GamesStatus::MoveEnd);
    co_await Settle();
  }
  void CountWin() override {}
  Task<> Won() override { co_return; }
  Task<> Lost() override { co_return; }
};

class TrialMode final : public GoalMode {
 public:
  void AddLoop(engine::Object& screen) const override { screen.Add<TrialLoop>(); }
  GoalLevel* Goal() const override { return &TriedLevel::Current(); }
  SecondChanceRules SecondChance() const override { return {}; }
  bool CountsForGoal() const override { return true; }
  bool CollectsIce() const override { return true; }
  Task<> Freeze(const RoundSteps& /*steps*/) const override {
    return ObstacleStep::ShowFrozen(Goal()->TakeNewIce());
  }
};

std::vector<SpecialKind> StillWanted() {
  std::vector<SpecialKind> kinds;
  for (auto& [kind, missing] : TriedLevel::Current().Missing())
    if (missing > 0) kinds.push_back(kind);
  return kinds;
}

// How many slides it took; 0 when it was lost, or never ends.
int PlayOnce(AutoPlayer::Kind player) {
  constexpr int mostSlides = 200;
  for (int slides = 0; slides < mostSlides && !HeadlessGame::IsRoundOver(); ++slides) {
    const std::vector<Row>& ready = WaitingRows::Instance().Rows();
    Move move = AutoPlayer::Choose(player, CurrentBoard::GetBoard(), ready.empty() ? Row() : ready.front(),
                                   StillWanted());
    if (!HeadlessGame::Slide(move)) return 0;
    if (HeadlessGame::IsWon()) return slides + 1;
  }
  return 0;
}

}  // namespace

LevelTrial::Result LevelTrial::Play(const LevelDraft& draft, int tries, uint64_t seed) const {
  HeadlessGame::Install("content", seed);
  LocalHost phone = LocalHost::FromFile("content/host/settings.json");
  Host::Use(&phone);
  TriedLevel& level = TriedLevel::Current();
  DailyChallenge::Register(&level);
  level.mode = _mode;
  level.script = _script;
  level.draft = draft;
  HeadlessGame::Start<TrialMode>();

  Result result;
  for (; result.tries < tries; ++result.tries) {
    if (result.tries > 0) {
      static_cast<TrialLoop*>(BaseGameLoop::Current())->Again();
      HeadlessGame::PassUntil([] { return !HeadlessGame::IsRoundOver() && !HeadlessGame::IsIdle(); });
      HeadlessGame::PassUntil([] { return HeadlessGame::IsIdle() || HeadlessGame::IsRoundOver(); });
    }
    int slides = PlayOnce(_player);
    if (slides > 0) result.slides.push_back(slides);
  }
  Resets::Run();
  Host::Use(nullptr);
  return result;
}

}  // namespace game
