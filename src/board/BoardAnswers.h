#pragma once

namespace game {

// Answers what the stored state below asks of the round and its guide. The house opens with it, and so does
// every test that plays rounds; without it each cleared cell is worth 1.
class BoardAnswers {
 public:
  static void Register();
};

}  // namespace game
