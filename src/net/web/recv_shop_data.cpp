/*
 * Turns the product list of a reply into ShopObjects and finds or removes them by number.
 * ReadProduct settles what a product gives by the first key of kGoods that it has, then reads
 * amount, bonus and price. SetData replaces the whole list each time.
 */
#include "net/web/recv_shop_data.h"

#include <algorithm>

#include "engine/data/json.h"

namespace client {
namespace {

// What a product gives is told by the key that its amount stands under.
struct Goods {
  const char* strKey;
  eShopCategory eType;
};
// Jewel has to stay last, since "jewel" is also the price of the other goods. A product with heart
// 50 and jewel 5 is 50 hearts for 5 jewels; with Jewel first it would pass for a pack of 5 jewels.
constexpr Goods kGoods[] = {
    {"heart", eShopCategory::Heart}, {"coin", eShopCategory::Coin}, {"jewel", eShopCategory::Jewel}};

ShopObject ReadProduct(const engine::Json& objProduct) {
  ShopObject product;
  product.m_IDX = objProduct["idx"].asInt64();
  const auto goods =
      std::find_if(std::begin(kGoods), std::end(kGoods), [&](const Goods& g) { return objProduct[g.strKey].exists(); });
  // Such a product keeps its number and the type None, and SetData still lists it.
  if (goods == std::end(kGoods)) return product;
  product.m_eGoodsType = goods->eType;
  product.m_iValue = objProduct[goods->strKey].asInt();
  product.m_iBonus = objProduct["bonus"].asInt();
  if (goods->eType == eShopCategory::Jewel) {
    product.m_strProductID = objProduct["shop_product_id"].asText();  // paid in the store
  } else {
    product.m_iPrice = objProduct["jewel"].asInt();
  }
  return product;
}

}  // namespace

void RecvShopData::SetData(const engine::Json& objReply, std::string_view strKey) {
  m_bNeedRefresh = false;
  m_listDatas.clear();
  const engine::Json products = objReply[strKey];
  for (std::size_t i = 0; i < products.size(); ++i) {
    if (products[i].isObject()) m_listDatas.push_back(ReadProduct(products[i]));
  }
}

bool RecvShopData::IsExist(std::int64_t lIDX) const {
  return std::any_of(m_listDatas.begin(), m_listDatas.end(), [lIDX](const auto& k) { return k.m_IDX == lIDX; });
}

void RecvShopData::DeletePost(std::int64_t lIDX) {
  const auto found =
      std::find_if(m_listDatas.begin(), m_listDatas.end(), [lIDX](const auto& k) { return k.m_IDX == lIDX; });
  if (found != m_listDatas.end()) m_listDatas.erase(found);
}

}  // namespace client
