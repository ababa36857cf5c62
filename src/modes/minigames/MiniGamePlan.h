#pragma once
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

struct AdvertisedUnlocks;

// Whether this player has mini games, what unlocks them, and when the game tells of them.
struct MiniGamePlan {
  // An ad behind a round.
  struct AdRules {
    int pause = 0;  // seconds between two
    bool afterRound = false, afterLeaving = false;
    Fields(pause, afterRound, afterLeaving)
  };
  // A score, or so many rows: for the first three games; from there on each number is so many times the one
  // before.
  struct Unlocks {
    std::string unit = "score";
    std::vector<int> notices, unlocks;  // the game is told of here, and open there
    std::string noticeRatio, unlockRatio;
    std::vector<std::string> places, games;  // change nothing: MiniGameOrder says which comes when
    Fields(As(places, "chapter_list"), As(games, "chapter_content"), As(unit, "unit_type"),
           As(notices, "notice_num"), As(noticeRatio, "default_add_notice_ratio"), As(unlocks, "unlock_num"),
           As(unlockRatio, "default_add_unlock_radio"))
  };
  // The first word about them: after so many slides or at a level of the round; -1: not then.
  struct FirstNotice {
    int slides = -1, level = -1;
    Fields(As(slides, "steps_after_tutorial"), As(level, "num_level"))
  };
  // Later ones: at every so many starts of the game or of a round; 0: not then.
  struct LaterNotices {
    int coldStarts = 0, warmStarts = 0, rounds = 0;
    int mostPerDay = 0;
    Fields(As(coldStarts, "each_num_cool_start"), As(warmStarts, "each_num_warm_start"),
           As(rounds, "each_num_round_start_1_step"), As(mostPerDay, "daily_show_max_times"))
  };
  struct Notices {
    FirstNotice first;
    LaterNotices later;
    Fields(As(first, "first_popup_time"), As(later, "follow_up_popup_time"))
  };
  struct NoticesByPlayer {
    Notices advertised, organic;
    Fields(As(advertised, "customized_user"), As(organic, "organic_user"))
  };
  struct News {
    std::string state;
    NoticesByPlayer notices;
    Fields(As(state, "function_switch"), As(notices, "popup_time_strategy"))
  };

  std::string state = "off";
  std::string replays = "off";  // changes nothing
  AdRules ads;
  Unlocks unlocks;
  News news;
  Fields(state, replays, ads, unlocks, news)

  // As it is in force for this player, who may have come for one of them.
  static const MiniGamePlan& Now();
  static void Renew();  // the phone has fetched its settings
  static MiniGamePlan Read(const Topic& topic);

 private:
  void Take(const AdvertisedUnlocks& own);
  void Keep();
};

// Other numbers for players whom an advertisement for a mini game has brought.
struct AdvertisedUnlocks {
  std::string state;
  std::vector<std::string> places;  // change nothing, as there
  std::vector<int> notices, unlocks;
  std::string noticeRatio, unlockRatio;
  Fields(As(state, "customised_switch"), As(places, "chapter_list"), As(notices, "notice_num"),
         As(noticeRatio, "default_add_notice_ratio"), As(unlocks, "unlock_num"),
         As(unlockRatio, "default_add_unlock_radio"))

  bool AreOn() const { return state == "on"; }
  static AdvertisedUnlocks Read(const Topic& topic);
};
inline RemoteRecord<AdvertisedUnlocks> advertisedUnlocks{"topic-8i8anz65e"};

}  // namespace game
