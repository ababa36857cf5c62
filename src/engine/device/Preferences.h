#pragma once
#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

// What the phone remembers for the player between two starts: small values under a name, each a whole number,
// a fraction or a text. Setting changes memory only, until somebody saves. Main thread only.
class Preferences {
 public:
  // The player's own folder, chosen at start-up. Other files that the game keeps lie there too. Forgets all
  // values; those found in the folder are there at the next question. Without a folder nothing is kept.
  static void SetFolder(std::filesystem::path folder);
  static const std::filesystem::path& Folder();

  static bool Has(std::string_view key);
  // `otherwise` when the key is missing or holds another kind of value.
  static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
  static float GetFloat(std::string_view key, float otherwise = 0);
  static std::string GetText(std::string_view key, std::string_view otherwise = "");

  static void SetInt(std::string_view key, int32_t value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string_view value);
  static void Delete(std::string_view key);
  static void DeleteAll();

  // Makes everything set so far last, without waiting for it: a worker brings it to the disk. After a power
  // cut at any moment the folder holds this state or an earlier one, whole.
  static void Save();
  // The same, and waits until it lies on the disk. False when the disk refuses; the values stay in memory and
  // the next save tries again.
  static bool SaveNow();
  static bool IsRefused();  // the last save has failed: nothing is kept at the moment
  // Sets these values back to what the save before the last one held, all or none of them: for whoever finds
  // one damaged when the game starts.
  static bool TakeBack(std::initializer_list<std::string_view> keys);
  // For values that only fit each other, when they are read first: if one of them was damaged, and is as it
  // was one save earlier, then so are all of them.
  static void Reunite(std::initializer_list<std::string_view> keys);
  static void Reset();  // as after a restart: what wasn't saved is gone
};

}  // namespace engine
