#include <gtest/gtest.h>

#include <cstdlib>

#include "tests/own_folder.h"

// testing::TempDir() is a folder of this run alone, so that tests may name their files there as they like, however many
// runs a machine has.
int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  const OwnFolder folder;
  setenv("TEST_TMPDIR", folder.path.c_str(), 1);
  return RUN_ALL_TESTS();
}
