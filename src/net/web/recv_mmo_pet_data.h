#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/date_time.h"

namespace engine {
class Description;
class Json;
}  // namespace engine

namespace client {

inline constexpr int kMostPets = 10;  // that one can own

// One owned pet. Its dates are the device's local time.
struct MMOPetObject {
  static void describe(engine::Description& d);

  std::int64_t m_IDX = 0;
  std::int32_t m_iItemID = 0;  // its row among the actors
  bool m_bEquip = false;       // walks with the avatar
  std::int32_t m_iGrowValue = 0;
  std::int32_t m_iFeedValue = 0;
  std::int32_t m_iFriendshipValue = 0;
  std::string m_strName;
  bool m_bRewardFlag = false;  // it has something to give
  engine::DateTime m_kRegisterDate, m_kFeedDate, m_kGrowDate, m_kFriendshipDate;
  std::int32_t m_iRewardItemID = 0;  // what it gave last
  std::int32_t m_iRewardCount = 0;
};
using MMOPetObjectPtr = std::shared_ptr<MMOPetObject>;

// The player's pets.
class RecvMMOPetData {
 public:
  bool m_bNeedRefresh = true;
  std::vector<MMOPetObjectPtr> m_listDatas;
  std::int32_t m_iUsingSpace = 0;

  void SetData(const engine::Json& arrPet);
  MMOPetObjectPtr GetData(std::int64_t lIDX) const;
  MMOPetObjectPtr GetData(std::string_view strName) const;
  bool AddData(const MMOPetObjectPtr& kPet);
  bool RemoveData(std::int64_t lIDX);

  void EquipItem(const MMOPetObjectPtr& kPet);
  void UnEquipItem(const MMOPetObjectPtr& kPet);
  void SetAllUnEquip() { UnEquipItem(MMOPetObjectPtr(m_kEquipItem)); }
  const MMOPetObjectPtr& GetEquipItemData() const { return m_kEquipItem; }
  std::int32_t GetEquipItemID() const { return m_kEquipItem != nullptr ? m_kEquipItem->m_iItemID : 0; }
  std::int32_t GetCount() const { return m_iUsingSpace; }

 private:
  MMOPetObjectPtr m_kEquipItem;
};

}  // namespace client
