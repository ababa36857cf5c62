#pragma once
#include <functional>
#include <string>

#include "services/dialogs/NamedDialog.h"
#include "state/neighbours/Ads.h"

namespace game {

// Before gold takes a colour with it, the player is asked. The first question grows out of the gold block and
// shows what would happen; after it there may be a second one, for one more colour.
class GoldDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> play;  // gold strikes five blocks, again and again
  Fields(content, isNeedShowAnim, animType, play)

  using Decided = std::function<void(bool isTaken)>;
  // `from` is the gold block's place on the screen.
  void Opened(VideoReward what, engine::Vec2 from, Decided decided);
  bool Operate(std::string_view operation, std::string_view argument) override;  // "play_on", "close"
  void Destroyed() override { Decide(false); }

 private:
  void ShowWhatHappens(engine::Vec2 from);
  void ReportFirst() const;
  void CountAnswer(bool isTaken) const;
  void Take();
  engine::Task<> WaitForVideo();
  void Play();
  void Decide(bool isTaken);
  std::string Entrance() const;
  bool IsFirst() const { return _what == VideoReward::GoldBlock; }

  VideoReward _what = VideoReward::GoldBlock;
  Decided _decided;
  bool _isAnswered = false;
};

}  // namespace game
