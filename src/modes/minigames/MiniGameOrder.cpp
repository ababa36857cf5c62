#include "modes/minigames/MiniGameOrder.h"

#include <algorithm>
#include <string>

#include "app/Tools.h"
#include "base/Json.h"
#include "base/Strings.h"
#include "host/Host.h"
#include "host/PlatformBridge.h"
#include "modes/minigames/MiniGamePlan.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/MiniGameFacts.h"
#include "state/neighbours/InstallSource.h"

namespace game {

using engine::Json;

namespace {

constexpr std::string_view orderKey = "mini_game_original_list";
constexpr std::string_view lastVersionWithOldOrder = "4.21.0";
constexpr std::string_view oldOrder = R"(["wc","laser","savecar","firefighting"])";

std::vector<int> PartsOf(std::string_view version) {
  std::vector<int> parts;
  for (std::string_view part : engine::Split(version, '.')) parts.push_back(Tools::ParseInt(part));
  return parts;
}

// With which version the player began.
std::string FirstVersion() {
  std::string version;
  try {
    version = PlatformBridge::GetNativeData()["first_version"].AsText();
  } catch (const HostError&) {
  }
  return version.empty() ? "1.0.0" : version;
}

std::string ChosenOrder() {
  if (PartsOf(FirstVersion()) <= PartsOf(lastVersionWithOldOrder)) return std::string(oldOrder);
  std::string stored = ManagerLocalData::GetStringData(orderKey);
  return stored.empty() ? PlatformBridge::getConfigList("Application.MiniGame.default_chapter.minigame_list")
                        : stored;
}

// False when the text is no list.
bool Read(std::string_view text, MiniGameOrder::Games& games) {
  Json names;
  if (!Json::TryParse(text, names) || !names.IsArray()) return false;
  for (const Json& name : names.Items())
    games.push_back(MiniGameNamed(name.AsText()).value_or(MiniGameType::None));
  return true;
}

int Place(const MiniGameOrder::Games& games, MiniGameType game) {
  auto found = std::ranges::find(games, game);
  return found == games.end() ? -1 : static_cast<int>(found - games.begin());
}

}  // namespace

MiniGameOrder::MiniGameOrder() {
  std::string order = ChosenOrder();
  ManagerLocalData::SetStringData(orderKey, order);
  if (!order.empty() && !Read(order, _all))
    LogHelper::LogError("remote config Application.MiniGame.default_chapter.minigame_list 配置错误");
  if (_all.empty()) _all.assign(everyMiniGame.begin(), everyMiniGame.end());
  Read(PlatformBridge::getConfigList("Application.MiniGame.default_chapter.settings_list"), _inSettings);

  InstallSource& source = InstallSource::Get();
  if (!source.IsNonOrganic() || !advertisedUnlocks->AreOn()) return;
  if (auto game = MiniGameNamed(source.GetMatchedMiniGame())) MoveToFront(*game);
}

int MiniGameOrder::PlaceOf(MiniGameType game) const { return Place(_all, game); }
int MiniGameOrder::PlaceInSettings(MiniGameType game) const { return Place(_inSettings, game); }

void MiniGameOrder::MoveToFront(MiniGameType game) {
  if (int place = PlaceOf(game); place >= 0) _all.erase(_all.begin() + place);
  _all.insert(_all.begin(), game);
}

}  // namespace game
