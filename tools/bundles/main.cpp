#include <cstdio>
#include <cstdlib>

#include "ContentError.h"
#include "bundles/PackBundles.h"

int main(int count, char** words) {
  if (count != 6) {
    fmt::print(stderr, "usage: pack_bundles CONTENT TABLE SERVED VERSION BUILD\n");
    return 2;
  }
  try {
    tools::PackBundles{words[1], words[2], words[3], words[4], std::atoi(words[5])}.Run();
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
