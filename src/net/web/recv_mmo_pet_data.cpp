/*
 * Keeps the player's pets, and the one that walks along, in step with the server's replies.
 * SetData rebuilds the list through ReadPet, while the other methods carry single changes in
 * between. The worn pet is known twice, by its own flag and by the class's pointer, and EquipItem
 * sets both after clearing the last one.
 */
#include "net/web/recv_mmo_pet_data.h"

#include <algorithm>
#include <utility>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "net/web/reply_reader.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

MMOPetObjectPtr ReadPet(const engine::Json& objPet) {
  auto pet = std::make_shared<MMOPetObject>();
  engine::DateTime registered;
  ReadDate(registered, objPet["reg_date"]);
  // What never happened counts from the day the pet came.
  pet->m_kFeedDate = pet->m_kGrowDate = pet->m_kFriendshipDate = registered;
  // ReadRecord leaves a field alone where its key is missing or null, or its date unreadable, so
  // the dates set above hold. The shift to local time has to follow it and happens once for each
  // date.
  ReadRecord(*pet, objPet);
  for (engine::DateTime* date :
       {&pet->m_kRegisterDate, &pet->m_kFeedDate, &pet->m_kGrowDate, &pet->m_kFriendshipDate}) {
    *date = ToLocalTime(*date);
  }
  return pet;
}

}  // namespace

void MMOPetObject::describe(engine::Description& d) {
  d.field("idx", &MMOPetObject::m_IDX)
      .field("pet_id", &MMOPetObject::m_iItemID)
      .field("equip", &MMOPetObject::m_bEquip)
      .field("grow_value", &MMOPetObject::m_iGrowValue)
      .field("feed_value", &MMOPetObject::m_iFeedValue)
      .field("friendship_value", &MMOPetObject::m_iFriendshipValue)
      .field("name", &MMOPetObject::m_strName)
      .field("reward_flag", &MMOPetObject::m_bRewardFlag)
      .field("reg_date", &MMOPetObject::m_kRegisterDate)
      .field("feed_date", &MMOPetObject::m_kFeedDate)
      .field("grow_date", &MMOPetObject::m_kGrowDate)
      .field("friendship_date", &MMOPetObject::m_kFriendshipDate);
}

void RecvMMOPetData::SetData(const engine::Json& arrPet) {
  m_listDatas.clear();
  // Done while m_kEquipItem still points at a pet of the old list, so that its flag goes too for
  // whoever still holds it.
  SetAllUnEquip();
  m_iUsingSpace = 0;
  for (std::size_t i = 0; i < arrPet.size(); ++i) {
    if (!arrPet[i]["idx"].exists()) continue;
    // Pets that this client doesn't know take their place all the same.
    ++m_iUsingSpace;
    MMOPetObjectPtr pet = ReadPet(arrPet[i]);
    const Data_Actor* row = nullptr;
    if (!GameTableDataUtil::Get_Data_Actor(pet->m_iItemID, row)) continue;
    // Comes before the move below, which leaves pet null. If several are flagged, the last one
    // stays in m_kEquipItem.
    if (pet->m_bEquip) m_kEquipItem = pet;
    m_listDatas.push_back(std::move(pet));
  }
}

MMOPetObjectPtr RecvMMOPetData::GetData(std::int64_t lIDX) const {
  return engine::findBy(m_listDatas, lIDX, &MMOPetObject::m_IDX);
}

MMOPetObjectPtr RecvMMOPetData::GetData(std::string_view strName) const {
  return engine::findBy(m_listDatas, strName, &MMOPetObject::m_strName);
}

bool RecvMMOPetData::AddData(const MMOPetObjectPtr& kPet) {
  if (kPet == nullptr) return false;
  m_listDatas.push_back(kPet);
  // Counted up rather than taken from the list's size, which may be smaller: of three pets sent
  // with one unknown, the list holds 2 and the count is 3.
  ++m_iUsingSpace;
  return true;
}

bool RecvMMOPetData::RemoveData(std::int64_t lIDX) {
  const MMOPetObjectPtr pet = GetData(lIDX);
  if (pet == nullptr) return false;
  m_listDatas.erase(std::find(m_listDatas.begin(), m_listDatas.end(), pet));
  --m_iUsingSpace;
  return true;
}

void RecvMMOPetData::EquipItem(const MMOPetObjectPtr& kPet) {
  if (kPet == nullptr) return;
  // In the reverse order, equipping the pet that is worn already would end with its flag false.
  SetAllUnEquip();
  kPet->m_bEquip = true;
  m_kEquipItem = kPet;
}

void RecvMMOPetData::UnEquipItem(const MMOPetObjectPtr& kPet) {
  if (kPet == nullptr) return;
  kPet->m_bEquip = false;
  if (m_kEquipItem == kPet) m_kEquipItem = nullptr;
}

}  // namespace client
