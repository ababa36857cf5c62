/*
 * Finds a record by name in three configuration caches and prints it as JSON; a name not found
 * there goes on to AnyRemoteRecord.
 */
#include "host/topics/ConfigText.h"

#include "host/beans/DailyChallenge.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/Journey.h"
#include "host/beans/MiniGameLevels.h"
#include "host/beans/MiniGameList.h"
#include "host/topics/JourneyVantorConfig.h"
#include "host/topics/MiniGameVantorConfig.h"
#include "host/topics/RemoteRecord.h"
#include "host/topics/VantorConfig.h"

namespace game {

std::optional<std::string> ConfigText(std::string_view record) {
  std::optional<std::string> text;
  auto look = [&](std::string_view name, const auto& cached) {
    // Printing a Cached record reads it if nobody has asked before. The first match wins over the
    // caches visited later.
    if (name == record && !text) text = engine::ToJson(cached).Text();
  };
  std::as_const(VantorConfig::Instance()).VisitFields(look);
  std::as_const(JourneyVantorConfig::Instance()).VisitFields(look);
  std::as_const(MiniGameVantorConfig::Instance()).VisitFields(look);
  return text ? text : AnyRemoteRecord::Print(record);
}

}  // namespace game
