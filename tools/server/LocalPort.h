#pragma once
#include <cstdint>

namespace tools {

// Where a small server listens: this machine can reach it, and nobody else.
class LocalPort {
 public:
  explicit LocalPort(uint16_t wanted = 0);  // 0: any that is free; throws std::runtime_error
  ~LocalPort();
  LocalPort(const LocalPort&) = delete;

  uint16_t Number() const { return _number; }
  // The connection of the next one who calls, or -1 when nobody does so soon.
  int Next() const;
  static bool HasInput(int socket);

 private:
  int _socket = -1;
  uint16_t _number = 0;
};

}  // namespace tools
