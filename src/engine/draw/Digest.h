#pragma once
#include <algorithm>
#include <cstdint>
#include <cstring>
#include <span>

namespace engine {

// One number for all these bytes.
template <class T>
uint64_t Digest(uint64_t before, std::span<const T> data) {
  auto bytes = std::as_bytes(data);
  while (!bytes.empty()) {
    uint64_t word = 0;
    size_t size = std::min(bytes.size(), sizeof word);
    std::memcpy(&word, bytes.data(), size);
    bytes = bytes.subspan(size);
    before = (before ^ word) * 0x9e3779b97f4a7c15u;
    before ^= before >> 32;
  }
  return before;
}

}  // namespace engine
