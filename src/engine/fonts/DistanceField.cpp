#include "fonts/DistanceField.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

namespace {

constexpr float Far = 1e10f;

// Squared distances to the nearest of many starting points, along one row after the other and then along the
// columns (Felzenszwalb and Huttenlocher). Each point brings the parabola of distances around itself; the
// lowest parabolas win.
class SquaredDistances {
 public:
  explicit SquaredDistances(size_t longest) : _line(longest), _peaks(longest), _ends(longest + 1) {}

  void Spread(std::vector<float>& field, int width, int height) {
    for (int x = 0; x < width; ++x) SpreadLine(&field[x], height, width);
    for (int y = 0; y < height; ++y) SpreadLine(&field[size_t(y) * width], width, 1);
  }

 private:
  void SpreadLine(float* values, int count, int step) {
    for (int i = 0; i < count; ++i) _line[i] = values[i * step];
    int last = 0;
    _peaks[0] = 0;
    _ends[0] = -Far;
    _ends[1] = Far;
    for (int i = 1; i < count; ++i) {
      if (_line[i] >= Far) continue;
      float crossing = Crossing(_peaks[last], i);
      while (last > 0 && crossing <= _ends[last]) crossing = Crossing(_peaks[--last], i);
      if (crossing > _ends[last]) ++last;
      _peaks[last] = i;
      _ends[last] = last == 0 ? -Far : crossing;
      _ends[last + 1] = Far;
    }
    for (int i = 0, k = 0; i < count; ++i) {
      while (_ends[k + 1] < i) ++k;
      float away = static_cast<float>(i - _peaks[k]);
      values[i * step] = away * away + _line[_peaks[k]];
    }
  }
  float Crossing(int a, int b) const {
    return (_line[b] - _line[a] + static_cast<float>(b * b - a * a)) / static_cast<float>(2 * (b - a));
  }

  std::vector<float> _line;
  std::vector<int> _peaks;
  std::vector<float> _ends;
};

}  // namespace

Bitmap DistanceField(const Bitmap& drawn, int fineness, int spread) {
  // A pixel that is half covered has the edge in its middle: that keeps the field smooth.
  std::vector<float> outside(drawn.pixels.size()), inside(drawn.pixels.size());
  for (size_t i = 0; i < drawn.pixels.size(); ++i) {
    float toEdge = 0.5f - static_cast<float>(drawn.pixels[i]) / 255;
    outside[i] = drawn.pixels[i] == 0 ? Far : std::pow(std::max(0.0f, toEdge), 2.0f);
    inside[i] = drawn.pixels[i] == 255 ? Far : std::pow(std::max(0.0f, -toEdge), 2.0f);
  }
  SquaredDistances distances(std::max(drawn.width, drawn.height));
  distances.Spread(outside, drawn.width, drawn.height);
  distances.Spread(inside, drawn.width, drawn.height);

  Bitmap field{drawn.width / fineness, drawn.height / fineness, {}};
  field.pixels.reserve(size_t(field.width) * field.height);
  float steps = 127.5f / static_cast<float>(spread * fineness * fineness * fineness);
  for (int y = 0; y < field.height; ++y) {
    for (int x = 0; x < field.width; ++x) {
      float sum = 0;
      for (int v = 0; v < fineness; ++v) {
        size_t row = size_t(y * fineness + v) * drawn.width + size_t(x) * fineness;
        for (int u = 0; u < fineness; ++u) sum += std::sqrt(inside[row + u]) - std::sqrt(outside[row + u]);
      }
      field.pixels.push_back(static_cast<uint8_t>(std::clamp(127.5f + sum * steps + 0.5f, 0.0f, 255.0f)));
    }
  }
  return field;
}

}  // namespace engine
