#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Task.h"

namespace engine {

struct HttpResponse {
  // Answered: there is a status, whatever it is. The others mean that the answer never came, or not all of
  // it.
  enum class End { Answered, NoConnectionInTime, NotInTime, Failed };

  End end = End::Answered;
  std::string error;  // why, unless Answered
  int status = 0;
  std::string reason;
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;  // empty when the request took the bytes itself
  double seconds = 0;

  bool IsSuccess() const { return end == End::Answered && status >= 200 && status < 300; }
  std::string_view Header(std::string_view name) const;  // the first of that name; "" when there is none
};

struct HttpRequest {
  struct Part {  // of a form that carries files
    std::string name, value;
    std::string fileName;  // none for a plain field
    std::string fileType;  // "application/zip"; by the file's name when empty
  };

  std::string address;  // http or https
  std::vector<std::pair<std::string, std::string>> headers;
  std::optional<std::string> body;  // posts it, as a form unless a header says otherwise
  std::vector<Part> parts;          // posts these
  double connectSeconds = 10;
  double totalSeconds = 30;  // 0: as long as it takes
  // Takes the answer piece by piece, as it comes; status and headers are there from the first piece on. Every
  // byte that came is handed over, also when the connection breaks.
  std::function<void(const HttpResponse&, std::string_view bytes)> onBytes;
  std::function<void(int64_t done, int64_t all)> onProgress;  // `all` is 0 when the server doesn't say

  static std::string Form(const std::vector<std::pair<std::string, std::string>>& fields);
};

// The game's way to servers. Requests run side by side while the game goes on; whatever comes of them is told
// on the main thread, at the beginning of a frame.
class Http {
 public:
  using Finished = std::function<void(const HttpResponse&)>;

  Http();
  ~Http();  // aborts what is under way
  Http(const Http&) = delete;

  static Http& Shared();
  // `finished` is called exactly once, after everything else. The number is for Abort.
  int Send(HttpRequest request, Finished finished);
  void Abort(int number);  // nothing is told any more
  static void Reset();

  // For tasks. The request ends with the task.
  static Task<HttpResponse> Fetch(HttpRequest request);
  // For worker threads: returns with the answer. The callbacks come on the same thread.
  static HttpResponse Wait(HttpRequest request);

 private:
  struct Transfer;
  void* _connections;
  std::vector<std::shared_ptr<Transfer>> _transfers;
  int _last = 0;

  void Pump();
  void NoteEnded();
  void Tell(const std::shared_ptr<Transfer>& transfer);
  bool IsUnderWay(const Transfer& transfer) const;
};

}  // namespace engine
