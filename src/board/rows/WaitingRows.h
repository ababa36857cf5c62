#pragma once
#include <string_view>
#include <vector>

#include "app/Singleton.h"
#include "board/rows/HelpingRows.h"
#include "board/rules/Block.h"

namespace game {

class Board;
class GoalLevel;

// The rows that wait below the board; the player sees the first one, which rises next. Rows that come by
// chance join at the end, rows made for the moment (helping, golden, from a weapon or the demonstration) push
// in at the front.
class WaitingRows : public Singleton<WaitingRows> {
 public:
  const std::vector<Row>& Rows() const { return _rows; }
  bool Has(SpecialKind kind) const;

  void ClearData();
  void AddFirstRows();  // the first two rows of a round that goes on
  void Add(Row row) { _rows.push_back(std::move(row)); }
  void AddRange(const std::vector<Row>& rows);

  // Prepares one more row, from whatever source is due, and shows the first one.
  void PrepareNext();
  void PutSingleBlock();  // a row of one plain block rises next: the demonstration begins with it
  void PutWeaponRow(std::string_view weaponName);
  // When the next row would be full on a stack near the top, gold may come with it.
  void PutRescuingGold();

  // Takes the first row for the board, as the mode that is played wants it: in the main game, in a level with
  // a goal, and in depth.
  Row TakeNext();
  Row TakeNextOfLevel();
  Row TakeNextInDepth();
  // The row after the one that has risen, unless it was prepared before that.
  void PrepareAfterRise();
  // The same in a level with a goal. A row that rises at once keeps what it has: the goal comes behind it.
  void PrepareNextOfLevel(bool risesAtOnce = false);

 private:
  std::vector<Row> _rows;
  HelpingRows _helpingRows;

  static bool IsPreparedEarly(const Board& board);  // the next row, before this one has risen
  void ShowNext();
  void HideNext();
  void PutFirst(Row row);
  void PutLast(Row row);
  void PrepareRow(const PlayedRound& round);
  void TakeFromRecord();
  bool InsertFragmentBlock(const PlayedRound& round);
  void PutFirstGold(const PlayedRound& round);
  Row TakeFirst();
  void MakeRowOfLevel(const PlayedRound& round, GoalLevel& level, bool risesAtOnce);
};

}  // namespace game
