/*
 * Mirrors a water tank's contents by the server's numbers and works out feeding and growth from
 * the item table. SetData replaces the contents, UpdateData changes or adds one entry, and both go
 * through ReadItem. The room taken is a running sum: UpdateData, RemoveItem and AddDummyItem
 * adjust it by differences, while SetData leaves it as it is.
 */
#include "net/web/recv_mmo_warehouse_data.h"

#include "engine/core/clock.h"
#include "engine/scene/description.h"
#include "net/web/reply_reader.h"
#include "net/web/sums.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// An unreadable date keeps the old one.
void ReadLocalDate(engine::DateTime& date, const engine::Json& kValue) {
  engine::DateTime read;
  if (ReadDate(read, kValue)) date = ToLocalTime(read);
}

void ReadItem(MMOWarehouseItemObject& kItem, const engine::Json& objItem) {
  ReadRecord(kItem, objItem);
  kItem.m_iCount = 1;
  kItem.m_iEquip = 0;
  ReadLocalDate(kItem.m_kRegisterDate, objItem["reg_date"]);
  ReadLocalDate(kItem.m_kUpdateDate, objItem["upd_date"]);
  // The default date marks a missing feeding date, which works because ReadLocalDate shifts only
  // dates that it could read.
  if (kItem.m_kUpdateDate == engine::DateTime()) kItem.m_kUpdateDate = kItem.m_kRegisterDate;  // never fed
}

std::int32_t GetSupply(const MMOWarehouseItemObject& kItem) {
  const Data_Item* row = nullptr;
  GameTableDataUtil::Get_Data_Item(kItem.m_iItemID, row);
  return row->Supply;
}

}  // namespace

void MMOWarehouseItemObject::describe(engine::Description& d) {
  d.field("idx", &MMOWarehouseItemObject::m_IDX)
      .field("item_id", &MMOWarehouseItemObject::m_iItemID)
      .field("feed_count", &MMOWarehouseItemObject::m_iFeedCount);
}

bool MMOWarehouseItemObject::IsHungry() const {
  const auto due = GetHungryDate();
  return due && engine::Clock::current().now() > *due;
}

std::optional<engine::DateTime> MMOWarehouseItemObject::GetHungryDate() const {
  const Data_Item* row = nullptr;
  GameTableDataUtil::Get_Data_Item(m_iItemID, row);
  if (row->NextItemID < 1) return std::nullopt;
  // FeedCycle counts in minutes: fed at 10:00 with a cycle of 30, it is due after 1800 seconds, at
  // 10:30.
  return m_kUpdateDate.addSeconds(60.0 * row->FeedCycle);
}

float MMOWarehouseItemObject::GetGrowthProgress() const {
  const Data_Item* row = nullptr;
  GameTableDataUtil::Get_Data_Item(m_iItemID, row);
  // The second test also keeps a zero out of the division below. With 3 feedings of 4 the result
  // is 0.75.
  if (row->NextItemID < 1 || row->FeedMaxCount < 1) return 1;
  return static_cast<float>(m_iFeedCount) / static_cast<float>(row->FeedMaxCount);
}

void RecvMMOWarehouseData::SetData(const engine::Json& arrItem) {
  m_dicDatas.clear();
  for (std::size_t i = 0; i < arrItem.size(); ++i) {
    auto item = std::make_shared<MMOWarehouseItemObject>();
    ReadItem(*item, arrItem[i]);
    m_dicDatas[item->m_IDX] = item;
  }
  m_bNeedRefresh = false;
}

void RecvMMOWarehouseData::UpdateData(const engine::Json& objItem) {
  // The lookup makes an empty entry for a number not yet known, which is filled at once; m_iSupply
  // isn't changed for it.
  MMOWarehouseItemObjectPtr& item = m_dicDatas[objItem["idx"].asInt64()];
  if (item == nullptr) {
    item = std::make_shared<MMOWarehouseItemObject>();
    m_bNeedRefresh = true;
    return ReadItem(*item, objItem);
  }
  // Taken before ReadItem overwrites the item id in place. Growing from a row with Supply 2 to one
  // with 3 adds 1.
  const std::int32_t before = GetSupply(*item);
  ReadItem(*item, objItem);
  Add(m_iSupply, GetSupply(*item) - before);  // what has grown takes more room
}

bool RecvMMOWarehouseData::RemoveItem(std::int64_t lIDX) {
  const auto found = m_dicDatas.find(lIDX);
  const Data_Item* row = nullptr;
  if (found == m_dicDatas.end() || !GameTableDataUtil::Get_Data_Item(found->second->m_iItemID, row)) return false;
  Add(m_iSupply, -std::int64_t{row->Supply});
  m_dicDatas.erase(found);
  return true;
}

bool RecvMMOWarehouseData::AddDummyItem(std::int32_t iItemID) {
  const Data_Item* row = nullptr;
  if (!GameTableDataUtil::Get_Data_Item(iItemID, row)) return false;
  // No entry is made, as the server's number that would be its key isn't known here; the flag
  // marks the list as out of date.
  m_bNeedRefresh = true;
  Add(m_iSupply, row->Supply);
  return true;
}

}  // namespace client
