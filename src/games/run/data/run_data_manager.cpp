/*
 * Reads the game's tables from the bundle, mends or drops what later code couldn't use and keeps
 * the result. Load turns the text of a table into a typed one; the global numbers, stages and
 * block shapes then go through Repair before they are stored, so callers don't meet the dropped
 * rows. Heroes, sounds and shapes are read as whole tables and kept by key, stages and scripts one
 * by one under their id. What a getter has handed out isn't erased or replaced later, so its
 * pointers stay good as long as the manager lives.
 */
#include "games/run/data/run_data_manager.h"

#include <algorithm>
#include <utility>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

void Refuse(const std::string& strTable, const std::string& strWhy) {
  engine::logWarning("Table " + strTable + ": " + strWhy);
}

// Ids below 10 get a leading zero: for "RunStage", 7 gives "RunStage07", 12 gives "RunStage12" and
// 101 gives "RunStage101".
std::string StageTable(const char* strKind, std::int32_t iStageID) {
  return strKind + std::string(iStageID < 10 ? "0" : "") + std::to_string(iStageID);
}

// One line, however many there are.
template <class Row, class Damaged>
void LeaveOut(std::vector<Row>& arrRow, Damaged damaged, const std::string& strTable, const std::string& strWhat) {
  // The rows that stay keep their order, which matters for blocks that are already sorted.
  const std::size_t count = std::erase_if(arrRow, damaged);
  if (count > 0) Refuse(strTable, std::to_string(count) + " " + strWhat + " are left out");
}

// Stages are counted by one number, and runners keep a place for each known skill.
void Repair(RunGlobalData& kGlobal) {
  // None itself passes, Count doesn't.
  const auto unknown = [](const RunCommonSkillData& skill) {
    return skill.id < eRunCommonSkillID::None || skill.id >= eRunCommonSkillID::Count;
  };
  LeaveOut(kGlobal.COMMON_SKILL_DATA, unknown, "RunGlobal", "unknown skills");
  if (kGlobal.MAX_STAGE_COUNT > 0) return;
  Refuse("RunGlobal", "a difficulty has no stages");
  // A fresh RunGlobalData supplies the default, which is 100.
  kGlobal.MAX_STAGE_COUNT = RunGlobalData().MAX_STAGE_COUNT;
}

// The streamer goes through the blocks once, from left to right.
void Repair(RunStageData& kStage, const std::string& strTable) {
  // A template counts only with a pool size beside it, the same limit that GetStageCacheData uses.
  // With 5 templates and 4 sizes known is 4, and a block with index 4 is dropped.
  const auto known =
      static_cast<std::int32_t>(std::min(kStage.blockTemplates.size(), kStage.blockTemplatePoolSize.size()));
  const auto unknown = [known](const RunBlockData& block) {
    return block.templateIndex < 0 || block.templateIndex >= known;
  };
  LeaveOut(kStage.blocks, unknown, strTable, "blocks of no template");
  const auto place = [](const RunBlockData& block) { return block.position.X; };
  if (std::ranges::is_sorted(kStage.blocks, {}, place)) return;
  Refuse(strTable, "its blocks aren't in order");
  // The sort is stable, so blocks at the same X keep the order they have in the table.
  std::ranges::stable_sort(kStage.blocks, {}, place);
}

void Repair(RunBlockExtraData& kShape, const std::string& strBlock) {
  // CheckLayer shifts a bit by the layer's number, so a number outside the range must not reach a
  // collider. None and Jump are both allowed.
  const auto onNoLayer = [](const auto& shape) {
    return shape.layer < eRunCollisionLayer::None || shape.layer > eRunCollisionLayer::Jump;
  };
  LeaveOut(kShape.circleColliders, onNoLayer, "RunBlockExtra", "damaged circles of " + strBlock);
  LeaveOut(kShape.segmentColliders, onNoLayer, "RunBlockExtra", "damaged lines of " + strBlock);
  const auto damaged = [onNoLayer](const RunPolygonColliderData& shape) {
    return shape.points.empty() || onNoLayer(shape);
  };
  LeaveOut(kShape.polygonColliders, damaged, "RunBlockExtra", "damaged polygons of " + strBlock);
}

}  // namespace

