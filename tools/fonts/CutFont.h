#pragma once
#include <filesystem>
#include <set>
#include <string>

namespace tools {

// The fonts of the large scripts hold tens of thousands of signs; the game brings the few hundred that its
// texts use. Gives the bytes of a font with only those of the characters that it knows. One with up to
// `small` characters stays whole: Thai or Hindi letters are taken apart and joined anew, and need more signs
// than the text shows. `face` counts the fonts in a collection. Throws ContentError when there is no such
// font.
std::string CutFont(const std::filesystem::path& font, unsigned face, const std::set<char32_t>& characters,
                    unsigned small = 3000);

// Every character in a text, and the plain letters, digits and signs that names and numbers may bring along.
std::set<char32_t> CharactersOf(std::string_view text);

}  // namespace tools
