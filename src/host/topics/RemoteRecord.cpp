#include "host/topics/RemoteRecord.h"

#include <vector>

#include "app/Resets.h"

namespace game {

namespace {

// Most records stand beside their owners from the program's first moment on, whichever comes first.
std::vector<AnyRemoteRecord*>& All() {
  static std::vector<AnyRemoteRecord*> all;
  return all;
}

void ForgetAll() {
  for (AnyRemoteRecord* record : All()) record->Drop();
}

}  // namespace

AnyRemoteRecord::AnyRemoteRecord(std::string_view topic, Kept kept) : _topic(topic), _kept(kept) {
  All().push_back(this);
  Resets::Add(&ForgetAll);
}

AnyRemoteRecord::~AnyRemoteRecord() { std::erase(All(), this); }

void AnyRemoteRecord::TopicFetched(std::string_view topic) {
  for (AnyRemoteRecord* record : All())
    if (record->_kept == Kept::UntilANewerOneIsFetched && record->_topic == topic) record->Refresh();
}

}  // namespace game
