#include <SDL.h>
#include <gtest/gtest.h>

#include "device/Window.h"

using namespace engine;

TEST(Window, TellsWhatThePlayerDid) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  auto window = Window::Open("test", 200, 100);
  ASSERT_TRUE(window);
  window->Events();
  auto push = [](auto fill) {
    SDL_Event event{};
    fill(event);
    SDL_PushEvent(&event);
  };
  push([](SDL_Event& event) {
    event.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 7, .x = 0.25f, .y = 0.1f};
  });
  push([](SDL_Event& event) { event.tfinger = {.type = SDL_FINGERUP, .fingerId = 7, .x = 0.5f, .y = 1}; });
  push([](SDL_Event& event) { event.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT}; });
  push([](SDL_Event& event) { event.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_AC_BACK}}; });
  // A phone may tell twice that it sends the game away.
  push([](SDL_Event& event) { event.type = SDL_APP_WILLENTERBACKGROUND; });
  push(
      [](SDL_Event& event) { event.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED}; });
  push(
      [](SDL_Event& event) { event.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MAXIMIZED}; });
  push([](SDL_Event& event) { event.type = SDL_QUIT; });

  using Kind = DeviceEvent::Kind;
  std::span<const DeviceEvent> events = window->Events();
  std::vector<Kind> kinds;
  for (const DeviceEvent& event : events) kinds.push_back(event.kind);
  ASSERT_EQ(kinds, (std::vector{Kind::Down, Kind::Up, Kind::Down, Kind::KeyDown, Kind::Pause, Kind::Resume,
                                Kind::Quit}));
  EXPECT_EQ(events[0].finger, 7);
  EXPECT_EQ(events[0].at, (Vec2{50, 90}));
  EXPECT_EQ(events[0].button, DeviceEvent::NoButton);
  EXPECT_EQ(events[1].at, (Vec2{100, 0}));
  EXPECT_EQ(events[2].button, 1);
  EXPECT_EQ(events[3].key, Key::Back);
  EXPECT_TRUE(window->Events().empty());
}
