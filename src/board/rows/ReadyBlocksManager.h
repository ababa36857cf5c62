#pragma once
#include <string_view>
#include <vector>

#include "app/Singleton.h"
#include "board/rows/HelpingRows.h"
#include "board/rules/Block.h"

namespace game {

class Board;

// The rows that wait below the board; the player sees the first one, which rises next. Rows that come by
// chance join at the end, rows made for the moment (helping, golden, from a weapon or the demonstration) push
// in at the front.
class ReadyBlocksManager : public Singleton<ReadyBlocksManager> {
 public:
  const std::vector<Row>& GetReadyBlocksData() const { return _readyBlocksData; }
  bool ReadyGroupHaveBlockSpecialType(SpecialKind kind, int count) const;

  void ClearData();
  void InitReadyBlocks();  // the first two rows of a round that goes on
  void AddReadyBlocks(Row row) { _readyBlocksData.push_back(std::move(row)); }
  void AddRange(const std::vector<Row>& rows);

  // Prepares one more row, from whatever source is due, and shows the first one.
  void UpdateReadyBlocks();
  void PutSingleBlock();  // a row of one plain block rises next: the demonstration begins with it
  void UseWeaponGenerateBlocks(std::string_view weaponName);
  // A chance for gold when the next row would be full on a stack near the top.
  void InsertGoldWhenDie();

  // Takes the first row for the board, as the mode that is played wants it: in the main game, in a level with
  // a goal, and in depth.
  Row TakeNext();
  Row TakeNextOfLevel();
  Row TakeNextInDepth();
  // The row after the one that has risen, unless it was prepared before that.
  void PrepareAfterRise();

  void UpdateReadyBlocksUIDoFade();
  void HideReadyBlocksUI();

  // --- goal levels ---
  void SetGameModel(std::string_view name);
  void CallUpdateDailyChallengeABReadyBlocks(bool isNeedSpecialBlock);

 private:
  std::vector<Row> _readyBlocksData;
  HelpingRows _helpingRows;

  // The configuration wants the next row prepared before this one has risen.
  static bool IsFitReadyRow(const Board& board);
  void PutFirst(Row row);
  void PutLast(Row row);
  void PrepareRow(const PlayedRound& round);
  void TakeFromRecord();
  bool InsertFragmentBlock(const PlayedRound& round);
  void PutFirstGold(const PlayedRound& round);
  Row TakeFirst();
  void UpdateDailyChallengeABReadyBlocks(const PlayedRound& round, bool isNeedSpecialBlock);
};

}  // namespace game
