#pragma once
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "board/Requests.h"
#include "board/clears/BoardClears.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/rules/BoardSimulator.h"
#include "buses/CommandQueue.h"
#include "puppet/Puppet.h"
#include "scene/Object.h"

namespace game {

// A player who knows the game already.
class Player {
 public:
  explicit Player(std::initializer_list<std::string> before = {}) {
    for (auto& line : before) _puppet.Do(line);
    _puppet.Do(R"(put GUIDE {"step":0,"end":true})");
    for (std::string_view known : {"IS_MOVIE_MODE_SHOWED", "ICE_TIP_GUIDE", "SPLIT_TIP_GUIDE",
                                   "STONE_TIP_GUIDE", "FIRST_SHOW_TIME_LIMITED_BTN"})
      _puppet.Do(fmt::format("put {} 1", known));
    _puppet.Do("start");
    _puppet.Do("until Idle");
  }
  std::string Do(std::string_view line) { return _puppet.Do(line); }

  // Takes the highest row away.
  void UseTool() {
    CommandQueue::Send<GameCommand>(GameCommand::UseToolStart);
    Do("wait 0.1");
    BoardClears::ClearTopRow(PlayedRound::Current());
    Post(StrikeBlock{});
    Do("until Idle");
  }

  bool SlideWell() {
    std::optional<Move> move = BoardSimulator::FindHint(CurrentBoard::GetBoard());
    return Slide(move ? move : AnySlide());
  }
  bool takesChances = false;  // second ones
  int chances = 0;
  bool SlideCarelessly() { return Slide(AnySlide()); }
  static std::optional<Move> AnySlide() {
    std::vector<Move> slides = rules::AllSlides(CurrentBoard::GetBoard());
    if (slides.empty()) return {};
    return slides.front();
  }

 private:
  // A slide by finger, and all that follows. False when the round is over.
  bool Slide(const std::optional<Move>& move) {
    if (!move) return false;
    Do(fmt::format("slide {} {}", move->cell, move->dx));
    Do("wait 0.1");
    for (double waited = 0; waited < 30; waited += 0.1) {
      std::string state = Do("state");
      if (state == "Idle") return true;
      if (state == "GameOverEnd") return false;
      if (takesChances && engine::Object::Find("btnPlayOn")) {
        Do("wait 0.5");
        Do("tap btnPlayOn");
        ++chances;
      }
      if (engine::Object::Find("btnUse")) Do("tap btnUse");  // what a gold block offers
      Do("wait 0.1");
    }
    ADD_FAILURE() << "the round stands still at " << Do("state");
    return false;
  }

  Puppet _puppet;
};

}  // namespace game
