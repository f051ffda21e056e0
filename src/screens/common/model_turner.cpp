/*
 * Adds up the finger's way between frames and turns the pivot once a frame; while nobody holds the
 * model, the automatic speed applies instead. Whether m_fWay has a value decides between the two,
 * so a drag without a press before it does nothing.
 */
#include "screens/common/model_turner.h"

#include "engine/graphics/window.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

constexpr float kTurn = -0.2f;        // degrees for each pixel of a screen that is
constexpr float kScreenWidth = 1280;  // so wide

}  // namespace

void ModelTurner::describe(engine::Description& d) {
  d.field("m_transPivot", &ModelTurner::m_transPivot).field("m_bAutoRotate", &ModelTurner::m_bAutoRotate);
  d.field("m_fModelRotateSpeed", &ModelTurner::m_fModelRotateSpeed);
}

void ModelTurner::onDrag(const engine::Pointer& pointer) {
  if (m_fWay) *m_fWay += pointer.delta.x;
}

void ModelTurner::onFrame() {
  float angle = m_bAutoRotate ? m_fModelRotateSpeed : 0;
  if (m_fWay) {
    angle = *m_fWay * kTurn * engine::screenSize().x / kScreenWidth;
    // Zero, not empty: the finger still holds the model, which rests instead of turning by itself.
    m_fWay = 0;
  }
  if (m_transPivot && angle != 0) {
    m_transPivot->setRotation(engine::angleAxis(angle, engine::kUp) * m_transPivot->rotation());
  }
}

}  // namespace client
