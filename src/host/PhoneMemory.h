#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"

namespace game {

// What our own phone knows from one start to the next, the game running or not: who it is, when the game was
// installed, which notifications are still to come. A small file beside the player's progress.
class PhoneMemory {
 public:
  // "" when it isn't known.
  std::string Get(std::string_view name);
  void Set(std::string_view name, engine::Json value);
  // The first value ever given stays.
  std::string Keep(std::string_view name, std::string value);
  static std::string Today();

  // A notification is {"id","title","text","time","data"}; past ones are gone.
  std::vector<engine::Json> Notifications();
  int Schedule(engine::Json notification);
  void Cancel(int id);

 private:
  engine::Json _facts;
  engine::Json& Facts();
  void Save() const;
};

}  // namespace game
