#include "bundles/BundleRecords.h"

namespace game {

using engine::Json;

namespace {

bool SaysNothing(const Json& value) {
  bool isEmpty = (value.IsArray() && value.Size() == 0) || (value.IsText() && value.AsText().empty());
  return isEmpty || value.IsNull() || value == Json(0) || value == Json(false);
}

Json WithoutDefaults(const Json& value) {
  if (value.IsArray()) {
    Json list = Json::Array();
    for (const Json& item : value.Items()) list.Add(WithoutDefaults(item));
    return list;
  }
  if (!value.IsObject()) return value;
  Json::Members members;
  for (auto& [name, member] : value.All())
    if (!SaysNothing(member)) members.emplace_back(name, WithoutDefaults(member));
  return Json::Object(std::move(members));
}

}  // namespace

std::string WriteBundleRecord(const Json& record) {
  std::string text = WithoutDefaults(record).Pretty(1);
  bool isIndent = true;
  for (char& c : text) {
    if (c == '\n') {
      isIndent = true;
    } else if (c != ' ') {
      isIndent = false;
    } else if (isIndent) {
      c = '\t';
    }
  }
  return text;
}

}  // namespace game
