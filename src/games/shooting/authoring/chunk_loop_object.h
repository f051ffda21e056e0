#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class ChunkItem;
struct ChunkData;

using FindTemplate = std::function<const engine::SceneObject*(const std::string& strName)>;  // none where it is missing

// A piece of track from its template; told and none where there is no such one.
ChunkItem* AddChunk(engine::SceneObject& kParent, const std::string& strName, std::int32_t iBossID,
                    const FindTemplate& funcFind);
std::string GetChunkName(const ChunkItem& kChunk);  // of its template: an author's copies end in a number, "Meadow (2)"

// Pieces of track that come again and again, its children. What follows the first round is shown by copies.
class ChunkLoopObject : public engine::Component {
 public:
  std::int32_t m_iLoopCount = 1;  // 0 or less: without an end

  bool SetChunkLoopObject(const ChunkData& kData, const FindTemplate& funcFind);  // false: a piece is missing
  std::string CreateData() const;
  int LineUp(float fSize);  // gives how many lengths of track it takes

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  std::vector<engine::Ref<ChunkItem>> GetChunks() const;
  engine::SceneObject& GetLoopDummy();

  // What the copies were made for.
  std::vector<engine::Ref<ChunkItem>> m_listChunk;
  std::int32_t m_iLastLoopCount = 1;
  float m_fSize = 0;
};

}  // namespace client
