#pragma once
#include <arpa/inet.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <openssl/sha.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "base/Base64.h"

// The other end of a line: agrees to open it, keeps what is said to it, and answers what it was told to.
class SocketServer {
 public:
  SocketServer() {
    _socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ::bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(_socket, 4);
    ::getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _port = ntohs(address.sin_port);
    _thread = std::thread([this] {
      while ((_client = ::accept(_socket, nullptr, nullptr)) >= 0) Serve();
    });
  }
  ~SocketServer() {
    ::shutdown(_client, SHUT_RDWR);
    ::shutdown(_socket, SHUT_RDWR);
    _thread.join();
    ::close(_socket);
  }
  std::string Address() const { return fmt::format("ws://127.0.0.1:{}/game", _port); }
  std::vector<std::string> Heard() {
    std::lock_guard guard(_lock);
    return _heard;
  }
  void Say(std::string_view message) {  // at most 125 bytes
    std::string frame{static_cast<char>(0x82), static_cast<char>(message.size())};
    frame += message;
    ::send(_client, frame.data(), frame.size(), MSG_NOSIGNAL);
  }

 private:
  int _socket, _port;
  std::atomic<int> _client = -1;
  std::mutex _lock;
  std::vector<std::string> _heard;
  std::thread _thread;

  void Serve() {
    std::string head;
    char byte;
    while (!head.ends_with("\r\n\r\n") && ::recv(_client, &byte, 1, 0) == 1) head += byte;
    constexpr std::string_view name = "Sec-WebSocket-Key: ";
    size_t key = head.find(name) + name.size();
    std::string text = head.substr(key, head.find('\r', key) - key) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char sum[SHA_DIGEST_LENGTH];
    SHA1(reinterpret_cast<const unsigned char*>(text.data()), text.size(), sum);
    std::string agreed = fmt::format(
        "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        "Sec-WebSocket-Accept: {}\r\n\r\n",
        engine::ToBase64({reinterpret_cast<char*>(sum), sizeof sum}));
    ::send(_client, agreed.data(), agreed.size(), MSG_NOSIGNAL);
    while (Hear()) {
    }
    ::close(_client);
  }
  bool Read(char* into, size_t count) {
    return ::recv(_client, into, count, MSG_WAITALL) == static_cast<ssize_t>(count);
  }
  bool Hear() {  // short messages only; they come masked
    char head[2], mask[4];
    if (!Read(head, 2) || !Read(mask, 4)) return false;
    std::string message(static_cast<size_t>(head[1] & 0x7F), '\0');
    if (!message.empty() && !Read(message.data(), message.size())) return false;
    for (size_t i = 0; i < message.size(); ++i) message[i] = static_cast<char>(message[i] ^ mask[i % 4]);
    if ((head[0] & 0x0F) == 8) return false;
    std::lock_guard guard(_lock);
    _heard.push_back(std::move(message));
    return true;
  }
};
