#pragma once

namespace engine {

// The thread that runs the game: its frames, objects and screens. Until the host names another one it is the
// thread that started the program.
class MainThread {
 public:
  static void Record();  // from now on it is the calling thread
  static bool IsCurrent();
};

}  // namespace engine
