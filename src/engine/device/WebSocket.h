#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

// A line to a server that stays open, and on which both may speak. Served at the beginning of each frame;
// whatever is told comes then. Who lets go of it closes it, and hears nothing more.
class WebSocket {
 public:
  enum class State { Initial, Open, Closed };

  static std::shared_ptr<WebSocket> Connect(const std::string& address);  // "ws://..." or "wss://..."
  ~WebSocket();
  WebSocket(const WebSocket&) = delete;

  State GetState() const { return _state; }
  void Send(std::string bytes);  // one binary message
  void Close();

  std::function<void()> onOpen;
  std::function<void(std::string_view)> onText, onBinary;
  std::function<void(uint16_t code, std::string_view reason)> onClosed;
  std::function<void(std::string_view reason)> onError;  // it never opened, or broke

  static void Reset();

 private:
  friend struct WebSocketLine;
  WebSocket() = default;
  void Tell(std::function<void(WebSocket&)> event);

  int _number = 0;
  void* _line = nullptr;
  State _state = State::Initial;
  std::deque<std::string> _toSend;
  std::string _coming;  // the parts of a message so far
  bool _isClosing = false;
  uint16_t _closeCode = 1000;
  std::string _closeReason;
};

}  // namespace engine
