#pragma once
#include <arpa/inet.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A server of one's own: answers each connection with the text that stands for its path, byte for byte, and
// closes it. What was asked is kept.
class Server {
 public:
  std::map<std::string, std::string> answers;
  std::string never = "/never";  // this one is left waiting

  Server() {
    _socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ::bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(_socket, 8);
    ::getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _port = ntohs(address.sin_port);
  }
  ~Server() {
    ::shutdown(_socket, SHUT_RDWR);
    _thread.join();
    ::close(_socket);
  }
  void Start() {
    _thread = std::thread([this] {
      for (int client; (client = ::accept(_socket, nullptr, nullptr)) >= 0;) Answer(client);
    });
  }
  std::string Address(std::string_view path) const {
    return fmt::format("http://127.0.0.1:{}{}", _port, path);
  }
  std::string Asked() {  // the latest
    std::lock_guard guard(_lock);
    return _asked.empty() ? "" : _asked.back();
  }
  std::vector<std::string> AllAsked() {
    std::lock_guard guard(_lock);
    return _asked;
  }

 private:
  int _socket, _port;
  std::thread _thread;
  std::mutex _lock;
  std::vector<std::string> _asked;

  void Answer(int client) {
    std::string asked = Read(client);
    size_t path = asked.find(' ') + 1;
    std::string found = asked.substr(path, asked.find(' ', path) - path);
    {
      std::lock_guard guard(_lock);
      _asked.push_back(asked);
    }
    if (found == never) return;  // stays open until the process ends
    std::string_view rest = answers[found];
    while (!rest.empty()) {
      ssize_t sent = ::send(client, rest.data(), rest.size(), MSG_NOSIGNAL);
      if (sent <= 0) break;
      rest.remove_prefix(static_cast<size_t>(sent));
    }
    ::close(client);
  }
  // The head, and as much of a body as it announces.
  static std::string Read(int client) {
    std::string text;
    char part[4096];
    for (size_t wanted = std::string::npos; text.size() < wanted;) {
      ssize_t length = ::recv(client, part, sizeof part, 0);
      if (length <= 0) break;
      text.append(part, static_cast<size_t>(length));
      size_t head = text.find("\r\n\r\n");
      if (head == text.npos) continue;
      size_t announced = text.find("Content-Length: ");
      wanted = head + 4 + (announced < head ? std::strtoul(text.c_str() + announced + 16, nullptr, 10) : 0);
    }
    return text;
  }
};
