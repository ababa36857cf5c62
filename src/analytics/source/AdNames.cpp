#include "analytics/source/AdNames.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

#include "app/tools/NumberText.h"
#include "assets/Files.h"
#include "base/Fields.h"
#include "base/Strings.h"

namespace game {

using engine::Json;
using engine::SameIgnoringCase;
using engine::Trimmed;

namespace {

constexpr std::string_view unknownScene = "default";
constexpr int firstDayOfNewNames = 20230109;

struct Network {
  std::string_view name, source;
  std::string_view material;  // the record's member that names the ad
  size_t ownParts = 0;        // of the ad's name: they come first and say nothing about the picture
};
constexpr std::array<Network, 5> networks{{{"applovin_int", "HaveAttributedApplovin", "af_ad", 4},
                                           {"bytedanceglobal_int", "HaveAttributedTiktok", "af_ad"},
                                           {"Facebook Ads", "HaveAttributedFacebook", "adgroup"},
                                           {"googleadwords_int", "HaveAttributedGoogle", "af_adset"},
                                           {"unityads_int", "HaveAttributedUnity", "af_ad", 2}}};

struct NamedAd {
  std::string Ad, FX, ZT;
  Fields(Ad, FX, ZT)
};

bool Holds(std::string_view text, std::string_view part) {
  return engine::InSmallLetters(text).find(engine::InSmallLetters(part)) != text.npos;
}

std::string GoogleScene(std::string_view adset) {
  for (std::string_view scene : {"save", "scene", "2D"})
    if (Holds(adset, scene)) return std::string(scene);
  return "3D";
}

// "ZT-laser" shows "laser".
std::string_view Shown(std::span<const std::string_view> parts, size_t place, std::string_view kind) {
  if (parts.size() <= place || !parts[place].starts_with(kind)) return "";
  auto pieces = engine::Split(parts[place], '-');
  return pieces.size() == 2 ? pieces[1] : "";
}

std::string SceneInTable(std::string_view ad) {
  Json table;
  Json::TryParse(engine::Files::Read("Assets/FirebaseReport/ad_name", ".json").value_or(""), table);
  for (const auto& named : engine::FromJson<std::vector<NamedAd>>(table))
    if (!named.Ad.empty() && Holds(ad, Trimmed(named.Ad))) return named.ZT.empty() ? named.FX : named.ZT;
  return std::string(unknownScene);
}

std::string SceneOf(const Network& network, std::string_view ad) {
  if (network.source == "HaveAttributedGoogle") return GoogleScene(ad);
  auto all = engine::Split(ad, '_');
  std::erase(all, "");
  if (all.size() < network.ownParts) return "";
  std::span<const std::string_view> parts = std::span(all).subspan(network.ownParts);
  int day = parts.empty() ? 0 : NumberText::Read<int>(parts[0], NumberText::Anything).value_or(0);
  if (day < firstDayOfNewNames) return Trimmed(ad).empty() ? "" : SceneInTable(Trimmed(ad));
  std::string_view miniGame = Shown(parts, 5, "ZT");
  return std::string(AdNames::IsMiniGame(miniGame) ? miniGame : Shown(parts, 4, "FX"));
}

}  // namespace

std::string_view AdNames::SourceOf(std::string_view name) {
  name = Trimmed(name);
  if (name.empty() || name == "restricted") return "Organic";
  auto network = std::ranges::find(networks, name, &Network::name);
  return network == networks.end() ? "HaveAttributedNotInList" : network->source;
}

AdNames::Material AdNames::Read(std::string_view source, const Json& record) {
  auto network = std::ranges::find(networks, source, &Network::source);
  const Json* material = network == networks.end() ? nullptr : record.Find(network->material);
  if (!material) return {.scene = std::string(unknownScene)};
  std::string name = material->Plain();
  return {true, name, SceneOf(*network, name)};
}

bool AdNames::IsMiniGame(std::string_view scene) {
  constexpr std::array<std::string_view, 4> scenes{"wc", "laser", "creative", "helpcar"};
  return std::ranges::any_of(scenes, [&](std::string_view one) { return SameIgnoringCase(one, scene); });
}

}  // namespace game
