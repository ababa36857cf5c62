/*
 * Runs a report server for a set time, 600 seconds unless told otherwise. The server's own thread
 * receives and prints while the main thread sleeps, and the server's destructor ends that thread
 * when the time is over. It exits with 2 for a wrong number of arguments and with 1 when the
 * settings can't be read or the server can't start.
 */
#include <fmt/format.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "assets/Files.h"
#include "reports/ReportServer.h"

// Prints what the game reports until its time is over.
int main(int count, char** words) {
  if (count < 2 || count > 4) {
    fmt::print(
        stderr,
        "usage: receive_reports SETTINGS [PORT] [SECONDS]\n"
        "SETTINGS is content/host/settings.json, which holds the keys. Write the address that is printed\n"
        "there too, as Application.EventReport.Server, Application.RevenueReport.Server and\n"
        "Deployment.AdEventsServer, and play. Ad events need ad networks: set\n"
        "Application.AdConfig.PretendedNetworks to true. A debug phone sends them to\n"
        "Deployment.AdEventsTestServer instead.\n");
    return 2;
  }
  try {
    auto settings = engine::Files::ReadFile(words[1]);
    if (!settings) throw std::runtime_error(fmt::format("{}: cannot be read", words[1]));
    int seconds = count > 3 ? std::atoi(words[3]) : 600;
    tools::ReportServer server(tools::ReportServer::Keys::FromSettings(*settings),
                               static_cast<uint16_t>(count > 2 ? std::atoi(words[2]) : 0));
    fmt::print("{} for {} s\n", server.Address(), seconds);
    // Output to a pipe is buffered, and the address would otherwise stay unseen until a report is
    // printed.
    std::fflush(stdout);
    server.Print(true);
    std::this_thread::sleep_for(std::chrono::seconds(seconds));
  } catch (const std::exception& why) {
    fmt::print(stderr, "{}\n", why.what());
    return 1;
  }
}
