/*
 * Looks up values in one topic of the remote configuration and turns them into the type the caller
 * wants. Text and the scalar reads go through Find, which gets the first part of a path from Key
 * and walks down the rest. Key asks the platform once for each key and keeps the answer in values
 * that copies of a Topic share. Flag and Number go straight to the platform instead, past both the
 * section and the kept values.
 */
#include "host/topics/Topic.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "app/Tools.h"
#include "app/tools/NumberText.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"

namespace game {

using engine::Json;

namespace {

// The other scalar reads parse this text again, so a number written as text and a bare number are
// read alike.
std::string TextOf(const Json& value) {
  if (value.IsBool()) return value.AsBool() ? "True" : "False";
  if (value.IsDouble()) return fmt::format("{}", value.AsDouble());
  return value.Plain();
}

// Developers know some keys by words of their own.
constexpr std::pair<std::string_view, std::string_view> titles[] = {
    {"ad_id", "Vantor Get GetWaterfallAdId: "},
    {"difficulty_step_length_ratio", "Vantor Get GetDifficultyStepLengthRatio: "},
    {"postback_strategy", "AcquisitionConfig is "},
    {"pre_times", "Vantor Get GetWaterfallPreTimesConfig: "},
    {"tutorial_version", "Vantor TutorialStrategy tutorial_version: "},
};

void Tell(std::string_view topic, std::string_view key, std::string_view text) {
  // Leaves before the title search and the formatting when nothing would be logged.
  if (!LogHelper::WouldLog()) return;
  auto title = std::ranges::find(titles, key, &std::pair<std::string_view, std::string_view>::first);
  if (title != std::end(titles)) return LogHelper::LogFormat("{}{}", title->second, text);
  LogHelper::LogFormat("Vantro Get {} {} is: {}", topic, key, text);
}

}  // namespace

bool Topic::Flag(std::string_view key, bool otherwise) const {
  return PlatformBridge::GetVantorBooleanTopicX(_id, key, otherwise ? "true" : "false");
}
double Topic::Number(std::string_view key, double otherwise) const {
  return PlatformBridge::GetVantorDoubleTopicX(_id, key, fmt::format("{}", otherwise));
}

std::string Topic::Text(std::string_view path, std::string_view otherwise) const {
  auto value = Find(path);
  return value ? TextOf(*value) : std::string(otherwise);
}
void Topic::Read(std::string_view path, bool& into) const {
  into = Tools::CastValueBool(Json(Text(path)), into);
}
// Text is empty when the path leads nowhere. What can't be read as a whole number leaves the old
// value in place.
void Topic::Read(std::string_view path, int& into) const {
  into = NumberText::Read<int>(Text(path), NumberText::Whole).value_or(into);
}
void Topic::Read(std::string_view path, double& into) const {
  into = NumberText::Read<double>(Text(path), NumberText::Real).value_or(into);
}
void Topic::Read(std::string_view path, float& into) const {
  double value = into;
  Read(path, value);
  into = static_cast<float>(value);
}

// The section always ends in a slash, so Find can put a path straight behind it: topic / "a" / "b"
// has the section "a/b/". The copy shares the kept values with its origin.
Topic Topic::operator/(std::string_view path) const {
  Topic below = *this;
  below._section += fmt::format("{}/", path);
  return below;
}

// For "a/b/c" it takes key a from the host, then the members b and c. A missing level ends the
// walk with null.
const Json* Topic::Find(std::string_view path) const {
  std::string whole = fmt::format("{}{}", _section, path);
  std::string_view rest = whole;
  auto slash = rest.find('/');
  const Json* value = &Key(rest.substr(0, slash));
  if (value->IsNull()) return nullptr;
  while (value && slash != rest.npos) {
    rest.remove_prefix(slash + 1);
    slash = rest.find('/');
    // A level may hold JSON written as text, which has to be opened before going deeper. The deque
    // keeps earlier elements in place as it grows, so pointers already handed out stay valid.
    if (value->IsText()) value = &_values->opened.emplace_back(Opened(*value));
    value = value->Find(rest.substr(0, slash));
  }
  return value;
}

const Json& Topic::Key(std::string_view key) const {
  auto known = _values->keys.find(key);
  if (known != _values->keys.end()) return known->second;
  std::string text = PlatformBridge::GetVantorConfigTopicX(_id, key);
  Tell(_id, key, text);
  // Empty answers are kept too, so a missing key isn't asked for again. Map entries don't move,
  // which lets callers hold the reference.
  return _values->keys.emplace(key, Opened(text)).first->second;
}

// What isn't JSON stays a text, which then fits nowhere.
Json Topic::Opened(const Json& value) {
  Json inner;
  // Opens one layer only; a text inside the opened value stays a text until Find or Read gets to
  // it.
  if (!value.IsText() || (!value.AsText().empty() && !Json::TryParse(value.AsText(), inner))) return value;
  return inner;
}

}  // namespace game
