/*
 * Runs a file server on a folder for a set time, 600 seconds unless told otherwise, or until
 * 100,000 requests have come. The main thread only waits while the server's threads answer and
 * print. A wrong number of arguments exits with 2, and a server that can't start with 1.
 */
#include <fmt/format.h>

#include <cstdio>
#include <cstdlib>

#include "server/FileServer.h"

// Serves a folder until its time is over, and prints what is asked.
int main(int count, char** words) {
  if (count < 2 || count > 4) {
    fmt::print(stderr,
               "usage: serve_files FOLDER [PORT] [SECONDS]\n"
               "To see what the game makes of a fault, ask for\n"
               "  /fault?path=/a.bundle&kind=cut&number=1000&times=1\n"
               "Kinds: none cut status silent too-long redirect whole-file wrong-part no-tag always-new\n");
    return 2;
  }
  try {
    int seconds = count > 3 ? std::atoi(words[3]) : 600;
    // Port 0 lets the system pick a free one, which Address then shows.
    tools::FileServer server(words[1], {100'000, std::chrono::seconds(seconds)},
                             static_cast<uint16_t>(count > 2 ? std::atoi(words[2]) : 0));
    fmt::print("{} for {} s\n", server.Address(), seconds);
    server.Print(true);
    server.Wait();
  } catch (const std::exception& why) {
    fmt::print(stderr, "{}\n", why.what());
    return 1;
  }
}
