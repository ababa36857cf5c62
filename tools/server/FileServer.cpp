/*
 * Serves files over HTTP, with faults that can be ordered for each path. A listener thread hands
 * each connection to a thread of its own, which reads and answers requests until Read or Answer
 * returns false or the server stops. Orders come from Break or from a request for /fault, and
 * share one lock with the log. The stop flag is set by the destructor, or by the listener when a
 * limit is passed, and the listener joins the connection threads before it ends.
 */
#include "server/FileServer.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>
#include <utility>

namespace tools {

namespace fs = std::filesystem;

namespace {

constexpr size_t mostClients = 256;

std::string TagOf(const fs::path& file) {
  return fmt::format("\"{:x}-{:x}\"", fs::file_size(file),
                     fs::last_write_time(file).time_since_epoch().count());
}

}  // namespace

Fault::Kind Fault::KindOf(std::string_view name) {
  // The order has to be that of Kind, since the position becomes the value: "cut" is at 1, as
  // Kind::Cut is.
  constexpr std::string_view names[] = {"none",     "cut",        "status",     "silent", "too-long",
                                        "redirect", "whole-file", "wrong-part", "no-tag", "always-new"};
  auto found = std::ranges::find(names, name);
  if (found == std::end(names)) throw std::runtime_error(fmt::format("{}: there is no such fault", name));
  return static_cast<Kind>(found - names);
}

FileServer::FileServer(fs::path folder, Limits limits, uint16_t port)
    : _folder(std::move(folder)), _limits(limits), _port(port) {
  _listener = std::thread([this] { Listen(); });
}

FileServer::~FileServer() {
  _isStopping = true;
  Wait();
}

void FileServer::Wait() {
  // The destructor calls this again after an earlier Wait, and a second join would throw.
  if (_listener.joinable()) _listener.join();
}

std::string FileServer::Address(std::string_view path) const {
  return fmt::format("http://127.0.0.1:{}/{}", _port.Number(), path);
}

void FileServer::Listen() {
  while (!_isStopping) {
    if (_requests >= _limits.requests || std::chrono::steady_clock::now() - _begun > _limits.time)
      _isStopping = true;
    int client = _port.Next();
    if (client < 0) continue;
    if (_clients.size() >= mostClients) {
      ::close(client);
      continue;
    }
    _clients.emplace_back([this, client] { Serve(client); });
  }
  // Only this thread touches the list, so the list needs no lock.
  for (std::thread& client : _clients) client.join();
}

void FileServer::Serve(int client) {
  // Head and file are sent separately. Without this the system may hold back a small second piece
  // until the first is acknowledged.
  int yes = 1;
  ::setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  std::string text;
  while (!_isStopping) {
    Request request;
    // One read may bring more than one request, so text is kept between rounds and looked at
    // first. Polling before Read lets an idle connection notice the stop.
    if (text.find("\r\n\r\n") == text.npos && !LocalPort::HasInput(client)) continue;
    if (!Read(client, text, request) || !Answer(client, request) || !request.staysOpen) break;
  }
  ::close(client);
}

// False when the other side has gone.
bool FileServer::Read(int client, std::string& text, Request& into) {
  size_t end;
  while ((end = text.find("\r\n\r\n")) == text.npos) {
    char part[4096];
    ssize_t length = ::recv(client, part, sizeof part, 0);
    if (length <= 0 || text.size() > 64 * 1024) return false;
    text.append(part, static_cast<size_t>(length));
  }
  std::string head = text.substr(0, end + 2);
  text.erase(0, end + 4);
  size_t path = head.find(' ') + 1;
  into.path = head.substr(path, head.find(' ', path) - path);
  if (size_t query = into.path.find('?'); query != into.path.npos) {
    into.query = into.path.substr(query + 1);
    into.path.resize(query);
  }
  if (size_t range = head.find("Range: bytes="); range != head.npos) {
    long long first = -1, last = -1;
    // "100-" fills in only first, and last stays -1, which means the end of the file. "-500" reads
    // as first = -500, which Answer treats as no range.
    if (std::sscanf(head.c_str() + range, "Range: bytes=%lld-%lld", &first, &last) > 0) {
      into.first = first;
      into.last = last;
    }
  }
  into.staysOpen = head.find("Connection: close") == head.npos;
  // Methods other than GET also end the connection, without an answer.
  return head.starts_with("GET ");
}

void FileServer::Break(std::string_view path, Fault fault) {
  std::lock_guard guard(_lock);
  // The empty path stands for all, so it replaces the orders for single paths. Mend relies on
  // this.
  if (path.empty()) _faults.clear();
  _faults.insert_or_assign(std::string(path), fault);
}

Fault FileServer::FaultOf(const std::string& path) {
  std::lock_guard guard(_lock);
  auto found = _faults.find(path);
  if (found == _faults.end()) found = _faults.find("");
  // With times at 1 the first request gets the fault and leaves 0, and the next gets none. A path
  // with its own entry doesn't fall back to the one for all, even when it is used up.
  return found == _faults.end() || found->second.times-- <= 0 ? Fault() : found->second;
}

// "path=/a.bundle&kind=cut&number=1000&times=1"
void FileServer::TakeOrder(const std::string& query) {
  std::map<std::string, std::string> words;
  for (size_t at = 0; at < query.size();) {
    size_t end = std::min(query.find('&', at), query.size()), equals = query.find('=', at);
    if (equals < end) words[query.substr(at, equals - at)] = query.substr(equals + 1, end - equals - 1);
    at = end + 1;
  }
  Fault fault{.kind = Fault::KindOf(words["kind"]), .number = std::atoll(words["number"].c_str())};
  if (words.contains("times")) fault.times = std::atoi(words["times"].c_str());
  Break(words["path"], fault);
}

void FileServer::Note(const std::string& line) {
  if (_prints) {
    fmt::print("{}\n", line);
    std::fflush(stdout);
  }
  std::lock_guard guard(_lock);
  _log.push_back(line);
}

std::vector<std::string> FileServer::TakeLog() {
  std::lock_guard guard(_lock);
  return std::exchange(_log, {});
}

// False when the connection is over.
bool FileServer::Answer(int client, const Request& request) {
  ++_requests;
  auto say = [&](int status, std::string_view headers, std::string_view text) {
    Note(fmt::format("{} {}", request.path, status));
    return Send(client, fmt::format("HTTP/1.1 {} {}\r\n{}Content-Length: {}\r\n\r\n{}", status,
                                    status == 200 ? "OK" : "No", headers, text.size(), text));
  };
  // Looked at before the faults, so an order still gets through when all paths are broken.
  if (request.path == "/fault") {
    try {
      TakeOrder(request.query);
      return say(200, "", "as you wish\n");
    } catch (const std::exception& why) {
      return say(400, "", why.what());
    }
  }

  Fault fault = FaultOf(request.path);
  // The leading / has to go, since joining an absolute path would throw the folder away.
  fs::path place = fs::path(request.path).relative_path(), file = _folder / place;
  bool leadsOut = std::ranges::find(place, "..") != place.end();
  if (fault.kind == Fault::Kind::Status) return say(static_cast<int>(fault.number), "", "broken");
  if (fault.kind == Fault::Kind::Redirect) return say(302, fmt::format("Location: {}\r\n", request.path), "");
  if (fault.kind == Fault::Kind::Silent) {
    Note(request.path + " silent");
    // A client that hangs up counts as input too, so this ends when it gives up.
    while (!_isStopping && !LocalPort::HasInput(client)) {
    }
    return false;
  }
  if (leadsOut || !fs::is_regular_file(file)) return say(404, "", "no such file");

  auto size = static_cast<int64_t>(fs::file_size(file));
  bool isPart = request.first >= 0 && fault.kind != Fault::Kind::WholeFile;
  if (isPart && request.first >= size)
    return say(416, fmt::format("Content-Range: bytes */{}\r\n", size), "");
  int64_t first = isPart ? request.first : 0;
  // With a size of 1000, "100-" gives 100 to 999, and "900-2000" gives 900 to 999. An empty file
  // has last = -1 and so a count of 0.
  int64_t last = isPart && request.last >= 0 ? std::min(request.last, size - 1) : size - 1;
  // The head names the shifted range: 100-199 with number 10 is sent as 90-199, which is 110
  // bytes.
  if (fault.kind == Fault::Kind::WrongPart) first = std::max<int64_t>(0, first - fault.number);
  int64_t count = last - first + 1,
          announced = count + (fault.kind == Fault::Kind::TooLong ? fault.number : 0);

  std::string head = fmt::format("HTTP/1.1 {}\r\n", isPart ? "206 Partial Content" : "200 OK");
  if (isPart) head += fmt::format("Content-Range: bytes {}-{}/{}\r\n", first, last, size);
  if (fault.kind != Fault::Kind::NoTag) {
    std::string tag = fault.kind == Fault::Kind::AlwaysNew ? fmt::format("\"{}\"", ++_versions) : TagOf(file);
    head += fmt::format("ETag: {}\r\n", tag);
  }
  head += fmt::format("Content-Length: {}\r\n\r\n", announced);
  Note(isPart ? fmt::format("{} 206 {}-{}", request.path, first, last) : request.path + " 200");
  bool isCut = fault.kind == Fault::Kind::Cut && fault.number < count;
  bool isSent = Send(client, head) && SendFile(client, file, first, isCut ? fault.number : count);
  // After fewer bytes than announced the client still waits for more, so the connection has to
  // end.
  return isSent && !isCut && announced == count;
}

bool FileServer::Send(int client, std::string_view bytes) const {
  while (!bytes.empty() && !_isStopping) {
    // send may take only a part, hence the loop. MSG_NOSIGNAL makes a client that has gone an
    // error here and not a signal that ends the process.
    ssize_t sent = ::send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent <= 0) return false;
    bytes.remove_prefix(static_cast<size_t>(sent));
  }
  return bytes.empty();
}

bool FileServer::SendFile(int client, const fs::path& file, int64_t first, int64_t count) const {
  int in = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
  std::string part(256 * 1024, '\0');
  while (count > 0) {
    ssize_t read = ::pread(in, part.data(), std::min<size_t>(part.size(), static_cast<size_t>(count)), first);
    if (read <= 0 || !Send(client, {part.data(), static_cast<size_t>(read)})) break;
    first += read;
    count -= read;
  }
  ::close(in);
  return count == 0;
}

}  // namespace tools
