/*
 * Finds headers by name, takes a content range apart and joins fields into a form-encoded body.
 */
#include <algorithm>

#include "base/Log.h"
#include "base/Strings.h"
#include "device/Http.h"

namespace engine {

std::string_view HttpResponse::Header(std::string_view name) const {
  auto found =
      std::ranges::find_if(headers, [&](auto& header) { return SameIgnoringCase(header.first, name); });
  return found == headers.end() ? std::string_view() : found->second;
}

// "bytes 200-999/1000"
std::optional<HttpResponse::Range> HttpResponse::ContentRange() const {
  std::string_view text = Header("Content-Range");
  if (!text.starts_with("bytes ")) return {};
  text.remove_prefix(6);
  // The example gives 200 and 1000. Without a slash the second text starts at the end and is
  // empty.
  return Range{LeadingNumber(text),
               LeadingNumber(text.substr(std::min(text.find('/'), text.size() - 1) + 1))};
}

std::string HttpRequest::Form(const std::vector<std::pair<std::string, std::string>>& fields) {
  constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.";
  std::string text;
  // The field "a b" with the value "1&2" becomes "a+b=1%262".
  auto add = [&](std::string_view value) {
    for (char c : value) {
      if (plain.find(c) != plain.npos) {
        text += c;
      } else if (c == ' ') {
        text += '+';
      } else {
        // The cast keeps bytes above 127 from turning negative: "ä" in UTF-8 gives "%C3%A4".
        text += fmt::format("%{:02X}", static_cast<unsigned char>(c));
      }
    }
  };
  for (auto& [name, value] : fields) {
    if (!text.empty()) text += '&';
    add(name);
    text += '=';
    add(value);
  }
  return text;
}

}  // namespace engine
