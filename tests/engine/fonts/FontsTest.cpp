#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <fstream>

#include "base/Log.h"
#include "fonts/Fonts.h"

using namespace engine;

namespace {

class FontsTest : public testing::Test {
 protected:
  void SetUp() override {
    listener = Log::Listen([this](LogKind, std::string_view line) { complaints.emplace_back(line); });
  }
  void TearDown() override { Log::Unlisten(listener); }

  // The text as it is read from left to right on the screen, lines divided by |.
  static std::string Seen(std::string_view text, const TextLines& lines) {
    std::string seen;
    float lastMiddle = 0;
    for (const TextLines::Glyph& glyph : lines.glyphs) {
      if (!seen.empty() && glyph.middle < lastMiddle - lines.fontSize / 2) seen += '|';
      lastMiddle = glyph.middle;
      size_t end = glyph.from + 1;
      while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
      seen += text.substr(glyph.from, end - glyph.from);
    }
    return seen;
  }

  Fonts fonts{"content/fonts"};
  std::vector<std::string> complaints;
  int listener = 0;
};

constexpr Vec2 AnyBox{};

}  // namespace

TEST_F(FontsTest, TextsStandInTheirBoxAsTheyShould) {
  constexpr Vec2 Box{400, 200};
  constexpr float Letter = 0.125f * 50;  // the border that a glyph brings along
  for (Align across : {Align::Start, Align::Center, Align::End}) {
    for (Align up : {Align::Start, Align::Center, Align::End}) {
      TextLines lines =
          fonts.Layout("HIH", {.size = 50, .across = across, .up = up, .lineHeight = 1}, Box, {1, 0});
      ASSERT_EQ(lines.glyphs.size(), 3u);
      // Seen from the lower right corner, the pivot.
      float left = lines.glyphs[0].at.min.x + Letter, right = lines.glyphs[2].at.Max().x - Letter;
      float low = lines.glyphs[0].at.min.y + Letter, high = lines.glyphs[0].at.Max().y - Letter;
      if (across == Align::Start) EXPECT_NEAR(left, -400, 6);
      if (across == Align::Center) EXPECT_NEAR((left + right) / 2, -200, 2);
      if (across == Align::End) EXPECT_NEAR(right, 0, 6);
      float middle = up == Align::Start ? 175 : up == Align::Center ? 100 : 25;
      EXPECT_NEAR((low + high) / 2, middle, 1);
    }
  }
}

TEST_F(FontsTest, LinesBreakBetweenWordsAndNothingIsLost) {
  std::string text = "A wave clears\nthe top rows of the board";
  TextStyle style{.size = 40, .wraps = true};
  TextLines lines = fonts.Layout(text, style, {300, 400});
  EXPECT_EQ(Seen(text, lines), "Awaveclears|thetoprows|oftheboard") << "no word is left alone";
  EXPECT_LE(lines.size.x, 300);

  // A word that is too long for any line stands alone.
  EXPECT_EQ(Seen("to Donaudampfboot go", fonts.Layout("to Donaudampfboot go", style, {200, 400})),
            "to|Donaudampfboot|go");
}

TEST_F(FontsTest, BalancedLinesAreNoMoreThanNeeded) {
  Fonts built("build/content/fonts");
  std::string text = "안녕하세요! 무엇을 도와드릴까요?";  // the width of its first line is hard to round
  EXPECT_EQ(Seen(text, built.Layout(text, {.size = 40, .wraps = true}, {340, 0})),
            "안녕하세요!무엇을|도와드릴까요?");
}

TEST_F(FontsTest, ASentenceBeginsWithALineOfItsOwnWhereThatCostsNone) {
  struct {
    const char *text, *lines;
  } cases[] = {
      {"Danger! Clear some rows?", "Danger!|Clearsomerows?"},
      {"Danger! Clear some of the rows?", "Danger!Clear|someoftherows?"},
      {"Am 15. Tag der Reise los", "Am15.Tag|derReiselos"},
      {"Danger! Go?", "Danger!Go?"},
  };
  for (auto& [text, expected] : cases)
    EXPECT_EQ(Seen(text, fonts.Layout(text, {.size = 40, .wraps = true}, {340, 0})), expected);
}

TEST_F(FontsTest, WordsStayWholeInEveryScript) {
  Fonts built("build/content/fonts");
  struct {
    const char *text, *lines;
  } cases[] = {
      {"다음 줄의 빈칸 위에", "다음|줄의|빈칸|위에"},
      {"つぎの\u200B列に\u200B合わせる", "つぎの|列に|合わせる"},
      {"つぎの列", "つ|ぎ|の|列"},
  };
  for (auto& [text, expected] : cases)
    EXPECT_EQ(Seen(text, built.Layout(text, {.size = 40, .wraps = true}, {45, 0})), expected);
}

TEST_F(FontsTest, WordsKeepTheirDistance) {
  auto width = [&](std::string_view text) { return fonts.Layout(text, {.size = 100}, AnyBox).size.x; };
  float space = width("n n") - width("n") * 2;
  EXPECT_NEAR(width("Keine Verbindung"), width("Keine") + space + width("Verbindung"), 0.1f);
}

