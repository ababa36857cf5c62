#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <tuple>
#include <type_traits>
#include <variant>

#include "app/tools/Decimal.h"
#include "base/DateTime.h"
#include "base/TypeName.h"
#include "base/Vec.h"

namespace OVF {

struct Vec3 {
  float x = 0, y = 0, z = 0;
  bool operator==(const Vec3&) const = default;
};
struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;
  bool operator==(const Vec4&) const = default;
};
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;
  bool operator==(const Quaternion&) const = default;
};
struct VersionNumber {
  int major = 0, minor = 0, build = 0, revision = 0;
  auto operator<=>(const VersionNumber&) const = default;
};

// What can travel along a binding. The first stands for nothing: an event without a value brings it.
using BoundValue =
    std::variant<std::monostate, bool, char16_t, int8_t, uint8_t, int16_t, uint16_t, int32_t, uint32_t,
                 int64_t, uint64_t, float, double, game::Decimal, engine::DateTime, std::string, engine::Vec2,
                 Vec3, Vec4, engine::Color, engine::Box, Quaternion, VersionNumber>;

template <class T, class Variant>
constexpr bool IsOneOf = false;
template <class T, class... Kinds>
constexpr bool IsOneOf<T, std::variant<Kinds...>> = (std::same_as<T, Kinds> || ...);

// An enumeration travels as its number. None for anything that stays at home, such as a model object.
template <class T>
std::optional<BoundValue> ToBound(const T& value) {
  if constexpr (std::is_enum_v<T>) {
    return BoundValue(static_cast<std::underlying_type_t<T>>(value));
  } else if constexpr (IsOneOf<T, BoundValue>) {
    return BoundValue(value);
  } else {
    return std::nullopt;
  }
}

// The value in the type that `like` has. Numbers, texts and dates become each other where that makes sense;
// what doesn't, doesn't fit or can't be read throws.
BoundValue Converted(const BoundValue& value, const BoundValue& like);

template <class T>
T FromBound(const BoundValue& value) {
  if constexpr (IsOneOf<T, BoundValue>) {
    return std::get<T>(Converted(value, T()));
  } else {
    if constexpr (std::constructible_from<T, std::nullptr_t>)
      if (std::holds_alternative<std::monostate>(value)) return T(nullptr);
    throw std::invalid_argument("nothing that travels becomes a " + std::string(engine::TypeName<T>()));
  }
}

}  // namespace OVF
