#pragma once
#include <vector>

#include "app/Singleton.h"
#include "base/Task.h"
#include "board/neighbours/RoundReplay.h"
#include "strategy/record/RecordBlocksData.h"

namespace game {

// Plays a recorded round again, for whoever wants to know what happened in it. While GameGlobals::IsReplaying
// is on, the board takes its rows, slides and chances from here.
class RecordPlayer : public Singleton<RecordPlayer>, public RoundReplay {
 public:
  RecordPlayer() { Register(this); }
  ~RecordPlayer() override { Register(nullptr); }

  // Takes the recorded round that lies in the installed content. False when there is none.
  engine::Task<bool> LoadRecord();
  void Play(std::vector<RecordBlocksData> records);

  // The next part of the round.
  bool PlayNext() override;

  std::optional<Board> FirstBoard() override;
  int FirstScore() override;
  bool BeginsInMidRound() override;
  std::vector<Row> WaitingRows() override;

  // Rows, in the order in which they were prepared. Past the last one there are none.
  Row TakeFirstRow() override;
  NextRow TakeRow() override;
  const Row* PeekFrontRow() override;

  // What happened in a slide.
  std::optional<Move> MoveOf(int step) override;
  float PauseBefore(int step) override;
  std::optional<int> TakeCellWorth(int step) override;
  std::vector<int> IceOf(int step) override;
  bool TakeIsShortFirst(int step) override;
  BlockColor TakeGoldColor(int step) override;
  BlockColor TakeSecondGoldColor(int step) override;
  bool IsSecondChanceTaken(int step) override;

 private:
  std::vector<RecordBlocksData> _records;
  size_t _part = 0;
  // How far the part has been played. The last ones count within a slide.
  struct Places {
    size_t row = 0, front = 0, back = 0;
    int step = 0;
    size_t unitScore = 0, cut = 0, color = 0, secondColor = 0;
  } _at;

  const RecordBlocksData& Record() const;
  const SlidingData* SlideOf(int step) const;
  const SlidingData* EnterSlide(int step);
};

}  // namespace game
