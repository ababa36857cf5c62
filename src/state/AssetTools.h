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
  static void UnloadAddressablesAssets(std::string_view asset);
  static void ClearUnusedAssets();  // once enough has been given back

  // --- what was downloaded ---
  static void AddObjCreateByAbToDestroyRelease(engine::Object* object, std::string_view asset,
                                               int memoryMode = 0);
  static void AddObjCreateByAbToUpdateRelease(engine::Object* object, std::string_view asset, bool isDelayed,
                                              int memoryMode = 0);
  static void UnloadAssetDirect(std::string_view asset);
  static void UnloadSceneAsset(std::string_view scene, bool unloadScene);
};

}  // namespace game
