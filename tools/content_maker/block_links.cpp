/*
 * Looks through the made content for effects, sounds and icons that voxel blocks name but that
 * don't exist. The constructor collects the sprites' names, then each check() loads one block
 * table with its pool tables and compares names with files, pools and sprites. Faults gather in
 * one list across the checks until take() hands it over.
 */
#include <algorithm>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "tables/folder_table_source.h"
#include "tools/content_maker/content_maker.h"

namespace content {
namespace {

using namespace client;

// What is misspelt here would never be seen or heard, and nobody would miss it.
class BlockCheck {
 public:
  explicit BlockCheck(const std::string& target) : target_(target), source_(target) {
    engine::JsonDocument icons;
    // Without a readable description the set stays empty, and each block with a reward type is
    // then reported as lacking its sprite.
    if (!icons.parse(engine::readFile(target + "/builtin/pictures/icons.json").value_or(""))) return;
    const engine::Json sprites = icons.root()["sprites"];
    for (std::size_t i = 0; i < sprites.size(); ++i) icons_.emplace(sprites[i]["name"].asText());
  }

  // Pools are gathered first because the blocks' effects are looked up among them. The set is
  // local, so one check doesn't accept the pools of another.
  void check(const VoxelWorldDataManager::Tables& names) {
    const VoxelWorldDataManager tables(names);
    std::set<std::string> pools;
    for (const CacheData& pool : tables.GetCacheList()) {
      const std::string file = pool.m_strPath + "/" + pool.m_strResource + ".json";
      expect(engine::fileExists(target_ + "/bundles/" + file), pool.m_strResource, "a pool's template is missing");
      // Added even if its file is missing, so that a missing template is told once and not again
      // for each block that uses it.
      pools.insert(pool.m_strResource);
    }
    for (const BlockInfo& block : tables.GetAllBlockInfoData()) {
      const std::string where =
          std::string(names.strBlocks) + " " + kBlockTypeNames[static_cast<std::size_t>(block.blockType)];
      for (const std::string& effect : {block.m_strFXHit, block.m_strFXDestroy, block.m_strFXIn}) {
        // An empty name means that the block has no such effect, which is no fault; expectSound()
        // treats sounds likewise.
        expect(effect.empty() || pools.contains(effect), where, "\"" + effect + "\" has no pool");
      }
      for (const std::string& sound : {block.m_strSFXHit, block.m_strSFXDestroy, block.m_strSFXIn}) {
        expectSound(where, sound);
      }
      // The format stands for three files, one for each of these endings, and all three must
      // exist.
      for (const char* step : {"0", "1", "Jump"}) {
        expectSound(where, engine::fill(block.m_strSFXFootStepFormat, {step}));
      }
      const std::string icon = GetBlockIconName(block.m_eRewardType);
      // Blocks that reward nothing need no icon.
      expect(block.m_eRewardType == BlockVoxel_BlockType::Nothing || icons_.contains(icon), where,
             "there is no sprite \"" + icon + "\"");
    }
  }

  // Moves the list out, so it is called last.
  std::vector<std::string> take() { return std::move(faults_); }

 private:
  void expectSound(const std::string& where, const std::string& sound) {
    const bool found = sound.empty() || engine::fileExists(target_ + "/bundles/mmo/sfx/" + sound + ".ogg");
    expect(found, where, "there is no sound \"" + sound + "\"");
  }

  // Keeps each fault once. Both checks read VoxelWorldCache, so a missing template there turns up
  // twice with the same words.
  void expect(bool fine, const std::string& where, std::string_view what) {
    std::string fault = where + ": " + std::string(what);
    if (!fine && std::ranges::find(faults_, fault) == faults_.end()) faults_.push_back(std::move(fault));
  }

  std::string target_;
  FolderTableSource source_;
  std::set<std::string> icons_;
  std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> checkBlocks(const std::string& target) {
  BlockCheck check(target);
  check.check({"VoxelWorldBlockInfo", {"VoxelWorldCache"}});
  check.check({"HideSeekBlockInfo", {"VoxelWorldCache", "HideSeekCache"}});
  return check.take();
}

}  // namespace content
