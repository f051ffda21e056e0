/*
 * Builds the track of a stage from its records, keeps the pieces in a row while the author works,
 * and writes them back in the order of the children. Each frame first takes in changes made by
 * hand to the number of pieces before the boss, then places everything. Two counts carry the
 * scaling: the pieces there are now, and the number they stand for at scale 1. Rescaling starts
 * from the second, so that rounding doesn't build up.
 */
#include "games/shooting/authoring/chunk_main.h"

#include <algorithm>
#include <cmath>

#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "games/shooting/data/stage_data.h"

namespace client {
namespace {

bool HasAnyBoss(const ChunkItem* kChunk) { return kChunk->HasBoss(0); }

// Without a boss the search ends at the end of the list, and all pieces count.
int CountBeforeBoss(const std::vector<ChunkItem*>& listChunk) {
  return static_cast<int>(std::ranges::find_if(listChunk, HasAnyBoss) - listChunk.begin());
}

// Halves go to the even neighbour in the usual rounding mode: 2.5 gives 2.
int Round(float fValue) { return static_cast<int>(std::nearbyint(fValue)); }

}  // namespace

void ChunkMain::describe(engine::Description& d) {
  d.field("m_kTargetChunkPlayer", &ChunkMain::m_kTargetChunkPlayer).field("m_fLastScale", &ChunkMain::m_fLastScale);
}

void ChunkMain::SetChunkObject(const std::vector<ChunkData>& listData, float fScale, const FindTemplate& funcFind) {
  m_fLastScale = fScale;
  for (const ChunkData& data : listData) {
    const bool made =
        data.IsLoop()
            ? world().create("ChunkLoop", &object())->add<ChunkLoopObject>()->SetChunkLoopObject(data, funcFind)
            : AddChunk(object(), data.m_strResource, data.m_iBossID, funcFind) != nullptr;
    // Never set back: after one missing piece CreateData gives nothing for this object.
    if (!made) m_bComplete = false;
  }
}

std::optional<std::vector<std::string>> ChunkMain::CreateData() const {
  if (!m_bComplete) return std::nullopt;
  std::vector<std::string> entries;
  for (const auto& child : object().children()) {
    if (const auto* chunk = child->get<ChunkItem>()) {
      engine::JsonWriter writer;
      writer.beginObject().member("res", GetChunkName(*chunk)).member("bossid", chunk->GetBossID());
      entries.push_back(writer.endObject().take());
    } else if (const auto* loop = child->get<ChunkLoopObject>()) {
      entries.push_back(loop->CreateData());
    }
  }
  return entries;
}

std::vector<ChunkItem*> ChunkMain::GetChunks() const {
  std::vector<ChunkItem*> chunks;
  for (const auto& child : object().children()) {
    if (auto* chunk = child->get<ChunkItem>()) chunks.push_back(chunk);
  }
  return chunks;
}

const ChunkItem* ChunkMain::GetBossChunk() const {
  const std::vector<ChunkItem*> chunks = GetChunks();
  // Searches from the end, so the last boss piece is found, while CountBeforeBoss stops at the
  // first.
  const auto boss = std::find_if(chunks.rbegin(), chunks.rend(), HasAnyBoss);
  return boss == chunks.rend() ? nullptr : *boss;
}

void ChunkMain::onFrame() {
  CountWaveChunks();
  LineUp();
}

// Only what the author has changed by hand changes the stage's own count.
void ChunkMain::CountWaveChunks() {
  const int count = CountBeforeBoss(GetChunks());
  if (count == m_iWaveChunkCount) return;
  m_iWaveChunkCount = count;
  // At scale 1.5, a seventh piece added by hand gives 7 / 1.5, rounded to 5.
  m_iDefaultWaveChunkCount = Round(static_cast<float>(count) / m_fLastScale);
}

void ChunkMain::LineUp() {
  if (!m_kTargetChunkPlayer) return;
  const float size = m_kTargetChunkPlayer->GetChunkSize().AsFloat();
  int place = 0;
  for (const auto& child : object().children()) {
    auto* loop = child->get<ChunkLoopObject>();
    if (loop == nullptr && child->get<ChunkItem>() == nullptr) continue;
    child->setLocalPosition({0, 0, size * static_cast<float>(place)});
    // A loop takes as many places as it shows lengths, so what follows stands behind its last
    // copy.
    place += loop ? loop->LineUp(size) : 1;
  }
}

void ChunkMain::ChangeScale(float fScale) {
  if (fScale == m_fLastScale) return;
  // Must come before the new scale is stored, since a change by hand is converted with the scale
  // it was made under.
  CountWaveChunks();
  m_fLastScale = fScale;
  const int target = Round(static_cast<float>(m_iDefaultWaveChunkCount) * fScale);
  const std::vector<ChunkItem*> chunks = GetChunks();
  const auto chunkAt = [&chunks](int index) -> engine::SceneObject& {
    return chunks[static_cast<std::size_t>(index)]->object();
  };
  // From 4 pieces to a target of 6, copies of pieces 0 and 1 go in right behind piece 3, ahead of
  // the boss. The list was taken before the loop, so its indices still mean the old pieces.
  for (int i = m_iWaveChunkCount; i < target; ++i) {
    const int behind = chunkAt(m_iWaveChunkCount - 1).siblingIndex() + i - m_iWaveChunkCount + 1;
    world().clone(chunkAt(i % m_iDefaultWaveChunkCount), &object())->setSiblingIndex(behind);
  }
  // Cuts from the piece next to the boss backwards.
  for (int i = m_iWaveChunkCount; i > target; --i) chunkAt(i - 1).destroyNow();
  // Otherwise the next frame would take the new count for a change by hand: 5 pieces at scale 0.5
  // become 2, and 2 / 0.5 would turn the 5 into 4.
  m_iWaveChunkCount = target;
  LineUp();
}

}  // namespace client
