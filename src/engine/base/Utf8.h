#pragma once
#include <cstddef>
#include <string_view>

namespace engine {

// The character that begins at byte `at`, which moves on to the next one. A damaged byte counts as one
// character, the replacement sign.
inline char32_t NextCharacter(std::string_view text, size_t& at) {
  constexpr char32_t Damaged = 0xFFFD;
  auto first = static_cast<unsigned char>(text[at++]);
  if (first < 0x80) return first;
  size_t more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  if (more == 0 || at + more > text.size()) return Damaged;
  char32_t code = first & (0x3F >> more);
  for (size_t i = 0; i < more; ++i) {
    auto next = static_cast<unsigned char>(text[at + i]);
    if ((next & 0xC0) != 0x80) return Damaged;
    code = code << 6 | (next & 0x3F);
  }
  at += more;
  return code;
}

}  // namespace engine
