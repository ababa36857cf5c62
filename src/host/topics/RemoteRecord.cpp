/*
 * Keeps a list of the living records, so that a fetched topic, a general reset or a lookup by name
 * can reach them. Constructor and destructor keep the list right.
 */
#include "host/topics/RemoteRecord.h"

#include <fmt/format.h>

#include "app/Resets.h"

namespace game {

namespace {

// Most records stand beside their owners from the program's first moment on, whichever comes first.
std::vector<AnyRemoteRecord*>& All() {
  // Made at the first call, inside a record's constructor at the latest, so it is destroyed after
  // the static records, whose destructors still use it.
  static std::vector<AnyRemoteRecord*> all;
  return all;
}

}  // namespace

AnyRemoteRecord::AnyRemoteRecord(std::string_view topic, Renewed renewed) : _topic(topic), _renewed(renewed) {
  All().push_back(this);
  Resets::Add(&DropAll);
}

AnyRemoteRecord::~AnyRemoteRecord() { std::erase(All(), this); }

void AnyRemoteRecord::TopicFetched(std::string_view topic) {
  for (AnyRemoteRecord* record : All())
    if (record->_renewed == Renewed::AtOnce && record->_topic == topic) record->Refresh();
}

void AnyRemoteRecord::DropAll() {
  for (AnyRemoteRecord* record : All()) record->Drop();
}

std::string AnyRemoteRecord::Name() const { return fmt::format("{}/{}", _topic, Type()); }

std::vector<std::string> AnyRemoteRecord::Names() {
  std::vector<std::string> names;
  for (const AnyRemoteRecord* record : All()) names.push_back(record->Name());
  return names;
}

std::optional<std::string> AnyRemoteRecord::Print(std::string_view name) {
  // AsJson reads a record that nobody has needed yet, so printing can fetch it.
  for (const AnyRemoteRecord* record : All())
    if (record->Type() == name || record->Name() == name) return record->AsJson().Text();
  return {};
}

}  // namespace game
