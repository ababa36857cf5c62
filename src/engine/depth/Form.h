#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "depth/Vec3.h"

namespace engine {

// The forms that solid things have. Like a picture with borders, a form keeps its roundings whatever size it
// takes.
enum class Form {
  Bar,    // a box with round corners and soft edges
  Frame,  // round an opening of that size
  Plate,  // flat
  Shard   // of something broken
};
std::span<const std::string_view> NamesOf(Form);

struct FormMesh {
  // It lies at corner * half the size + inset.
  struct Corner {
    Vec3 corner, inset, normal;
  };
  std::vector<Corner> corners;
  std::vector<uint16_t> triangles;
  float rounding = 0;  // what is thinner has smaller insets

  static FormMesh Of(Form form);
};

}  // namespace engine
