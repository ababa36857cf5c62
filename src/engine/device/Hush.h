#pragma once

namespace engine {

// While it lives the terminal hears nothing of us. The system's own libraries tell a player there how they
// look for a sound card or a screen; the game says in one line what it means for him.
class Hush {
 public:
  Hush();
  ~Hush();
  Hush(const Hush&) = delete;

 private:
  int _terminal;
};

}  // namespace engine
