#pragma once
#include <functional>
#include <string_view>

namespace engine {
class Skeleton;
}

namespace game {

// A figure in a story does that from its beginning; if it does so already, it goes on. `then` comes once,
// also when there is no such animation.
void Act(engine::Skeleton& figure, std::string_view animation, bool loops = true,
         std::function<void()> then = nullptr);
bool IsDoing(const engine::Skeleton& figure, std::string_view animation);

}  // namespace game
