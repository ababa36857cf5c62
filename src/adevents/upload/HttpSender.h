#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "adevents/Looper.h"
#include "device/Http.h"

namespace adevents {

// The library's way to servers. It goes on while the game shows no frames, in the background; the answers
// come on the library's thread.
class HttpSender {
 public:
  struct Answer {
    std::string text;
    int status = 0;  // the server's, or one of these
    std::string failure;
  };
  static constexpr int noAnswer = 0, notStarted = -1, notSent = -2;
  using Answered = std::function<void(const Answer&)>;

  explicit HttpSender(Looper& serial) : _serial(serial) {}
  // With an address that is none the answer is there before this returns.
  void Request(engine::HttpRequest request, Answered answered);
  // Calls back only when the whole file is there; until then it grows under its temporary name.
  void Download(const std::string& address, const std::filesystem::path& target,
                const std::filesystem::path& temporary, std::function<void()> done);

 private:
  Looper& _serial;
  engine::Http _http;
};

}  // namespace adevents
