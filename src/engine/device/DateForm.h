#pragma once
#include <string>

namespace engine {

// How this phone writes a date in short, as a pattern of DateTime: "dd.MM.yyyy".
std::string ShortDateForm();

}  // namespace engine
