#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class RelayView;
class World;
}  // namespace engine

namespace client {

struct ReadyData;

// Leads both devices of a room through the same screens. Each makes one and has a copy of the other's; a device speaks
// for its own player alone, and only the host's leads on.
class LobbyView : public engine::Component {
 public:
  static inline engine::Ref<LobbyView> Instance;         // this device's own
  static inline std::vector<std::int32_t> ms_listReady;  // who has reported to the host, from this room on

  static void AddTemplate(engine::World& kWorld);
  static bool IsRoomFull();

  void Send_GoCharacterSelect();
  void Send_GoDifficultySelect();
  void Send_OnReadyButton(const ReadyData& kData);
  void Send_SetCursor(std::int32_t iPlayerID, std::int32_t iSelectIndex);
  void Send_SetSelect(std::int32_t iPlayerID, std::int32_t iSelectIndex);  // -1: none any more
  void Send_SetDifficultCursor(std::int32_t iSelectIndex);
  void Send_ReadyLobby(std::int32_t iPlayerID);

  void onCreate() override;
  void onFrame() override;
  void onDestroy() override;

 private:
  bool IsHosts() const;
  bool SpeaksFor(std::int32_t iPlayerID) const;

  void GoGameReal();
  void GoCharacterSelect();
  void GoDifficultySelect();
  void OnReadyButton(std::int32_t iPlayerID, std::int32_t iParam1, std::int32_t iParam2, std::int32_t iParam3,
                     std::int32_t iParam4, std::int32_t iParam5, std::int32_t iParam6, std::int64_t lUserIDX,
                     const std::vector<std::int32_t>& listFurtherParam);
  void SetCursor(std::int32_t iPlayerID, std::int32_t iSelectIndex);
  void SetSelect(std::int32_t iPlayerID, std::int32_t iSelectIndex);
  void SetDifficultCursor(std::int32_t iSelectIndex);
  void ReadyLobby(std::int32_t iPlayerID);

  engine::Ref<engine::RelayView> m_view;
  bool m_bGoScene = false;     // the launch is sent
  bool m_bSendFriend = false;  // it is asked for once
};

}  // namespace client
