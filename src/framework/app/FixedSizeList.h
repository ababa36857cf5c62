#pragma once
#include <vector>

#include "base/Fields.h"

namespace game {

// The player's last few results, oldest first, and how good they were on average.
class FixedSizeList {
 public:
  explicit FixedSizeList(int maxSize = 7) : _maxSize(maxSize) {}

  void Add(int value);  // the oldest makes room
  void ChangeMaxSize(int maxSize);
  void ChangeLastValue(int value);
  int Size() const { return static_cast<int>(_list.size()); }
  int MaxSize() const { return _maxSize; }
  const std::vector<int>& Values() const { return _list; }

  int Sum() const;   // throws when it is no 32-bit number
  int GetAverage();  // rounded towards zero; 0 for an empty list
  double GetAverageDouble();

  Fields(_list, _averageDouble, _maxSize, _average)

 private:
  std::vector<int> _list;
  double _averageDouble = 0;
  int _maxSize;
  int _average = 0;
};

}  // namespace game
