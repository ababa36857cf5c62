#include "Workers.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cstdio>
#include <stdexcept>

namespace game {

std::vector<std::string> Workers::Do(int pieces, const std::function<std::string(int piece)>& work) {
  std::array<std::FILE*, 4> reports{};
  std::fflush(nullptr);
  for (size_t worker = 0; worker < reports.size(); ++worker) {
    reports[worker] = std::tmpfile();
    if (fork() != 0) continue;
    for (int piece = static_cast<int>(worker); piece < pieces; piece += static_cast<int>(reports.size()))
      fmt::print(reports[worker], "{}\n", work(piece));
    std::fflush(reports[worker]);
    _exit(0);
  }
  bool hasFailed = false;
  for (int state = 0; wait(&state) > 0;) hasFailed |= state != 0;
  if (hasFailed) throw std::runtime_error("a worker has failed");

  std::vector<std::string> lines(static_cast<size_t>(pieces));
  for (size_t worker = 0; worker < reports.size(); ++worker) {
    std::rewind(reports[worker]);
    for (size_t piece = worker; piece < lines.size(); piece += reports.size())
      for (int letter = 0; (letter = std::fgetc(reports[worker])) != '\n' && letter != EOF;)
        lines[piece] += static_cast<char>(letter);
    std::fclose(reports[worker]);
  }
  return lines;
}

}  // namespace game
