#include "app/tools/NumberText.h"

#include <algorithm>
#include <charconv>
#include <concepts>
#include <cstdint>
#include <limits>
#include <string>

#include "app/tools/Decimal.h"

namespace game {

namespace {

constexpr std::string_view blanks = " \t\n\v\f\r";
constexpr std::string_view currency = "¤";
constexpr int farthest = 1'000'000;  // beyond any number's range, and safe to add to

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// 0.digits times ten to the power of `point`.
struct Number {
  bool negative = false;
  std::string digits;  // without zeros at either end
  int point = 0;
};

// Takes the text apart from the left.
class Reader {
 public:
  Reader(std::string_view text, unsigned allowed) : _rest(text), _allowed(allowed) {}

  std::optional<Number> Read() {
    SignsAndBlanks(NumberText::LeadingSign);
    bool parenthesis = !_signed && May(NumberText::Parentheses) && Skip("(");
    if (parenthesis) {
      _signed = _number.negative = true;
      SignsAndBlanks(0);
    }
    if (!Digits()) return {};
    if (May(NumberText::Exponent) && (Next() == 'e' || Next() == 'E')) _number.point += Exponent();
    SignsAndBlanks(NumberText::TrailingSign);
    if (parenthesis && !Skip(")")) return {};
    SignsAndBlanks(0);
    if (!_rest.empty()) return {};
    _number.digits.erase(_number.digits.find_last_not_of('0') + 1);
    return std::move(_number);
  }

 private:
  std::string_view _rest;
  unsigned _allowed;
  Number _number;
  bool _signed = false, _money = false;

  bool May(unsigned what) const { return _allowed & what; }
  char Next() const { return _rest.empty() ? '\0' : _rest[0]; }
  bool Skip(std::string_view word) {
    if (!_rest.starts_with(word)) return false;
    _rest.remove_prefix(word.size());
    return true;
  }

  void SignsAndBlanks(unsigned sign) {
    for (;;) {
      _rest.remove_prefix(std::min(_rest.find_first_not_of(blanks), _rest.size()));
      if (!_signed && May(sign) && (Next() == '-' || Next() == '+')) {
        _signed = true;
        _number.negative = Next() == '-';
        _rest.remove_prefix(1);
      } else if (!_money && May(NumberText::Currency) && Skip(currency)) {
        _money = true;
      } else {
        return;
      }
    }
  }

  bool Digits() {
    bool any = false, afterPoint = false;
    for (;; _rest.remove_prefix(1)) {
      if (IsDigit(Next())) {
        any = true;
        // Zeros in front only say where the point is.
        bool counts = Next() != '0' || !_number.digits.empty();
        if (counts) _number.digits += Next();
        if (counts && !afterPoint) ++_number.point;
        if (!counts && afterPoint) --_number.point;
      } else if (Next() == '.' && !afterPoint && May(NumberText::Point)) {
        afterPoint = true;
      } else if (Next() != ',' || !any || afterPoint || !May(NumberText::Groups)) {
        return any;
      }
    }
  }

  // The power after an "e"; nothing is taken when no number follows.
  int Exponent() {
    std::string_view power = _rest.substr(1);
    bool negative = power.starts_with('-');
    if (negative || power.starts_with('+')) power.remove_prefix(1);
    if (power.empty() || !IsDigit(power[0])) return 0;
    int value = 0;
    for (; !power.empty() && IsDigit(power[0]); power.remove_prefix(1))
      value = std::min(value * 10 + (power[0] - '0'), farthest);
    _rest = power;
    return negative ? -value : value;
  }
};

template <class T>
std::optional<T> FromText(const std::string& text) {
  T value{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() ? std::optional(value) : std::nullopt;
}

template <std::integral T>
std::optional<T> Convert(const Number& number) {
  auto digits = static_cast<int>(number.digits.size());
  if (digits == 0) return T{0};
  if (digits > number.point || number.point > std::numeric_limits<T>::digits10 + 1) return {};
  std::string zeros(static_cast<size_t>(number.point - digits), '0');
  return FromText<T>((number.negative ? "-" : "") + number.digits + zeros);
}

template <std::floating_point T>
std::optional<T> Convert(const Number& number) {
  // Closer to 0 than anything a T can hold.
  constexpr int nothing = std::numeric_limits<T>::min_exponent10 - std::numeric_limits<T>::digits10 - 2;
  if (number.digits.empty() || number.point < nothing) return T{0};
  return FromText<T>((number.negative ? "-0." : "0.") + number.digits + "e" + std::to_string(number.point));
}

template <std::same_as<Decimal> T>
std::optional<T> Convert(const Number& number) {
  return Decimal::Of(number.negative, number.digits, number.point);
}

}  // namespace

template <class T>
std::optional<T> NumberText::Read(std::string_view text, Allowed allowed) {
  auto number = Reader(text, allowed).Read();
  return number ? Convert<T>(*number) : std::nullopt;
}
template std::optional<int32_t> NumberText::Read(std::string_view, Allowed);
template std::optional<int64_t> NumberText::Read(std::string_view, Allowed);
template std::optional<float> NumberText::Read(std::string_view, Allowed);
template std::optional<double> NumberText::Read(std::string_view, Allowed);
template std::optional<Decimal> NumberText::Read(std::string_view, Allowed);

}  // namespace game
