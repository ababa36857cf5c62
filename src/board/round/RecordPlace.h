#pragma once
#include <string>

namespace game {

// Where the record of the running round belongs: each round has a folder with its day and its number, each
// part of the record a file with a number of its own. Both are still known after a restart.
class RecordPlace {
 public:
  static void BeginRound();
  static void BeginPart();
  static int RoundNumber();  // of all new rounds that were ever started
  static int PartNumber();   // from 0
  static std::string RoundDay();

  static bool IsCancelled();  // the rest of this round isn't recorded
  static void Cancel();
};

}  // namespace game
