/*
 * Builds a scene with one BlockVoxelWorld over the sample terrain and lets a test advance it by
 * hand. The constructor registers the classes, then sets the template for chunk objects, then
 * reads the scene, because reading needs the classes and the land's chunks need the template.
 * RunUntil steps time by a sixtieth of a second, Settle steps with none, and Load asks for the
 * chunks around a place and steps until its callback has come.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/core/tasks.h"
#include "engine/files/folders.h"
#include "engine/physics/classes.h"
#include "engine/scene/class_info.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "games/voxel/world/block_voxel_world.h"
#include "games/voxel/world/chunk_renderer.h"
#include "tests/games/voxel/sample_land.h"
#include "tests/own_folder.h"
#include "tests/until.h"

namespace client {

struct SampleFiles {
  OwnFolder folder;
  engine::Folders folders{engine::Folders::below(folder.path)};
};

// The sample land in a scene without pictures, driven by hand.
struct SampleWorld {
  explicit SampleWorld(const std::string& strArea = "{}",
                       std::shared_ptr<SampleFiles> kFiles = std::make_shared<SampleFiles>())
      : files(std::move(kFiles)) {
    engine::registerPhysicsClasses();
    engine::registerClasses<BlockVoxelWorld, BlockVoxelChunkRenderer>();
    world.templates().setSource([](const std::string&) {
      return R"({"layer": 13, "BlockVoxelChunkRenderer": {}, "BlockCollider": {},
                 "children": [{"name": "SeeThrough", "layer": 13, "BlockCollider": {"trigger": true}}]})";
    });
    engine::readScene(
        world,
        R"({"children": [{"name": "Land", "BlockVoxelWorld": {"m_strChunkObjectResource": "Chunk", "m_kArea": )" +
            strArea + R"(, "terrainGenerator": )" + kSampleTerrain + "}}]}",
        "land");
    land = BlockVoxelWorld::Instance();
  }

  // These answer false where it takes longer than workers ever need.
  bool RunUntil(const std::function<bool()>& funcDone) {
    return happens(funcDone, [this] { world.step(1 / 60.0f, 1); });
  }
  bool Settle() {  // they have done all that was asked of them, and no time passes meanwhile
    return happens([this] { return tasks.idle(); }, [this] { world.step(0, 0); });
  }
  bool Load(engine::Vec3 vPosition, bool bAdditional = false) {
    bool drawn = false;
    land->LoadAdditionalChunkRequest(
        vPosition, [&drawn] { drawn = true; }, bAdditional);
    return RunUntil([&drawn] { return drawn; });
  }

  // Members are destroyed from the last to the first, so the world ends while the tasks, tables
  // and folders still exist. Two samples in turn can share the files, and the second then finds
  // what the first has saved.
  std::shared_ptr<SampleFiles> files;
  SampleTables tables;
  engine::Tasks tasks;
  engine::World world{engine::Clock::Source::Manual};
  BlockVoxelWorld* land = nullptr;
};

}  // namespace client
