#include "draw/Slices.h"

#include <algorithm>

namespace engine {

namespace {

struct Axis {
  float from, size;              // on the canvas
  float pictureSize, low, high;  // in the picture, with its borders
  float kept, keptSize, uv, uvSize;
  float opaque, opaqueSize;

  // Where this place of the picture comes to lie in the stretched one.
  float Stretched(float p) const {
    // A box that is too small for both borders squeezes them.
    float border = low + high > size ? size / (low + high) : 1;
    if (p <= low) return p * border;
    if (p >= pictureSize - high) return size - (pictureSize - p) * border;
    return low * border + (p - low) / (pictureSize - low - high) * (size - (low + high) * border);
  }

  Slices::Cuts Cut() const {
    Slices::Cuts cuts;
    std::array<float, 4> inPicture{kept, kept + keptSize};
    if (low + high > 0) {
      cuts.count = 4;
      inPicture = {kept, std::max(kept, low), std::min(kept + keptSize, pictureSize - high), kept + keptSize};
    }
    for (int i = 0; i < cuts.count; ++i) {
      float p = inPicture[i], at = Stretched(p);
      cuts.at[i] = from + at;
      cuts.uv[i] = keptSize > 0 ? uv + (p - kept) / keptSize * uvSize : uv;
      cuts.place[i] = size > 0 ? at / size : 0;
    }
    cuts.opaqueFrom = from + Stretched(opaque);
    cuts.opaqueTo = from + Stretched(opaque + opaqueSize);
    return cuts;
  }
};

}  // namespace

Slices Slices::Of(Box where, const Sprite& sprite) {
  const Border& slice = sprite.slice;
  const Box &kept = sprite.kept, &uv = sprite.uv, &opaque = sprite.opaque;
  Axis across{where.min.x, where.size.x, sprite.size.x, slice.left,   slice.right,  kept.min.x,
              kept.size.x, uv.min.x,     uv.size.x,     opaque.min.x, opaque.size.x};
  Axis up{where.min.y, where.size.y, sprite.size.y, slice.bottom, slice.top,    kept.min.y,
          kept.size.y, uv.min.y,     uv.size.y,     opaque.min.y, opaque.size.y};
  Slices slices{across.Cut(), up.Cut()};
  if (slices.x.count == slices.y.count) return slices;
  // Borders on one axis only: the other one gets cuts without width.
  Cuts& few = slices.x.count < slices.y.count ? slices.x : slices.y;
  few.count = 4;
  for (auto* stops : {&few.at, &few.uv, &few.place})
    *stops = {(*stops)[0], (*stops)[0], (*stops)[1], (*stops)[1]};
  return slices;
}

}  // namespace engine
