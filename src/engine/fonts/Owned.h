#pragma once
#include <memory>

namespace engine {

// A thing of a C library, which goes by its own function.
template <auto Destroy>
struct Destroyer {
  void operator()(auto* thing) const { Destroy(thing); }
};
template <class T, auto Destroy>
using Owned = std::unique_ptr<T, Destroyer<Destroy>>;

}  // namespace engine
