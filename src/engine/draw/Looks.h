#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "draw/Painter.h"

namespace engine {

// The programs that colour pixels. The plain one draws pictures, text and shapes alike; each file in
// content/shaders/ adds a look of its own to a picture. A look is made ready when it is first seen.
class Looks {
 public:
  static constexpr int MostMasks = 2;  // pictures that mask one another

  struct Look {
    struct Value {
      std::string name;
      int location;
      bool isColor;
    };
    uint32_t program = 0;
    int canvas = -1, maskCount = -1, masks = -1, maskLayers = -1;
    std::vector<Value> values;  // what a material may set
  };

  explicit Looks(std::filesystem::path folder) : _folder(std::move(folder)) {}
  ~Looks();
  Looks(const Looks&) = delete;
  Looks& operator=(const Looks&) = delete;

  // The plain look for "", and for a look that doesn't exist or has a mistake. `isMasked`: a picture masks
  // it.
  const Look& Find(const std::string& name, bool isMasked);

 private:
  Look Make(const std::string& name, bool isMasked);

  std::filesystem::path _folder;
  std::map<std::pair<std::string, bool>, Look> _looks;
};

}  // namespace engine
