#pragma once

#include <optional>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Input;
struct Touch;
}  // namespace engine

namespace client {

class VoxelWorldActorBase;
class VoxelWorld_AnalogMovehandler;

// Leads fingers, keys and mouse to an actor: one finger steers with the stick, another one turns the camera, and two
// buttons act as long as they are held.
class VoxelWorldActorController : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetPlayer(VoxelWorldActorBase* kActor);  // only the own one can be steered
  void EnableControlExecute(bool bEnable);
  void ReleaseControllerInput();

  void OnButtonA_Press() { m_bButton1 = true; }
  void OnButtonA_Release() { m_bButton1 = false; }
  void OnButtonB_Press() { m_bButton2 = true; }
  void OnButtonB_Release() { m_bButton2 = false; }

  void onFrame() override;
  void onPause(bool) override { ReleaseControllerInput(); }

 private:
  void FollowFingers(const engine::Input& kInput);
  void BeginTouches(const engine::Input& kInput);
  void ReadKeys(const engine::Input& kInput);
  void OnRotationDrag(engine::Vec2 vPixels);
  void Steer(std::optional<int> iAngle);  // none: it stands still
  void ReleaseStick();

  engine::Ref<VoxelWorld_AnalogMovehandler> m_kAnalogController;
  engine::Ref<engine::SceneObject> m_objGroupMyButtons;  // shown only while the player's own actor is watched
  float m_fRotateSpeed = 0.25f;                          // degrees for a pixel of a screen that is 1280 wide

  engine::Ref<VoxelWorldActorBase> m_kPlayer;
  bool m_bMyActor = false;
  bool m_bEnableControlExecute = false;
  bool m_bButton1 = false, m_bButton2 = false;
  bool m_bKeyMoves = false;
  std::optional<int> m_iHandleFingerID, m_iRotationFingerID;
  engine::Vec2 m_vecLastMousePos{0};
};

}  // namespace client
