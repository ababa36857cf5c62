#include "strategy/engine/RuleReading.h"

#include <fmt/format.h>

#include "strategy/engine/StageTools.h"

namespace game::GameStrategyModule {

using engine::Json;
using engine::JsonError;

void EachRule(StrategyLog& log, std::string_view listName, std::string_view text,
              const std::function<void(const Json& rule)>& read) {
  Json list;
  if (!Json::TryParse(text, list) || !list.IsArray())
    throw JsonError(fmt::format("{}: expected a list of rules in JSON", listName));
  EachRule(log, listName, list, read);
}

void EachRule(StrategyLog& log, std::string_view listName, const Json& list,
              const std::function<void(const Json& rule)>& read) {
  for (size_t place = 0; place < list.Size(); ++place) {
    try {
      read(list[place]);
    } catch (const JsonError& error) {
      log.LogError(fmt::format("{}, rule {}: {}; the rule is left out", listName, place, error.what()));
    }
  }
}

const Json& Need(const Json& rule, std::string_view name) {
  if (const Json* member = rule.Find(name)) return *member;
  throw JsonError(fmt::format("\"{}\" is missing", name));
}

const Json::List& NeedList(const Json& rule, std::string_view name) {
  const Json& list = Need(rule, name);
  if (!list.IsArray()) throw JsonError(fmt::format("\"{}\": expected a list, not {}", name, list.Text()));
  return list.Items();
}

void EachPair(const Json& list, const std::function<void(const Json&, const Json&)>& read) {
  if (!list.IsArray() || list.Size() % 2 != 0)
    throw JsonError(fmt::format("expected a list of pairs, not {}", list.Text()));
  for (size_t place = 0; place < list.Size(); place += 2) read(list[place], list[place + 1]);
}

std::vector<float> FloatList(const Json& list) {
  std::vector<float> numbers;
  bool isList = list.IsArray();
  for (const Json& item : list.Items()) {
    isList = isList && item.IsNumber();
    numbers.push_back(static_cast<float>(item.AsDouble()));
  }
  if (!isList) throw JsonError(fmt::format("expected a list of numbers, not {}", list.Text()));
  return numbers;
}

std::vector<std::string> StringList(const Json& list) {
  if (!list.IsArray()) throw JsonError(fmt::format("expected a list of texts, not {}", list.Text()));
  std::vector<std::string> texts;
  for (const Json& item : list.Items()) {
    if (item.IsText()) texts.push_back(item.AsText());
  }
  return texts;
}

std::string PlainText(const Json& value) {
  if (value.IsText()) return value.AsText();
  return value.IsNumber() ? value.Text() : std::string();
}

}  // namespace game::GameStrategyModule
