/*
 * Sums up a laid out stage as text: items, units by difficulty, and the time until the boss. Each
 * public function puts a heading or a line of text around the result of a helper. The helpers read
 * the objects in the scene, not the stored data, so unsaved edits count, and they change nothing.
 */
#include "games/shooting/authoring/stage_reports.h"

#include <algorithm>
#include <map>

#include "engine/core/text.h"
#include "games/shooting/authoring/stage_creator.h"
#include "games/shooting/match/stage_processes.h"

namespace client {
namespace {

std::string GetHead(const StageCreator& kStage, const std::string& strWhat) {
  return "*** Stage" + std::to_string(kStage.m_iStageID) + " " + strWhat + " Count ****\n";
}

// Fits any component with an m_iDropItemID. Ids of 0 or below mean no item, and the map puts the
// rest in ascending order. A group's loop count isn't applied here, unlike in CountUnits.
template <class Dropping>
std::string CountItems(const StageCreator& kStage) {
  std::map<std::int32_t, int> counts;
  for (const Dropping* dropping : kStage.object().allBelow<Dropping>()) {
    if (dropping->m_iDropItemID > 0) ++counts[dropping->m_iDropItemID];
  }
  std::string text;
  for (const auto& [item, count] : counts) {
    text += "ItemID_" + std::to_string(item) + " : " + std::to_string(count) + "\n";
  }
  return text;
}

// The two overloads let CountUnits print either kind of key, a template's name or an id.
std::string GetText(const std::string& strName) { return strName; }
std::string GetText(std::int32_t iID) { return std::to_string(iID); }

// By what a unit is counted. Each difficulty shows the sum of all up to it, and what itself adds.
template <class Key>
std::string CountUnits(const StageCreator& kStage, Key UnitObject::*kKey) {
  using Counts = std::map<Key, int>;
  // These five appear in the report even when nothing comes in them. Another difficulty is added
  // behind them when a unit first needs it.
  std::vector<std::pair<std::int32_t, Counts>> difficulties{{1, {}}, {2, {}}, {3, {}}, {4, {}}, {5, {}}};
  const auto countsOf = [&difficulties](std::int32_t difficulty) -> Counts& {
    const auto known = std::ranges::find(difficulties, difficulty, &std::pair<std::int32_t, Counts>::first);
    // Adding a difficulty may move the vector's elements, so the returned reference is good only
    // until the next call.
    return known != difficulties.end() ? known->second : difficulties.emplace_back(difficulty, Counts()).second;
  };
  for (const GroupObject* group : kStage.object().allBelow<GroupObject>()) {
    for (const UnitObject* unit : group->object().allBelow<UnitObject>()) {
      // The higher of the two decides: a unit of 3 in a group of 2 counts for 3. If both are 0 it
      // counts for 1.
      const std::int32_t difficulty = std::max({group->m_iValidDifficulty, unit->m_iValidDifficulty, 1});
      // A loop count of 0 still means that the group comes once; with 3, each of its units counts
      // three times.
      countsOf(difficulty)[unit->*kKey] += std::max(group->m_iLoopCount, 1);
    }
  }
  std::string text;
  // Lives outside the loop over difficulties, which is what makes the sums add up. With 4 of a
  // kind at difficulty 1 and 2 more at 3, the lines read 4, then 4, then "6 (+2)".
  std::vector<std::pair<Key, int>> sums;  // in the order in which they come in
  for (const auto& [difficulty, counts] : difficulties) {
    for (const auto& [key, count] : counts) {
      const auto known = std::ranges::find(sums, key, &std::pair<Key, int>::first);
      known != sums.end() ? void(known->second += count) : void(sums.emplace_back(key, count));
    }
    text += "*** Difficulty " + std::to_string(difficulty) + " ****\n";
    for (const auto& [key, sum] : sums) {
      text += GetText(key) + "\t : " + std::to_string(sum);
      const auto own = counts.find(key);
      if (difficulty > 1 && own != counts.end()) text += " (+" + std::to_string(own->second) + ")";
      text += "\n";
    }
    text += "\n";
  }
  return text;
}

// The track gains speed evenly, and goes on with the last speed until the next change.
float GetWaveTime(const StageCreator& kStage) {
  const ChunkItem* boss = kStage.GetChunkMain() ? kStage.GetChunkMain()->GetBossChunk() : nullptr;
  if (boss == nullptr) return 0;
  // The time is counted up to the point where the boss stage begins, which lies this distance
  // before the boss chunk.
  const float end = boss->object().position().z - ProcessGotoBossStage::ms_fBossStartDistance.AsFloat();
  const auto placeOf = [](const EnvironmentObject* change) {
    // Distances are kept in hundredths: 1250 is place 12.5 on the track.
    return static_cast<float>(change->m_iValidDistance) * 0.01f;
  };
  std::vector<EnvironmentObject*> changes = kStage.object().allBelow<EnvironmentObject>();
  // A speed of 0 means no change of speed and would be a divisor below. Changes at or past the end
  // don't matter. The rest are taken in the order found, without sorting, so they have to stand in
  // order of distance.
  std::erase_if(changes,
                [&](const auto* change) { return change->m_fChangeChunkSpeed == 0 || placeOf(change) >= end; });
  float time = 0, speedBefore = 0;
  for (std::size_t i = 0; i < changes.size(); ++i) {
    const float speed = changes[i]->m_fChangeChunkSpeed, duration = changes[i]->m_fChangeSpeedDuration;
    const float begin = changes.size() == 1 ? 0 : placeOf(changes[i]);  // a single one counts for the whole way
    const float way = (i + 1 < changes.size() ? placeOf(changes[i + 1]) : end) - begin;
    // While the speed changes, the track covers the average speed times the duration, and the rest
    // goes at the new speed. From 0 to 10 in 2 seconds covers 10; of a way of 100, 90 remain and
    // take 9 seconds, 11 in all. If the change needs more than the way, the rest is held at 0 and
    // the full duration still counts.
    time += duration + std::max(way - (speedBefore + speed) * 0.5f * duration, 0.0f) / speed;
    speedBefore = speed;
  }
  return time;
}

}  // namespace

std::string ReportItems(const StageCreator& kStage) {
  return GetHead(kStage, "Item") + "\n*** Group ****\n" + CountItems<GroupObject>(kStage) + "\n*** Unit ****\n" +
         CountItems<UnitObject>(kStage);
}

std::string ReportEnemies(const StageCreator& kStage) {
  return GetHead(kStage, "Enemy") + CountUnits(kStage, &UnitObject::m_strResource);
}

std::string ReportEnemyIDs(const StageCreator& kStage) {
  return GetHead(kStage, "EnemyID") + CountUnits(kStage, &UnitObject::m_iEnemyID);
}

std::string ReportWaveTime(const StageCreator& kStage) {
  return "*** Stage" + std::to_string(kStage.m_iStageID) + " wave time : " + engine::upTo(GetWaveTime(kStage), 3) +
         " ***";
}

}  // namespace client