template <class Table>
std::optional<Table> RunDataManager::Load(const std::string& strTable) {
  // A table whose text can't be parsed is remembered, so it is neither fetched nor reported again.
  // One that isn't found leaves no mark and is looked for at the next call.
  if (m_setDamaged.contains(strTable)) return std::nullopt;
  const auto text = GameDataUtil::LoadBundleTable("table", strTable);
  if (!text) return std::nullopt;
  engine::JsonDocument document;
  if (!document.parse(*text)) {
    Refuse(strTable, document.error());
    m_setDamaged.insert(strTable);
    return std::nullopt;
  }
  Table table;
  engine::readJson(table, document.root(), strTable);
  return table;
}

const RunGlobalData* RunDataManager::GetGlobalData() {
  if (m_kGlobalData) return m_kGlobalData.get();
  if (auto table = Load<RunGlobalData>("RunGlobal")) {
    Repair(*table);
    m_kGlobalData = std::make_unique<RunGlobalData>(*std::move(table));
  }
  return m_kGlobalData.get();
}

// In each of these a later row takes the place of an earlier one.

const RunHeroData* RunDataManager::GetHeroData(eHeroDefine eHero) {
  if (m_dicHeroData.empty()) {
    // The table that value_or returns lives until the loop ends, so its rows can be moved out. If
    // loading fails, the loop runs over an empty table and the map stays empty, which makes the
    // next question load again.
    for (RunHeroData& row : Load<RunHeroTable>("RunHero").value_or(RunHeroTable()).heroData) {
      m_dicHeroData[row.heroType] = std::move(row);
    }
  }
  return engine::findKey(m_dicHeroData, eHero);
}

const RunSFXData* RunDataManager::GetSFXData(eRunSFXIndex eIndex) {
  if (m_dicSFXData.empty()) {
    for (RunSFXData& row : Load<RunSoundTable>("RunSound").value_or(RunSoundTable()).sfxData) {
      m_dicSFXData[row.index] = std::move(row);
    }
  }
  return engine::findKey(m_dicSFXData, eIndex);
}

const RunBlockExtraData* RunDataManager::GetBlockExtraData(const std::string& strTemplate) {
  if (strTemplate.empty()) return nullptr;
  if (m_dicBlockExtraData.empty()) {
    // Names and shapes are two lists matched by position. With 3 ids and 2 shapes the first two
    // are stored and the third block has none; shapes beyond the ids are passed over without a
    // warning.
    auto [ids, datas] = Load<RunBlockExtraTable>("RunBlockExtra").value_or(RunBlockExtraTable());
    if (datas.size() < ids.size()) Refuse("RunBlockExtra", "the shapes of some blocks are missing");
    for (std::size_t i = 0; i < std::min(ids.size(), datas.size()); ++i) {
      Repair(datas[i], ids[i]);
      m_dicBlockExtraData[ids[i]] = std::move(datas[i]);
    }
  }
  return engine::findKey(m_dicBlockExtraData, strTemplate);
}

const std::vector<CacheData>& RunDataManager::GetCacheData() {
  // Rows without a path or a resource are reported one by one and skipped. Repeated templates stay
  // in the list, unlike in the maps above.
  if (m_arrCacheData.empty()) {
    GameDataUtil::EachBundleRow("RunCache", [this](const engine::Xml& kRow) {
      CacheData row = CacheData::Read(kRow);
      const bool complete = !row.m_strPath.empty() && !row.m_strResource.empty();
      if (!complete) return Refuse("RunCache", "a row names no template");
      m_arrCacheData.push_back(std::move(row));
    });
  }
  return m_arrCacheData;
}

const RunStageData* RunDataManager::LoadStageData(std::int32_t iStageID) {
  if (!m_dicStageData.contains(iStageID)) {
    const std::string table = StageTable("RunStage", iStageID);
    // A stage is stored only once it was read and mended, so an id without a table leaves no empty
    // entry behind that would pass for a stage.
    if (auto stage = Load<RunStageData>(table)) {
      Repair(*stage, table);
      m_dicStageData[iStageID] = *std::move(stage);
    }
  }
  return engine::findKey(m_dicStageData, iStageID);
}

// Works as LoadStageData does, but the script is kept just as it was read.
const RunAutoPlayData* RunDataManager::LoadAutoPlayData(std::int32_t iStageID) {
  if (!m_dicAutoPlayData.contains(iStageID)) {
    if (auto script = Load<RunAutoPlayData>(StageTable("RunAutoPlay", iStageID))) {
      m_dicAutoPlayData[iStageID] = *std::move(script);
    }
  }
  return engine::findKey(m_dicAutoPlayData, iStageID);
}

}  // namespace client
