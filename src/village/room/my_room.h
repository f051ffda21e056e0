#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "village/common/my_room_entry.h"

namespace engine {
class ClipPlayer;
class Description;
}  // namespace engine

namespace client {

class FadeScene;
class MMOLocalProp;
class MMOPropButton;

// The player's own room: in and out by its door, and by the game console to and from the lobby.
class MyRoom : public engine::Component, public MyRoomEntry {
 public:
  static void describe(engine::Description& d);

  void OutMyRoom();
  void PlayGameBoy();
  void OnSelectGame();
  void OnDeselectGame();

  void onCreate() override;
  void onStart() override { run(ProcessStart()); }
  void onDestroy() override;

 private:
  engine::Routine ProcessStart();
  engine::Routine ProcessEnter();
  engine::Routine ProcessLeave();
  engine::Routine ProcessPlayGame(float fFlightTime);
  engine::Routine ProcessFromLobby();
  void OnFinishWarpInLobby();
  void GotoVillage();
  void GotoLobby();
  bool Begin();  // a transition; false while another one runs
  void End();
  void Block(bool bBlock);
  void Fade(bool bIn, const CommonCallBack& funcEnd);
  void PlayDoor(const char* strClip, const char* strSound);
  void ShowEffect(std::size_t iIndex, bool bShow);

  engine::Ref<FadeScene> m_kFade;
  engine::Ref<engine::ClipPlayer> m_kDoor;
  engine::Ref<MMOPropButton> m_kGameButton;
  std::vector<engine::Ref<engine::SceneObject>> m_kGame;  // the console's highlight, and who has gone in
  bool m_bWarpActorFreeze = false;
  float m_fWarpTime = 0.5f;  // share of the jump after which one begins to flow into the console
  float m_fWarpDelaySec = 0;
  float m_fWarpDuration = 1;
  float m_fGameJumpPower = 9;
  engine::Ref<engine::SceneObject> m_transWarpOutDir;  // where one comes out, and in which direction
  float m_fWarpOutPower = 6;
  engine::Ref<engine::SceneObject> m_objNavLinkOutback;                       // the way through the door
  engine::Ref<engine::SceneObject> m_transEnterStartPos, m_transEnterEndPos;  // outside and inside of it
  engine::Ref<MMOLocalProp> m_kPetCusion;

  bool m_bEvent = false;    // a transition runs
  bool m_bBlocked = false;  // the player can't steer, nor go back
};

}  // namespace client
