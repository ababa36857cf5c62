#pragma once
#include <fmt/format.h>

#include <stdexcept>

namespace tools {

// Something in content/ that cannot be used. The message is one line: file, place, what was expected.
class ContentError : public std::runtime_error {
 public:
  template <class... Args>
  explicit ContentError(fmt::format_string<Args...> form, Args&&... args)
      : std::runtime_error(fmt::format(form, std::forward<Args>(args)...)) {}
};

}  // namespace tools
