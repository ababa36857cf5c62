#include "draw/Pages.h"

#include <GLES3/gl3.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <algorithm>
#include <tuple>
#include <utility>

#include "base/Worker.h"

namespace engine {

namespace {

constexpr int LayerWidth = 1024, LayerHeight = 1024;
constexpr int Layers = 6;  // enough for a round and what usually lies over it
constexpr int Gap = 1;     // a pixel between pages, so that neighbours don't shine through at the edges
constexpr int64_t UnseenFrames = 60;   // after a second out of sight a page may go
constexpr int FirstOther = 1'000'000;  // numbers from here on belong to pages that aren't on the sheet
constexpr size_t ReadAtOnce = 4;       // strips of pages; more on their way would be felt in the memory

bool FitsLayer(int width, int height) { return width <= LayerWidth && height <= LayerHeight; }

uint32_t MakeTexture(int width, int height, int layers) {
  uint32_t texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, width, height, layers);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return texture;
}

}  // namespace

Pages::Pages(const SpriteSheet& sheet) : _sheet(sheet) {
#ifdef __GLIBC__
  // A page is needed for a moment only: its memory goes back to the system, not into a drawer for later.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
}

Pages::~Pages() {
  glDeleteTextures(1, &_texture);
  for (const Page& page : _pages) glDeleteTextures(1, &page.texture);
}

int Pages::TakeIn(Page page) {
  _pages.push_back(std::move(page));
  return static_cast<int>(_pages.size()) - 1;
}

int Pages::Add(const SpriteSheet::Pixels& pixels) {
  _others.push_back(TakeIn({.width = pixels.width, .height = pixels.height, .kept = &pixels}));
  return FirstOther + static_cast<int>(_others.size()) - 1;
}

int Pages::IndexOf(int number) {
  if (number >= FirstOther) return _others[number - FirstOther];
  while (static_cast<int>(_ofSheet.size()) <= number) {
    const SpriteSheet::Page& file = _sheet.PageAt(static_cast<int>(_ofSheet.size()));
    _ofSheet.push_back(TakeIn({.width = file.width, .height = file.height, .file = file}));
  }
  return _ofSheet[number];
}

void Pages::Prepare(int number) {
  if (!_texture) return _later.push_back(number);
  int index = IndexOf(number);
  if (_pages[index].isPlaced || !FindPlace(index)) return;
  _pages[index].seen = _frame - 1;
  StartReading();
}

const Pages::Place& Pages::Use(int number) {
  int index = IndexOf(number);
  Page& page = _pages[index];
  page.seen = _frame;
  if (!page.isPlaced) {
    if (!FindPlace(index)) PlaceAlone(index);
    StartReading();
  }
  return page.place;
}

uint32_t Pages::Texture(int ownTexture) const {
  return ownTexture < 0 ? _texture : _pages[ownTexture].texture;
}

void Pages::Complete() {
  DropUnseenTextures();
  if (_texture)
    for (int number : std::exchange(_later, {})) Prepare(number);
  MakeTextures();
  // What is seen now has to be there. Of what will be seen soon a strip in each frame is enough.
  for (int index = 0; index < static_cast<int>(_pages.size()); ++index) {
    const Page& page = _pages[index];
    if (!page.isPlaced || page.IsSent()) continue;
    do TakeStrip(index);
    while (page.seen == _frame && !page.IsSent());
  }
  StartReading();
  ++_frame;
}

