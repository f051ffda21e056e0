#pragma once

#include <cstdint>
#include <utility>

#include "engine/scene/component.h"
#include "games/common/telling_play.h"

namespace engine {
class Description;
class SpriteWidget;
class TweenPosition;
}  // namespace engine

namespace client {

// The picture of a ready item in a game's strip.
class RunReadyItem : public engine::Component {
 public:
  void RefreshItem(std::int32_t iIndex);
  std::int32_t GetItemIndex() const { return ItemIndex; }
  void Play(CommonCallBack funcFinish) { m_kPlay.PlayFromStart(std::move(funcFinish)); }
  engine::TweenPosition* GetFlight() const { return m_kFlight.get(); }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  std::int32_t ItemIndex = 0;  // in the game's list
  engine::Ref<engine::SpriteWidget> m_spriteIcon;
  engine::Ref<engine::TweenPosition> m_kFlight;
  TellingPlay m_kPlay;
};

}  // namespace client
