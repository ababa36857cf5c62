#pragma once
#include "app/Resets.h"

namespace game {

// A room above this one, as this one sees it. Each kind of neighbour is an interface in our own words, with a
// quiet answer to every question, which holds until somebody registers:
//
//   class RemoteRules : public Neighbour<RemoteRules> {
//    public:
//     virtual bool HintSwitch() { return true; }
//   };
//   RemoteRules::Get().HintSwitch()
template <class T>
class Neighbour {
 public:
  virtual ~Neighbour() = default;

  static T& Get() {
    static T nobody;
    return _registered ? *_registered : nobody;
  }
  // Whoever registers stays until the game ends or takes itself back with nullptr.
  static void Register(T* neighbour) {
    _registered = neighbour;
    Resets::Add([] { _registered = nullptr; });
  }

 private:
  inline static T* _registered = nullptr;
};

}  // namespace game
