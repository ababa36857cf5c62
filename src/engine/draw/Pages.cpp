#include "draw/Pages.h"

#include <epoxy/gl.h>

#include <algorithm>

namespace engine {

namespace {
constexpr int64_t UnseenFrames = 300;  // after five seconds out of sight a page may go
constexpr int Gap = 1;  // a pixel between pages, so that neighbours don't shine through at the edges
}  // namespace

Pages::Pages(const SpriteSheet& sheet) : _sheet(sheet), _pages(sheet.PageCount()) {
  for (int i = 0; i < sheet.PageCount(); ++i) {
    _pages[i].width = static_cast<int>(sheet.PageSize(i).x);
    _pages[i].height = static_cast<int>(sheet.PageSize(i).y);
    MakeFit(_pages[i].width, _pages[i].height);
  }
}

Pages::~Pages() { glDeleteTextures(1, &_texture); }

int Pages::Add(const SpriteSheet::Pixels& pixels) {
  MakeFit(pixels.width, pixels.height);
  Page page;
  page.width = pixels.width;
  page.height = pixels.height;
  page.kept = &pixels;
  _pages.push_back(std::move(page));
  return static_cast<int>(_pages.size()) - 1;
}

// Every layer is as large as the largest page. When a larger one comes, all find new places and are sent
// again.
void Pages::MakeFit(int width, int height) {
  if (width <= _width && height <= _height) return;
  _width = std::max(_width, width);
  _height = std::max(_height, height);
  for (Page& page : _pages) page.isPlaced = page.isSent = false;
  glDeleteTextures(1, &_texture);
  _texture = 0;
  _layers = _textureLayers = 0;
}

void Pages::Prepare(int number) {
  Page& page = _pages[number];
  if (page.isPlaced) return;
  FindPlace(page);
  page.seen = _frame;
  if (!page.kept && !page.reading.valid()) {
    page.reading = std::async(std::launch::async, [this, number] { return _sheet.Page(number); });
  }
}

const Pages::Place& Pages::Use(int number) {
  Page& page = _pages[number];
  if (!page.isPlaced) Prepare(number);
  page.seen = _frame;
  return page.place;
}

void Pages::Complete() {
  if (_layers > _textureLayers) GrowTexture();
  for (Page& page : _pages) {
    if (!page.isPlaced || page.isSent) continue;
    if (page.kept) {
      Send(page, *page.kept, 0, page.height);
    } else if (page.seen == _frame ||
               page.reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
      Send(page, page.reading.get(), 0, page.height);
    } else {
      continue;
    }
    page.isSent = true;
  }
  ++_frame;
}

void Pages::Change(int number, int firstRow, int rows) {
  Page& page = _pages[number];
  if (page.isSent) Send(page, *page.kept, firstRow, rows);
}

void Pages::Send(Page& page, const SpriteSheet::Pixels& pixels, int firstRow, int rows) {
  glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
  glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, page.x, page.y + firstRow, page.place.layer, page.width, rows, 1,
                  GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data() + size_t(4) * page.width * firstRow);
}

void Pages::FindPlace(Page& page) {
  do {
    for (int layer = 0; layer < _layers; ++layer) {
      if (FitsOnto(layer, page)) return;
    }
  } while (DropLongestUnseen());
  FitsOnto(_layers++, page);
}

// Pages are few and large: it is enough to try the corners that the others leave.
bool Pages::FitsOnto(int layer, Page& page) {
  std::vector<std::pair<int, int>> corners{{0, 0}};
  for (const Page& other : _pages) {
    if (!other.isPlaced || other.place.layer != layer) continue;
    int right = other.x + other.width + Gap, below = other.y + other.height + Gap;
    corners.insert(corners.end(), {{right, other.y}, {other.x, below}, {right, 0}, {0, below}});
  }
  auto free =
      std::ranges::find_if(corners, [&](auto at) { return IsFree(layer, at.first, at.second, page); });
  if (free == corners.end()) return false;

  std::tie(page.x, page.y) = *free;
  Vec2 pixel{1 / static_cast<float>(_width), 1 / static_cast<float>(_height)};
  page.place.layer = layer;
  page.place.uv.min = Vec2{static_cast<float>(page.x), static_cast<float>(page.y)} * pixel;
  page.place.uv.size = Vec2{static_cast<float>(page.width), static_cast<float>(page.height)} * pixel;
  page.isPlaced = true;
  return true;
}

bool Pages::IsFree(int layer, int x, int y, const Page& page) const {
  if (x + page.width > _width || y + page.height > _height) return false;
  return std::ranges::none_of(_pages, [&](const Page& other) {
    return other.isPlaced && other.place.layer == layer && x < other.x + other.width + Gap &&
           other.x < x + page.width + Gap && y < other.y + other.height + Gap &&
           other.y < y + page.height + Gap;
  });
}

bool Pages::DropLongestUnseen() {
  Page* longest = nullptr;
  for (Page& page : _pages) {
    if (page.isSent && page.seen < _frame - UnseenFrames && (!longest || page.seen < longest->seen))
      longest = &page;
  }
  if (longest) longest->isPlaced = longest->isSent = false;
  return longest != nullptr;
}

// A texture can't grow: a larger one takes its place, and the old layers are copied over.
void Pages::GrowTexture() {
  uint32_t old = _texture, copier = 0;
  glGenTextures(1, &_texture);
  glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, _width, _height, _layers);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);

  int shown = 0;
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &shown);
  glGenFramebuffers(1, &copier);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, copier);
  for (int layer = 0; layer < _textureLayers; ++layer) {
    glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, old, 0, layer);
    glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, layer, 0, 0, _width, _height);
  }
  glBindFramebuffer(GL_READ_FRAMEBUFFER, shown);
  glDeleteFramebuffers(1, &copier);
  glDeleteTextures(1, &old);
  _textureLayers = _layers;
}

}  // namespace engine
