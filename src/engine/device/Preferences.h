#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// What the phone remembers for the player between two starts: small values under a name, each a whole number,
// a fraction or a text. Setting changes memory only; Save makes everything set so far last. Main thread only.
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

  // After a crash at any moment the folder holds either this state or the one saved before. False when the
  // disk refuses; the values stay in memory and the next Save tries again.
  static bool Save();
  static void Reset();  // as after a restart: what wasn't saved is gone
};

}  // namespace engine
