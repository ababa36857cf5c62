#include "TempFolder.h"
#include "assets/SpriteSheet.h"
#include "pictures/Pages.h"

using namespace tools;
using engine::SpriteSheet;
using engine::Vec2;

namespace {

class Pictures : public TempFolder {
 protected:
  void Svg(const std::string& name, Vec2 size, const std::string& shapes) {
    ReplaceFile(
        folder / "pictures" / (name + ".svg"),
        fmt::format("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{}\" height=\"{}\">\n{}\n</svg>",
                    size.x, size.y, shapes));
  }
  void Tables(const std::string& pictures, const std::string& pages) {
    ReplaceFile(folder / "pictures/pictures.tsv", "name\tpivot x\tpivot y\tslice\tuse\n" + pictures);
    ReplaceFile(folder / "pictures/pages.tsv", "page\tscale\tstarts\n" + pages);
  }
  SpriteSheet Make() {
    auto pictures = ListPictures(folder);
    for (Picture& picture : pictures) {
      picture.drawing = Draw(picture.svg, picture.scale);
      if (picture.slice.IsNone()) picture.drawing.Trim();
    }
    Pages::Lay(pictures).Write(pictures, folder / "made");
    return SpriteSheet::Open(folder / "made");
  }
};

// The colour that the game shows at a place of the whole picture, y up.
uint32_t Shown(const SpriteSheet& sheet, const engine::Sprite& sprite, Vec2 at) {
  Vec2 part = {(at.x - sprite.kept.min.x) / sprite.kept.size.x,
               (at.y - sprite.kept.min.y) / sprite.kept.size.y};
  Vec2 pixel = (sprite.uv.min + sprite.uv.size * part) * sheet.PageSize(sprite.page);
  int row = static_cast<int>(pixel.y), firstRow = row - row % SpriteSheet::StripRows;
  SpriteSheet::Pixels strip = sheet.Strip(sprite.page, firstRow);
  const uint8_t* colour = &strip.rgba[4 * (size_t(row - firstRow) * strip.width + size_t(pixel.x))];
  return uint32_t(colour[0]) << 24 | colour[1] << 16 | colour[2] << 8 | colour[3];
}

}  // namespace

TEST_F(Pictures, ComeBackAsTheyWereDrawn) {
  // Red below, half-clear blue above, with an empty border; drawn at two pixels a unit.
  Svg("ui/flag", {40, 30},
      "<rect x=\"10\" y=\"5\" width=\"20\" height=\"10\" fill=\"#0000ff\" fill-opacity=\"0.5\"/>"
      "<rect x=\"10\" y=\"15\" width=\"20\" height=\"10\" fill=\"#ff0000\"/>");
  Svg("ui/frame", {20, 20}, "<rect x=\"5\" y=\"5\" width=\"10\" height=\"10\" fill=\"#00ff00\"/>");
  Tables("ui/flag\t0\t1\t\tflag\nui/frame\t0.5\t0.5\t6/7/8/9\tframe\n", "ui\t2\tui/\n");
  SpriteSheet sheet = Make();

  const engine::Sprite* flag = sheet.Find("ui/flag");
  ASSERT_TRUE(flag);
  EXPECT_EQ(flag->size, (Vec2{40, 30}));
  EXPECT_EQ(flag->pivot, (Vec2{0, 1}));
  EXPECT_EQ(flag->kept, (engine::Box{{9.5, 4.5}, {21, 21}}));  // one empty pixel stays all round
  EXPECT_EQ(Shown(sheet, *flag, {20, 6}), 0xff0000ffu);
  EXPECT_EQ(Shown(sheet, *flag, {20, 20}), 0x00008080u);
  EXPECT_EQ(Shown(sheet, *flag, {9.7f, 20}), 0u);

  // What is stretched keeps its border: the slice counts from the whole picture's edge.
  const engine::Sprite* frame = sheet.Find("ui/frame");
  ASSERT_TRUE(frame);
  EXPECT_EQ(frame->kept, (engine::Box{{0, 0}, {20, 20}}));
  EXPECT_EQ(frame->slice.top, 9);
  EXPECT_FALSE(sheet.Find("ui/fla"));
}

TEST_F(Pictures, TakeMorePagesWhenOneIsFull) {
  for (int i = 0; i < 5; ++i) {
    Svg(fmt::format("big/{}", i), {500, 500},
        fmt::format("<path d=\"M0 0H500V500H0Z\" fill=\"#0000{}f\"/>", i));
  }
  Tables("", "big\t1\tbig/\n");
  SpriteSheet sheet = Make();
  EXPECT_EQ(sheet.PageCount(), 2);
  for (int i = 0; i < 5; ++i) {
    const engine::Sprite* sprite = sheet.Find(fmt::format("big/{}", i));
    ASSERT_TRUE(sprite);
    EXPECT_EQ(Shown(sheet, *sprite, {1, 1}), uint32_t(i << 12 | 0xf00 | 0xff));
    EXPECT_EQ(Shown(sheet, *sprite, {499, 499}), uint32_t(i << 12 | 0xf00 | 0xff));
  }
}

TEST_F(Pictures, DamageIsNamedByItsPlace) {
  struct {
    std::string shapes, expected;
  } cases[] = {
      {"<g>\n<text>Hi</text></g>", "a.svg:3: no <text>"},
      {"<filter><feDropShadow/></filter>", "a.svg:2: no <feDropShadow>"},
      {"<g>", "a.svg:3:"},
  };
  Tables("", "all\t1\ta\n");
  for (auto& damaged : cases) {
    Svg("a", {10, 10}, damaged.shapes);
    try {
      Make();
      ADD_FAILURE() << damaged.shapes;
    } catch (const ContentError& error) {
      EXPECT_NE(std::string(error.what()).find(damaged.expected), std::string::npos) << error.what();
    }
  }

  Svg("a", {10, 10}, "");
  Tables("a\t0.5\t0.5\t1/2/3\tthree numbers\n", "all\t1\ta\n");
  EXPECT_THROW(Make(), ContentError);

  Tables("", "all\t1\ta kip\n");
  Svg("kip/eye", {10, 10}, "");
  Svg("../kip/eye", {10, 10}, "");
  EXPECT_THROW(Make(), ContentError);
}

TEST_F(Pictures, ADamagedPageIsTransparent) {
  Svg("a", {10, 10}, "<path d=\"M0 0H10V10H0Z\"/>");
  Tables("", "all\t1\ta\n");
  SpriteSheet sheet = Make();
  ReplaceFile(folder / "made/all-1.page", ReadFile(folder / "made/all-1.page").substr(0, 12));
  SpriteSheet::Pixels page = sheet.Strip(0, 0);
  EXPECT_EQ(page.rgba, std::vector<uint8_t>(size_t(4) * page.width * page.height));
  EXPECT_EQ(SpriteSheet::Open(folder / "nowhere").PageCount(), 0);
}
