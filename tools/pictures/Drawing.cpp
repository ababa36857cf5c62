#include "pictures/Drawing.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <pugixml.hpp>

#include "ContentError.h"
#include "Files.h"

namespace tools {

using engine::Vec2;

namespace {

struct Refused {
  std::string_view element, why;
};
constexpr Refused kRefused[] = {
    {"feDropShadow",
     "the shape would vanish; write feGaussianBlur, feOffset, feFlood, feComposite and feMerge"},
    {"text", "it would take a font of this machine; texts are set by the game"},
    {"image", "a picture holds nothing but shapes"},
};

struct Checker : pugi::xml_tree_walker {
  const std::string& file;
  const std::string& source;
  Checker(const std::string& file, const std::string& source) : file(file), source(source) {}

  bool for_each(pugi::xml_node& node) override {
    for (const Refused& refused : kRefused) {
      if (refused.element == node.name()) {
        throw ContentError("{}:{}: no <{}> here: {}", file, Line(node.offset_debug()), refused.element,
                           refused.why);
      }
    }
    return true;
  }
  long Line(std::ptrdiff_t offset) const {
    return 1 + std::count(source.begin(), source.begin() + offset, '\n');
  }
};

Vec2 CheckedSize(const std::string& file, const std::string& source) {
  pugi::xml_document document;
  Checker checker(file, source);
  if (auto result = document.load_buffer(source.data(), source.size()); !result) {
    throw ContentError("{}:{}: {}", file, checker.Line(result.offset), result.description());
  }
  document.traverse(checker);
  pugi::xml_node svg = document.child("svg");
  Vec2 size{svg.attribute("width").as_float(), svg.attribute("height").as_float()};
  if (size.x <= 0 || size.y <= 0) throw ContentError("{}: expected <svg> with a width and a height", file);
  return size;
}

// The painter's library gives blue first.
uint32_t RedFirst(uint32_t pixel) {
  return (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
}

template <auto Free>
struct Freeing {
  void operator()(auto* thing) const { Free(thing); }
};

}  // namespace

Drawing Draw(const std::filesystem::path& svg, float scale) {
  std::string file = svg.string(), source = ReadFile(svg);
  Drawing drawing;
  drawing.size = CheckedSize(file, source);
  drawing.width = static_cast<int>(std::ceil(drawing.size.x * scale - 0.001f));
  drawing.height = static_cast<int>(std::ceil(drawing.size.y * scale - 0.001f));
  drawing.pixels.resize(size_t(drawing.width) * drawing.height);

  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, Freeing<g_object_unref>> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(source.data()), source.size(), &error));
  if (handle) {
    std::unique_ptr<cairo_surface_t, Freeing<cairo_surface_destroy>> surface(
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(drawing.pixels.data()),
                                            CAIRO_FORMAT_ARGB32, drawing.width, drawing.height,
                                            drawing.width * 4));
    std::unique_ptr<cairo_t, Freeing<cairo_destroy>> brush(cairo_create(surface.get()));
    RsvgRectangle whole{0, 0, drawing.size.x * scale, drawing.size.y * scale};
    rsvg_handle_render_document(handle.get(), brush.get(), &whole, &error);
    cairo_surface_flush(surface.get());
  }
  if (error) {
    ContentError damage("{}: {}", file, error->message);
    g_error_free(error);
    throw damage;
  }
  std::ranges::transform(drawing.pixels, drawing.pixels.begin(), RedFirst);
  return drawing;
}

void Drawing::Trim() {
  int right = 0, bottom = 0, first = width, highest = height;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      if (pixels[size_t(y) * width + x] >> 24 == 0) continue;
      first = std::min(first, x), right = std::max(right, x + 1);
      highest = std::min(highest, y), bottom = std::max(bottom, y + 1);
    }
  }
  if (right == 0) first = highest = 0, right = bottom = 1;  // an empty picture keeps one pixel
  first = std::max(first - 1, 0), right = std::min(right + 1, width);
  highest = std::max(highest - 1, 0), bottom = std::min(bottom + 1, height);

  std::vector<uint32_t> kept;
  kept.reserve(size_t(right - first) * (bottom - highest));
  for (int y = highest; y < bottom; ++y) {
    auto row = pixels.begin() + size_t(y) * width;
    kept.insert(kept.end(), row + first, row + right);
  }
  left += first, top += highest;
  width = right - first, height = bottom - highest;
  pixels = std::move(kept);
}

// Row by row: how far up from here is each column opaque, and which box under these heights is the largest?
Drawing::Part Drawing::Opaque() const {
  Part largest;
  std::vector<int> heights(size_t(width) + 1), rising;  // columns, each higher than the one before
  for (int y = 0; y < height; ++y) {
    rising.clear();
    for (int x = 0; x <= width; ++x) {
      bool isOpaque = x < width && pixels[size_t(y) * width + x] >> 24 == 255;
      heights[x] = isOpaque ? heights[x] + 1 : 0;
      while (!rising.empty() && heights[rising.back()] >= heights[x]) {
        int tall = heights[rising.back()];
        rising.pop_back();
        int from = rising.empty() ? 0 : rising.back() + 1;
        if (tall * (x - from) > largest.width * largest.height)
          largest = {from, y + 1 - tall, x - from, tall};
      }
      rising.push_back(x);
    }
  }
  // At its edge a stretched picture takes a little from the neighbouring pixels.
  if (largest.width <= 2 || largest.height <= 2) return {};
  return {largest.left + 1, largest.top + 1, largest.width - 2, largest.height - 2};
}

}  // namespace tools
