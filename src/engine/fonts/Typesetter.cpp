#include "fonts/Typesetter.h"

#include <fribidi.h>
#include <hb.h>
#include <linebreak.h>

#include <algorithm>

#include "base/Utf8.h"

namespace engine {

namespace {

bool IsFromRightToLeft(char32_t code) {
  return (code >= 0x0590 && code < 0x0900) || (code >= 0xFB1D && code < 0xFF00) ||
         (code >= 0x10800 && code < 0x11000);
}

}  // namespace

TextLines Typesetter::Set(std::string_view text, const TextStyle& style, Vec2 box, Vec2 pivot,
                          std::span<Font* const> fonts, GlyphSheets& glyphs) {
  TextLines lines{.fontSize = style.size, .style = style};
  if (text.empty() || fonts.empty()) return lines;
  ReadLetters(text);
  FindDirections();
  SplitRuns(text, fonts);
  ShapeRuns(text, style);
  FindBreaks(text, style.wraps);
  float size = lines.fontSize = ChooseSize(text, style, box);

  auto along = [](Align align) {
    return align == Align::Start ? 0.0f : align == Align::Center ? 0.5f : 1.0f;
  };
  float lineHeight = style.lineHeight * size;
  lines.size.y = lineHeight * static_cast<float>(_lines.size());
  Vec2 corner = box * pivot * -1;
  float top = corner.y + box.y - (box.y - lines.size.y) * along(style.up);
  for (const Line& line : _lines) {
    float width = line.width * size;
    lines.size.x = std::max(lines.size.x, width);
    // Capitals stand in the middle of their line: so a word sits right on its button.
    float baseline = top - lineHeight / 2 - fonts[0]->CapitalHeight() * size / 2;
    PlaceLine(line, {corner.x + (box.x - width) * along(style.across), baseline}, lines, glyphs);
    top -= lineHeight;
  }
  return lines;
}

void Typesetter::ReadLetters(std::string_view text) {
  _letters.clear();
  for (size_t at = 0; at < text.size();) {
    size_t from = at;
    char32_t code = NextCharacter(text, at);
    _letters.push_back({code, from});
  }
}

void Typesetter::FindDirections() {
  if (std::ranges::none_of(_letters, IsFromRightToLeft, &Letter::code)) return;
  auto count = static_cast<FriBidiStrIndex>(_letters.size());
  std::vector<FriBidiChar> codes;
  for (const Letter& letter : _letters) codes.push_back(letter.code);
  std::vector<FriBidiCharType> types(codes.size());
  std::vector<FriBidiBracketType> brackets(codes.size());
  std::vector<FriBidiLevel> levels(codes.size());
  fribidi_get_bidi_types(codes.data(), count, types.data());
  fribidi_get_bracket_types(codes.data(), count, types.data(), brackets.data());
  FriBidiParType direction = FRIBIDI_PAR_ON;
  FriBidiLevel highest =
      fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data());
  if (highest == 0) return;
  for (size_t i = 0; i < levels.size(); ++i) _letters[i].level = static_cast<uint8_t>(levels[i]);
}

void Typesetter::SplitRuns(std::string_view text, std::span<Font* const> fonts) {
  _runs.clear();
  hb_script_t script = HB_SCRIPT_COMMON;
  for (const Letter& letter : _letters) {
    // Signs and spaces go with the letters before them.
    hb_script_t own = hb_unicode_script(hb_unicode_funcs_get_default(), letter.code);
    bool isShared = own == HB_SCRIPT_COMMON || own == HB_SCRIPT_INHERITED;
    Run* last = _runs.empty() ? nullptr : &_runs.back();
    Font* font = last && isShared && last->font->Has(letter.code) ? last->font : nullptr;
    if (!font) {
      auto has = std::ranges::find_if(fonts, [&](Font* one) { return one->Has(letter.code); });
      font = has == fonts.end() ? fonts[0] : *has;
    }
    bool fits = last && last->font == font && last->level == letter.level &&
                (isShared || own == script || script == HB_SCRIPT_COMMON);
    if (!fits) {
      if (last) last->to = letter.from;
      _runs.push_back({font, letter.level, letter.from, text.size(), 0, 0});
      script = HB_SCRIPT_COMMON;
    }
    if (!isShared) script = own;
  }
}

