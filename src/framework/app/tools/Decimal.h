#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace game {

// A number kept digit by digit, as money is counted: 0.1 is exactly 0.1. Holds about 28 digits, at most 28 of
// them behind the point.
class Decimal {
 public:
  Decimal() = default;
  // Keeps what is certain of a fraction: 7 digits of a float, 15 of a double. Throws std::overflow_error
  // beyond 7.9e28.
  explicit Decimal(float value);
  explicit Decimal(double value);
  // 0.digits times ten to the power of `point`; none when it is too large.
  static std::optional<Decimal> Of(bool negative, std::string_view digits, int point);

  std::string ToString() const;  // plain: no exponent, no zeros at the end
  bool operator==(const Decimal& other) const = default;

 private:
  unsigned __int128 _digits = 0;
  int _places = 0;  // how many of the digits stand behind the point
  bool _negative = false;
};

}  // namespace game
