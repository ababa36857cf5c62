#pragma once
#include <string>
#include <type_traits>

namespace OVF {

// How a value travels on a bus: as its own type, but text always as a string.
template <class T>
using Carried = std::conditional_t<std::is_convertible_v<T, std::string_view>, std::string, std::decay_t<T>>;

}  // namespace OVF