void Typesetter::ShapeRuns(std::string_view text, const TextStyle& style) {
  _glyphs.clear();
  _advances.assign(text.size(), 0);
  for (Run& run : _runs) {
    run.firstGlyph = _glyphs.size();
    run.font->Shape(text, run.from, run.to, run.level % 2 == 1, _glyphs);
    // A line's end is no sign that could be seen, and a sign that no font has is no box.
    auto isUnseen = [&](const Font::Shaped& glyph) {
      return glyph.glyph == 0 || static_cast<unsigned char>(text[glyph.from]) < ' ';
    };
    _glyphs.erase(std::remove_if(_glyphs.begin() + ptrdiff_t(run.firstGlyph), _glyphs.end(), isUnseen),
                  _glyphs.end());
    run.endGlyph = _glyphs.size();
    float digit = run.font->WidestDigit();
    for (size_t i = run.firstGlyph; i < run.endGlyph; ++i) {
      Font::Shaped& glyph = _glyphs[i];
      char shown = text[glyph.from];
      if (style.evenDigits && shown >= '0' && shown <= '9') {
        glyph.offset.x += (digit - glyph.advance) / 2;
        glyph.advance = digit;
      }
      if (glyph.advance > 0) glyph.advance += style.spacing / style.size;
      _advances[glyph.from] += glyph.advance;
    }
  }
}

void Typesetter::FindBreaks(std::string_view text, bool wraps) {
  _breaks.assign(text.size(), LINEBREAK_NOBREAK);
  if (wraps) {
    [[maybe_unused]] static const bool isFast = (init_linebreak(), true);
    set_linebreaks_utf8(reinterpret_cast<const utf8_t*>(text.data()), text.size(), nullptr, _breaks.data());
    KeepWordsWhole();
  }
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\n') _breaks[i] = LINEBREAK_MUSTBREAK;
  }
  _breaks.back() = LINEBREAK_MUSTBREAK;
}

// Korean would break inside its words, Chinese and Japanese between any two signs. Korean breaks at spaces;
// the others do where their text says that it may (U+200B), and a text that says nothing breaks anywhere.
void Typesetter::KeepWordsWhole() {
  auto isKorean = [](char32_t code) {
    return (code >= 0xAC00 && code < 0xD7B0) || (code >= 0x1100 && code < 0x1200);
  };
  auto isChineseOrJapanese = [](char32_t code) { return code >= 0x3040 && code < 0xA000; };
  constexpr char32_t mayBreak = 0x200B;
  bool saysWhere = std::ranges::find(_letters, mayBreak, &Letter::code) != _letters.end();
  for (size_t i = 0; i + 1 < _letters.size(); ++i) {
    char32_t here = _letters[i].code, next = _letters[i + 1].code;
    bool isInWord = isKorean(here) || isKorean(next);
    if (saysWhere) isInWord |= isChineseOrJapanese(here) || isChineseOrJapanese(next);
    char& ends = _breaks[_letters[i + 1].from - 1];
    if (isInWord && here != ' ' && here != mayBreak && ends == LINEBREAK_ALLOWBREAK) ends = LINEBREAK_NOBREAK;
  }
}

// Shrinks the text until it fits, but not below the smallest size that its style allows. A box without width
// or height has room for everything that way.
float Typesetter::ChooseSize(std::string_view text, const TextStyle& style, Vec2 box) {
  constexpr float Step = 0.96f;
  bool wraps = style.wraps && box.x > 0;
  for (float size = style.size;; size = std::max(style.smallest, size * Step)) {
    BreakLines(text, wraps ? box.x / size : 0);
    float widest = std::ranges::max(_lines, {}, &Line::width).width * size;
    float height = style.lineHeight * size * static_cast<float>(_lines.size());
    float room = 1;
    if (box.x > 0) room = std::min(room, box.x / widest);
    if (box.y > 0) room = std::min(room, box.y / height);
    if (style.smallest <= 0 || size <= style.smallest || room >= 1) {
      if (wraps) {
        PartSentences(text, box.x / size);
        BalanceLines(text, box.x / size);
      }
      return size;
    }
    if (!wraps) return std::max(size * room, style.smallest);
  }
}

// `widest` is a share of the font size, 0 for any width.
void Typesetter::BreakLines(std::string_view text, float widest) {
  _lines.clear();
  for (size_t from = 0; from < text.size(); from = _lines.back().to) BreakParagraph(text, from, widest);
}

// A sentence begins with a line of its own where that makes no more lines.
void Typesetter::PartSentences(std::string_view text, float widest) {
  auto endsSentence = [](char32_t code) {
    return std::u32string_view(U".!?。！？।").find(code) != std::u32string_view::npos;
  };
  auto isSpace = [](char32_t code) { return code == ' ' || code == 0x200B; };
  for (size_t i = 1; i + 1 < _letters.size(); ++i) {
    bool isOrdinal = _letters[i].code == '.' && _letters[i - 1].code >= '0' && _letters[i - 1].code <= '9';
    if (!endsSentence(_letters[i].code) || isOrdinal) continue;
    while (i + 2 < _letters.size() && isSpace(_letters[i + 1].code)) ++i;
    char& end = _breaks[_letters[i + 1].from - 1];
    if (end != LINEBREAK_ALLOWBREAK) continue;
    size_t lines = _lines.size();
    end = LINEBREAK_MUSTBREAK;
    BreakLines(text, widest);
    if (_lines.size() == lines) continue;
    end = LINEBREAK_ALLOWBREAK;
    BreakLines(text, widest);
  }
}

