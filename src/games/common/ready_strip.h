#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "foundation/time_helper.h"
#include "games/common/run_ready_item.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"

namespace client {

// Shows for a moment which ready items the player has brought into a game. The first one is spent at once: it flies to
// the hero, and what it does reaches all devices as an action.
class ReadyStrip : public engine::Component {
 public:
  void Initialize();
  bool UseItem(engine::SceneObject& kHero);  // false where there is none

  void onCreate() override;
  void onFrame() override;

 protected:
  virtual std::int32_t GetParam(std::int32_t iIndex) const = 0;  // how many the local player has
  virtual void PlayUseSound() const = 0;
  virtual bool CostsNothing() const { return false; }  // no server is asked

 private:
  void Spend(RunReadyItem& kItem);
  void LeadToHero() const;

  RowList<RunReadyItem> m_arrReadyItems;  // copies of the first child
  std::int32_t m_iReservedItem = -1;      // the row that is being spent
  TimeHelper m_kOpenTime{true};
  engine::Ref<engine::SceneObject> m_kTarget;
  ServerTalk m_kServer;
};

}  // namespace client
