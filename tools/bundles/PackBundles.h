#pragma once
#include <filesystem>
#include <string>

namespace tools {

// Packs the made content into bundles, as a table says, and writes the lists that the game reads. What hasn't
// changed since an earlier build is left where it lies.
struct PackBundles {
  std::filesystem::path content;  // build/content
  std::filesystem::path table;    // content/bundles.tsv
  std::filesystem::path served;   // the folder that a server shows to the game
  std::string version;            // of the game
  int build = 1;                  // grows with everything that is served

  // Throws ContentError. The game's own lists land in the content.
  void Run() const;
};

}  // namespace tools
