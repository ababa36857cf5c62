#pragma once
#include "base/Fields.h"

namespace game {

// How much the day's ads have earned so far, in steps: the best tenth of all players earns enough for
// `top_rev_10`. Each step is reported once a day; a new day starts with a new record.
struct TopRev {
  bool top_rev_90 = false, top_rev_80 = false, top_rev_70 = false;
  bool top_rev_60 = false, top_rev_50 = false, top_rev_40 = false;
  bool top_rev_30 = false, top_rev_20 = false, top_rev_10 = false;

  Fields(top_rev_90, top_rev_80, top_rev_70, top_rev_60, top_rev_50, top_rev_40, top_rev_30, top_rev_20,
         top_rev_10)
};

}  // namespace game
