// Tells what a player's first week is like, for three kinds of players: each plays the game that ships, with
// its settings, for twelve and a half minutes on seven days. content/README.md tells how to tune by it.
//   measure_weeks [LIVES]
//   measure_weeks child 3      what happened to this child
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <set>

#include "Workers.h"
#include "puppet/Life.h"

using namespace game;

namespace {

constexpr int days = 7;
constexpr double minutesADay = 12.5;
constexpr Habits players[] = {{"child", AutoPlayer::Kind::Careless, 30, 1.2},
                              {"adult", AutoPlayer::Kind::Careful, 15, 2},
                              {"thinker", AutoPlayer::Kind::ThinksAhead, 0, 3}};

Diary Live(const Habits& player, int number) {
  Life life(player, static_cast<uint64_t>(number));
  for (int day = 0; day < days; ++day) life.LiveDay(minutesADay);
  return life.Told();
}

int DayOf(double minute) { return static_cast<int>(minute / minutesADay) + 1; }

void TellOne(const Diary& diary) {
  for (const Diary::Round& round : diary.rounds)
    fmt::print("from minute {:5.1f} a round of {:4.1f} minutes, score {:6}, the best before {:6}\n",
               round.begin, round.minutes, round.score, round.best);
  std::vector<std::pair<double, std::string>> firsts;
  for (auto& [what, minute] : diary.firsts) firsts.emplace_back(minute, what);
  std::ranges::sort(firsts);
  for (auto& [minute, what] : firsts) fmt::print("day {}, minute {:5.1f}: {}\n", DayOf(minute), minute, what);
  for (auto& [name, times] : diary.dialogs) fmt::print("{:4} x {}\n", times, name);
}

// --- many ---

using Diaries = std::vector<Diary>;

// A tenth is below the first, half below the second, a tenth above the third.
std::string Spread(std::vector<double> values) {
  if (values.empty()) return "-";
  std::ranges::sort(values);
  auto at = [&](double share) {
    return values[static_cast<size_t>(share * static_cast<double>(values.size() - 1))];
  };
  return fmt::format("{:.1f} / {:.1f} / {:.1f}", at(0.1), at(0.5), at(0.9));
}

template <class T>
std::vector<double> Collect(const Diaries& diaries, std::vector<T> Diary::*list,
                            std::function<double(const T&)> value) {
  std::vector<double> values;
  for (const Diary& diary : diaries)
    for (const T& entry : diary.*list) values.push_back(value(entry));
  return values;
}

std::string Mean(const Diaries& diaries, std::function<double(const Diary&)> value) {
  double sum = 0;
  for (const Diary& diary : diaries) sum += value(diary);
  return fmt::format("{:.2f}", sum / static_cast<double>(diaries.size()));
}

// Of all rounds but each player's first.
std::string ShareOfBest(const Diaries& diaries, double from, double to) {
  int fitting = 0, all = 0;
  for (const Diary& diary : diaries)
    for (const Diary::Round& round : diary.rounds) {
      if (round.best == 0) continue;
      double share = static_cast<double>(round.score) / round.best;
      fitting += from <= share && share < to;
      ++all;
    }
  return fmt::format("{:.0f} %", 100.0 * fitting / std::max(1, all));
}

int DaysWithNews(const Diary& diary) {
  std::set<int> found;
  for (auto& [what, minute] : diary.firsts) found.insert(DayOf(minute));
  return static_cast<int>(found.size());
}

int NewsAtOnce(const Diary& diary) {
  constexpr double together = 2;  // minutes
  int most = 0;
  for (auto& [what, minute] : diary.firsts)
    most = std::max(most, static_cast<int>(std::ranges::count_if(diary.firsts, [&](auto& other) {
                      return other.second >= minute && other.second < minute + together;
                    })));
  return most;
}

// The day on which half of them had met it.
std::string UsualDay(const Diaries& diaries, const std::string& what) {
  std::vector<int> met;
  for (const Diary& diary : diaries) {
    auto first = diary.firsts.find(what);
    met.push_back(first == diary.firsts.end() ? days + 1 : DayOf(first->second));
  }
  std::ranges::sort(met);
  int usual = met[met.size() / 2];
  return usual > days ? "later" : fmt::format("day {}", usual);
}

void TellAll(const std::vector<Diaries>& kinds) {
  auto line = [&](std::string_view what, const std::function<std::string(const Diaries&)>& figure) {
    fmt::print("{:<52}", what);
    for (const Diaries& diaries : kinds) fmt::print("{:>20}", figure(diaries));
    fmt::print("\n");
  };
  fmt::print("{:52}", "");
  for (const Habits& player : players) fmt::print("{:>20}", player.name);
  fmt::print("\n");
  line("minutes of a round: a tenth shorter/half/longer",
       [](auto& all) { return Spread(Collect<Diary::Round>(all, &Diary::rounds, &Diary::Round::minutes)); });
  line("rounds that end below a tenth of the own best", [](auto& all) { return ShareOfBest(all, 0, 0.1); });
  line("rounds that reach four fifths of it, or beat it",
       [](auto& all) { return ShareOfBest(all, 0.8, 1e9); });
  line("minutes until the pile has lost three rows",
       [](auto& all) { return Spread(Collect<double>(all, &Diary::ebbs, std::identity())); });
  line("dialogs and pages a minute", [](auto& all) {
    return Mean(all, [](const Diary& diary) {
      double opened = 0;
      for (auto& [name, times] : diary.dialogs) opened += times;
      return opened / diary.minutes;
    });
  });
  line("days with something new", [](auto& all) { return Mean(all, &DaysWithNews); });
  line("most new things within two minutes", [](auto& all) { return Mean(all, &NewsAtOnce); });
  std::set<std::string> things;
  for (const Diaries& diaries : kinds)
    for (const Diary& diary : diaries)
      for (auto& [what, minute] : diary.firsts) things.insert(what);
  for (const std::string& what : things) line("  " + what, [&](auto& all) { return UsualDay(all, what); });
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 2) {
    auto player = std::ranges::find(players, std::string_view(arguments[1]), &Habits::name);
    if (player != std::end(players)) return TellOne(Live(*player, std::atoi(arguments[2]))), 0;
  }
  int lives = count > 1 ? std::max(1, std::atoi(arguments[1])) : 20;
  constexpr int kindsOfPlayers = std::size(players);
  std::vector<std::string> told = Workers::Do(lives * kindsOfPlayers, [](int piece) {
    return engine::ToJson(Live(players[piece % kindsOfPlayers], piece / kindsOfPlayers + 1)).Text();
  });
  std::vector<Diaries> kinds(kindsOfPlayers);
  for (size_t piece = 0; piece < told.size(); ++piece)
    kinds[piece % kindsOfPlayers].push_back(engine::FromJson<Diary>(engine::Json::Parse(told[piece])));
  TellAll(kinds);
}
