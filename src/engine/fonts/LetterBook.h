#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

#include "fonts/GlyphPicture.h"

namespace engine {

// A font's letters, drawn when the game was built: the first screen needn't wait for them. Lies beside the
// font file, and is read with the first letter that is seen: some fonts are only asked what they have. In a
// browser it may still be on its way; until it has come letters are drawn, which is sooner.
class LetterBook {
 public:
  // Empty when there is none; then every letter is drawn when it is first seen.
  static LetterBook Open(const std::filesystem::path& file);

  void Add(const GlyphPicture& drawn);
  // Fills in the distances; false when the book hasn't got this glyph in this size.
  bool Find(GlyphPicture& wanted);
  std::string Bytes() const;

 private:
  void Read();
  std::filesystem::path _file;              // until it has been read
  std::map<uint32_t, std::string> _packed;  // by glyph
};

}  // namespace engine
