#pragma once
#include <cstdint>
#include <string>

#include "app/Singleton.h"

namespace game {

// Protects what ads earn from made-up clicks. Whoever clicks ads more often than a person does is marked: he
// sees fewer and cheaper ones from then on (`HostFacts::LooksLikeFakeClicks`). A service keeps the marks too
// and may take one back. Works only while the remote configuration wants it.
class ClickGuard : public Singleton<ClickGuard> {
 public:
  ClickGuard();
  void AdClicked();
  void AskService();  // what it knows of this player

 private:
  void Mark();
  static void Ask(const char* path, void (*answered)(const std::string&));

  const int _seconds, _mostClicks;
  int _clicks = 0;
  int64_t _since = 0;  // the first of them
};

}  // namespace game
