/*
 * Opens a listening socket on the loopback address and hands out its connections. HasInput waits
 * 20 ms at most, so the loops of the servers can look at their stop flags between calls.
 */
#include "server/LocalPort.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

namespace tools {

LocalPort::LocalPort(uint16_t wanted) {
  _socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  int yes = 1;
  ::setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(wanted), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  constexpr int mostWaiting = 64;
  if (::bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
      ::listen(_socket, mostWaiting) != 0) {
    ::close(_socket);
    // The destructor doesn't run after a throw from here, hence the close above.
    throw std::runtime_error(fmt::format("port {} cannot be used", wanted));
  }
  ::getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
  // For a wanted port of 0 the system has picked one by now, and getsockname has told which.
  _number = ntohs(address.sin_port);
}

LocalPort::~LocalPort() { ::close(_socket); }

int LocalPort::Next() const {
  return HasInput(_socket) ? ::accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC) : -1;
}

bool LocalPort::HasInput(int socket) {
  constexpr int pollMillis = 20;
  pollfd wanted{socket, POLLIN, 0};
  return ::poll(&wanted, 1, pollMillis) > 0;
}

}  // namespace tools
