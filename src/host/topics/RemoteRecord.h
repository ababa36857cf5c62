#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "base/TypeName.h"
#include "host/topics/Topic.h"

namespace game {

// When the phone has fetched a newer topic while the game runs, most records wait for the next start.
enum class Renewed { AtTheNextStart, AtOnce };

// What the phone's settings say of one thing, kept beside the code that lives by it:
//
//   struct GoldOffer {
//     int popups = 3;
//     Fields(popups)
//     static GoldOffer Read(const Topic& topic);
//   };
//   inline RemoteRecord<GoldOffer> goldOffer{"topic-8ewa4vwjj"};
//   if (goldOffer->popups > 0) ...
//
// The phone is asked when somebody first needs it; then it is known by heart until the game ends. Main thread
// only.
class AnyRemoteRecord {
 public:
  AnyRemoteRecord(const AnyRemoteRecord&) = delete;

  virtual void Refresh() = 0;  // reads it anew, at once
  virtual void Drop() = 0;     // it is read anew when somebody needs it

  static void TopicFetched(std::string_view topic);
  static void DropAll();

  // Each is called after its topic and its type: "topic-8ewa4vwjj/GoldOffer".
  static std::vector<std::string> Names();
  // As the game sees it now, defaults included, as JSON. The type alone will do, for the first one of it.
  static std::optional<std::string> Print(std::string_view name);

 protected:
  AnyRemoteRecord(std::string_view topic, Renewed renewed);
  ~AnyRemoteRecord();
  virtual std::string_view Type() const = 0;
  virtual engine::Json AsJson() const = 0;
  std::string_view _topic;

 private:
  std::string Name() const;
  Renewed _renewed;
};

template <class T>
class RemoteRecord final : public AnyRemoteRecord {
 public:
  using Reader = T (*)(const Topic&);
  explicit RemoteRecord(std::string_view topic, Renewed renewed = Renewed::AtTheNextStart)
      : RemoteRecord(topic, &T::Read, renewed) {}
  // Several topics may tell the same in slightly different ways.
  RemoteRecord(std::string_view topic, Reader read, Renewed renewed = Renewed::AtTheNextStart)
      : AnyRemoteRecord(topic, renewed), _read(read) {}

  // Whoever holds this keeps the record as it is now, also when a newer one is read.
  const std::shared_ptr<T>& Share() const {
    if (!_record) _record = std::make_shared<T>(_read(Topic(_topic)));
    return _record;
  }
  const T& operator*() const { return *Share(); }
  const T* operator->() const { return Share().get(); }
  const T* IfRead() const { return _record.get(); }  // null until somebody has needed it
  T& Change() { return *Share(); }                   // for rules that put something else in its place

  void Refresh() override { _record = std::make_shared<T>(_read(Topic(_topic))); }
  void Drop() override { _record.reset(); }

 private:
  std::string_view Type() const override { return engine::TypeName<T>(); }
  engine::Json AsJson() const override { return engine::ToJson(**this); }

  Reader _read;
  mutable std::shared_ptr<T> _record;
};

}  // namespace game
