#pragma once
#include <string>

namespace OVNetwork {

// Keys with which the game signs stand scrambled in its settings, so that nobody picks one up in passing.
// That hides them from no one who looks closer. Each half of the alphabet and of the digits stands for the
// other: scrambled again, a key is as it was.
inline std::string Scrambled(std::string key) {
  for (char& c : key) {
    if (c >= 'a' && c <= 'z') c = static_cast<char>('a' + (c - 'a' + 13) % 26);
    if (c >= 'A' && c <= 'Z') c = static_cast<char>('A' + (c - 'A' + 13) % 26);
    if (c >= '0' && c <= '9') c = static_cast<char>('0' + (c - '0' + 5) % 10);
  }
  return key;
}

}  // namespace OVNetwork
