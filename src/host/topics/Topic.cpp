#include "host/topics/Topic.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "host/PlatformBridge.h"

namespace game {

using engine::Json;

namespace {

std::string TextOf(const Json& value) {
  if (value.IsNull()) return {};
  if (value.IsText()) return value.AsText();
  if (value.IsBool()) return value.AsBool() ? "True" : "False";
  if (value.IsDouble()) return fmt::format("{}", value.AsDouble());
  return value.Text();
}

std::string_view Trimmed(std::string_view text) {
  auto first = text.find_first_not_of(" \t\r\n");
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

template <class T>
void ToNumber(std::string_view text, T& into) {
  text = Trimmed(text);
  if (text.starts_with('+')) text.remove_prefix(1);
  T value;
  auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error == std::errc() && stop == text.data() + text.size()) into = value;
}

}  // namespace

bool Topic::Flag(std::string_view key, bool otherwise) const {
  return PlatformBridge::GetVantorBooleanTopicX(_id, key, otherwise ? "true" : "false");
}

double Topic::Number(std::string_view key, double otherwise) const {
  return PlatformBridge::GetVantorDoubleTopicX(_id, key, fmt::format("{}", otherwise));
}

std::string Topic::Text(std::string_view path, std::string_view otherwise) {
  auto value = Find(path);
  return value ? TextOf(*value) : std::string(otherwise);
}

void Topic::Read(std::string_view path, int& into) { ToNumber(Text(path), into); }
void Topic::Read(std::string_view path, double& into) { ToNumber(Text(path), into); }
void Topic::Read(std::string_view path, float& into) {
  double value = into;
  Read(path, value);
  into = static_cast<float>(value);
}
void Topic::Read(std::string_view path, bool& into) {
  std::string text = Text(path);
  auto word = Trimmed(text);
  auto is = [&](std::string_view other) {
    return std::ranges::equal(word, other, [](char a, char b) { return (a | 0x20) == b; });
  };
  if (is("true")) into = true;
  if (is("false")) into = false;
}

const Json* Topic::Find(std::string_view path) {
  auto slash = path.find('/');
  auto key = path.substr(0, slash);
  auto known = _keys.find(key);
  if (known == _keys.end()) {
    std::string text = PlatformBridge::GetVantorConfigTopicX(_id, key);
    // What isn't JSON stays a text, which then fits nowhere.
    Json value;
    if (!Json::TryParse(text, value)) value = text;
    known = _keys.emplace(key, std::move(value)).first;
  }
  const Json* value = &known->second;
  if (value->IsText() && value->AsText().empty()) return nullptr;
  while (slash != path.npos) {
    path.remove_prefix(slash + 1);
    slash = path.find('/');
    value = Opened(*value).Find(path.substr(0, slash));
    if (!value) return nullptr;
  }
  return value;
}

const Json& Topic::Opened(const Json& value) {
  if (!value.IsText()) return value;
  static const Json nothing;
  if (value.AsText().empty()) return nothing;
  Json inner;
  if (!Json::TryParse(value.AsText(), inner)) return value;
  return _opened.emplace_back(std::move(inner));
}

}  // namespace game
