/*
 * Runs the track: a row of pieces, nearest first, that moves past the heroes and is renewed at its
 * ends. Simulate moves the row by the speed in TrackMotion, then takes a piece off one end and
 * adds one at the other. Running forward, pieces come from the stage's list or the loop in
 * progress, and those that have passed go into a history; running backward, they come from the
 * history, and the far ones go back to the list or loop. Speed, height and curve change gradually
 * through processes stepped last in Simulate.
 */
#include "games/shooting/track/chunk_player.h"

#include <string>

#include "engine/render/render_settings.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "foundation/object_pooling_manager.h"
#include "games/shooting/data/stage_data.h"
#include "games/shooting/track/track_motion.h"

namespace client {

ChunkPlayer::ChunkPlayer()
    : m_kProcessChangeSpeed([](const auto& kValue) { TrackMotion::ms_kNow.m_fSpeed = kValue[0]; }),
      m_kProcessChangeCurve([](const Curve& kCurve) {
        engine::renderSettings().lighting.bend = {kCurve[0].AsFloat(), kCurve[1].AsFloat(), kCurve[2].AsFloat(),
                                                  kCurve[3].AsFloat()};
      }) {}

void ChunkPlayer::describe(engine::Description& d) {
  d.field("chunkSize", &ChunkPlayer::chunkSize).field("m_iVisibleChunkCount", &ChunkPlayer::m_iVisibleChunkCount);
}

void ChunkPlayer::onCreate() {
  // Pieces left in the world from before would stand beside the new row without belonging to it.
  for (ChunkItem* left : world().findAll<ChunkItem>()) left->object().destroy();
  TrackMotion::ms_kNow = {};
  m_fChunkSize = IFloat::Create(chunkSize);
  // A piece goes once it is three quarters of its size behind zero: at -15 for a size of 20.
  m_fDestroyForwardPosZ = m_fChunkSize * IFloat::ZeroDot75 * IFloat::iMinusOne;
  // Five pieces of size 20 give 85, just where a new far piece stands when the nearest goes at
  // -15.
  m_fDestroyReversePosZ = m_fDestroyForwardPosZ + m_fChunkSize * m_iVisibleChunkCount;
}

void ChunkPlayer::onDestroy() {
  // The motion is shared and outlives this object, so the next track must not inherit it.
  TrackMotion::ms_kNow = {};
  engine::renderSettings().lighting.bend = engine::Vec4(0);
}

IFloat ChunkPlayer::GetPositionY() const { return TrackMotion::Now().GetPositionY(); }
IFloat ChunkPlayer::GetMoveDelta() const { return TrackMotion::Now().m_fMoveDelta; }
void ChunkPlayer::ResetMoveDistance() { TrackMotion::ms_kNow.m_fMoveDistance = IFloat::Zero; }

// --- the pieces ---

void ChunkPlayer::SetChunk(const std::vector<ChunkData>& listChunkData, std::int32_t iVisibleCount) {
  for (const auto& chunk : m_listChunkItem) {
    if (chunk) chunk->DespawnChunk();
  }
  m_listChunkItem.clear();
  m_listChunkData.clear();
  // Only pointers are kept, so the caller's list must stay alive and unmoved as long as the track
  // uses it.
  for (const ChunkData& data : listChunkData) m_listChunkData.push_back(&data);
  m_iVisibleChunkCount = iVisibleCount;
  m_listChunkHistoryData.clear();
  m_kLoop = {};
  for (std::int32_t i = 0; i < iVisibleCount; ++i) PushForward();
}

void ChunkPlayer::PushForward() {
  // A loop under way goes on before the list is asked for its next entry.
  if (m_kLoop.kChunkData) return PushLoop();
  if (m_listChunkData.empty()) return;
  const ChunkData* data = m_listChunkData.front();
  m_listChunkData.pop_front();
  if (!data->IsLoop()) return Place(data->m_strResource, {data}, data->m_iBossID, Side::Far);
  m_kLoop = {data};
  PushLoop();
}

void ChunkPlayer::PushLoop() {
  // Copied before the step forward, which may clear m_kLoop after the last piece.
  const Loop now = m_kLoop;
  const std::vector<std::string>& pieces = now.kChunkData->m_listLoopResource;
  if (static_cast<std::size_t>(++m_kLoop.iIndex) == pieces.size()) {
    m_kLoop.iIndex = 0;
    ++m_kLoop.iCount;
    // Two pieces with a loop count of 3 end after six. A count of zero or less never ends.
    if (now.kChunkData->m_iLoopCount > 0 && m_kLoop.iCount >= now.kChunkData->m_iLoopCount) m_kLoop = {};
  }
  Place(pieces[static_cast<std::size_t>(now.iIndex)], {now.kChunkData, now.iCount, now.iIndex}, 0, Side::Far);
}

// Without a piece that has passed the track stops.
void ChunkPlayer::PushBackward() {
  if (m_listChunkData.empty() && !m_kLoop.kChunkData) return;
  if (m_listChunkHistoryData.empty()) {
    TrackMotion::ms_kNow.m_fSpeed = IFloat::Zero;
    return;
  }
  const ChunkItem::Origin origin = m_listChunkHistoryData.back();
  m_listChunkHistoryData.pop_back();
  const ChunkData& data = *origin.kChunkData;
  // Pieces outside a loop carry a round of -1.
  const bool looped = origin.iLoopCount >= 0;
  // The boss ID is 0 here, so a piece that comes back doesn't bring its boss again.
  Place(looped ? data.m_listLoopResource[static_cast<std::size_t>(origin.iLoopIndex)] : data.m_strResource, origin, 0,
        Side::Near);
}

void ChunkPlayer::Place(const std::string& strResource, const ChunkItem::Origin& kOrigin, std::int32_t iBossID,
                        Side eSide) {
  auto* chunk = ObjectPoolingManager::GetObject<ChunkItem>(strResource, ePool::ShootingChunk);
  if (chunk == nullptr) return;
  IVector3 place;
  if (!m_listChunkItem.empty()) {
    // The new piece joins the end of the row, so pieces stay exactly one size apart: 0, 20, 40.
    // Into an empty row it goes at zero.
    place = eSide == Side::Far ? m_listChunkItem.back()->GetPosition() : m_listChunkItem.front()->GetPosition();
    place.Z += eSide == Side::Far ? m_fChunkSize : -m_fChunkSize;
  }
  place.Y = GetPositionY();
  chunk->SpawnChunk(kOrigin, iBossID, place);
  m_listChunkItem.insert(eSide == Side::Far ? m_listChunkItem.end() : m_listChunkItem.begin(), chunk);
  if (m_funcOnPlaced) m_funcOnPlaced(*chunk);
}

void ChunkPlayer::PopNearest() {
  const engine::Ref<ChunkItem> chunk = m_listChunkItem.front();
  m_listChunkItem.erase(m_listChunkItem.begin());
  // The origin has to be saved before DespawnChunk clears it.
  m_listChunkHistoryData.push_back(chunk->GetOrigin());
  chunk->DespawnChunk();
}

// What goes out of sight there comes next when the track runs forward again.
void ChunkPlayer::PopFarthest() {
  const engine::Ref<ChunkItem> chunk = m_listChunkItem.back();
  m_listChunkItem.pop_back();
  const ChunkItem::Origin origin = chunk->GetOrigin();
  // True for any piece of a loop but its very first. The loop then resumes at that piece; the
  // first one puts the whole entry back on the list, as does a piece outside a loop.
  if (origin.iLoopCount > 0 || origin.iLoopIndex > 0) {
    m_kLoop = {origin.kChunkData, origin.iLoopCount, origin.iLoopIndex};
  } else {
    m_listChunkData.push_front(origin.kChunkData);
    m_kLoop = {};
  }
  chunk->DespawnChunk();
}

// --- its motion ---

void ChunkPlayer::Simulate() {
  // A paused track neither moves nor goes on with its changes of height, speed and curve.
  if (m_bPause) return;
  TrackMotion& now = TrackMotion::ms_kNow;
  now.m_fMoveDelta = now.m_fSpeed * FrameTimer::ms_fOneFrameTick;
  const bool forward = now.m_fMoveDelta >= IFloat::Zero;
  for (const auto& chunk : m_listChunkItem) chunk->Move(now.m_fMoveDelta, now.GetPositionY());
  if (!m_listChunkItem.empty()) {
    // At most one piece is exchanged in a frame, after the move, so the new one is placed by its
    // neighbour's present position.
    if (forward && m_listChunkItem.front()->GetPosition().Z <= m_fDestroyForwardPosZ) {
      PopNearest();
      PushForward();
    } else if (!forward && m_listChunkItem.back()->GetPosition().Z >= m_fDestroyReversePosZ) {
      PopFarthest();
      PushBackward();
    }
  }
  // The way is counted in hundredths and grows when running backward too.
  now.m_fMoveDistance += IFloat::Abs(now.m_fMoveDelta) * IFloat::iHundred;
  if (m_kProcessChangeHeight) m_kProcessChangeHeight->Step();
  // A speed changed here is first felt in the next frame, as this one's move is done.
  m_kProcessChangeSpeed.Step();
  m_kProcessChangeCurve.Step();
}

void ChunkPlayer::TransformRender() {
  for (const auto& chunk : m_listChunkItem) chunk->TransformRender();
}

void ChunkPlayer::ChangeHeight(IFloat fHeight, IFloat fDuration) {
  const IFloat now = TrackMotion::Now().m_fHeight;
  // Starts from the present height, so a change that cuts into another makes no jump.
  if (m_kProcessChangeHeight) return m_kProcessChangeHeight->Restart(now, fHeight, fDuration);
  m_kProcessChangeHeight.emplace(now, fHeight, fDuration,
                                 [](IFloat fValue) { TrackMotion::ms_kNow.m_fHeight = fValue; });
  m_kProcessChangeHeight->OnStart();
}

void ChunkPlayer::ChangeSpeed(IFloat fSpeed, IFloat fDuration) {
  m_kProcessChangeSpeed.Start({TrackMotion::Now().m_fSpeed}, {fSpeed}, fDuration);
}

ChunkPlayer::Curve ChunkPlayer::GetCurve() {
  // Read back from the render settings, where the curve process writes it.
  const engine::Vec4 bend = engine::renderSettings().lighting.bend;
  return {IFloat::Create(bend.x), IFloat::Create(bend.y), IFloat::Create(bend.z), IFloat::Create(bend.w)};
}

}  // namespace client
