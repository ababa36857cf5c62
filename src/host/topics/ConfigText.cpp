#include "host/topics/ConfigText.h"

#include "host/beans/Ability.h"
#include "host/beans/BestScore.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Difficulty.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/GoldOffer.h"
#include "host/beans/Growth.h"
#include "host/beans/Guide.h"
#include "host/beans/IceBlocks.h"
#include "host/beans/Journey.h"
#include "host/beans/MiniGameLevels.h"
#include "host/beans/MiniGameList.h"
#include "host/beans/SecondChance.h"
#include "host/beans/SpecialBlocks.h"
#include "host/topics/JourneyVantorConfig.h"
#include "host/topics/MiniGameVantorConfig.h"
#include "host/topics/RemoteRecord.h"
#include "host/topics/VantorConfig.h"

namespace game {

std::optional<std::string> ConfigText(std::string_view record) {
  std::optional<std::string> text;
  auto look = [&](std::string_view name, const auto& cached) {
    if (name == record && !text) text = engine::ToJson(cached).Text();
  };
  std::as_const(VantorConfig::Instance()).VisitFields(look);
  std::as_const(JourneyVantorConfig::Instance()).VisitFields(look);
  std::as_const(MiniGameVantorConfig::Instance()).VisitFields(look);
  return text ? text : AnyRemoteRecord::Print(record);
}

}  // namespace game
