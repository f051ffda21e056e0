/*
 * Writes what a player owns as sorted text, once from the client's memory and once from the
 * servers' database, so that the two can be compared line by line. Both functions feed the same
 * Lines class, and their labels and the order of their values must agree: a field added to one
 * needs its column at the same position in the other.
 */
#include "tests/robot/tapper/belongings.h"

#include <set>

#include "net/web/recv_global_data.h"
#include "peers/store/store.h"

namespace robot {
namespace {

// Lines in one order, whichever way they were found.
class Lines {
 public:
  template <class... Values>
  void add(const std::string& what, const Values&... values) {
    std::string line = what;
    ((line += " " + std::to_string(values)), ...);
    // A multiset keeps equal lines, and its sorting makes the order of lists and query rows
    // irrelevant.
    lines_.insert(line + "\n");
  }
  std::string text() const {
    std::string all;
    for (const std::string& line : lines_) all += line;
    return all;
  }

 private:
  std::multiset<std::string> lines_;
};

}  // namespace

std::string belongingsHere() {
  const client::RecvGlobalData& data = client::RecvGlobalData::Instance();
  Lines lines;
  lines.add("coins", data.m_iCoin);
  lines.add("jewels", data.m_iJewel);
  lines.add("hearts", data.m_iHeart);
  lines.add("room in the bag", data.m_iMaxInvenCount);
  lines.add("room in the tank", data.m_kRecvMMOWarehouseData.m_iMaxSupply);
  for (const auto& stack : data.GetMMOItemDataListForCategory(0)) {
    lines.add("stack, item, count, worn", stack->m_IDX, stack->m_iItemID, stack->m_iCount, stack->m_iEquip);
  }
  for (const auto& pet : data.GetMMOPetDataList()) {
    const bool isCompanion = data.GetEquipMMOPetData() == pet;
    // The name belongs to the label here, because add takes only numbers as values. The line "pet
    // Rex 5 ..." is the same that the query below gives with the name as its first column.
    lines.add("pet " + pet->m_strName, pet->m_IDX, pet->m_iItemID, int{isCompanion}, pet->m_iGrowValue,
              pet->m_iFriendshipValue, int{pet->m_bRewardFlag});
  }
  for (const auto& [id, cloth] : data.m_kRecvMMOFashionData.m_dicDatas) {
    lines.add("cloth, count, worn", id, cloth->m_iCount, int{cloth->m_iEquip > 0});
  }
  return lines.text();
}

std::string belongingsIn(peers::Store& store, std::int64_t user) {
  Lines lines;
  const auto add = [&](const std::string& what, const char* query) {
    // Each row becomes one line with its columns in the order of the SELECT. A user without rows
    // gives no line at all, not a line with zeros.
    for (peers::Statement row = store.database.query(query, user); row.next();) {
      std::string line = what;
      for (int column = 0; column < row.columnCount(); ++column) line += " " + row.get<std::string>(column);
      lines.add(line);
    }
  };
  add("coins", "SELECT coin FROM account WHERE idx = ?");
  add("jewels", "SELECT jewel FROM account WHERE idx = ?");
  add("hearts", "SELECT heart FROM account WHERE idx = ?");
  add("room in the bag", "SELECT max_inven_count FROM account WHERE idx = ?");
  add("room in the tank", "SELECT warehouse_supply_limit FROM account WHERE idx = ?");
  add("stack, item, count, worn", "SELECT idx, id, overlap, equip FROM item WHERE owner = ?");
  add("pet", "SELECT name, idx, pet_id, equip, grow_value, friendship_value, reward_flag FROM pet WHERE owner = ?");
  add("cloth, count, worn", "SELECT id, overlap, equip FROM fashion WHERE owner = ?");
  return lines.text();
}

}  // namespace robot
