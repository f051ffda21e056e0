#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Json;
}

namespace client {

enum class eShopCategory : std::int32_t { None, Coin, Heart, Jewel, Count };

// Always there, of coins and of hearts; the server information tells its size and price.
inline constexpr std::int64_t kQuickPackage = 99;

struct ShopObject {
  std::int64_t m_IDX = 0;
  eShopCategory m_eGoodsType = eShopCategory::None;  // what it gives
  std::int32_t m_iValue = 0;
  std::int32_t m_iBonus = 0;
  std::int32_t m_iPrice = 0;   // in jewels
  std::string m_strProductID;  // the store's name of a jewel pack
};

// The products of one category of the currency shop.
class RecvShopData {
 public:
  explicit RecvShopData(eShopCategory eCategory = eShopCategory::None) : m_eShopCategory(eCategory) {}

  bool m_bNeedRefresh = true;
  std::vector<ShopObject> m_listDatas;
  eShopCategory m_eShopCategory;

  void SetData(const engine::Json& objReply, std::string_view strKey);
  bool IsExist(std::int64_t lIDX) const;
  void DeletePost(std::int64_t lIDX);
};

}  // namespace client
