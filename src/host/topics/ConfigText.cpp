#include "host/topics/ConfigText.h"

#include "host/topics/JourneyVantorConfig.h"
#include "host/topics/MainGameVantorConfig.h"
#include "host/topics/MiniGameVantorConfig.h"
#include "host/topics/VantorConfig.h"

namespace game {

std::optional<std::string> ConfigText(std::string_view record) {
  std::optional<std::string> text;
  auto look = [&](std::string_view name, const auto& cached) {
    if (name == record && !text) text = engine::ToJson(cached).Text();
  };
  std::as_const(VantorConfig::Instance()).VisitFields(look);
  std::as_const(MainGameVantorConfig::Instance()).VisitFields(look);
  std::as_const(JourneyVantorConfig::Instance()).VisitFields(look);
  std::as_const(MiniGameVantorConfig::Instance()).VisitFields(look);
  return text;
}

}  // namespace game
