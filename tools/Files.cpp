#include "Files.h"

#include <fstream>
#include <iterator>

#include "ContentError.h"

namespace tools {

std::string ReadFile(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw ContentError("{}: cannot be read", file.string());
  return {std::istreambuf_iterator<char>(in), {}};
}

void ReplaceFile(const std::filesystem::path& file, std::string_view bytes) {
  std::filesystem::create_directories(file.parent_path());
  std::filesystem::path fresh = file;
  fresh += ".new";
  std::ofstream out(fresh, std::ios::binary);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  out.close();
  if (!out) throw ContentError("{}: cannot be written", fresh.string());
  std::filesystem::rename(fresh, file);
}

}  // namespace tools
