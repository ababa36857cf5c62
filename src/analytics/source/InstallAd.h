#pragma once
#include <string>
#include <string_view>

#include "analytics/source/InstallFacts.h"
#include "app/Singleton.h"
#include "base/Json.h"
#include "state/neighbours/InstallSource.h"

namespace game {

// The advertisement that brought the player, and what it had shown him: a recording of one of the mini games
// ("zt") or anything else ("fx"). The name of what it showed stands in the ad's own name. It is settled once,
// with the first record that names a source, or when the mini games open and there was none.
class InstallAd : public InstallSource, public Singleton<InstallAd> {
 public:
  InstallAd();
  void TakeSource(std::string_view text, const engine::Json& record);
  void TakeFacts(const engine::Json& record) { _facts.Take(record); }

  bool IsNonOrganic() override;
  std::string GetMediaSource() override;
  std::string GetMaterialName() override;
  std::string GetMaterialType() override;
  std::string GetMatchedMiniGame() override;
  void CompleteConversion() override;
  InstallOrigin Origin() override { return _facts.Get(); }

 private:
  void Settle(std::string_view source, const engine::Json& record);
  void TellScene() const;

  std::string _source;  // "Organic", or which network it was; "" until that is settled
  std::string _scene;   // what the advertisement showed
  InstallFacts _facts;
};

}  // namespace game
