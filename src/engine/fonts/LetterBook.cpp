#include "fonts/LetterBook.h"

#include <zstd.h>

#include <cstring>
#include <utility>

#include "assets/Arrivals.h"
#include "assets/Files.h"

namespace engine {

namespace {

// The file is a row of glyphs: this, and the packed distances.
struct Head {
  uint32_t glyph, size;
};

}  // namespace

LetterBook LetterBook::Open(const std::filesystem::path& file) {
  LetterBook book;
  book._file = file;
  return book;
}

void LetterBook::Read() {
  std::string bytes = Files::ReadFile(std::exchange(_file, {})).value_or("");
  Head head;
  for (size_t at = 0; at + sizeof head <= bytes.size(); at += sizeof head + head.size) {
    std::memcpy(&head, bytes.data() + at, sizeof head);
    if (head.size > bytes.size() - at - sizeof head) break;
    _packed.emplace(head.glyph, bytes.substr(at + sizeof head, head.size));
  }
}

void LetterBook::Add(const GlyphPicture& drawn) {
  constexpr int Strength = 9;
  const std::vector<uint8_t>& pixels = drawn.distances.pixels;
  std::string packed(ZSTD_compressBound(pixels.size()), 0);
  packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size(), Strength));
  _packed[drawn.glyph] = std::move(packed);
}

bool LetterBook::Find(GlyphPicture& wanted) {
  if (!_file.empty() && Arrivals::IsHere(_file)) Read();
  auto known = _packed.find(wanted.glyph);
  if (known == _packed.end()) return false;
  const std::string& packed = known->second;
  Bitmap& into = wanted.distances;
  into = {wanted.width, wanted.height, std::vector<uint8_t>(size_t(wanted.width) * wanted.height)};
  return ZSTD_decompress(into.pixels.data(), into.pixels.size(), packed.data(), packed.size()) ==
         into.pixels.size();
}

std::string LetterBook::Bytes() const {
  std::string bytes;
  for (auto& [glyph, packed] : _packed) {
    Head head{glyph, static_cast<uint32_t>(packed.size())};
    bytes.append(reinterpret_cast<const char*>(&head), sizeof head);
    bytes += packed;
  }
  return bytes;
}

}  // namespace engine
