#include "canvas/Words.h"

#include <algorithm>

namespace engine {

namespace {
std::function<std::optional<std::string>(std::string_view)> textOf;
int version = 1;
}  // namespace

void Words::SetSource(std::function<std::optional<std::string>(std::string_view)> source) {
  textOf = std::move(source);
  Changed();
}

void Words::Changed() { ++version; }
int Words::Version() { return version; }

std::string Words::Say(std::string_view id, const Arguments& arguments) {
  auto text = textOf ? textOf(id) : std::nullopt;
  return text ? Fill(*text, arguments) : "";
}

std::string Words::Fill(std::string_view text, const Arguments& arguments) {
  std::string filled;
  while (!text.empty()) {
    size_t open = text.find('{');
    size_t close = text.find('}', open);
    if (close == text.npos) break;
    std::string_view name = text.substr(open + 1, close - open - 1);
    auto argument = std::ranges::find(arguments, name, [](auto& a) -> std::string_view { return a.first; });
    filled += text.substr(0, open);
    filled += argument == arguments.end() ? text.substr(open, close - open + 1)
                                          : std::string_view(argument->second);
    text.remove_prefix(close + 1);
  }
  return filled + std::string(text);
}

void Words::Reset() {
  textOf = nullptr;
  Changed();
}

}  // namespace engine
