#pragma once
#include <functional>
#include <vector>

#include "base/Fields.h"
#include "scene/Object.h"

namespace engine {

class Scroll;
struct TemplateNode;

// The rows of a long list. Only as many exist as the player can see; each is filled anew when it comes into
// sight. Stands beside the Scroll whose content they are.
class Cells : public Component {
 public:
  const TemplateNode* cell = nullptr;
  float gap = 0;
  Fields(cell, gap)

  // `fill` makes a cell show the row of that number, from 0 on.
  void Show(int count, std::function<void(Object& cell, int row)> fill);
  void Refresh();  // fills those in sight again

  void AfterFrame() override { Arrange(); }

 private:
  struct Cell {
    Ref<Object> object;
    int row = -1;
  };
  void Arrange();
  static void Put(Object& object, const Object& content, float distance, bool down);

  int _count = 0;
  std::function<void(Object&, int)> _fill;
  std::vector<Cell> _cells;
};

}  // namespace engine
