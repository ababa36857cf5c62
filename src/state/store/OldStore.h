#pragma once

namespace game {

// What the game's previous version has left on the phone: a small database of texts. It is taken over once,
// board, scores and settings, so that nobody begins anew because of an update.
class OldStore {
 public:
  // The first step of every start, before anything else reads. Does nothing when it has been done, or when
  // there is no old version. A developer's machine says where one lies, in TIDELINE_OLD_STORE; it is used up.
  static void Import();
};

}  // namespace game