TEST_F(FontsTest, ALanguageWithLettersOfItsOwnHasOneFontForAllWords) {
  std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / fmt::format("hands-{}", getpid());
  std::filesystem::create_directories(folder);
  for (const char* name : {"Nunito-ExtraBold.ttf", "Fredoka-SemiBold.ttf"})
    std::filesystem::copy(std::filesystem::path("content/fonts") / name, folder / name);
  std::ofstream(folder / "fonts.json")
      << R"({"families": {"title": ["Fredoka-SemiBold.ttf", "Nunito-ExtraBold.ttf"],
                          "logo": ["Fredoka-SemiBold.ttf"]},
             "languages": {"pl": ["Nunito-ExtraBold.ttf"]}})";
  Fonts mixed(folder);
  auto sheetOf = [&](std::string_view text, std::string font = "title") {
    return mixed.Layout(text, {.font = std::move(font), .size = 100}, AnyBox).glyphs[0].uv;
  };
  Box word = sheetOf("Graj"), number = sheetOf("120"), name = sheetOf("Tideline", "logo");
  mixed.SetLanguage("pl");
  EXPECT_NE(sheetOf("Graj").min.x, word.min.x) << "as its neighbour with Polish letters";
  EXPECT_EQ(sheetOf("120").min.x, number.min.x) << "numbers look the same everywhere";
  EXPECT_EQ(sheetOf("Tideline", "logo").min.x, name.min.x) << "and so does the game's name";
  std::filesystem::remove_all(folder);
}

TEST_F(FontsTest, SignsThatNobodyHasAreNoBoxes) {
  EXPECT_EQ(fonts.Layout("a\U000F1234b", {}, AnyBox).glyphs.size(), 2u);
}

TEST_F(FontsTest, TextsShrinkUntilTheyFit) {
  struct {
    const char* text;
    bool wraps;
    float smallest;
    bool fits;
  } cases[] = {
      {"1,234,567,890", false, 20, true},
      {"1,234,567,890", false, 70, false},
      {"A wave clears the top rows of the board", true, 20, true},
      {"99", false, 20, true},
  };
  for (auto& [text, wraps, smallest, fits] : cases) {
    TextLines lines = fonts.Layout(text, {.size = 100, .smallest = smallest, .wraps = wraps}, {300, 150});
    EXPECT_EQ(lines.size.x <= 300.01f && lines.size.y <= 150.01f, fits) << text;
    EXPECT_GE(lines.fontSize, smallest);
  }
  EXPECT_EQ(fonts.Layout("99", {.size = 100, .smallest = 20}, {300, 150}).fontSize, 100);
  EXPECT_EQ(fonts.Layout("99", {.size = 100, .smallest = 20}, AnyBox).fontSize, 100);
}

TEST_F(FontsTest, ARunningCounterStandsStill) {
  auto width = [&](const char* text, bool even) {
    return fonts.Layout(text, {.size = 100, .evenDigits = even}, AnyBox).size.x;
  };
  EXPECT_LT(width("1,111", false), width("8,888", false) - 50);
  EXPECT_FLOAT_EQ(width("1,111", true), width("8,888", true));
}

TEST_F(FontsTest, HebrewReadsFromRightToLeft) {
  std::string text = "אבג 12 דה!";
  EXPECT_EQ(Seen(text, fonts.Layout(text, {}, AnyBox)), "!הד12גבא");
}

TEST_F(FontsTest, AWordIsNeverMadeOfTwoFonts) {
  Fonts plain("content/fonts");
  auto height = [&](std::string_view text) {
    return plain.Layout(text, {.size = 100}, AnyBox).glyphs[0].at.size.y;
  };
  EXPECT_FLOAT_EQ(height("lo"), height("lot"));
  // The first font lacks only the last letter: the whole word goes to the second.
  EXPECT_NE(height("lo"), height("loś"));
  EXPECT_TRUE(complaints.empty());
}

TEST_F(FontsTest, NoOtherScriptIsReadWhileTheLanguageAndItsFamilyHaveAllSigns) {
  std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / fmt::format("scripts-{}", getpid());
  std::filesystem::create_directories(folder);
  for (const char* name : {"Nunito-ExtraBold.ttf", "Fredoka-SemiBold.ttf", "Fredoka-Medium.ttf"})
    std::filesystem::copy(std::filesystem::path("content/fonts") / name, folder / name);
  std::ofstream(folder / "fonts.json")
      << R"({"families": {"title": ["Fredoka-SemiBold.ttf", "Fredoka-Medium.ttf"]},
             "languages": {"pl": ["Nunito-ExtraBold.ttf"], "th": ["large.otf"]}})";
  Fonts mixed(folder);
  mixed.SetLanguage("pl");
  mixed.Layout("ś א", {}, AnyBox);  // neither font has both
  EXPECT_TRUE(complaints.empty()) << complaints[0];
  std::filesystem::remove_all(folder);
}

TEST_F(FontsTest, DamagedTextsAndFontsAreTakenAsTheyCome) {
  EXPECT_TRUE(fonts.Layout("", {}, AnyBox).glyphs.empty());
  for (std::string_view text : {"\xC3", "a\xFF\xFE b", "\xF0\x9F", "\n\n"})
    fonts.Layout(text, {.wraps = true}, {50, 50});

  std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / fmt::format("fonts-{}", getpid());
  std::filesystem::create_directories(folder);
  std::filesystem::copy("content/fonts/Nunito-ExtraBold.ttf", folder / "good.ttf");
  std::ofstream(folder / "bad.ttf") << "not a font";
  std::ofstream(folder / "fonts.json") << R"({"families": {"title": ["bad.ttf", "gone.ttf", "good.ttf"]}})";
  Fonts mixed(folder);
  EXPECT_EQ(mixed.Layout("Play", {}, AnyBox).glyphs.size(), 4u);
  EXPECT_EQ(mixed.Layout("Again", {}, AnyBox).glyphs.size(), 5u);
  ASSERT_EQ(complaints.size(), 2u);
  EXPECT_NE(complaints[0].find("bad.ttf"), std::string::npos);
  std::filesystem::remove_all(folder);
}
