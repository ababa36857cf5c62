#pragma once
#include <span>

#include "canvas/Graphic.h"
#include "canvas/Words.h"
#include "draw/Text.h"

namespace engine {

// A text in its object's box. `style` names one of content/styles.xml; what is said beside it changes that
// style for this label alone. A text is either plain or an id of Words, which then follows the player's
// language. What stands between <link> and </link> is underlined and can be told apart when it is touched.
class Label : public Graphic {
 public:
  std::string text;
  std::string words;  // an id; wins over the plain text
  std::string style = "body";
  float fontSize = 0;  // 0: the style's own
  std::optional<Align> across, up;
  Fields(text, words, style, fontSize, across, up, color, catches)

  void Say(std::string_view plain);
  void SayWords(std::string_view id, Words::Arguments arguments = {});
  const std::string& Reads();  // what the player reads now
  Vec2 TextSize();
  float LetterSize();      // after shrinking, in canvas units
  int LinkAt(Vec2 point);  // which link lies at this point of its object's space, from 0 on; -1: none

  void Draw(Painter& painter, const Transform& at, float alpha) override;

 private:
  struct Link {
    size_t from, to;  // bytes of the text as it is laid out
  };
  struct LinkedLine {  // a link's part of one line
    int link;
    float from, to, baseline;
  };
  void Update();
  std::string TakeLinks(std::string_view text);
  int LinkOf(const TextLines::Glyph& glyph) const;
  void FindLinkedLines();
  void DrawLinks(Painter& painter, const Transform& at, float alpha) const;
  Words::Arguments _arguments;
  std::string _shown;
  int _version = 0;
  // What the lines were laid out for.
  std::string _laidText, _laidStyle;
  float _laidFontSize = 0;
  Vec2 _laidSize, _laidPivot;
  std::optional<Align> _laidAcross, _laidUp;
  TextLines _lines;
  std::vector<Link> _links;
  std::vector<LinkedLine> _linkedLines;
};

std::span<const std::string_view> NamesOf(Align);

// The looks of all texts, by name, as content/styles.xml lists them.
class TextStyles {
 public:
  static const TextStyle& Find(
      std::string_view name);  // the body's when there is none, and a line in the log
  static void Reset();
};

}  // namespace engine
