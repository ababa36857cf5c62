#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "base/Json.h"

namespace game::GameStrategyModule {

// What the strategy remembers between rounds and after a restart. Each value is kept as its JSON text.
class IPlayerPrefsHelper {
 public:
  virtual ~IPlayerPrefsHelper() = default;

  template <class T>
  void SaveData(std::string_view key, const T& value) {
    SaveText(key, engine::ToJson(value).Text());
  }
  template <class T>
  T GetData(std::string_view key, T otherwise) {
    engine::Json json;
    if (engine::Json::TryParse(GetText(key), json)) engine::FromJson(json, otherwise);
    return otherwise;
  }

 private:
  virtual void SaveText(std::string_view key, const std::string& text) = 0;
  virtual std::string GetText(std::string_view key) = 0;  // "" when nothing is kept
};

// Where the strategy takes its chances from.
class IRandomHelper {
 public:
  virtual ~IRandomHelper() = default;
  virtual float Range(float min, float max) = 0;
};

// Where the strategy tells what it chose, and what was wrong with its configuration.
class ILogHelper {
 public:
  virtual ~ILogHelper() = default;
  virtual void Log(std::string_view text) = 0;
  virtual void LogWarning(std::string_view text) = 0;
  virtual void LogError(std::string_view text) = 0;
};

// Among the game's stored values. It lasts from the game's next save on, which comes when the board is at
// rest: a round that was killed in mid-move goes on with the plan that belongs to its board.
class DefaultPlayerPrefsHelper : public IPlayerPrefsHelper {
  void SaveText(std::string_view key, const std::string& text) override;
  std::string GetText(std::string_view key) override;
};
class DefaultRandomHelper : public IRandomHelper {
 public:
  float Range(float min, float max) override;
};
class DefaultLogHelper : public ILogHelper {
 public:
  void Log(std::string_view text) override;
  void LogWarning(std::string_view text) override;
  void LogError(std::string_view text) override;
};

// Reading of the configuration texts. Whatever a rule lacks is thrown as an engine::JsonError.

// Reads the rules of a list one after the other. A rule that can't be read costs that rule and one line in
// the log. A text that is no list at all is an error of the whole.
void EachRule(ILogHelper& log, std::string_view listName, std::string_view text,
              const std::function<void(const engine::Json& rule)>& read);
void EachRule(ILogHelper& log, std::string_view listName, const engine::Json& list,
              const std::function<void(const engine::Json& rule)>& read);

const engine::Json& Need(const engine::Json& rule, std::string_view name);
// The items of a member that must be a list.
const engine::Json::List& NeedList(const engine::Json& rule, std::string_view name);
// Walks a list that is read in twos: a condition and what it guards, and so on.
void EachPair(const engine::Json& list,
              const std::function<void(const engine::Json& first, const engine::Json& second)>& read);
std::vector<float> FloatList(const engine::Json& list);
std::vector<std::string> StringList(const engine::Json& list);  // skips what is no text
// The characters of a text without its quotes, the digits of a number; "" for anything else.
std::string PlainText(const engine::Json& value);

}  // namespace game::GameStrategyModule
