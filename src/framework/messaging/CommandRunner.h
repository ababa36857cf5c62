#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <tuple>

#include "messaging/Subject.h"
#include "utility/ObjectRecycler.h"

namespace OVF {

// A message or command under way: which channel it is for, and what it carries.
class CommandRunner {
 public:
  virtual ~CommandRunner() = default;
  const std::string& Name() const { return _name; }
  virtual void Run() = 0;
  // Puts it back among those that will be used again. It may still be run in this frame.
  static void Recycle(std::unique_ptr<CommandRunner> runner) { runner.release()->ToRecycler(); }

 protected:
  virtual void ToRecycler() = 0;
  std::string _name;
};

template <class... T>
class CommandRunnerOf final : public CommandRunner, public IRecyclable {
 public:
  static std::unique_ptr<CommandRunner> Get(std::string_view name,
                                            std::shared_ptr<SubjectOf<const T&...>> subject, T... param) {
    auto runner = ObjectRecycler<CommandRunnerOf>::Get();
    runner->_name = name;
    runner->_subject = std::move(subject);
    runner->_param = std::tuple<T...>(std::move(param)...);
    return runner;
  }
  void Run() override {
    if (auto subject = std::exchange(_subject, nullptr))
      std::apply([&](const T&... param) { subject->Publish(param...); }, _param);
  }
  void PrepareForRecycle() override {
    _subject.reset();
    _param = {};
  }

 private:
  void ToRecycler() override {
    ObjectRecycler<CommandRunnerOf>::Recycle(std::unique_ptr<CommandRunnerOf>(this));
  }
  std::shared_ptr<SubjectOf<const T&...>> _subject;
  std::tuple<T...> _param;
};

}  // namespace OVF
