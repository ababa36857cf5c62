#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The game's installed content: everything authored, found by address. An address is how code names a thing
// ("Prefabs_Scene3/ComboEff", "data_unitScore"); its last word is the file's name, whatever folder it lies
// in.
//
// Content lies in one or more roots: the installed folder, and before it whatever was added while the game
// ran, the latest first. A newer file hides the older ones of its name. Who shows something keeps it as it
// is; who asks next gets the newer one.
class Files {
 public:
  static void SetFolder(std::filesystem::path folder);  // the installed content
  static const std::filesystem::path& Folder();
  // Again, when files came or went in it: it is looked through anew, and the first now. Links in it are not
  // followed.
  static void AddRoot(const std::filesystem::path& folder);
  static void RemoveRoot(const std::filesystem::path& folder);
  static std::vector<std::filesystem::path> Roots();  // in the order in which they are asked
  static int Changes();  // how often files have come and gone so far: what was read may be old now
  // In this run `address` means another file: for tests, and for trying out a table.
  static void Replace(std::string_view address, std::filesystem::path file);

  // The file of that name with one of the kind's endings (".xml"); none when there isn't any.
  static std::optional<std::filesystem::path> Find(std::string_view address, std::string_view ending);
  static std::optional<std::string> Read(std::string_view address, std::string_view ending);
  // The root that Find takes it from; none when there is no such file.
  static std::optional<std::filesystem::path> RootOf(std::string_view address, std::string_view ending);
  // The file or folder at this very place ("shaders/water.frag") in the first root that has it. A place that
  // leads out of the roots is refused.
  static std::optional<std::filesystem::path> At(const std::filesystem::path& place);
  // The same for a file of the installed content by its path; any other path stays as it is.
  static std::filesystem::path Newest(const std::filesystem::path& file);

  static std::optional<std::string> ReadFile(const std::filesystem::path& file);
  // Replaces the file in one step: after a power cut there is either the old or the new one. It waits for the
  // disk, so a worker calls it. False when it can't.
  static bool WriteFile(const std::filesystem::path& file, std::string_view text);
  static void Reset();  // only the installed content is left
};

}  // namespace engine
