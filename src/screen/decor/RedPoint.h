#pragma once
#include <span>

#include "base/Fields.h"
#include "scene/Object.h"

namespace game {

// The red mark on a button behind which something new waits. It comes by itself and goes when the player has
// been there.
class RedPoint : public engine::Component {
 public:
  // Settings: anything that can be reached from there.
  enum class News { Settings, Home, MiniGames, DailyChallenge, Journey, Collections };
  static bool Has(News news);

  News of = News::Settings;
  engine::Ref<engine::Object> mark;
  Fields(of, mark)

  void Created() override;
  void Shown() override { Refresh(); }

 private:
  void Refresh();
};

std::span<const std::string_view> NamesOf(RedPoint::News);

}  // namespace game
