#include "app/FixedSizeList.h"

#include <algorithm>
#include <limits>
#include <numeric>
#include <stdexcept>

namespace game {

namespace {
int64_t Total(const std::vector<int>& values) {
  return std::accumulate(values.begin(), values.end(), int64_t{0});
}
}  // namespace

void FixedSizeList::Add(int value) {
  if (!_list.empty() && Size() >= _maxSize) _list.erase(_list.begin());
  _list.push_back(value);
}

void FixedSizeList::ChangeMaxSize(int maxSize) {
  int tooMany = Size() - std::max(maxSize, 0);
  if (tooMany > 0) _list.erase(_list.begin(), _list.begin() + tooMany);
  _maxSize = maxSize;
}

void FixedSizeList::ChangeLastValue(int value) {
  if (!_list.empty()) _list.back() = value;
}

int FixedSizeList::Sum() const {
  int64_t sum = Total(_list);
  if (sum != static_cast<int>(sum)) throw std::overflow_error("the sum of the list is no 32-bit number");
  return static_cast<int>(sum);
}

int FixedSizeList::GetAverage() {
  if (_list.empty()) return 0;
  return _average = static_cast<int>(Total(_list) / Size());
}

double FixedSizeList::GetAverageDouble() {
  if (_list.empty()) return 0;
  return _averageDouble = static_cast<double>(Total(_list)) / Size();
}

}  // namespace game
