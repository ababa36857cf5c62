#include "fonts/CutFont.h"

#include <hb-subset.h>

#include "ContentError.h"
#include "base/Utf8.h"
#include "fonts/Owned.h"

namespace tools {

using engine::Owned;

std::string CutFont(const std::filesystem::path& font, unsigned face, const std::set<char32_t>& characters,
                    unsigned small) {
  Owned<hb_blob_t, hb_blob_destroy> file(hb_blob_create_from_file_or_fail(font.c_str()));
  if (!file) throw ContentError("{}: expected a font", font.string());
  Owned<hb_face_t, hb_face_destroy> whole(hb_face_create(file.get(), face));
  Owned<hb_subset_input_t, hb_subset_input_destroy> input(hb_subset_input_create_or_fail());
  hb_set_t* kept = hb_subset_input_unicode_set(input.get());
  hb_face_collect_unicodes(whole.get(), kept);
  if (hb_set_get_population(kept) > small) {
    hb_set_clear(kept);
    for (char32_t character : characters) hb_set_add(kept, character);
  }
  Owned<hb_face_t, hb_face_destroy> cut(hb_subset_or_fail(whole.get(), input.get()));
  if (!cut) throw ContentError("{}: this font can't be cut", font.string());
  Owned<hb_blob_t, hb_blob_destroy> bytes(hb_face_reference_blob(cut.get()));
  unsigned size = 0;
  const char* data = hb_blob_get_data(bytes.get(), &size);
  return {data, size};
}

std::set<char32_t> CharactersOf(std::string_view text) {
  std::set<char32_t> characters;
  for (char32_t plain = ' '; plain <= '~'; ++plain) characters.insert(plain);
  for (size_t at = 0; at < text.size();) {
    char32_t character = engine::NextCharacter(text, at);
    if (character >= ' ') characters.insert(character);
  }
  return characters;
}

}  // namespace tools
