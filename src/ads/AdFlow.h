#pragma once
#include <string>

#include "ads/services/AdServices.h"

namespace game {

// The game around its ads: the loaders ask it what an ad was opened for, and tell it how that goes.
class AdFlow {
 public:
  virtual ~AdFlow() = default;
  virtual std::string VideoEntrance() const = 0;  // "dc_second_chance"
  virtual std::string AdEntrance() const = 0;     // "round_over"
  virtual bool WantsNextVideoAtOnce() const = 0;

  virtual void VideoLoaded(double revenue) = 0;
  virtual void VideoMissing() = 0;
  virtual void VideoShown() = 0;
  virtual void VideoClicked() = 0;
  virtual void VideoEarned() = 0;
  virtual void VideoClosed() = 0;  // the reward may still be on its way
  virtual void VideoFailed() = 0;
  virtual void VideoPaid(double revenue) = 0;

  virtual void AdShown() = 0;
  virtual void AdOver() = 0;  // closed, or it never appeared
  virtual void AdPaid(double revenue) = 0;

  virtual void BannerPaid(double revenue) = 0;
};

}  // namespace game
