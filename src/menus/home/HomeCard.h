#pragma once
#include <string_view>
#include <utility>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "scene/Object.h"

namespace game {

// A picture on the home page that leads to another mode. It shows at a glance whether the mode is locked, has
// something new, or is done. A mode that the game doesn't have shows no card.
class HomeCard : public engine::Component {
 public:
  engine::Ref<engine::Object> alert;  // there is something new

  virtual void Refresh() = 0;
  // As it is reported: "lock", "unlock", and for a journey whether it can be played.
  std::string_view Status() const { return _status; }

 protected:
  std::string_view _status = "lock";
};

// Today's puzzle, on today's leaf of the calendar. Before the player has come far enough there is none,
// unless the page is just introducing it.
class DailyCard : public HomeCard {
 public:
  engine::Ref<engine::Object> done;
  Fields(alert, done)

  void Refresh() override;
  void Introduce() { _isIntroduced = true; }

 private:
  bool _isIntroduced = false;
};

// The current journey: its picture and name, how far the player is, and how long it stays open.
class JourneyCard : public HomeCard {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Label> name, time, level;
  engine::Ref<engine::Object> locked, running;  // what is seen of it then
  engine::Ref<engine::Label> missing;           // what still opens it
  engine::Ref<engine::Object> lock;
  engine::Ref<engine::Image> progress;
  engine::Ref<engine::Object> progressBar;
  Fields(alert, picture, name, time, level, locked, running, missing, lock, progress, progressBar)

  void Refresh() override;
  void EachFrame(double) override;

  // The next thing that the player has to do for his first journey, by the settings in force: a text's id,
  // and its number.
  static std::pair<std::string_view, int> NextCondition();

 private:
  void SayWhatComes();
  void ShowPicture(int journey, bool isGrey);
  void ShowProgress();
};

class MiniGamesCard : public HomeCard {
 public:
  engine::Ref<engine::Object> open, locked;
  Fields(alert, open, locked)

  void Refresh() override;
};

}  // namespace game
