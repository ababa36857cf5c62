#pragma once
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// When the chest with tools appears beside the board, and what it gives for videos.
struct ToolChestPlan {
  struct Offer {
    int videos = 0;
    std::vector<std::string> tools;
    std::vector<int> uses;  // of each
    Fields(As(videos, "reward_watch_times"), As(tools, "reward_type"), As(uses, "reward_num"))
  };
  struct NearBest {
    std::vector<float> scores;  // from and to, as shares of the best one
    std::vector<int> heights;   // of the stack
    Fields(As(scores, "best_score"), As(heights, "line_num"))
  };
  struct When {
    NearBest nearBest;
    int level = 0, clearedRows = 0;
    Fields(As(nearBest, "score_range_line_range"), As(level, "level_num"),
           As(clearedRows, "round_eliminate_line_num"))
  };
  struct Rule {
    When when;
    Offer offer;
    Fields(when, As(offer, "action"))
  };
  // A word about it when so many chests have been left alone, and then again and again.
  struct Toast {
    std::string isOn;
    int again = 0;
    std::vector<int> chests;
    Fields(As(isOn, "show_switch"), As(again, "not_click_box_interval"), As(chests, "not_click_box_round"))
  };

  bool isOn = false;
  bool opensByItself = false;
  int secondsBetweenOpenings = 0;
  float seconds = 0;  // so long it stays
  int secondsBetween = 180;
  int place = 0;  // 1: at the right
  float mostPerRound = 3;
  bool replacesGold = false;  // a cleared gold block opens it
  Offer forGold;
  Toast toast;
  std::vector<Rule> rules;
  Fields(isOn, opensByItself, secondsBetweenOpenings, seconds, secondsBetween, place, mostPerRound,
         replacesGold, forGold, toast, rules)
  static ToolChestPlan Read(const Topic& topic);
};
inline RemoteRecord<ToolChestPlan> toolChestPlan{"topic-8wpy9xzq5"};

}  // namespace game
