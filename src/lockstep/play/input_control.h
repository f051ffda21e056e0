#pragma once

#include <array>
#include <map>

#include "fixed/ifloat.h"
#include "foundation/singleton.h"
#include "lockstep/play/held_finger.h"
#include "lockstep/player_base.h"

namespace client {

// Stands between the pad and the match: shows the local hero at once that it was touched, and queues what all devices
// will execute later. A button held down causes a hold action each turn.
class InputControl : public SingletonMono<InputControl> {
 public:
  // Heroes are components.
  void AddPlayer(int iPlayerID, PlayerBase* kPlayer);
  void DeletePlayer(int iPlayerID) { m_mapPlayerList.erase(iPlayerID); }
  void ChangePlayerID(int iSrcPlayerID, int iDestPlayerID);
  PlayerBase* GetPlayer(int iPlayerID) const;

  // From the pad.
  void JoystickAngle(IFloat iUIAngle);  // in degrees, 0 is up
  void JoystickStop();
  void OnPressAButton() { Press(kA); }
  void OnReleaseAButton() { Release(kA); }
  void OnPressBButton() { Press(kB); }
  void OnReleaseBButton() { Release(kB); }
  void OnPressCButton() { Press(kC); }
  void OnReleaseCButton() { Release(kC); }
  void ReleaseUnheld();  // what was let go while the pad was off

  static void describe(engine::Description& d);
  void onFrame() override;

 private:
  enum { kA, kB, kC, kButtons };
  struct Calls;
  static const std::array<Calls, kButtons> kCalls;
  struct Button {
    bool bNew = false;     // down now
    bool bOld = false;     // down in the last frame
    bool bTapped = false;  // came down since then
    HeldFinger finger;
  };

  PlayerBase* GetMyPlayer() const;
  void Press(int iButton);
  void Release(int iButton);
  void Update(int iButton);

  std::map<int, engine::Ref<PlayerBase>> m_mapPlayerList;
  std::array<Button, kButtons> m_buttons;
  bool m_bStickAngle = false;  // held away from the middle
};

}  // namespace client
