#pragma once

#include <optional>

#include "engine/ui/pointer.h"
#include "foundation/singleton.h"

namespace engine {
class Widget;
}

namespace client {

// The stick on the village's screen. It floats to where the finger goes down and steers from where the camera looks.
class MMOAnalogMoveHandler : public SingletonMono<MMOAnalogMoveHandler>, public engine::PointerHandler {
 public:
  static void describe(engine::Description& d);

  // Windows that cover the stick block it, each once; it works again when all have lifted their block.
  void SetCollider(bool bEnable);

  void onCreate() override;
  void onDisable() override;
  void onFrame() override;

  void onPress(const engine::Pointer& pointer) override;
  void onRelease(const engine::Pointer& pointer) override;
  void onForsake() override { LetGo(); }
  bool onDragStart(const engine::Pointer& pointer) override { return m_iFinger == pointer.finger; }
  void onDrag(const engine::Pointer& pointer) override;

 private:
  bool IsCovered() const;  // by a dialog that came up in front of the finger: the avatar waits
  void LetGo();
  void SetMove(bool bMove);
  void SwitchZoom() const;

  float StickMaxFar = 0.06f;  // how far the knob goes, in world units
  engine::Ref<engine::Widget> HandlerRoot;
  engine::Ref<engine::SceneObject> m_vMoveObject, m_kArrow;
  engine::Vec2 m_vStartLocalPos{0}, m_vStartScreenPos{0};  // where the finger came down
  int m_iBlockColliderCount = 0;
  std::optional<int> m_iFinger;       // that steers; a second one counts nothing
  std::optional<float> m_fMoveAngle;  // degrees, 0 is up; none while the knob rests
  bool m_bRun = false;
  bool m_bMove = false;
};

}  // namespace client
