#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>

#include "records/mmo_user_custom_data.h"

namespace engine {
class Description;
class Json;
}  // namespace engine

namespace client {

// One owned piece of clothing.
struct MMOFashionObject {
  static void describe(engine::Description& d);

  std::int64_t m_IDX = 0;
  std::int32_t m_iFashionID = 0;
  std::int32_t m_iEquip = 0;  // above 0 = worn
  std::int32_t m_iCount = 0;
  std::optional<std::array<MMOColorData, MMOUserClothData::MAX_COLOR_MASK>> m_color;  // none = its own colours
};
using MMOFashionObjectPtr = std::shared_ptr<MMOFashionObject>;

// The wardrobe, by fashion id.
class RecvMMOFashionData {
 public:
  bool m_bNeedRefresh = true;
  std::map<std::int64_t, MMOFashionObjectPtr> m_dicDatas;

  // Without clearing, the list's pieces are added or brought up to date.
  void SetData(const engine::Json& arrFashion, bool _bNeedClear);
  MMOFashionObjectPtr GetData(std::int64_t lFashionID) const;
  bool IsExist(std::int64_t lFashionID) const { return m_dicDatas.contains(lFashionID); }
  void Delete(std::int64_t lFashionID) { m_dicDatas.erase(lFashionID); }
  void SetAllUnEquip();
};

}  // namespace client
