#pragma once
#include <concepts>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "scene/Kinds.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// Opens every dialog, notice and bubble of the game. The room that owns one names its class and its template
// when the game starts; its name is the template's:
//
//   DialogController::Add<SettingsDialog>("Prefabs_Scene3/SettingsDialog");
//
// Then a button of any template opens it, and so does code that can't see its class. Either may add a word:
//
//   <Button tap="open" argument="SettingsDialog main_menu"/>
//   DialogController::Open("SettingsDialog", "main_menu");
//
// Whoever sees the class can tell it whatever its method Opened takes:
//
//   DialogController::Open<BestScoreTargetDialog>(type, score, closed);
//
// A dialog without a class of its own needs no line: it opens by its template's name.
class DialogController {
 public:
  using Closed = std::function<void()>;

  // A class with several templates is added once for each. A name is needed only where it isn't the
  // template's.
  template <std::derived_from<NamedDialog> T>
  static void Add(std::string_view address, std::string_view name = "");

  // False when it can't be shown. It counts as closed then, so that nobody waits for it: each function that
  // it would have been told to call has been called.
  template <std::derived_from<NamedDialog> T, class... Told>
  static bool Open(const Told&... told) {
    return OpenAs<T>(NameOf<T>, told...);
  }
  template <std::derived_from<NamedDialog> T, class... Told>
  static bool OpenAs(std::string_view name, const Told&... told);
  static bool Open(std::string_view name, std::string_view told = "", engine::Answer over = {});

  static bool IsOpen(std::string_view name);
  static void Close(std::string_view name);    // at once, without its animation
  static void Prepare(std::string_view name);  // it will be needed soon, and then at once
  // As if a button of its own had asked for it; nothing happens when it isn't open.
  static void Ask(std::string_view name, std::string_view operation);

  // Vibration goes off by itself, once, when the player has been around long enough.
  static void ShowShakeNotice();

 private:
  // Tells the new dialog what it opens with; false when its template lacks the component that would listen.
  using Tell = std::function<bool(engine::Object&)>;
  struct Kind {
    std::string name, address;
    std::function<bool(engine::Object&, std::string_view word)> tell;  // none: a word isn't enough for it
    bool staysWhenOpenedAgain = false;
  };
  static bool IsDownloaded(std::string_view address);
  static std::map<std::string, Kind, std::less<>>& Kinds();
  static void Add(Kind kind);
  static Kind KindOf(std::string_view name);
  static bool Open(const Kind& kind, const Tell& tell);

  template <class T, class... Told>
  static bool TellPart(engine::Object& dialog, const Told&... told) {
    T* part = dialog.Get<T>();
    if (part) part->Opened(told...);
    return part != nullptr;
  }
  template <class Told>
  static void CountAsClosed(const Told& told) {
    if constexpr (std::convertible_to<const Told&, Closed>)
      if (Closed closed = told) closed();
  }
  template <class T>
  inline static std::string NameOf{engine::NameOfClass<T>()};
};

template <std::derived_from<NamedDialog> T>
void DialogController::Add(std::string_view address, std::string_view name) {
  engine::ComponentKind::Add<T>();
  Kind kind{.name = name.empty() ? std::filesystem::path(address).stem().string() : std::string(name),
            .address = std::string(address)};
  if constexpr (requires(T & dialog, std::string_view word) { dialog.Opened(word); }) {
    kind.tell = [](engine::Object& dialog, std::string_view word) { return TellPart<T>(dialog, word); };
  } else if constexpr (requires(T & dialog) { dialog.Opened(); }) {
    kind.tell = [](engine::Object& dialog, std::string_view) { return TellPart<T>(dialog); };
  }
  kind.staysWhenOpenedAgain = T::staysWhenOpenedAgain;
  NameOf<T> = kind.name;
  Add(std::move(kind));
}

template <std::derived_from<NamedDialog> T, class... Told>
bool DialogController::OpenAs(std::string_view name, const Told&... told) {
  bool isShown = Open(KindOf(name), [&](engine::Object& dialog) { return TellPart<T>(dialog, told...); });
  if (!isShown) (CountAsClosed(told), ...);
  return isShown;
}

}  // namespace game
