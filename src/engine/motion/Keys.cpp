/*
 * Parses a text of keys and gives the value at any time. Read cuts the text at semicolons and
 * ReadKey takes each piece apart word by word; KeyAt then finds the key that holds, and At blends
 * from it to the next. Both lookups rely on times that ascend in the text, since Read keeps the
 * written order.
 */
#include "motion/Keys.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "scene/Kinds.h"

namespace engine {

namespace {

// The next word, taken off the text.
std::string_view Word(std::string_view& text) {
  constexpr std::string_view space = " \n\t";
  size_t begin = std::min(text.find_first_not_of(space), text.size());
  size_t end = std::min(text.find_first_of(space, begin), text.size());
  std::string_view word = text.substr(begin, end - begin);
  // Blanks after the word go as well, so an empty text means that no word is left.
  text.remove_prefix(std::min(text.find_first_not_of(space, end), text.size()));
  return word;
}

bool ReadKey(std::string_view text, Keys::Form form, Keys::Key& key) {
  FieldLinks links;
  if (!ReadField(Word(text), key.time, links) || text.empty()) return false;
  // Everything after the time is the value, inner blanks included, so no ease can follow.
  if (form == Keys::Form::Words) {
    while (text.ends_with(' ') || text.ends_with('\n')) text.remove_suffix(1);
    key.words = text;
    return true;
  }
  if (form == Keys::Form::Color) {
    Color color;
    if (!ReadField("#" + std::string(Word(text)), color, links)) return false;
    std::ranges::copy(std::initializer_list{color.r, color.g, color.b, color.a}, key.values);
  } else {
    if (!ReadField(Word(text), key.values[0], links)) return false;
    // One number stands for both of a pair.
    std::string_view rest = text;
    // Tried on a copy: in "0.18 1 back-out" the second word is no number, so 1 counts for both and
    // "back-out" is still there to be read as the ease.
    if (form == Keys::Form::Pair && ReadField(Word(rest), key.values[1], links)) {
      text = rest;
    } else {
      key.values[1] = key.values[0];
    }
  }
  return text.empty() || (ReadField(Word(text), key.ease, links) && text.empty());
}

}  // namespace

Keys Keys::Read(std::string_view text, Form form) {
  Keys keys;
  while (!text.empty()) {
    size_t end = std::min(text.find(';'), text.size());
    std::string_view one = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    // Blank pieces are skipped, so a semicolon at the end does no harm.
    if (one.find_first_not_of(" \n\t") == one.npos) continue;
    if (!ReadKey(one, form, keys._keys.emplace_back()))
      throw std::runtime_error(
          fmt::format("\"{}\" is no key: expected a time, a value and perhaps an ease", one));
  }
  return keys;
}

size_t Keys::KeyAt(float time) const {
  // Finds the first key later than `time` and steps back one. With keys at 0, 0.3 and 0.6, a time
  // of 0.3 gives key 1; of keys with equal times the last counts.
  auto after = std::ranges::upper_bound(_keys, time, {}, &Key::time);
  return after == _keys.begin() ? 0 : static_cast<size_t>(after - _keys.begin()) - 1;
}

// There must be at least one key. On the last key `from` and `to` are the same, so its value
// holds. For "0 1; 0.3 1.2 linear", a time of 0.15 gives share 0.5 and the value 1.1.
void Keys::At(float time, float (&values)[4]) const {
  size_t at = KeyAt(time);
  const Key& from = _keys[at];
  const Key& to = _keys[std::min(at + 1, _keys.size() - 1)];
  float share = to.time > from.time ? std::clamp((time - from.time) / (to.time - from.time), 0.f, 1.f) : 0;
  share = Eased(to.ease, share);
  for (int i = 0; i < 4; ++i) values[i] = Mix(from.values[i], to.values[i], share);
}

}  // namespace engine
