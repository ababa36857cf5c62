#pragma once
#include <string>
#include <string_view>

namespace game {

// Which language and country this computer is set to, as all its programs understand it: LANGUAGE, a list of
// which the first language counts that the game speaks, then LC_ALL, LC_MESSAGES and LANG. A word such as
// "zh_TW.UTF-8" names both; a country that it lacks comes from the next word that has one.
struct SystemTongue {
  std::string language = "en";  // two small letters, Indonesian by the old "in", as phones say it
  std::string country = "US";

  // `setting` answers what such a word holds, "" when there is none.
  static SystemTongue Read(std::string (*setting)(std::string_view name));
  static SystemTongue Read();
};

}  // namespace game
