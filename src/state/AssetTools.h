#pragma once
#include <string_view>

#include "scene/Object.h"

namespace game {

// Gives back the memory of things that are no longer shown. Each kind has a remote switch, and while that is
// off nothing is given back. An asset is known by its address; one with a memory mode of its own is only
// named in the log.
class AssetTools {
 public:
  static void Load();  // the switches, once while the game starts
  static void Switch(bool givesInstalled, bool givesDownloaded);

  // --- what came with the game ---
  static void ReleaseInstalled(std::string_view asset);
  static void ForgetUnused();  // once enough has been given back
  static void CountAnew();     // a board opens: nothing has been given back yet

  // --- what was downloaded ---
  // When the object is destroyed, or some time later.
  static void ReleaseWith(engine::Object* object, std::string_view asset, int memoryMode = 0);
  static void ReleaseLater(engine::Object* object, std::string_view asset, bool isDelayed,
                           int memoryMode = 0);
  static void Release(std::string_view asset);
  static void ReleaseScene(std::string_view scene, bool unloadScene);
};

}  // namespace game
