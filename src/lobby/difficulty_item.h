#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"
#include "engine/ui/style.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class TouchArea;
}  // namespace engine

namespace client {

// A row of the difficulty select: what it is worth, or what opens it.
class DifficultyItem : public engine::Component {
 public:
  void Refresh();
  void SetName(const std::string& strName);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void ShowLocked(std::int64_t lScore);
  void ShowOpen(float fFactor);

  std::int32_t iIndex = 0;
  engine::Ref<engine::TouchArea> buttonCollider;
  engine::Ref<engine::SceneObject> objSpriteBG, objDisable_SpriteBG;
  engine::Ref<engine::SpriteWidget> spriteMark, infoBG;
  engine::Ref<engine::Label> labelName, infoLabel1, infoLabel2;
  engine::Color m_colorInfoBGOrigin{1};
};

}  // namespace client
