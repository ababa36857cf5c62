#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"

namespace game::GameStrategyModule {

class StrategyLog;

// Reading of the configuration texts. Whatever a rule lacks is thrown as an engine::JsonError.

// Reads the rules of a list one after the other. A rule that can't be read costs that rule and one line in
// the log. A text that is no list at all is an error of the whole.
void EachRule(StrategyLog& log, std::string_view listName, std::string_view text,
              const std::function<void(const engine::Json& rule)>& read);
void EachRule(StrategyLog& log, std::string_view listName, const engine::Json& list,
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
