#include "device/DeviceFonts.h"

#include <fontconfig/fontconfig.h>

#include <memory>
#include <string>

namespace engine {

namespace {

// The list of installed fonts, read when one is first asked for.
struct Installed {
  Installed() { FcInit(); }
  ~Installed() { FcFini(); }
};

}  // namespace

std::optional<DeviceFonts::Place> DeviceFonts::Find(char32_t character, std::string_view language) {
  static const Installed installed;
  struct Free {
    void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
    void operator()(FcCharSet* characters) const { FcCharSetDestroy(characters); }
  };
  std::unique_ptr<FcCharSet, Free> characters(FcCharSetCreate());
  FcCharSetAddChar(characters.get(), character);
  std::unique_ptr<FcPattern, Free> wanted(FcPatternCreate());
  FcPatternAddCharSet(wanted.get(), FC_CHARSET, characters.get());
  FcPatternAddBool(wanted.get(), FC_OUTLINE, FcTrue);
  FcPatternAddInteger(wanted.get(), FC_WEIGHT, FC_WEIGHT_BOLD);
  std::string code(language);
  FcPatternAddString(wanted.get(), FC_LANG, reinterpret_cast<const FcChar8*>(code.c_str()));
  FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());

  FcResult result = FcResultMatch;
  std::unique_ptr<FcPattern, Free> found(FcFontMatch(nullptr, wanted.get(), &result));
  FcCharSet* known = nullptr;
  FcChar8* file = nullptr;
  Place place;
  // The best match may still lack the character.
  if (!found || FcPatternGetCharSet(found.get(), FC_CHARSET, 0, &known) != FcResultMatch ||
      !FcCharSetHasChar(known, character) ||
      FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch)
    return {};
  FcPatternGetInteger(found.get(), FC_INDEX, 0, &place.face);
  place.face &= 0xFFFF;  // above it stands the instance of a font with several weights
  place.file = reinterpret_cast<const char*>(file);
  return place;
}

}  // namespace engine
