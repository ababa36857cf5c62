#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Log.h"

// The first thing that the game does on a full disk is to say so.
TEST(LogTest, AFullDiskIsNoReasonToFail) {
  int usual = dup(STDERR_FILENO), full = open("/dev/full", O_WRONLY);
  dup2(full, STDERR_FILENO);
  EXPECT_NO_THROW(engine::Log::Error("the disk is full"));
  dup2(usual, STDERR_FILENO);
  close(usual), close(full);
}
