#pragma once
#include <functional>
#include <utility>
#include <vector>

namespace game::Utility {

// Functions that are called in every round until they answer false. The last one then takes the place.
class UpdateList {
 public:
  void Add(std::function<bool()> function) { _functions.push_back(std::move(function)); }
  void Update() {
    for (size_t i = 0; i < _functions.size();) {
      auto function = _functions[i];  // it may add others
      if (function && function()) {
        ++i;
        continue;
      }
      std::swap(_functions[i], _functions.back());
      _functions.pop_back();
    }
  }
  size_t Count() const { return _functions.size(); }

 private:
  std::vector<std::function<bool()>> _functions;
};

}  // namespace game::Utility
