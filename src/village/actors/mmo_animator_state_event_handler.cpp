/*
 * Keeps an enter and an exit action for each state, found by the hash of its name, and runs them
 * on the animator's notices. SetCallback may come before or after onCreate, since the listeners
 * search the maps anew at each notice.
 */
#include "village/actors/mmo_animator_state_event_handler.h"

#include "engine/animation/animator.h"
#include "engine/core/find.h"
#include "engine/scene/scene_object.h"

namespace client {

void MMOAnimatorStateEventHandler::SetCallback(std::string_view strState, std::function<void()> funcEnter,
                                               std::function<void()> funcExit) {
  const std::uint32_t hash = engine::Animator::hashOf(strState);
  // A second call for the same state replaces both actions; leaving out funcExit then clears the
  // earlier exit action.
  m_dicAnimatorStateEnterActions[hash] = std::move(funcEnter);
  m_dicAnimatorStateExitActions[hash] = std::move(funcExit);
}

void MMOAnimatorStateEventHandler::onCreate() {
  auto* animator = object().get<engine::Animator>();
  if (animator == nullptr) return;
  const auto listen = [this](engine::CallbackList<const engine::Animator::Notice&>& kNotices, const auto& dicActions) {
    // dicActions refers to a member of this object, so it may be touched only after self has
    // proved alive.
    kNotices.add([self = engine::Ref(this), &dicActions](const engine::Animator::Notice& kNotice) {
      if (self) Tell(dicActions, kNotice);
    });
  };
  listen(animator->stateEntered, m_dicAnimatorStateEnterActions);
  listen(animator->stateLeft, m_dicAnimatorStateExitActions);
}

void MMOAnimatorStateEventHandler::Tell(const Actions& dicActions, const engine::Animator::Notice& kNotice) {
  const std::vector<std::string>& behaviours = kNotice.state->behaviours;
  if (!engine::contains(behaviours, "MMOAnimatorStateBehaviour")) return;
  const auto found = dicActions.find(kNotice.hash);
  if (found == dicActions.end()) return;
  const std::function<void()> action = found->second;  // it may enter another in its place
  if (action) action();
}

}  // namespace client
