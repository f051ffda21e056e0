/*
 * Moves an avatar along quadratic curves through received points, which queue up in one list that
 * the curve index walks along. A non-zero velocity empties the list and starts a new path, lists
 * of points lengthen it, and a zero velocity brings the avatar to its last place. While curves are
 * left, parabolas and target positions wait.
 */
#include "village/actors/mmo_actor_net.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "village/common/mmo_game_util.h"

namespace client {
namespace {

// A curve reaches from one point over the next to the third, where the following one begins.
constexpr int kPointsPerCurve = 2;
constexpr float kCurveTime = 3 * MMOActorNet::kSampleTime;

}  // namespace

void MMOActorNet::OnFirstUpdate() { PlayAnimation("Idle", 0.2f); }

void MMOActorNet::onFrame() {
  TransformUpdate(engine::Clock::current().deltaTime());
  RenderUnit();
}

void MMOActorNet::SetRecvSyncData(const engine::Vec3& vPos, const engine::Vec3& vVelocity) {
  if (vVelocity != engine::Vec3(0)) {
    m_listRecvSyncPos.clear();
    m_iSyncCurveIndex = m_iSyncCurveCount = 0;
    SetPosImm(vPos);
    ChangeAniState(MMO_ACTOR_ANISTATE_WALK, true);
  } else if (m_iSyncCurveIndex == 0) {
    SetPosImm(vPos);
  } else if (kPointsPerCurve * m_iSyncCurveIndex < static_cast<int>(m_listRecvSyncPos.size())) {
    // The place goes in twice because a further curve needs two new points: with 5 points and
    // index 2, one more would leave the count at 2, two raise it to 3.
    AddPoints({vPos, vPos});
  } else {
    SetTargetPos(vPos, 0);
  }
}

void MMOActorNet::SetRecvSyncData(const std::vector<engine::Vec3>& listPos) {
  m_bTargetPosProcess = false;
  if (m_listRecvSyncPos.empty()) m_fSyncTime = 0;
  AddPoints(listPos);
  ChangeAniState(MMO_ACTOR_ANISTATE_WALK, true);
}

void MMOActorNet::AddPoints(const std::vector<engine::Vec3>& listPos) {
  m_listRecvSyncPos.insert(m_listRecvSyncPos.end(), listPos.begin(), listPos.end());
  // Neighbouring curves share a point, so 3 points make 1 curve, 5 make 2, and a fourth waits for
  // its partner. Two points also give 1, as -1 / 2 is 0, hence the check for a third in
  // CurveProcess.
  m_iSyncCurveCount = (static_cast<int>(m_listRecvSyncPos.size()) - 3) / kPointsPerCurve + 1;
}

void MMOActorNet::TransformUpdate(float fDelta) {
  if (m_iSyncCurveIndex < m_iSyncCurveCount) {
    CurveProcess(fDelta);
  } else if (!(m_kParavola && m_kParavola->ProcessParabola()) && m_bTargetPosProcess) {
    TransformUpdate_TargetPosition(fDelta);
  }
  if (m_bRotationProcess) TransformUpdate_TargetRotation(fDelta);
}

void MMOActorNet::CurveProcess(float fDelta) {
  m_fSyncTime += fDelta;
  const float share = m_fSyncTime / kCurveTime;
  const auto first = static_cast<std::size_t>(kPointsPerCurve * m_iSyncCurveIndex);
  if (first + kPointsPerCurve < m_listRecvSyncPos.size()) {
    const engine::Vec3* points = &m_listRecvSyncPos[first];
    // Clamped to 1, the last frame of a curve ends exactly on the point where the next one begins.
    SetPosImm(MMOGameUtil::CalculateQuadraticBezierPoint(std::min(share, 1.0f), points[0], points[1], points[2]));
  }
  if (share < 1) return;
  m_fSyncTime = 0;
  ++m_iSyncCurveIndex;
}

}  // namespace client
