/*
 * Looks up the game's texts by id in three tables: the selected language's file, the English file
 * read once at the start, and a downloaded table. The constructor registers the object with Texts
 * and gives Words a source that uses the same lookup; the destructor takes both back. Selecting a
 * locale stores an index from which the table addresses, the title font and the language tests
 * follow, so it is set before anything is read, and Words hears of the change last.
 */
#include "services/localization/LocalizationManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

#include "assets/Files.h"
#include "assets/Mistakes.h"
#include "base/Log.h"
#include "canvas/Words.h"
#include "fonts/Lettering.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

using engine::Words;

namespace {

struct Locale {
  std::string_view code;
  // Empty for zh-TW, because a phone says "zh" for both scripts; that row is found by its code
  // instead.
  std::string_view phoneLanguage;  // as the phone names it
};
// Reports know a language by its place. Where a phone says Chinese, its country says which script.
constexpr Locale locales[] = {{"en", "en"}, {"zh-Hans", "zh"}, {"zh-TW", ""}, {"da", "da"},    {"nl", "nl"},
                              {"fi", "fi"}, {"fr", "fr"},      {"de", "de"},  {"hi-IN", "hi"}, {"id", "id"},
                              {"it", "it"}, {"ja", "ja"},      {"ko", "ko"},  {"nb", "nb"},    {"pl", "pl"},
                              {"pt", "pt"}, {"ru", "ru"},      {"es", "es"},  {"sv", "sv"},    {"th", "th"},
                              {"tr", "tr"}, {"vi", "vi"}};

// A language without a row here has no title font of its own.
struct TitleFont {
  std::string_view code, address;
};
constexpr TitleFont titleFonts[] = {
    {"zh-Hans", "Assets/AssetBundleGroup/Localization/FontPack/Chiness/ChineseTitle/ChineseTitle.asset"},
    {"en", "Assets/AssetBundleGroup/Localization/FontPack/English/EnglishTitle/EnglishTitle.asset"},
    {"hi-IN", "Assets/AssetBundleGroup/Localization/FontPack/Hindi/Hindi.asset"},
    {"ja", "Assets/AssetBundleGroup/Localization/FontPack/Japanese/Japanese.asset"},
    {"ko", "Assets/AssetBundleGroup/Localization/FontPack/Korean/Korean.asset"},
    {"th", "Assets/AssetBundleGroup/Localization/FontPack/Thai/Thai.asset"}};

}  // namespace

// Until SelectLocale has run, the index is 0 and the two other tables are empty, so texts come
// from English alone.
LocalizationManager::LocalizationManager() : _english(TextTable::Read("texts/en")) {
  if (_english.IsEmpty()) engine::Log::Error("texts/en.txt: expected the game's texts");
  Texts::Register(this);
  // The source keeps a pointer to this object, which is why the destructor has to reset it.
  Words::SetSource([this](std::string_view id) {
    const std::string* text = Find(id);
    return text ? std::optional(*text) : std::nullopt;
  });
}

LocalizationManager::~LocalizationManager() {
  Words::Reset();
  Texts::Register(nullptr);
}

// The pointer leads into one of the tables, so use it before SelectLocale or LoadLocalization
// replaces them.
const std::string* LocalizationManager::Find(std::string_view key) {
  // An empty text counts as a missing one and falls through to English.
  if (const std::string* text = _texts.Find(key); text && !text->empty()) return text;
  const std::string* english = _english.Find(key);
  if (english && !IsEnglish())
    engine::Mistakes::Tell("texts/{}.txt: {} is missing; it is said in English", GetSelectedCode(), key);
  // The downloaded table comes last: it can add ids, but it can't change a text that English
  // already has.
  return english ? english : _stringTable.Find(key);
}

std::string LocalizationManager::GetString(std::string_view key) {
  const std::string* text = Find(key);
  if (!text) LogHelper::LogErrorFormat("GetString error: there is no text {}", key);
  return text ? *text : "";
}
std::string LocalizationManager::GetString(std::string_view key, std::string_view argument) {
  return Words::Fill(GetString(key), {{"0", std::string(argument)}});
}
std::string LocalizationManager::GetString(std::string_view key, int argument) {
  return GetString(key, std::to_string(argument));
}

// Turns the phone's language into a row of locales. "zh" with country "HK" gives 2, "zh" with any
// country outside the list gives 1, and "no" becomes "nb", which gives 13.
int LocalizationManager::GetAvailableLocalesIndex() {
  std::string language = PlatformBridge::GetLocalLanguage();
  if (language == "in") language = "id";                      // older phones call Indonesian so
  if (language == "no" || language == "nn") language = "nb";  // Norwegian
  constexpr std::string_view traditional[] = {"TW", "HK", "MO"};
  bool isTraditional = language == "zh" && std::ranges::count(traditional, PlatformBridge::GetCountry()) > 0;
  auto known = isTraditional ? std::ranges::find(locales, "zh-TW", &Locale::code)
                             : std::ranges::find(locales, language, &Locale::phoneLanguage);
  // An empty language would match the empty phoneLanguage of zh-TW, so it is sent to row 0,
  // English, before the search counts.
  return language.empty() || known == std::end(locales) ? 0 : static_cast<int>(known - locales);
}

int LocalizationManager::LocaleCount() { return static_cast<int>(std::size(locales)); }

// The index must lie between 0 and LocaleCount() - 1, as GetSelectedCode uses it unchecked.
void LocalizationManager::SelectLocale(int index) {
  _selected = index;
  _texts = TextTable::Read(fmt::format("texts/{}", GetSelectedCode()));
  ChooseFonts();
  Words::Changed();
}

void LocalizationManager::LoadLocalization() {
  if (!AssetBundles::Get().HasGroup("localization")) return;
  // The fonts are chosen again because the download may have brought the title font.
  ChooseFonts();
  TextTable downloaded = TextTable::Read(GetBundlePath());
  // A missing or empty table leaves the one loaded before in place.
  if (downloaded.IsEmpty()) return;
  _stringTable = std::move(downloaded);
  Words::Changed();
}

// In Thai, 2024 becomes 2567.
int LocalizationManager::YearAsCounted(int year) const {
  constexpr int sinceBuddha = 543;
  return GetSelectedCode() == "th" ? year + sinceBuddha : year;
}

std::string LocalizationManager::GetBundlePath() const {
  return fmt::format("Assets/AssetBundleGroup/Localization/Tables/TextTable/BundleTextTable_{}.asset",
                     GetSelectedCode());
}

void LocalizationManager::ChooseFonts() const {
  engine::Lettering::SetLanguage(GetSelectedCode(), GetTitleBundleFontAsset().value_or(""));
}

// Empty both for a language without a row and for a font file that isn't found. In the second case
// the log has the address but no file name after it.
std::optional<std::filesystem::path> LocalizationManager::GetTitleBundleFontAsset() const {
  auto known = std::ranges::find(titleFonts, GetSelectedCode(), &TitleFont::code);
  if (known == std::end(titleFonts)) return {};
  LogHelper::Log("title font", known->address);
  auto font = engine::Files::Find(known->address, ".otf");
  if (font) LogHelper::Log("title font", font->filename().string());
  return font;
}

std::string_view LocalizationManager::GetSelectedCode() const {
  return locales[static_cast<size_t>(_selected)].code;
}
bool LocalizationManager::IsChinese() const { return GetSelectedCode().starts_with("zh"); }
bool LocalizationManager::IsEnglish() const { return GetSelectedCode() == "en"; }

}  // namespace game
