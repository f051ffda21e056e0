#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class Toggle;
class TweenPosition;
}  // namespace engine

namespace client {

struct GameInfo;

// A game in the lobby's list. Its picture bobs while it is chosen.
class GameListItem : public engine::Component {
 public:
  std::int32_t GameIndex = 0;

  const GameInfo* GetLocalGameInfo() const;  // none for a game that the table lacks
  bool Refresh();                            // false where the game isn't open
  void Select(bool bSelect);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Ref<engine::SpriteWidget> spriteIcon, spriteIconBG;
  engine::Ref<engine::Label> labelTitle, labelSeason, labelSeasonCount, labelSeasonDate;
  engine::Ref<engine::SceneObject> objSeasonRoot, m_objToggleFX;
  engine::Ref<engine::Toggle> m_kToggleSelect;
  engine::Ref<engine::TweenPosition> m_kTween;
};

}  // namespace client
