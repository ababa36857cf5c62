#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

#include "fonts/GlyphPicture.h"

namespace engine {

// A font's letters, drawn when the game was built: the first screen needn't wait for them. Lies beside the
// font file.
class LetterBook {
 public:
  // Empty when there is none; then every letter is drawn when it is first seen.
  static LetterBook Open(const std::filesystem::path& file);

  void Add(const GlyphPicture& drawn);
  // Fills in the distances; false when the book hasn't got this glyph in this size.
  bool Find(GlyphPicture& wanted) const;
  std::string Bytes() const;

 private:
  std::map<uint32_t, std::string> _packed;  // by glyph
};

}  // namespace engine