void Pages::TakeStrip(int index) {
  Page& page = _pages[index];
  bool isWanted = page.seen == _frame;
  if (page.kept) {
    page.sentRows = page.height;
    return Send(index, 0, page.height);
  }
  if (page.reading.empty() && isWanted) Read(index);
  if (page.reading.empty()) return;
  std::future<SpriteSheet::Pixels>& next = page.reading.front();
  if (!isWanted && next.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return;
  SpriteSheet::Pixels strip = next.get();
  page.reading.pop_front();
  int firstRow = std::exchange(page.sentRows, page.sentRows + strip.height);
  if (page.IsSent()) page.reading.clear();  // a damaged page ends before its last strip
  StartReading();
  Send(page, strip.rgba.data(), firstRow, strip.height);
}

int Pages::Page::NextRow() const {
  return sentRows + static_cast<int>(reading.size()) * SpriteSheet::StripRows;
}

// First what somebody waits for, in the order in which it will be taken.
void Pages::StartReading() {
  size_t underWay = 0;
  for (const Page& page : _pages) underWay += page.reading.size();
  for (bool isWanted : {true, false}) {
    size_t most = isWanted ? ReadAtOnce : 1;
    for (int index = 0; index < static_cast<int>(_pages.size()); ++index) {
      const Page& page = _pages[index];
      if (!page.isPlaced || page.kept || (page.seen == _frame) != isWanted) continue;
      for (; underWay < ReadAtOnce && page.reading.size() < most && page.NextRow() < page.height; ++underWay)
        Read(index);
    }
  }
}

void Pages::Read(int number) {
  Page& page = _pages[number];
  page.reading.push_back(Ahead([file = page.file, row = page.NextRow()] { return file.Strip(row); }));
}

void Pages::Change(int number, int firstRow, int rows) { Send(IndexOf(number), firstRow, rows); }

void Pages::Send(int index, int firstRow, int rows) {
  const Page& page = _pages[index];
  if (page.IsSent()) Send(page, page.kept->rgba.data() + size_t(4) * page.width * firstRow, firstRow, rows);
}

void Pages::Send(const Page& page, const uint8_t* pixels, int firstRow, int rows) {
  glBindTexture(GL_TEXTURE_2D_ARRAY, Texture(page.place.ownTexture));
  glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, page.x, page.y + firstRow, page.place.layer, page.width, rows, 1,
                  GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

// It has to be sent anew, from its first row on.
void Pages::Page::Forget() {
  reading.clear();
  sentRows = 0;
}

// False when it is too large, or every layer is full of what was seen lately.
bool Pages::FindPlace(int number) {
  Page& page = _pages[number];
  if (!FitsLayer(page.width, page.height)) return false;
  do {
    for (int layer = 0; layer < Layers; ++layer)
      if (FitsOnto(layer, page)) return true;
  } while (DropLongestUnseen());
  return false;
}

void Pages::PlaceAlone(int number) {
  Page& page = _pages[number];
  page.isPlaced = true;
  page.x = page.y = 0;
  page.place = {.ownTexture = number};
}

// Pages are few and large: it is enough to try the corners that the others leave.
bool Pages::FitsOnto(int layer, Page& page) {
  std::vector<std::pair<int, int>> corners{{0, 0}};
  for (const Page& other : _pages) {
    if (&other == &page || !other.isPlaced || other.place.layer != layer) continue;
    int right = other.x + other.width + Gap, below = other.y + other.height + Gap;
    corners.insert(corners.end(), {{right, other.y}, {other.x, below}, {right, 0}, {0, below}});
  }
  auto free =
      std::ranges::find_if(corners, [&](auto at) { return IsFree(layer, at.first, at.second, page); });
  if (free == corners.end()) return false;

  page.isPlaced = true;
  std::tie(page.x, page.y) = *free;
  Vec2 layerSize{LayerWidth, LayerHeight};
  page.place = {layer,
                {Vec2{static_cast<float>(page.x), static_cast<float>(page.y)} / layerSize,
                 Vec2{static_cast<float>(page.width), static_cast<float>(page.height)} / layerSize}};
  return true;
}

bool Pages::IsFree(int layer, int x, int y, const Page& page) const {
  if (x + page.width > LayerWidth || y + page.height > LayerHeight) return false;
  return std::ranges::none_of(_pages, [&](const Page& other) {
    return &other != &page && other.isPlaced && other.place.ownTexture < 0 && other.place.layer == layer &&
           x < other.x + other.width + Gap && other.x < x + page.width + Gap &&
           y < other.y + other.height + Gap && other.y < y + page.height + Gap;
  });
}

bool Pages::DropLongestUnseen() {
  Page* longest = nullptr;
  for (Page& page : _pages) {
    bool mayGo = page.IsSent() && page.place.ownTexture < 0 && page.seen < _frame - UnseenFrames;
    if (mayGo && (!longest || page.seen < longest->seen)) longest = &page;
  }
  if (!longest) return false;
  longest->isPlaced = false;
  longest->Forget();
  return true;
}

// The old layers go first and their pages are read once more: both at a time would be felt in the memory.
void Pages::GrowTo(int layers) {
  glDeleteTextures(1, &_texture);
  for (Page& page : _pages)
    if (page.isPlaced && page.place.ownTexture < 0 && page.sentRows > 0) page.Forget();
  _texture = MakeTexture(LayerWidth, LayerHeight, layers);
  _layers = layers;
}

void Pages::DropUnseenTextures() {
  for (Page& page : _pages) {
    if (!page.texture || page.seen >= _frame - UnseenFrames) continue;
    glDeleteTextures(1, &page.texture);
    page.texture = 0;
    page.isPlaced = false;
    page.Forget();
  }
}

// The first picture needs a few layers only, and the player waits for it: the others come with the pages that
// lie on them.
void Pages::MakeTextures() {
  int layers = 1;
  for (const Page& page : _pages)
    if (page.isPlaced && page.place.ownTexture < 0) layers = std::max(layers, page.place.layer + 1);
  if (layers > _layers) GrowTo(_layers == 0 ? layers : Layers);
  for (Page& page : _pages)
    if (page.isPlaced && page.place.ownTexture >= 0 && !page.texture)
      page.texture = MakeTexture(page.width, page.height, 1);
}

}  // namespace engine
