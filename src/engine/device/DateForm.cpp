/*
 * Turns the short date format of the user's locale, written for strftime, into a pattern of
 * letters: "%d.%m.%y" becomes "dd.MM.yyyy".
 */
#include "device/DateForm.h"

#include <langinfo.h>
#include <locale.h>

#include <string_view>

namespace engine {

namespace {

std::string_view PatternOf(char field) {
  switch (field) {
    case 'd':
      return "dd";
    case 'e':
      return "d";
    case 'm':
      return "MM";
    case 'y':
    case 'Y':
      return "yyyy";
    case 'D':
      return "MM/dd/yyyy";
    case 'F':
      return "yyyy-MM-dd";
    default:
      return "";
  }
}

}  // namespace

std::string ShortDateForm() {
  locale_t place = ::newlocale(LC_TIME_MASK, "", nullptr);
  std::string_view fields = place ? ::nl_langinfo_l(D_FMT, place) : "%m/%d/%Y";
  std::string pattern;
  for (size_t i = 0; i < fields.size(); ++i) {
    if (fields[i] != '%') {
      pattern += fields[i];
      continue;
    }
    // The search starts at the '%' itself, so "%-d" leads to 'd'; a '%' at the very end finds
    // nothing.
    i = fields.find_first_not_of("%-EO", i);  // how it is to be filled doesn't matter here
    if (i == fields.npos) break;
    pattern += PatternOf(fields[i]);
  }
  // `fields` points into the locale's data, so the locale has to outlive the loop.
  if (place) ::freelocale(place);
  return pattern;
}

}  // namespace engine
