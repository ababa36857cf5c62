/*
 * Serves files from a local server to the game's own download code and measures what the player
 * would notice. ManySmall packs 200 bundles, lets the game fetch them as a group and then loads
 * every file. OneHuge downloads a single file and watches the memory. Both wait in FramesUntil,
 * which keeps the world running at 60 frames a second, so that downloads and frames compete as
 * they would in play.
 */
#include <fmt/format.h>
#include <unistd.h>

#include <chrono>
#include <ctime>
#include <fstream>
#include <thread>

#include "assets/Files.h"
#include "base/Random.h"
#include "bundles/AssetBundlesManager.h"
#include "bundles/BundleGroups.h"
#include "bundles/BundlesRoom.h"
#include "bundles/PackBundles.h"
#include "device/Preferences.h"
#include "host/LocalHost.h"
#include "network/http/OVHttpManager.h"
#include "scene/World.h"
#include "server/FileServer.h"
#include "state/neighbours/AssetBundles.h"

// What downloads cost the player: many small bundles, one huge file, and how long a frame takes meanwhile.

using namespace game;
using Clock = std::chrono::steady_clock;
namespace fs = std::filesystem;

namespace {

double MillisSince(Clock::time_point begin) {
  return std::chrono::duration<double, std::milli>(Clock::now() - begin).count();
}

// What this thread has worked so far, whatever else the machine does.
double WorkedMillis() {
  timespec time;
  ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Frames as a player has them. Gives the slowest.
double FramesUntil(const std::function<bool()>& isOver) {
  double slowest = 0;
  // Asked before every frame and outside the measured span, so the cost of the question does not
  // count. There is no time limit: a condition that never comes true keeps this running.
  while (!isOver()) {
    auto begin = Clock::now();
    double worked = WorkedMillis();
    engine::World::Frame(1.0 / 60);
    slowest = std::max(slowest, WorkedMillis() - worked);
    // Counted from the frame's beginning, so the work is part of the 16.667 ms. A frame that took
    // longer is followed at once by the next.
    std::this_thread::sleep_until(begin + std::chrono::microseconds(16'667));
  }
  return slowest;
}

double MegabytesUsed() {
  std::ifstream status("/proc/self/statm");
  // The second number is the resident pages: 25,000 pages of 4096 bytes are 102.4 MB.
  double all = 0, resident = 0;
  status >> all >> resident;
  return resident * static_cast<double>(::getpagesize()) / 1e6;
}

void ManySmall(const fs::path& home, const fs::path& served, LocalHost& phone, const std::string& server) {
  constexpr int count = 200, bytes = 50'000;
  // A fixed seed gives the same bytes in every run, and random bytes leave compression nothing to
  // gain.
  engine::Random random(1);
  std::string table = "bundle\tgroup\tfiles\n";
  std::vector<std::string> bundles;
  for (int i = 0; i < count; ++i) {
    std::string text;
    for (int j = 0; j < bytes; ++j) text += static_cast<char>(random.Int(0, 255));
    engine::Files::WriteFile(home / "new" / fmt::format("{}.ogg", i), text);
    table += fmt::format("b{0}\tmany\t{0}.ogg\n", i);
    bundles.push_back(fmt::format("b{}.bundle", i));
  }
  engine::Files::WriteFile(home / "table.tsv", table);
  fs::create_directories(home / "installed");
  // The same table is packed twice into one served folder, first from an empty folder and then
  // with the files. The game is pointed at the empty folder below, so it has to download them.
  tools::PackBundles{home / "installed", home / "table.tsv", served, "1.0.0", 1}.Run();
  tools::PackBundles{home / "new", home / "table.tsv", served, "1.0.0", 2}.Run();

  engine::Files::SetFolder(home / "installed");
  engine::Preferences::SetFolder(home / "player");
  // Doubled braces stand for single ones, so the text is {"link":"..."} with the server's address
  // inside.
  phone.Set("topic-8ohowcdu0/download_link", fmt::format(R"({{"link":"{}"}})", server));
  BundleGroups::Add("many", bundles);
  BundlesRoom::Open();
  // The version check is over before the clock starts, so the time below is that of the fetch
  // alone.
  FramesUntil([] { return AssetBundles::Get().IsVersionChecked(); });
  auto begin = Clock::now();
  std::string ended;
  // The callback writes to a local variable, which is why the function must not go on before it
  // has been called.
  AssetBundles::Get().Fetch({"many"}, [&](BundleResult result) { ended = NameOf(result); });
  double slowest = FramesUntil([&] { return !ended.empty(); });
  fmt::print("{} bundles of {} KB: {:.0f} ms ({}), slowest frame {:.1f} ms\n", count, bytes / 1000,
             MillisSince(begin), ended, slowest);

  double slowestLoad = 0;
  for (int i = 0; i < count; ++i) {
    double worked = WorkedMillis();
    // Asked for by the file's name, not by that of its bundle.
    if (!AssetBundles::Get().Load(fmt::format("{}.ogg", i))) fmt::print("{} is missing\n", i);
    slowestLoad = std::max(slowestLoad, WorkedMillis() - worked);
  }
  fmt::print("slowest load without waiting: {:.2f} ms\n", slowestLoad);
}

void OneHuge(const fs::path& home, const fs::path& served, const std::string& server) {
  std::ofstream(served / "huge").close();
  // Sets the length without writing the content, which the file system presents as zeros.
  fs::resize_file(served / "huge", 500'000'000);
  double before = MegabytesUsed(), most = before;
  auto begin = Clock::now();
  auto answer = OVNetwork::OVHttpManager::Instance().SendMessageAsync(
      {.type = OVNetwork::RequestType::Default, .url = server + "/huge", .fileName = home / "huge"});
  double slowest = FramesUntil([&] {
    // Looks before each frame, so a short peak within one can be missed.
    most = std::max(most, MegabytesUsed());
    return answer->IsDone();
  });
  fmt::print("500 MB: {:.0f} ms (code {}), {:.1f} MB of memory, slowest frame {:.1f} ms\n",
             MillisSince(begin), answer->Result().Code, most - before, slowest);
}

}  // namespace

int main() {
  // The process number keeps two runs at the same time out of each other's folders.
  fs::path home = fs::temp_directory_path() / fmt::format("tideline-downloads-{}", ::getpid()),
           served = home / "served";
  fs::create_directories(served);
  {
    tools::FileServer server(served);
    std::string address = server.Address();
    // Drops the last character, as the paths added later bring their own slash.
    address.pop_back();
    LocalHost phone;
    Host::Use(&phone);
    ManySmall(home, served, phone, address);
    OneHuge(home, served, address);
  }
  // Stands after the block, so the server is gone before its folder is deleted.
  fs::remove_all(home);
  Host::Use(nullptr);
}
