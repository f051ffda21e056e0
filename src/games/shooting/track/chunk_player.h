#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "games/shooting/track/chunk_item.h"
#include "games/shooting/track/process_change_values.h"
#include "lockstep/actor/scrolling_ground.h"
#include "lockstep/process_change_value.h"

namespace client {

// The scenery: pieces of one length that slide towards the players, with the next one of the stage always behind the
// last. Run backwards, the pieces that have passed come again.
class ChunkPlayer : public engine::Component, public ScrollingGround {
 public:
  void SetOnPlaced(std::function<void(ChunkItem&)> funcOnPlaced) { m_funcOnPlaced = std::move(funcOnPlaced); }

  void SetChunk(const std::vector<ChunkData>& listChunkData, std::int32_t iVisibleCount);  // keeps pointers to them
  void Simulate();
  void TransformRender();
  void ChangeHeight(IFloat fHeight, IFloat fDuration);
  void ChangeSpeed(IFloat fSpeed, IFloat fDuration);
  // Size and beginning of the bend, up and to the side. It changes the picture, not the game.
  using Curve = std::array<IFloat, 4>;
  void ChangeCurve(const Curve& kCurve, IFloat fDuration) {
    m_kProcessChangeCurve.Start(GetCurve(), kCurve, fDuration);
  }
  void Pause() { m_bPause = true; }
  void Resume() { m_bPause = false; }
  void ResetMoveDistance();
  IFloat GetChunkSize() const { return m_fChunkSize; }
  const std::vector<engine::Ref<ChunkItem>>& GetChunks() const { return m_listChunkItem; }  // the nearest first

  IFloat GetPositionY() const override;
  IFloat GetMoveDelta() const override;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onDestroy() override;

 private:
  // The loop that is being placed: what comes next of it.
  struct Loop {
    const ChunkData* kChunkData = nullptr;
    std::int32_t iCount = 0;
    std::int32_t iIndex = 0;
  };
  enum class Side { Far, Near };

  void PushForward();
  void PushBackward();
  void PopNearest();
  void PopFarthest();
  void PushLoop();
  void Place(const std::string& strResource, const ChunkItem::Origin& kOrigin, std::int32_t iBossID, Side eSide);
  static Curve GetCurve();

  float chunkSize = 60;
  std::int32_t m_iVisibleChunkCount = 2;

  IFloat m_fChunkSize;
  IFloat m_fDestroyForwardPosZ, m_fDestroyReversePosZ;  // where a piece is out of sight
  std::deque<const ChunkData*> m_listChunkData;         // still to come
  std::vector<engine::Ref<ChunkItem>> m_listChunkItem;
  std::vector<ChunkItem::Origin> m_listChunkHistoryData;
  Loop m_kLoop;
  std::function<void(ChunkItem&)> m_funcOnPlaced;
  std::optional<ProcessChangeValue> m_kProcessChangeHeight;
  ProcessChangeValues<1> m_kProcessChangeSpeed;
  ProcessChangeValues<4> m_kProcessChangeCurve;
  bool m_bPause = false;

 public:
  ChunkPlayer();
};

}  // namespace client
