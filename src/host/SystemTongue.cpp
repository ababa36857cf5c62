#include "host/SystemTongue.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <vector>

namespace game {

namespace {

// Those of the game's texts, as phones call them, and two more that Norwegians use.
constexpr std::array<std::string_view, 24> spoken{"en", "zh", "da", "nl", "fi", "fr", "de", "hi",
                                                  "id", "in", "it", "ja", "ko", "nb", "nn", "no",
                                                  "pl", "pt", "ru", "es", "sv", "th", "tr", "vi"};

struct Word {
  std::string language, country;
};
// "de_DE.UTF-8@euro"; a browser's may also name the script, "zh_Hant-TW"
Word Parse(std::string_view text) {
  text = text.substr(0, text.find_first_of(".@"));
  size_t end = text.find('_'), last = text.find_last_of("_-");
  std::string_view language = text.substr(0, end), country = end == text.npos ? "" : text.substr(last + 1);
  bool isCountry =
      country.size() == 2 && std::ranges::all_of(country, [](char c) { return c >= 'A' && c <= 'Z'; });
  return {std::string(language), isCountry ? std::string(country) : ""};
}

}  // namespace

SystemTongue SystemTongue::Read(std::string (*setting)(std::string_view name)) {
  std::vector<std::string> words;
  std::string list = setting("LANGUAGE");
  for (std::string_view left = list; !left.empty();) {
    size_t end = std::min(left.find(':'), left.size());
    words.emplace_back(left.substr(0, end));
    left.remove_prefix(std::min(end + 1, left.size()));
  }
  // Only the first of these counts; a neutral one means that no language is wanted at all.
  for (std::string_view name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    std::string word = setting(name);
    if (word.empty()) continue;
    if (word == "C" || word == "POSIX") return {};
    words.push_back(std::move(word));
    break;
  }

  SystemTongue tongue;
  auto first = std::ranges::find_if(words, [](const std::string& word) {
    return std::ranges::find(spoken, Parse(word).language) != spoken.end();
  });
  if (first != words.end()) tongue.language = Parse(*first).language;
  if (tongue.language == "id") tongue.language = "in";
  for (auto word = first == words.end() ? words.begin() : first; word != words.end(); ++word) {
    if (std::string country = Parse(*word).country; !country.empty()) {
      tongue.country = country;
      break;
    }
  }
  return tongue;
}

SystemTongue SystemTongue::Read() {
  return Read([](std::string_view name) {
    const char* word = std::getenv(std::string(name).c_str());
    return std::string(word ? word : "");
  });
}

}  // namespace game
