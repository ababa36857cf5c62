#pragma once

namespace game {

// Everything that outlives a scene says here how it is forgotten: singletons, queues, globals. After Run the
// process is as fresh as at its start; the program does it before it ends, tests do it before each game.
//
//   Resets::Add(&GameGlobals::Reset);
class Resets {
 public:
  static void Add(void (*reset)());  // again: it is the youngest now, and still runs once
  // First all scenes go, then the rest, the youngest first.
  static void Run();
};

}  // namespace game
