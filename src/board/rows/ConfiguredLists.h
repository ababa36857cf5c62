#pragma once
#include <algorithm>
#include <vector>

namespace game {

// An entry of a list from the remote configuration. A list may be shorter than another one it goes with: its
// last entry then holds on.
template <class T, class Place>
T EntryOf(const std::vector<T>& list, Place place, std::type_identity_t<T> otherwise) {
  if (list.empty()) return otherwise;
  return list[std::min(static_cast<size_t>(std::max<Place>(place, 0)), list.size() - 1)];
}

}  // namespace game
