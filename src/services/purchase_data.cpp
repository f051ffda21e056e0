/*
 * Makes the texts that describe something on sale. The store's own texts come first where the row
 * asks for them and the store has answered, then those of the string table, and last a name made
 * from the amounts.
 */
#include "services/purchase_data.h"

#include "engine/core/text.h"
#include "services/string_ids.h"
#include "tables/string_manager.h"

namespace client {

std::vector<std::string> PurchaseData::GetValueTexts() const {
  std::vector<std::string> texts;
  for (const std::int32_t value : m_kGoodsData.m_iValues) texts.push_back(engine::grouped(std::int64_t{value}));
  return texts;
}

std::string PurchaseData::GetProductName() const {
  if (m_kGoodsData.m_bUseMeta && m_kProductData) return m_kProductData->title;
  if (m_kGoodsData.m_iNameStringID > 0) return StringManager::GetString(m_kGoodsData.m_iNameStringID);
  std::string amounts;
  // The amounts 500 and 50 become "500 + 50"; the first gets no sign before it.
  for (const std::string& text : GetValueTexts()) amounts += (amounts.empty() ? "" : " + ") + text;
  return StringManager::GetString(string_id::ProductName) + amounts;
}

std::string PurchaseData::GetProductDescription() const {
  if (m_kGoodsData.m_bUseMeta && m_kProductData) return m_kProductData->description;
  // A row without a description shows its name instead.
  if (m_kGoodsData.m_iDescriptionID <= 0) return GetProductName();
  return engine::fill(StringManager::GetString(m_kGoodsData.m_iDescriptionID), GetValueTexts());
}

}  // namespace client
