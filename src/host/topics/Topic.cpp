#include "host/topics/Topic.h"

#include <fmt/format.h>

#include "app/tools/NumberText.h"
#include "app/Tools.h"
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
void Topic::Read(std::string_view path, bool& into) { into = Tools::CastValueBool(Json(Text(path)), into); }
void Topic::Read(std::string_view path, int& into) {
  into = NumberText::Read<int>(Text(path), NumberText::Whole).value_or(into);
}
void Topic::Read(std::string_view path, double& into) {
  into = NumberText::Read<double>(Text(path), NumberText::Real).value_or(into);
}
void Topic::Read(std::string_view path, float& into) {
  double value = into;
  Read(path, value);
  into = static_cast<float>(value);
}

const Json* Topic::Find(std::string_view path) {
  auto slash = path.find('/');
  const Json* value = &Key(path.substr(0, slash));
  if (value->IsNull()) return nullptr;
  while (value && slash != path.npos) {
    path.remove_prefix(slash + 1);
    slash = path.find('/');
    if (value->IsText()) value = &_opened.emplace_back(Opened(*value));
    value = value->Find(path.substr(0, slash));
  }
  return value;
}

const Json& Topic::Key(std::string_view key) {
  auto known = _keys.find(key);
  if (known == _keys.end())
    known = _keys.emplace(key, Opened(PlatformBridge::GetVantorConfigTopicX(_id, key))).first;
  return known->second;
}

// What isn't JSON stays a text, which then fits nowhere.
Json Topic::Opened(const Json& value) {
  Json inner;
  if (!value.IsText() || (!value.AsText().empty() && !Json::TryParse(value.AsText(), inner))) return value;
  return inner;
}

}  // namespace game
