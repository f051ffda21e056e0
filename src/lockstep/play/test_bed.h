#pragma once

#include <functional>
#include <string>

#include "fixed/ifloat.h"
#include "foundation/object_pooling_manager.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

// For developers: times the object pools and the sine table, and leads a target around the origin.
class TestBed : public engine::Component {
 public:
  void OnButton1();  // objects out of the pool and back
  void OnButton2();  // the same with the shooting game's bullets
  void OnButton3();  // sines

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  void PutString(const std::string& strText);
  void Measure(int iButton, const std::function<void()>& funcOnce);
  void TakeAndReturn(ePool ePoolKind);

  engine::Ref<engine::Label> resultLabel;
  engine::Ref<engine::SceneObject> trTarget;
  engine::Ref<engine::SceneObject> m_objTemplate;  // what the pools hold
  int m_iLoopCount = 10000;
  IFloat m_fAngle = IFloat::Zero3;
  IFloat m_fRadius = IFloat::iOne;
};

}  // namespace client
