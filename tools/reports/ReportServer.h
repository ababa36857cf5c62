#pragma once
#include <atomic>
#include <cstdint>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "base/Json.h"
#include "server/LocalPort.h"

namespace tools {

// Takes what the game reports, on this machine and for nobody else, and turns it into a list that people can
// read. It checks signatures as the real servers do.
class ReportServer {
 public:
  struct Keys {
    std::string signing, revenue;                         // as the settings write them
    static Keys FromSettings(std::string_view settings);  // of the phone: content/host/settings.json
  };
  struct Report {
    std::string path;  // where it arrived
    engine::Json record;
    std::string Line() const;
  };

  explicit ReportServer(Keys keys, uint16_t port = 0);
  ~ReportServer();
  ReportServer(const ReportServer&) = delete;

  std::string Address() const;  // "http://127.0.0.1:PORT"
  // From now on every report gets this answer. What isn't answered by 200 isn't taken; 0 keeps the game
  // waiting until there is another answer.
  void AnswerWith(int status) { _status = status; }
  std::vector<Report> Take();  // what has arrived since the last question, in order
  int Posts() const { return _posts; }
  void Print(bool prints) { _prints = prints; }

 private:
  void Listen();
  void Serve(int client);
  int Answer(const std::string& path, const std::string& head, const std::string& body);
  std::vector<Report> Read(const std::string& path, const std::string& head, const std::string& body) const;

  const Keys _keys;
  const LocalPort _port;
  std::atomic<bool> _isStopping = false, _prints = false;
  std::atomic<int> _status = 200, _posts = 0;
  std::mutex _lock;
  std::vector<Report> _reports;
  std::thread _listener;
};

}  // namespace tools
