#include "app/tools/Decimal.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

namespace game {

namespace {

constexpr unsigned __int128 most = (static_cast<unsigned __int128>(1) << 96) - 1;
constexpr int mostPlaces = 28;

Decimal Certain(double value, int digits) {
  // -1.234500e+02: the digits stand around the point, the power behind the "e".
  std::string text = fmt::format("{:.{}e}", std::abs(value), digits - 1);
  size_t power = text.find('e');
  auto decimal = power == text.npos ? std::nullopt
                                    : Decimal::Of(value < 0, text[0] + text.substr(2, power - 2),
                                                  std::atoi(text.c_str() + power + 1) + 1);
  if (!decimal) throw std::overflow_error(fmt::format("{} is too large for a decimal number", value));
  return *decimal;
}

}  // namespace

Decimal::Decimal(float value) : Decimal(Certain(value, 7)) {}
Decimal::Decimal(double value) : Decimal(Certain(value, 15)) {}

std::optional<Decimal> Decimal::Of(bool negative, std::string_view digits, int point) {
  Decimal made;
  int places = -point;
  for (; !digits.empty() && places < mostPlaces; ++places, digits.remove_prefix(1)) {
    auto next = made._digits * 10 + static_cast<unsigned>(digits[0] - '0');
    if (next > most) break;
    made._digits = next;
  }
  if (places <= mostPlaces && !digits.empty() && digits[0] >= '5') ++made._digits;
  for (; places < 0 && made._digits > 0; ++places) {
    if (made._digits > most / 10) return {};
    made._digits *= 10;
  }
  for (; places > 0 && made._digits % 10 == 0 && made._digits > 0; --places) made._digits /= 10;
  if (made._digits > most) return {};
  if (made._digits == 0) return Decimal();
  made._places = places;
  made._negative = negative;
  return made;
}

std::string Decimal::ToString() const {
  std::string text;
  for (auto rest = _digits; rest > 0 || static_cast<int>(text.size()) <= _places; rest /= 10)
    text += static_cast<char>('0' + static_cast<int>(rest % 10));
  if (_places > 0) text.insert(static_cast<size_t>(_places), ".");
  if (_negative) text += '-';
  std::ranges::reverse(text);
  return text;
}

}  // namespace game
