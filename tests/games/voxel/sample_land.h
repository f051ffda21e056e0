/*
 * Supplies a fixed terrain, its noise settings and a block table from strings in memory, so that
 * tests get the same land whatever the game's content. SampleTables answers lookups by asset name
 * and keeps VoxelWorldDataManager initialised for as long as it lives. The terrain text holds
 * names of noise settings, and MakeSampleTerrain turns it into a generator in two steps, first the
 * fields and then the assets behind the names. A SampleTables object therefore has to exist before
 * a generator loads its assets.
 */
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/land/terrain_generator.h"
#include "tables/table_source.h"

// A land with everything that land can have, which doesn't change with the game's content.
namespace client {

// Each noise name here must be a key of SampleTables::texts, or its lookup finds nothing. The two
// temperature ranges meet at 0.5 and leave no gap from 0 to 1.1. Both biomes have the water level
// 22, on which the test of kept chunks builds when it expects the water's surface at 22.5.
inline constexpr char kSampleTerrain[] = R"({
  "m_strBiomeTemperatureNoiseSetting": "Temperature",
  "biomeDomainWarping": {"m_strNoiseDomainX": "WarpX", "m_strNoiseDomainY": "WarpZ", "amplitudeX": 12, "amplitudeY": 12},
  "biomeGeneratorsData": [
    {"temperatureStartThreshold": 0, "temperatureEndThreshold": 0.5, "biomeTerrainGenerator": {
      "height": {"m_strNoiseSettings": "Meadow", "useDomainWarping": true,
                 "domainWarping": {"m_strNoiseDomainX": "WarpX", "m_strNoiseDomainY": "WarpZ"}},
      "startLayerHandlers": [{"layer": "Water", "waterLevel": 22}, {"layer": "Air"},
                             {"layer": "Surface", "block": "Grass_Dirt"}, {"layer": "UnderGround", "block": "Dirt"}],
      "additionalLayerHandlers": [
        {"layer": "CustomBlock", "block": "Stone", "noise": {"m_strNoiseSettings": "Stone"}, "threshold": 0.6},
        {"layer": "Bush", "block": "TreeLeafesTransparent", "noise": {"m_strNoiseSettings": "Bush"}, "threshold": 0.7},
        {"layer": "Tree", "terrainHeightLimit": 27}],
      "trees": {"m_strNoiseSettings": "Trees", "useDomainWarping": true,
                "domainWarping": {"m_strNoiseDomainX": "WarpX", "m_strNoiseDomainY": "WarpZ"}}}},
    {"temperatureStartThreshold": 0.5, "temperatureEndThreshold": 1.1, "biomeTerrainGenerator": {
      "height": {"m_strNoiseSettings": "Rocks", "useDomainWarping": true,
                 "domainWarping": {"m_strNoiseDomainX": "WarpX", "m_strNoiseDomainY": "WarpZ"}},
      "startLayerHandlers": [{"layer": "Water", "waterLevel": 22}, {"layer": "Air"},
                             {"layer": "Surface", "block": "Grass_Stone"}, {"layer": "UnderGround", "block": "Stone"}],
      "additionalLayerHandlers": [{"layer": "Magma", "noise": {"m_strNoiseSettings": "Magma"}, "threshold": 0.6}]}}]
})";

struct SampleTables : TableSource {
  // The member texts is filled before this body runs, so a lookup of Blocks made during Init finds
  // its table.
  SampleTables() { VoxelWorldDataManager::Init({"Blocks", {}}); }
  ~SampleTables() override { VoxelWorldDataManager::Clear(); }

  // Keyed by asset name. Of the block rows 2 to 11, row 7 is solid without a collider, row 9 is
  // neither, and the others are both.
  std::map<std::string, std::string> texts{
      {"Temperature", R"({"noiseZoom": 0.006, "octaves": 2, "offset": [400, 100], "persistance": 0.5})"},
      {"WarpX", R"({"noiseZoom": 0.02, "octaves": 2, "offset": [700, 300], "persistance": 0.5})"},
      {"WarpZ", R"({"noiseZoom": 0.02, "octaves": 2, "offset": [150, 900], "persistance": 0.5})"},
      {"Meadow", R"({"noiseZoom": 0.012, "octaves": 4, "offset": [50, 50], "persistance": 0.45,
                     "redistributionModifier": 0.75, "exponent": 1.6})"},
      {"Rocks", R"({"noiseZoom": 0.02, "octaves": 5, "offset": [250, 650], "persistance": 0.5,
                    "redistributionModifier": 0.95, "exponent": 2})"},
      {"Stone", R"({"noiseZoom": 0.05, "octaves": 2, "offset": [330, 30], "persistance": 0.5})"},
      {"Bush", R"({"noiseZoom": 0.25, "octaves": 2, "offset": [620, 80], "persistance": 0.5})"},
      {"Trees", R"({"noiseZoom": 0.35, "octaves": 1, "offset": [10, 777], "persistance": 0.5})"},
      {"Magma", R"({"noiseZoom": 0.04, "octaves": 2, "offset": [90, 590], "persistance": 0.5})"},
      {"Blocks", R"(<?xml version="1.0"?><blocks>
          <atlas textureOffset="0.002" tileSizeX="0.25" tileSizeY="0.25"/>
          <block blockType="2" solid="1" collider="1" coordUpX="1" coordUpY="2" coordSideX="3" coordSideY="1"/>
          <block blockType="3" solid="1" collider="1"/>
          <block blockType="4" solid="1" collider="1"/>
          <block blockType="5" solid="1" collider="1"/>
          <block blockType="6" solid="1" collider="1"/>
          <block blockType="7" solid="1" collider="0"/>
          <block blockType="8" solid="1" collider="1"/>
          <block blockType="9" solid="0" collider="0"/>
          <block blockType="10" solid="1" collider="1"/>
          <block blockType="11" solid="1" collider="1"/>
        </blocks>)"}};

  // The bundle name is ignored, so asset names have to be unique over all bundles that a test
  // reads.
  std::optional<std::string> LoadBundleText(const std::string&, const std::string& strAsset) override {
    const auto found = texts.find(strAsset);
    return found != texts.end() ? std::optional(found->second) : std::nullopt;
  }
};

// Needs the tables.
inline BlockVoxelTerrainGenerator MakeSampleTerrain() {
  BlockVoxelTerrainGenerator terrain;
  engine::JsonDocument document;
  // Text that can't be parsed leaves the generator with its defaults.
  if (document.parse(kSampleTerrain)) engine::readJson(terrain, document.root(), "sample terrain");
  terrain.LoadAssetBundleObjects();
  return terrain;
}

}  // namespace client
