#include "assets/Arrivals.h"

#include <emscripten.h>

// clang-format off
EM_JS(bool, PageHasFile, (const char* file), { return Module.isHere(UTF8ToString(file)); })
EM_JS(bool, PageAwaitsFile, (const char* file), { return Module.awaitFile(UTF8ToString(file)); })
// clang-format on

namespace engine {

bool Arrivals::IsHere(const std::filesystem::path& file) { return PageHasFile(file.c_str()); }
bool Arrivals::Await(const std::filesystem::path& file) { return PageAwaitsFile(file.c_str()); }

}  // namespace engine
