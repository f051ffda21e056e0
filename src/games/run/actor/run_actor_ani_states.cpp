/*
 * Supplies the animation states of run game actors from one table that pairs a state with a motion
 * and a fade length. CreateRunActorAniState looks up the row and wraps it in a state object, whose
 * Start plays the motion and whose Process tells whether it goes on.
 */
#include "games/run/actor/run_actor_ani_states.h"

#include <algorithm>

#include "games/run/data/run_timer.h"

namespace client {
namespace {

using State = eActorAnimationState;
using Motion = eActorAnimationDefine;

struct Row {
  State eState;
  Motion eMotion;
  IFloat fFadeLength;  // 0: at once
};
// A state without a row here gets no state object.
constexpr Row kRows[] = {
    {State::ACTOR_ANISTATE_IDLE, Motion::ACTOR_ANI_IDLE1, IFloat::Zero},
    {State::ACTOR_ANISTATE_LOCOMOTION, Motion::ACTOR_ANI_RUN, IFloat::Zero2},
    {State::ACTOR_ANISTATE_SPAWN, Motion::ACTOR_ANI_SPAWN, IFloat::Zero},
    {State::ACTOR_ANISTATE_DESPAWN, Motion::ACTOR_ANI_DESPAWN, IFloat::ZeroDot1},
    {State::ACTOR_ANISTATE_DEAD, Motion::ACTOR_ANI_DEAD, IFloat::ZeroDot1},
    {State::ACTOR_ANISTATE_JUMP, Motion::ACTOR_ANI_JUMP_START, IFloat::ZeroDot1},
};

// Lasts as long as its clip. Who idles does so until something else comes.
class RunActorAniState : public ActorAniStateBase {
 public:
  RunActorAniState(const Row& kRow, ActorAniStateGlobalProperty& kProperty)
      : ActorAniStateBase(kRow.eState, kProperty), m_kRow(kRow) {}

  bool Start() override {
    // Rows with a zero fade, such as idle and spawn, use the overload with a flag; the others pass
    // their length.
    if (m_kRow.fFadeLength.IsZero()) {
      DoAnimationLegacy(m_kRow.eMotion, RunTimer::ms_fGameSpeed, true);
    } else {
      DoAnimationLegacy(m_kRow.eMotion, RunTimer::ms_fGameSpeed, m_kRow.fFadeLength);
    }
    return true;
  }
  bool Process() override {
    // Idle asks for its motion again each time and reports true, so it doesn't end by itself; the
    // other states leave that to the base class.
    if (_eState != State::ACTOR_ANISTATE_IDLE) return ActorAniStateBase::Process();
    DoAnimationLegacy(m_kRow.eMotion, RunTimer::ms_fGameSpeed, false);
    return true;
  }

 private:
  // Refers into kRows, which lives as long as the program.
  const Row& m_kRow;
};

}  // namespace

std::unique_ptr<ActorAniStateBase> CreateRunActorAniState(State eState, ActorAniStateGlobalProperty& kProperty) {
  const auto* row = std::ranges::find(kRows, eState, &Row::eState);
  return row == std::end(kRows) ? nullptr : std::make_unique<RunActorAniState>(*row, kProperty);
}

}  // namespace client
