#pragma once
#include "modes/journey/JourneyModel.h"
#include "modes/level/LevelLoop.h"

namespace game {

// Leads through a level on the journey's map. Whoever wants another level to begin on this board announces
// EnterJourneyLevel.
class JourneyLoop : public LevelLoop {
 public:
  void Created() override;

 protected:
  static JourneyModel& Journey() { return JourneyModel::Instance(); }
  PlayedLevel& Level() final { return Journey().played; }
  virtual int NextLevel() const { return Journey().CurLevel() - 1; }
  virtual bool BeginLevel(int level, bool isReplay) const { return Journey().BeginLevel(level, isReplay); }
  virtual int RowsWithoutPicture() const { return 2; }
  virtual void LevelWon() const { Journey().LevelWon(); }
  virtual void LevelLost() const { Journey().LevelLost(); }

  engine::Task<> GameStart(bool isRestart) override;
  void Prepare(bool isReplay) override;
  engine::Task<> LayFirstRows(bool isReplay) override;
  void Begun(bool isReplay) override;
  engine::Task<> Won() override;
  engine::Task<> Lost() override;
  void GameOverEnd() override;

 private:
  void EnterLevel(int level, bool isReplay);
  int _level = 0;
};

// A board with few moves. No row rises; a slide costs a move, whatever it brings.
class SlidleLoop final : public JourneyLoop {
 protected:
  int NextLevel() const override { return Journey().inserted.Current(); }
  bool BeginLevel(int, bool isReplay) const override { return Journey().BeginInserted(isReplay); }
  int RowsWithoutPicture() const override { return 1; }
  void LevelWon() const override { Journey().InsertedWon(); }
  void LevelLost() const override { Journey().InsertedLost(); }
  engine::Task<> MoveEndAction() override;
};

}  // namespace game
