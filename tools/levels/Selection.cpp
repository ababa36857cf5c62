#include "Selection.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

namespace game {

namespace {

constexpr int workers = 4, tries = 100, firstTries = 20;

// So many wins are in one of the bands, or near it.
bool IsNear(const std::vector<Selection::Band>& bands, int wins) {
  constexpr int luck = 12;  // that twenty tries may have had
  return std::ranges::any_of(bands, [&](const Selection::Band& band) {
    return band.fewestWins - luck <= wins && wins <= band.mostWins + luck;
  });
}

}  // namespace

// A few tries tell already when a level is as hard as none that is still missing.
TriedDraft Selection::Try(int number, const std::vector<Band>& bands) const {
  uint64_t seed = _seed + static_cast<uint64_t>(number);
  MapMaker maker(seed);
  TriedDraft tried{_recipe(maker)};
  int first = _trial.Play(tried.draft, firstTries, seed).Won();
  if (!IsNear(bands, first * (tries / firstTries))) return {{}, -1};
  tried.won = first + _trial.Play(tried.draft, tries - firstTries, seed + 1).Won();
  return tried;
}

// The game has one world in a process, so each worker is one. It only reports numbers: the parent draws the
// same pictures again.
std::vector<TriedDraft> Selection::TryNext(int from, int count, const std::vector<Band>& bands) const {
  std::vector<std::FILE*> reports;
  for (int worker = 0; worker < workers; ++worker) {
    reports.push_back(std::tmpfile());
    std::fflush(nullptr);
    if (fork() != 0) continue;
    for (int number = from + worker; number < from + count; number += workers)
      fmt::print(reports.back(), "{} {}\n", number, Try(number, bands).won);
    std::fflush(reports.back());
    _exit(0);
  }
  for (int worker = 0, state = 0; worker < workers; ++worker)
    if (wait(&state) < 0 || state != 0) throw std::runtime_error("a worker has failed");

  std::vector<int> won(static_cast<size_t>(count), -1);
  for (std::FILE* report : reports) {
    std::rewind(report);
    for (int number = 0, wins = 0; std::fscanf(report, "%d %d", &number, &wins) == 2;)
      won[static_cast<size_t>(number - from)] = wins;
    std::fclose(report);
  }
  std::vector<TriedDraft> tried;
  for (int i = 0; i < count; ++i) {
    MapMaker maker(_seed + static_cast<uint64_t>(from + i));
    if (won[static_cast<size_t>(i)] >= 0) tried.push_back({_recipe(maker), won[static_cast<size_t>(i)]});
  }
  return tried;
}

std::vector<std::vector<TriedDraft>> Selection::Choose(const std::vector<Band>& bands) const {
  constexpr int atOnce = 100, mostDrafts = 5000;
  std::vector<std::vector<TriedDraft>> chosen(bands.size());
  auto isFull = [&](size_t band) { return static_cast<int>(chosen[band].size()) >= bands[band].levels; };
  for (int from = 0; from < mostDrafts; from += atOnce) {
    std::vector<Band> missing;
    for (size_t band = 0; band < bands.size(); ++band)
      if (!isFull(band)) missing.push_back(bands[band]);
    for (TriedDraft& tried : TryNext(from, atOnce, missing))
      for (size_t band = 0; band < bands.size(); ++band)
        if (!isFull(band) && bands[band].fewestWins <= tried.won && tried.won <= bands[band].mostWins) {
          chosen[band].push_back(std::move(tried));
          break;
        }
    std::string counts;
    bool isDone = true;
    for (size_t band = 0; band < bands.size(); ++band) {
      counts += fmt::format(" {}/{}", chosen[band].size(), bands[band].levels);
      isDone &= isFull(band);
    }
    fmt::print("{} drafts tried, kept{}\n", from + atOnce, counts);
    std::fflush(stdout);
    if (isDone) return chosen;
  }
  throw std::runtime_error("too few drafts are as hard as they should be");
}

}  // namespace game