// The same number of lines in each paragraph, but each about as long as the others: no single word stands
// alone in the last one.
void Typesetter::BalanceLines(std::string_view text, float widest) {
  constexpr int tries = 6;  // the last one is right to a hundredth of the width
  _lines.clear();
  for (size_t from = 0; from < text.size(); from = _lines.back().to) {
    size_t first = _lines.size();
    auto longestWithin = [&](float width) {
      _lines.resize(first);
      BreakParagraph(text, from, width);
      return std::ranges::max(std::span(_lines).subspan(first), {}, &Line::width).width;
    };
    float wide = longestWithin(widest), narrow = wide / 2;
    size_t end = _lines.size();
    if (end == first + 1 || wide > widest) continue;
    for (int i = 0; i < tries; ++i) {
      float middle = (narrow + wide) / 2;
      bool fits = longestWithin(middle) <= middle && _lines.size() == end;
      (fits ? wide : narrow) = middle;
    }
    longestWithin(wide);
  }
}

void Typesetter::BreakParagraph(std::string_view text, size_t from, float widest) {
  Line line{from, from, 0};  // up to the last place where it may end
  float width = 0;           // up to here
  float seen = 0;            // up to the last sign that isn't a space: spaces may hang over the edge
  for (size_t i = from;; ++i) {
    width += _advances[i];
    if (_advances[i] > 0 && text[i] != ' ' && text[i] != '\n') seen = width;
    if (widest > 0 && seen > widest && line.to > line.from) {
      _lines.push_back(line);
      line = {line.to, line.to, 0};
      width = seen = 0;
      i = line.from - 1;  // measured from its own beginning, as each line is: the sums round alike
      continue;
    }
    if (_breaks[i] == LINEBREAK_ALLOWBREAK || _breaks[i] == LINEBREAK_MUSTBREAK) {
      line.to = i + 1;
      line.width = seen;
    }
    if (_breaks[i] == LINEBREAK_MUSTBREAK) {
      _lines.push_back(line);
      return;
    }
  }
}

void Typesetter::PlaceLine(const Line& line, Vec2 pen, TextLines& into, GlyphSheets& glyphs) {
  _visible.clear();
  int highest = 0;
  for (const Run& run : _runs) {
    if (run.from >= line.to || run.to <= line.from) continue;
    _visible.push_back(&run);
    highest = std::max<int>(highest, run.level);
  }
  // As they are seen: from the innermost direction outwards, what reads from right to left is turned round.
  for (int level = highest; level > 0; --level) {
    for (auto first = _visible.begin(); first != _visible.end();) {
      first = std::find_if(first, _visible.end(), [&](const Run* run) { return run->level >= level; });
      auto end = std::find_if(first, _visible.end(), [&](const Run* run) { return run->level < level; });
      std::reverse(first, end);
      first = end;
    }
  }
  float size = into.fontSize;
  size_t first = into.glyphs.size();
  for (const Run* run : _visible) {
    for (size_t i = run->firstGlyph; i < run->endGlyph; ++i) {
      const Font::Shaped& glyph = _glyphs[i];
      if (glyph.from < line.from || glyph.from >= line.to) continue;
      const GlyphSheets::Spot& spot = glyphs.Find(*run->font, glyph.glyph);
      if (spot.at.size.x > 0) {
        Vec2 at = pen + (glyph.offset + spot.at.min) * size;
        into.glyphs.push_back({spot.sheet, spot.uv, {at, spot.at.size * size}, glyph.from, pen.y});
      }
      pen.x += glyph.advance * size;
    }
  }
  FindColorRun(std::span(into.glyphs).subspan(first), GlyphPicture::Border * size);
}

// The letters of a line change their colour together, between the middle and the lowest of what is seen of
// them.
void Typesetter::FindColorRun(std::span<TextLines::Glyph> line, float border) {
  if (line.empty()) return;
  float bottom = line[0].at.min.y, top = line[0].at.Max().y;
  for (const TextLines::Glyph& glyph : line) {
    bottom = std::min(bottom, glyph.at.min.y);
    top = std::max(top, glyph.at.Max().y);
  }
  for (TextLines::Glyph& glyph : line) {
    glyph.middle = (bottom + top) / 2;
    glyph.bottom = bottom + border;
  }
}

}  // namespace engine
