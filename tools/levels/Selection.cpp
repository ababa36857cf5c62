#include "Selection.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>
#include <string>

#include "Workers.h"

namespace game {

namespace {

constexpr int tries = 100, firstTries = 20;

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
  uint64_t seed = SeedOf(number);
  MapMaker maker(seed);
  TriedDraft tried{_recipe(maker)};
  int first = _trial.Play(tried.draft, firstTries, seed).Won();
  if (!IsNear(bands, first * (tries / firstTries))) return {{}, -1};
  tried.won = first + _trial.Play(tried.draft, tries - firstTries, seed + 1).Won();
  return tried;
}

// A worker only reports how many tries were won; the same pictures are drawn again here.
std::vector<TriedDraft> Selection::TryNext(int from, int count, const std::vector<Band>& bands) const {
  std::vector<std::string> won =
      Workers::Do(count, [&](int piece) { return fmt::to_string(Try(from + piece, bands).won); });
  std::vector<TriedDraft> tried;
  for (int piece = 0; piece < count; ++piece) {
    MapMaker maker(SeedOf(from + piece));
    int wins = std::stoi(won[static_cast<size_t>(piece)]);
    if (wins >= 0) tried.push_back({_recipe(maker), wins});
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
