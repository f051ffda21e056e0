#pragma once

#include "games/shooting/authoring/chunk_loop_object.h"
#include "games/shooting/track/chunk_item.h"
#include "games/shooting/track/chunk_player.h"

namespace client {

// Holds the pieces of track one behind the other, as the game will show them.
class ChunkMain : public engine::Component {
 public:
  void SetChunkObject(const std::vector<ChunkData>& listData, float fScale, const FindTemplate& funcFind);
  void SetTargetChunkPlayer(ChunkPlayer* kPlayer) { m_kTargetChunkPlayer = kPlayer; }
  // The entries of the stage's text. None where a piece couldn't be laid out: it would be lost.
  std::optional<std::vector<std::string>> CreateData() const;
  void ChangeScale(float fScale);  // repeats or cuts what comes before the boss
  const ChunkItem* GetBossChunk() const;

  static void describe(engine::Description& d);
  void onFrame() override;

 private:
  std::vector<ChunkItem*> GetChunks() const;  // without the loops
  void CountWaveChunks();
  void LineUp();

  engine::Ref<ChunkPlayer> m_kTargetChunkPlayer;  // tells their length
  float m_fLastScale = 1;
  bool m_bComplete = true;
  int m_iWaveChunkCount = 0;         // before the boss
  int m_iDefaultWaveChunkCount = 0;  // the same, of the stage before it was stretched
};

}  // namespace client
