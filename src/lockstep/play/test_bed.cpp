/*
 * Logs a few fixed-point values at creation, moves a target on a circle each frame, and times
 * three short jobs on request. The pools that buttons 1 and 2 draw on are made in onCreate from
 * m_objTemplate, so that call has to come before them. The results pile up as lines in the label.
 */
#include "lockstep/play/test_bed.h"

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "foundation/time_helper.h"

namespace client {

void TestBed::describe(engine::Description& d) {
  d.field("resultLabel", &TestBed::resultLabel).field("trTarget", &TestBed::trTarget);
  d.field("template", &TestBed::m_objTemplate).field("m_iLoopCount", &TestBed::m_iLoopCount);
  d.operation("OnButton1", &TestBed::OnButton1).operation("OnButton2", &TestBed::OnButton2);
  d.operation("OnButton3", &TestBed::OnButton3);
}

void TestBed::onCreate() {
  engine::logInfo(IFloat::Create(32424.344f).ToString());
  engine::logInfo(std::to_string(IFloat::iThree.Value));
  engine::logInfo(std::to_string((IFloat::iOne * IFloat::iThree).Value));
  ObjectPoolingManager::ClearPool();
  // Without a template no pool is made, and TakeAndReturn then does nothing, so buttons 1 and 2
  // time empty calls.
  if (!m_objTemplate) return;
  for (const ePool pool : {ePool::General, ePool::ShootingBullet}) {
    ObjectPoolingManager::CreatePool(*m_objTemplate, 10, 10, {}, pool);
  }
}

void TestBed::onFrame() {
  if (trTarget) {
    const IFloat x = IFloat::Cos(m_fAngle) * m_fRadius, z = IFloat::Sin(m_fAngle) * m_fRadius;
    trTarget->setLocalPosition({x.AsFloat(), 0, z.AsFloat()});
  }
  constexpr float kSpeed = 1.5f;
  // The angle falls by 1.5 radians a second, so a full turn takes about 4.2 seconds.
  m_fAngle = m_fAngle - IFloat::Create(kSpeed * engine::Clock::current().deltaTime());
  // One added turn brings the angle back above minus pi, as long as a single frame takes away less
  // than a whole turn.
  if (m_fAngle < IFloat::MinusPI) m_fAngle = m_fAngle + IFloat::PI * IFloat::iTwo;
}

void TestBed::PutString(const std::string& strText) {
  if (resultLabel) resultLabel->setText(resultLabel->text() + strText + "\n");
}

void TestBed::Measure(int iButton, const std::function<void()>& funcOnce) {
  const TimeHelperReal timer(true);
  for (int i = 0; i < m_iLoopCount; ++i) funcOnce();
  PutString("Button " + std::to_string(iButton) + " result : " + std::to_string(timer.GetElapsedTime()));
}

void TestBed::TakeAndReturn(ePool ePoolKind) {
  if (!m_objTemplate) return;
  // The object goes back before the next round asks for one, so the rounds don't use up the pool.
  if (engine::SceneObject* taken = ObjectPoolingManager::GetObjectFromQueue(m_objTemplate->name(), ePoolKind)) {
    ObjectPoolingManager::DeactiveObject(*taken, ePoolKind);
  }
}

void TestBed::OnButton1() {
  Measure(1, [this] { TakeAndReturn(ePool::General); });
}

void TestBed::OnButton2() {
  Measure(2, [this] { TakeAndReturn(ePool::ShootingBullet); });
}

void TestBed::OnButton3() {
  volatile std::int64_t result = 0;  // else the compiler would leave the sines out
  Measure(3, [this, &result] { result = IFloat::Sin(m_fAngle).Value; });
}

}  // namespace client
