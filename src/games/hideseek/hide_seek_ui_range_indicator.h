#pragma once

#include <string_view>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

// How near the nearest opponent is, and whether one must look up or down.
class HideSeekUIRangeIndicator : public engine::Component {
 public:
  static constexpr float ms_fNearMax = 15;  // farther ones aren't shown
  static void describe(engine::Description& d);

  void SetActiveRangeIndicator(bool bActive, bool bSeeker);  // a seeker looks for hiders
  void SetRange(float fDistance, int iUpDown);
  void SetName(std::string_view strName);

 private:
  engine::Color m_colorUp, m_colorDown;
  engine::Ref<engine::SpriteWidget> m_spriteRangeIcon, m_spriteRangeIconBG, m_spriteUpDown;
  engine::Ref<engine::SceneObject> m_objRangeNear;
  engine::Ref<engine::Label> m_labelName;
};

}  // namespace client
