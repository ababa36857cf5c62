#pragma once
#include <memory>
#include <string_view>

#include "base/Fields.h"
#include "host/topics/Topic.h"

namespace game {

// What the phone's settings say of one thing, kept beside the code that lives by it:
//
//   struct GoldOffer {
//     int popups = 3;
//     static GoldOffer Read(const Topic& topic);
//   };
//   RemoteRecord<GoldOffer> offer{"topic-8ewa4vwjj"};
//   if (offer->popups > 0) ...
//
// The phone is asked when somebody first needs it; then it is known by heart until the game ends. Main thread
// only.
class AnyRemoteRecord {
 public:
  // Some must follow at once when the phone has got a newer topic while the game runs.
  enum class Kept { UntilTheEnd, UntilANewerOneIsFetched };
  AnyRemoteRecord(const AnyRemoteRecord&) = delete;
  static void TopicFetched(std::string_view topic);

  virtual void Refresh() = 0;  // reads it anew, at once
  virtual void Drop() = 0;     // it is read anew when somebody needs it

 protected:
  AnyRemoteRecord(std::string_view topic, Kept kept);
  ~AnyRemoteRecord();
  std::string_view _topic;

 private:
  Kept _kept;
};

template <class T>
class RemoteRecord final : public AnyRemoteRecord {
 public:
  explicit RemoteRecord(std::string_view topic, Kept kept = Kept::UntilTheEnd)
      : AnyRemoteRecord(topic, kept) {}

  // Whoever holds this keeps the record as it is now, also when a newer one is read.
  const std::shared_ptr<T>& Share() const {
    if (!_record) _record = std::make_shared<T>(T::Read(Topic(_topic)));
    return _record;
  }
  const T& operator*() const { return *Share(); }
  const T* operator->() const { return Share().get(); }
  const T* IfRead() const { return _record.get(); }  // null until somebody has needed it
  T& Change() { return *Share(); }                   // for rules that put something else in its place

  void Refresh() override { _record = std::make_shared<T>(T::Read(Topic(_topic))); }
  void Drop() override { _record.reset(); }

 private:
  mutable std::shared_ptr<T> _record;
};

}  // namespace game
