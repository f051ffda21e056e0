/*
 * Runs checkBlocks on a small folder of block tables, pools, effects, sounds and sprites, and
 * compares the faults it returns with the exact list expected. The complete set must pass; then
 * one piece at a time is taken from a copy, and a single fault has to name it.
 */
#include <gtest/gtest.h>

#include <map>
#include <string>
#include <vector>

#include "engine/files/files.h"
#include "tools/content_maker/content_maker.h"

namespace content {
namespace {

using Files = std::map<std::string, std::string>;

// One block that needs the rest: its effects Chip and Crash must have a pool and a template, and
// Step_{0} stands for several sounds, Step_Jump among them.
const Files kLand{
    {"bundles/table/VoxelWorldBlockInfo.xml", R"(<?xml version="1.0"?><blocks><atlas/>
        <block blockType="5" rewardType="5" fxHit="Chip" fxDestroy="Crash" fxIn="" sfxHit="Knock" sfxDestroy="Knock"
          sfxFootStepFormat="Step_{0}"/></blocks>)"},
    {"bundles/table/VoxelWorldCache.xml", R"(<?xml version="1.0"?><pools>
        <pool path="land/fx" resource="Chip"/><pool path="land/fx" resource="Crash"/></pools>)"},
    {"bundles/land/fx/Chip.json", "{}"},
    {"bundles/land/fx/Crash.json", "{}"},
    {"bundles/mmo/sfx/Knock.ogg", "sound"},
    {"bundles/mmo/sfx/Step_0.ogg", "sound"},
    {"bundles/mmo/sfx/Step_1.ogg", "sound"},
    {"bundles/mmo/sfx/Step_Jump.ogg", "sound"},
    {"builtin/pictures/icons.json", R"({"sprites": [{"name": "block_ui_stone"}]})"},
};

std::vector<std::string> faultsOf(const Files& files) {
  const std::string folder = testing::TempDir() + "block_links_test";
  // Files left by a run that broke off could hide a missing one.
  engine::removeFolder(folder);
  for (const auto& [name, text] : files) engine::writeFile(folder + "/" + name, text);
  std::vector<std::string> faults = checkBlocks(folder);
  engine::removeFolder(folder);
  return faults;
}

TEST(BlockLinksTest, RefusesWhatWouldNeverBeSeenOrHeard) {
  EXPECT_EQ(faultsOf(kLand), std::vector<std::string>{});
  const std::map<std::string, std::string> faultWithout{
      {"bundles/land/fx/Chip.json", "Chip: a pool's template is missing"},
      {"bundles/mmo/sfx/Knock.ogg", "VoxelWorldBlockInfo Stone: there is no sound \"Knock\""},
      {"bundles/mmo/sfx/Step_Jump.ogg", "VoxelWorldBlockInfo Stone: there is no sound \"Step_Jump\""},
      {"builtin/pictures/icons.json", "VoxelWorldBlockInfo Stone: there is no sprite \"block_ui_stone\""},
  };
  for (const auto& [file, fault] : faultWithout) {
    Files files = kLand;
    files.erase(file);
    // Knock is both sfxHit and sfxDestroy, yet its loss is reported once.
    EXPECT_EQ(faultsOf(files), std::vector<std::string>{fault});
  }
  Files files = kLand;
  // Crash.json stays in place: a template without a pool isn't enough.
  files["bundles/table/VoxelWorldCache.xml"] =
      R"(<?xml version="1.0"?><pools><pool path="land/fx" resource="Chip"/></pools>)";
  EXPECT_EQ(faultsOf(files), std::vector<std::string>{"VoxelWorldBlockInfo Stone: \"Crash\" has no pool"});
}

}  // namespace
}  // namespace content
