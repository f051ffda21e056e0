#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string_view>

#include "engine/animation/animator.h"

namespace client {

// Beside an animator: calls when it enters or leaves a state that has the behaviour "MMOAnimatorStateBehaviour".
class MMOAnimatorStateEventHandler : public engine::Component {
 public:
  void SetCallback(std::string_view strState, std::function<void()> funcEnter, std::function<void()> funcExit = {});
  void onCreate() override;

 private:
  using Actions = std::map<std::uint32_t, std::function<void()>>;  // by the state's hash
  static void Tell(const Actions& dicActions, const engine::Animator::Notice& kNotice);

  Actions m_dicAnimatorStateEnterActions;
  Actions m_dicAnimatorStateExitActions;
};

}  // namespace client
