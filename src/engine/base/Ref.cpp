#include "base/Ref.h"

#include <memory>
#include <vector>

namespace engine {

namespace {
struct Lives {
  std::vector<uint32_t> current;  // the life that goes on in each place; 0 for none
  std::vector<uint32_t> next;     // the life that the place gets next
  std::vector<uint32_t> free;
};
// Never freed: what still lives when the program ends says goodbye here too.
Lives& TheLives() {
  static Lives* lives = std::make_unique<Lives>().release();
  return *lives;
}
}  // namespace

Living::Living() {
  Lives& lives = TheLives();
  if (lives.free.empty()) {
    _place = static_cast<uint32_t>(lives.current.size());
    lives.current.push_back(0);
    lives.next.push_back(1);
  } else {
    _place = lives.free.back();
    lives.free.pop_back();
  }
  _life = lives.next[_place]++;
  lives.current[_place] = _life;
}

Living::~Living() {
  EndLife();
  TheLives().free.push_back(_place);
}

void Living::EndLife() {
  _alive = false;
  TheLives().current[_place] = 0;
}

bool LifeTable::GoesOn(uint32_t place, uint32_t life) { return TheLives().current[place] == life; }

}  // namespace engine
