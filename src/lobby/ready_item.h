#pragma once

#include <cstdint>
#include <string>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

struct GameReadyItem;

// A thing to be taken into the game: one that has a level, or one of which there are some.
class ReadyItem : public engine::Component {
 public:
  void RefreshItem(std::int32_t iValue, const GameReadyItem& kRow);
  void ToggleItem(bool bSet);
  std::int32_t GetResID() const { return m_iResID; }
  const std::string& GetSpriteName() const { return m_strSprite; }

  static void describe(engine::Description& d);
  void onCreate() override;

  std::int32_t ItemIndex = 0;  // its place in the game's table

 private:
  std::int32_t m_iResID = 0;
  std::string m_strSprite;
  engine::Ref<engine::Label> m_labelLevel, m_labelCounter;
  engine::Ref<engine::SpriteWidget> m_spriteIcon;
  engine::Ref<engine::Toggle> m_toggleCursor;
  engine::Ref<engine::SceneObject> m_trLabelLevelRoot;
  engine::Vec3 m_vIconInitPos{0};
};

// The thing that a video brings.
class ReadyItemAD : public engine::Component {
 public:
  void Refresh();
  void OnClickBody();

  static void describe(engine::Description& d);
  void onEnable() override { Refresh(); }

 private:
  void TakeReward();

  engine::Ref<engine::Label> m_labelCount;
};

// As high as its picture asks for at its width.
void SetIcon(const engine::Ref<engine::SpriteWidget>& sprite, const std::string& strName);

}  // namespace client
