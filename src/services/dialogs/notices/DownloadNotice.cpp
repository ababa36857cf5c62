/*
 * Asks for the total download progress each frame, fades a notice in or out accordingly and keeps
 * its bar and percentage up to date.
 */
#include "services/dialogs/notices/DownloadNotice.h"

#include <algorithm>
#include <cmath>

#include "state/neighbours/AssetBundles.h"

namespace game {

namespace {
constexpr double worthAWord = 0.5;  // seconds
constexpr float fadeSeconds = 0.25f;
constexpr float emptyWidth = 38, fullWidth = 412;  // the bar's ends are round
}  // namespace

void DownloadNotice::EachFrame(double seconds) {
  float share = AssetBundles::Get().TotalProgress();
  // A negative share means that nothing is being fetched; 0 is a download that has just begun.
  bool isFetching = share >= 0;
  _since = isFetching ? _since + seconds : 0;
  if (!notice || (!isFetching && notice->alpha <= 0)) return;

  float step = static_cast<float>(seconds) / fadeSeconds;
  // The step is negative until a download has lasted more than 0.5 seconds, so a shorter one
  // doesn't bring the notice up. A frame of 0.05 seconds changes alpha by 0.05 / 0.25 = 0.2.
  notice->alpha = std::clamp(notice->alpha + (_since > worthAWord ? step : -step), 0.0f, 1.0f);
  if (!isFetching) share = 1;  // it leaves with a full bar
  // Half done gives 38 + (412 - 38) * 0.5 = 225.
  if (fill) fill->Owner().place.size.x = std::lerp(emptyWidth, fullWidth, share);
  if (text) text->SayWords("fetching", {{"0", std::to_string(static_cast<int>(share * 100))}});
}

}  // namespace game
