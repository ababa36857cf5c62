#pragma once
#include <optional>
#include <string>
#include <vector>

#include "board/fragments/Fragments.h"

namespace game {

// Two things a weapon module can do besides naming weapons, when its name says so: put a prepared fragment
// under the board, one row at a time, and make helping rows likelier when the stack is close to the top.
// Module and waiting rows are stored, so that a round goes on with them after a restart.
class FragmentModule {
 public:
  void Init();

  const std::string& Name() const { return _name; }
  void Choose(const std::string& name);
  void Forget() { _name.clear(); }  // until the next start

  // Draws a new fragment when none is waiting and so many rows have risen without one.
  void DrawFragment(int rowsWithoutFragment);
  void DropFragment();
  std::optional<Row> TakeFragmentRow();
  // Whether helping rows may come between the rows of a fragment.
  bool MayHelpBreakFragment() const;
  // Raises the chance of a helping row, so many times a round; true when it did.
  bool RaiseHelpChance(int timesUsed, int rowsToTop, double& probability) const;

 private:
  std::string _name;
  FragmentDeck _deck;
  std::vector<Row> _waiting;  // the last one rises next
  int _difficulty = 0;

  bool Is(std::string_view kind) const { return _name.find(kind) != std::string::npos; }
  void StoreWaiting() const;
};

}  // namespace game
