#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "foundation/time_helper.h"
#include "games/common/telling_play.h"
#include "screens/common/server_talk.h"

namespace engine {
class TweenPosition;
}

namespace client {

class RunReadyItem;

// Shows for a moment which ready items the player has brought into a game. The first one is spent at once: it flies to
// the hero, and what it does reaches all devices as an action.
class ReadyStrip : public engine::Component {
 public:
  void Initialize();
  bool UseItem(engine::SceneObject& kHero);  // false where there is none

  void onCreate() override;
  void onFrame() override;

 protected:
  virtual std::int32_t GetParam(std::int32_t iSlot) const = 0;  // how many the local player has
  virtual void PlayUseSound() const = 0;
  virtual bool CostsNothing() const { return false; }  // no server is asked

 private:
  struct Slot {
    engine::Ref<RunReadyItem> kItem;
    engine::Ref<engine::TweenPosition> kFlight;
    TellingPlay kPlay;
  };
  bool IsShown(std::size_t uSlot) const;
  void Spend(std::size_t uSlot);
  void LeadToHero() const;

  std::vector<Slot> m_arrReadyItems;
  std::int32_t m_iReservedItem = -1;
  TimeHelper m_kOpenTime{true};
  engine::Ref<engine::SceneObject> m_kTarget;
  ServerTalk m_kServer;
};

}  // namespace client
