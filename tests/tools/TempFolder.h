#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "ContentError.h"
#include "Files.h"

// A folder that is there for one test only.
class TempFolder : public testing::Test {
 protected:
  std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / fmt::format("tideline-{}", getpid());

  void SetUp() override { std::filesystem::remove_all(folder); }
  void TearDown() override { std::filesystem::remove_all(folder); }
};
