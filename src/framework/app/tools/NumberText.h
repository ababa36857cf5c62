#pragma once
#include <cmath>
#include <limits>
#include <optional>
#include <string_view>

namespace game {

// A number as somebody wrote it: in a configuration table, a host answer, a label. Always with "." as the
// decimal point, whatever language the phone speaks. Blanks around it never matter.
class NumberText {
 public:
  // What may stand in the text besides digits.
  enum Allowed : unsigned {
    LeadingSign = 1,
    TrailingSign = 2,
    Parentheses = 4,  // (5) is -5
    Point = 8,
    Groups = 16,  // 1,200
    Exponent = 32,
    Currency = 64,

    Whole = LeadingSign,
    Real = LeadingSign | Point | Groups | Exponent,
    Money = LeadingSign | TrailingSign | Point | Groups,
    Anything = 127
  };

  // T is a whole number of 32 or 64 bits, a float, a double or a Decimal. None when the text is no such
  // number or a T can't hold it; a whole number can't hold a fraction.
  template <class T>
  static std::optional<T> Read(std::string_view text, Allowed allowed);

  // A whole number, cut off towards zero; beyond the ends of T it is the end.
  template <class T>
  static T CutOff(double value) {
    using Limits = std::numeric_limits<T>;
    if (std::isnan(value)) return 0;
    if (value >= static_cast<double>(Limits::max())) return Limits::max();
    if (value <= static_cast<double>(Limits::min())) return Limits::min();
    return static_cast<T>(value);
  }
};

}  // namespace game
