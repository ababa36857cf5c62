#pragma once
#include <cstdint>

#include "base/Vec.h"

namespace engine {

// What the screen showed a moment ago, in a form that the painter can paint with.
class KeptPicture {
 public:
  explicit KeptPicture(Vec2 pixels);
  ~KeptPicture();
  KeptPicture(const KeptPicture&) = delete;
  KeptPicture& operator=(const KeptPicture&) = delete;

  uint32_t Texture() const { return _texture; }

 private:
  uint32_t _texture = 0;
};

}  // namespace engine
