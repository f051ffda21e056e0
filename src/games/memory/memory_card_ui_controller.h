#pragma once

#include "engine/scene/component.h"
#include "games/common/telling_play.h"

namespace engine {
class Description;
class Grid;
}  // namespace engine

namespace client {

// Shows and hides the whole board. Its cards go on meanwhile.
class MemoryCardUIController : public engine::Component {
 public:
  void PlayActiveCard(bool bActive, CommonCallBack funcOnFinish, bool bForce);
  engine::Grid* GetCardRoot() const { return m_kCardRoot.get(); }  // its children are the places

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  TellingPlay m_kPlayCard;
  bool m_bShowCard = false;
  engine::Ref<engine::Grid> m_kCardRoot;
};

}  // namespace client
