#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Task.h"

namespace engine {

class Worker;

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
  std::vector<std::pair<std::string, double>> steps;  // how long each took, where the device tells
  std::string server;                                 // its number

  // Which part of a file this is: its first byte, and how long the whole file is (0 when nobody knows).
  struct Range {
    int64_t first = 0, all = 0;
  };

  bool IsSuccess() const { return end == End::Answered && status >= 200 && status < 300; }
  std::string_view Header(std::string_view name) const;  // the first of that name; "" when there is none
  std::optional<Range> ContentRange() const;
};

struct HttpRequest {
  struct Part {  // of a form that carries files
    std::string name, value;
    std::string fileName;  // none for a plain field
    std::string fileType;  // "application/zip"; by the file's name when empty
  };

  std::string address;  // http or https
  std::string method;   // "PUT"; GET or POST when empty
  std::vector<std::pair<std::string, std::string>> headers;
  std::optional<std::string> body;  // posts it, as a form unless a header says otherwise
  std::vector<Part> parts;          // posts these
  double connectSeconds = 10;
  double totalSeconds = 30;  // 0: as long as it takes
  double silentSeconds = 0;  // so long may the server say nothing; 0: for ever
  // A longer answer fails, unless the request takes the bytes itself.
  size_t longestBody = 16 << 20;
  // Takes the answer piece by piece, as it comes, on the network's own thread: so a large file needs neither
  // memory nor the game's time. Status and headers are there from the first piece on, and every byte that
  // came is handed over, also when the connection breaks. A failure in here ends the request.
  std::function<void(const HttpResponse&, std::string_view bytes)> onBytes;
  size_t largestPiece = 102'400;
  std::function<void(int64_t done, int64_t all)> onProgress;  // `all` is 0 when the server doesn't say
  // For whoever has more to do with those bytes: called once at the end, still on that thread. What it
  // changes or fails with is part of the answer.
  std::function<void(HttpResponse&)> onEnd;

  static std::string Form(const std::vector<std::pair<std::string, std::string>>& fields);
};

// The game's way to servers. Requests run side by side on a thread of their own while the game goes on; what
// comes of them is told on the main thread, at the beginning of a frame. Any thread may send and abort.
class Http {
 public:
  using Finished = std::function<void(const HttpResponse&)>;

  Http();
  ~Http();  // aborts what is under way
  Http(const Http&) = delete;

  static Http& Shared();  // first asked for on the main thread
  // `finished` is called exactly once, after everything else. The number is for Abort.
  int Send(HttpRequest request, Finished finished);
  void Abort(int number);  // nothing is told any more

  // For tasks. The request ends with the task.
  static Task<HttpResponse> Fetch(HttpRequest request);
  // For worker threads: returns with the answer. The callbacks come on the same thread.
  static HttpResponse Wait(HttpRequest request);

 private:
  struct Transfer;
  using Transfers = std::vector<std::shared_ptr<Transfer>>;

  explicit Http(bool hasWorker);
  void Serve();
  bool Exchange();
  void NoteEnded();
  void Tell();
  std::shared_ptr<Transfer> Take(int number);

  void* _connections;
  std::mutex _lock;
  Transfers _transfers;  // those that somebody still waits for
  Transfers _new, _aborted;
  int _last = 0, _connected = 0;
  bool _isServed = false;  // by the worker
  std::unique_ptr<Worker> _worker;
};

}  // namespace engine
