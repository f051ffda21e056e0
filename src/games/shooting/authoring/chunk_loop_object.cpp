/*
 * Lays out a group of track pieces that repeats, and writes it back as one entry of the stage's
 * text. The pieces are clones of templates and direct children of the loop; LineUp places them one
 * length apart and fills the later rounds with copies under a child of their own. Template names
 * are the link between scene and text, so they are read back from the objects' names.
 */
#include "games/shooting/authoring/chunk_loop_object.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "games/shooting/data/stage_data.h"
#include "games/shooting/track/chunk_item.h"

namespace client {

ChunkItem* AddChunk(engine::SceneObject& kParent, const std::string& strName, std::int32_t iBossID,
                    const FindTemplate& funcFind) {
  const engine::SceneObject* original = funcFind ? funcFind(strName) : nullptr;
  // Checked before cloning, so that a failure leaves nothing behind in the scene.
  if (original == nullptr || original->get<ChunkItem>() == nullptr) {
    engine::logWarning("There is no piece of track \"" + strName + "\"");
    return nullptr;
  }
  engine::SceneObject* object = kParent.world().clone(*original, &kParent);
  // GetChunkName reads this name back when the stage is written.
  object->setName(strName);
  auto* chunk = object->get<ChunkItem>();
  chunk->SpawnChunk({}, iBossID, {});
  return chunk;
}

std::string GetChunkName(const ChunkItem& kChunk) {
  const std::string_view name = kChunk.object().name();
  const std::size_t number = name.rfind('(');
  // "Meadow (2)" is cut at the bracket and trimmed to "Meadow". Without a bracket rfind gives npos
  // and the whole name stays, as it does when the bracket comes first.
  return std::string(engine::trim(number == 0 ? name : name.substr(0, number)));
}

void ChunkLoopObject::describe(engine::Description& d) { d.field("m_iLoopCount", &ChunkLoopObject::m_iLoopCount); }

void ChunkLoopObject::onCreate() { object().setName("ChunkLoop"); }

bool ChunkLoopObject::SetChunkLoopObject(const ChunkData& kData, const FindTemplate& funcFind) {
  m_iLoopCount = kData.m_iLoopCount;
  bool complete = true;
  for (const std::string& name : kData.m_listLoopResource) {
    // A missing piece is noted but doesn't stop the others from being laid out.
    if (AddChunk(object(), name, 0, funcFind) == nullptr) complete = false;
  }
  return complete;
}

std::string ChunkLoopObject::CreateData() const {
  engine::JsonWriter writer;
  writer.beginObject().member("res", "").member("bossid", 0).member("loopcount", m_iLoopCount);
  writer.key("loopres").beginArray();
  for (const auto& chunk : GetChunks()) writer.value(GetChunkName(*chunk));
  return writer.endArray().endObject().take();
}

std::vector<engine::Ref<ChunkItem>> ChunkLoopObject::GetChunks() const {
  std::vector<engine::Ref<ChunkItem>> chunks;
  for (const auto& child : object().children()) {
    ChunkItem* chunk = child->activeSelf() ? child->get<ChunkItem>() : nullptr;
    if (chunk) chunks.emplace_back(chunk);
  }
  return chunks;
}

// GetChunks looks at direct children only, so copies kept one level down are neither taken for the
// author's pieces nor written to the text.
engine::SceneObject& ChunkLoopObject::GetLoopDummy() {
  engine::SceneObject* dummy = object().find("LoopDummy");
  return dummy ? *dummy : *world().create("LoopDummy", &object());
}

int ChunkLoopObject::LineUp(float fSize) {
  std::vector<engine::Ref<ChunkItem>> chunks = GetChunks();
  // A loop without an end is shown for one round. Three pieces with a count of 2 take 6 lengths.
  const int count = static_cast<int>(chunks.size()), rounds = std::max(m_iLoopCount, 1);
  const auto place = [fSize](const ChunkItem& chunk, int index) {
    chunk.object().setLocalPosition({0, 0, fSize * static_cast<float>(index)});
  };
  for (int i = 0; i < count; ++i) place(*chunks[static_cast<std::size_t>(i)], i);
  // The originals are placed on each call, but the copies are made anew only when the pieces,
  // their order, the count or the length has changed.
  if (chunks == m_listChunk && m_iLoopCount == m_iLastLoopCount && fSize == m_fSize) return count * rounds;
  m_listChunk = std::move(chunks);
  m_iLastLoopCount = m_iLoopCount;
  m_fSize = fSize;
  // The old copies must go at once: the loop below runs until no child is left.
  engine::SceneObject& dummy = GetLoopDummy();
  while (dummy.childCount() > 0) dummy.child(0)->destroyNow();
  for (int i = count; i < count * rounds; ++i) {
    // With 3 pieces, place 4 gets a copy of piece 1. The list is read from the member because the
    // local one has been moved away.
    const ChunkItem& original = *m_listChunk[static_cast<std::size_t>(i % count)];
    place(*world().clone(original.object(), &dummy)->get<ChunkItem>(), i);
  }
  return count * rounds;
}

}  // namespace client
