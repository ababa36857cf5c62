#pragma once
#include <atomic>
#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "server/LocalPort.h"

namespace tools {

// What goes wrong with the answers for a path.
struct Fault {
  enum class Kind {
    None,
    Cut,        // the connection ends after so many bytes of the file
    Status,     // another status, with a short text
    Silent,     // nothing comes at all
    TooLong,    // announces so many bytes more than there are
    Redirect,   // to itself, without end
    WholeFile,  // knows no parts
    WrongPart,  // begins so many bytes too early
    NoTag,      // doesn't say which version it is
    AlwaysNew,  // says each time that the file has changed
  };
  Kind kind = Kind::None;
  int64_t number = 0;
  int times = 1'000'000;

  static Kind KindOf(std::string_view name);  // "cut", "status" ...; throws std::runtime_error
};

// Serves the files of a folder to this machine and to nobody else: whole or in parts, each version with its
// own mark. For trying out downloads, and whatever can go wrong with them. It stops by itself.
class FileServer {
 public:
  struct Limits {
    int requests = 10'000;
    std::chrono::seconds time{600};
  };
  explicit FileServer(std::filesystem::path folder, Limits limits = {10'000, std::chrono::seconds(600)},
                      uint16_t port = 0);
  ~FileServer();
  FileServer(const FileServer&) = delete;

  std::string Address(std::string_view path = "") const;  // "http://127.0.0.1:PORT/path"
  void Break(std::string_view path, Fault fault);
  void Mend() { Break("", {}); }
  // "/a.bundle 206 100-199" for each answer since the last question.
  std::vector<std::string> TakeLog();
  void Print(bool prints) { _prints = prints; }
  void Wait();  // until it has stopped by itself

 private:
  struct Request {
    std::string path, query;
    int64_t first = -1, last = -1;  // the part that is asked for
    bool staysOpen = true;
  };
  void Listen();
  void Serve(int client);
  bool Answer(int client, const Request& request);
  bool Send(int client, std::string_view bytes) const;
  bool SendFile(int client, const std::filesystem::path& file, int64_t first, int64_t count) const;
  Fault FaultOf(const std::string& path);
  void TakeOrder(const std::string& query);
  void Note(const std::string& line);
  static bool Read(int client, std::string& text, Request& into);

  const std::filesystem::path _folder;
  const Limits _limits;
  const std::chrono::steady_clock::time_point _begun = std::chrono::steady_clock::now();
  const LocalPort _port;
  std::atomic<bool> _isStopping = false, _prints = false;
  std::atomic<int> _requests = 0, _versions = 0;
  std::mutex _lock;
  std::map<std::string, Fault, std::less<>> _faults;  // "" for all paths
  std::vector<std::string> _log;
  std::list<std::thread> _clients;
  std::thread _listener;
};

}  // namespace tools
