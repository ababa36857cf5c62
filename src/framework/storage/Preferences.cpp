#include "storage/Preferences.h"

namespace OVF {

std::string Preferences::Encode(const engine::Json& value) const {
  return _encryptor.Encode(value.IsNull() ? "" : value.Text());
}

engine::Json Preferences::Decode(std::string_view bytes) const {
  std::string text = _encryptor.Decode(bytes);
  return text.empty() ? engine::Json() : engine::Json::Parse(text);
}

}  // namespace OVF
