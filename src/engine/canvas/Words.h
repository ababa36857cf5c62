#pragma once
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What the game says, in the player's language. Texts on the screen are given by id ("110004") and follow
// when the language changes; places like {0} or {score} are filled with arguments.
class Words {
 public:
  using Arguments = std::vector<std::pair<std::string, std::string>>;

  // Where the texts come from: the id's text in the language that holds now, or none.
  static void SetSource(std::function<std::optional<std::string>(std::string_view id)> source);
  static void Changed();  // the language is another one now
  static int Version();   // grows with each change
  static std::string Say(std::string_view id,
                         const Arguments& arguments = {});  // "" when there is no such text
  static std::string Fill(std::string_view text, const Arguments& arguments);
  static void Reset();
};

}  // namespace engine
