#pragma once

#include <cstdint>
#include <vector>

#include "engine/relay/relay_view.h"

namespace client {

// The object through which the devices of a match speak with each other. Each makes its own and has a copy of the
// other's; what arrives at any of them is meant for this device's match.
class LockStepView : public engine::Component {
 public:
  static constexpr const char* kTemplate = "LockStepView";
  static inline engine::Ref<LockStepView> Instance;                  // this device's own
  static inline std::vector<std::int32_t> ms_listSceneLoadingReady;  // players whose scene stands; emptied by the lobby
  static bool IsReady();                                             // all players have reported

  void Send_ReadyGameSceneLoading(std::int32_t playerID);
  void Send_RecieveAction(int target, engine::RelayBytes action);
  void Send_ConfirmAction(int target, std::int32_t lockStepTurn, std::int32_t confirmingPlayerID);

  void onCreate() override;
  void onDestroy() override;

 private:
  void ReadyGameSceneLoading(std::int32_t iPlayerID);
  void RecieveAction(engine::RelayBytes actionAsBytes);
  void ConfirmAction(std::int32_t lockStepTurn, std::int32_t confirmingPlayerID);
  void ConfirmDoubleAction(std::int32_t lockStepTurn, std::int32_t lockStepTurn2, std::int32_t confirmingPlayerID);

  engine::Ref<engine::RelayView> m_view;
};

}  // namespace client
