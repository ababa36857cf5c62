#include "device/Screen.h"

#include "assets/Files.h"
#include "assets/Pictures.h"
#include "canvas/Stage.h"
#include "fonts/Lettering.h"
#include "input/Touches.h"
#include "scene/World.h"

namespace engine {

namespace {
constexpr Color behindEverything{0.16f, 0.62f, 0.77f, 1};  // the lagoon, until a scene covers it
}

std::unique_ptr<Screen> Screen::Open(const std::string& title, int width, int height) {
  auto window = Window::Open(title, width, height);
  return window ? std::unique_ptr<Screen>(new Screen(std::move(window))) : nullptr;
}

Screen::Screen(std::unique_ptr<Window> window)
    : _window(std::move(window)),
      _painter(Pictures::Sheet(), Lettering::All().Glyphs(), Files::Folder() / "shaders") {
  Stage::Resize(_window->Pixels(), _window->Density());
}

bool Screen::TakeEvents() {
  using Kind = DeviceEvent::Kind;
  for (const DeviceEvent& event : _window->Events()) {
    bool isOtherButton = event.button > 0;
    if (event.kind == Kind::Down && !isOtherButton) Touches::Down(event.finger, event.at);
    if (event.kind == Kind::Move) Touches::Move(event.finger, event.at);
    if (event.kind == Kind::Up && !isOtherButton) Touches::Up(event.finger, event.at);
    if (event.kind == Kind::Pause) World::Pause();
    if (event.kind == Kind::Resume) World::Resume();
    if (event.kind == Kind::Resize) Stage::Resize(_window->Pixels(), _window->Density());
    if (event.kind == Kind::Quit) return false;
  }
  return true;
}

void Screen::Draw() {
  _painter.Begin(_window->Pixels(), _window->Pixels(), behindEverything);
  Stage::Draw(_painter);
  for (int page : Pictures::TakeWantedPages()) _painter.Prepare(page);
  _painter.End();
  _window->Show();
}

bool Screen::Shot(const std::filesystem::path& png) {
  Draw();
  return _window->Shot(png);
}

}  // namespace engine
