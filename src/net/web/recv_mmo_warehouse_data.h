#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>

#include "engine/core/date_time.h"
#include "net/web/recv_mmo_item_data.h"
#include "net/web/sums.h"

namespace client {

// A fish or another thing in the water tank. Its dates are the device's local time.
struct MMOWarehouseItemObject : MMOItemObject {
  static void describe(engine::Description& d);

  engine::DateTime m_kRegisterDate;
  engine::DateTime m_kUpdateDate;  // last feeding
  std::int32_t m_iFeedCount = 0;   // since it grew last

  bool IsHungry() const;
  std::optional<engine::DateTime> GetHungryDate() const;  // none for what has grown up
  float GetGrowthProgress() const;                        // 0 to 1 towards its next stage; 1 for what has grown up
};
using MMOWarehouseItemObjectPtr = std::shared_ptr<MMOWarehouseItemObject>;

// A water tank: the player's own, or the one that is visited.
class RecvMMOWarehouseData {
 public:
  bool m_bNeedRefresh = true;
  std::int64_t m_lUserIDX = 0;    // whose list came last
  std::int32_t m_iSupply = 0;     // room taken
  std::int32_t m_iMaxSupply = 0;  // room in all
  std::map<std::int64_t, MMOWarehouseItemObjectPtr> m_dicDatas;

  void SetData(const engine::Json& arrItem);
  void UpdateData(const engine::Json& objItem);
  bool RemoveItem(std::int64_t lIDX);
  bool AddDummyItem(std::int32_t iItemID);  // takes the room; the thing itself comes with the next list
  void IncreaseMaxSupply(std::int32_t iAmount) { Add(m_iMaxSupply, iAmount); }
};

}  // namespace client
