/*
 * Sends standard error to /dev/null between constructor and destructor, keeping a duplicate to
 * restore.
 */
#include "device/Hush.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>

namespace engine {

Hush::Hush() : _terminal(dup(STDERR_FILENO)) {
  std::fflush(stderr);
  int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
  if (nowhere < 0) return;
  dup2(nowhere, STDERR_FILENO);
  close(nowhere);
}

Hush::~Hush() {
  if (_terminal < 0) return;
  // Anything still buffered goes to /dev/null as well.
  std::fflush(stderr);
  dup2(_terminal, STDERR_FILENO);
  close(_terminal);
}

}  // namespace engine
