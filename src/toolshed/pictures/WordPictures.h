#pragma once
#include <span>
#include <string>
#include <string_view>

#include "base/Fields.h"
#include "canvas/Image.h"
#include "scene/Component.h"

namespace game {

enum class WordPicture {
  EffectCombo,
  TitleBest,
  TitleNewBest,
  TitleResult,
  EffectLevelUp,
  Best,
  Score,
  RateButton,
  RateContent1,
  RateContent2,
  RateThanks,
  RateTitle,
  SecondChanceButton,
  SecondChanceScore,
  SettingButton,
  SettingPrivacy,
  SettingTitle,
  GoldButton,
  GoldContent1,
  GoldContent2,
  GoldTitle,
};
std::span<const std::string_view> NamesOf(WordPicture);  // as the pictures are called

// Titles and captions that are painted. Each language has a folder of them, where a picture has the same
// name; one that is missing there is seen in English.
class WordPictures {
 public:
  explicit WordPictures(std::string_view language);  // two letters, as ResourceLocator has them
  const std::string& Theme() const { return _folder; }
  const engine::Sprite* Find(WordPicture picture) const;  // null when it isn't there in English either
  static std::string_view GetUpdateDialogName() { return "en"; }  // that dialog is painted in English alone

 private:
  std::string _folder;
};

// Names the picture with words that an image of a template holds. Whoever opens the template fills it.
class MultilingualScript : public engine::Component {
 public:
  WordPicture picture = WordPicture::EffectCombo;
  engine::Ref<engine::Image> image;
  Fields(picture, image)
};

}  // namespace game
