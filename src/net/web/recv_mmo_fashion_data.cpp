/*
 * Keeps the user's clothes in step with the server's lists. SetData reads each entry into a
 * temporary record, adds the colours, and copies the whole over the piece held under the same
 * fashion id. Without clearing, pointers handed out by GetData therefore show the new values.
 */
#include "net/web/recv_mmo_fashion_data.h"

#include <algorithm>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "net/web/reply_reader.h"

namespace client {
namespace {

// Base and shadow colours by turns.
void ReadColors(MMOFashionObject& kFashion, const engine::Json& arrColor) {
  if (!arrColor.exists()) return kFashion.m_color.reset();
  if (!kFashion.m_color) kFashion.m_color.emplace();
  auto& pairs = *kFashion.m_color;
  // Three colours fill the first pair and the second pair's base; what is beyond the array is
  // ignored. Text that can't be parsed leaves the colour as it was.
  for (std::size_t i = 0; i < std::min(arrColor.size(), pairs.size() * 2); ++i) {
    engine::Color& color = i % 2 == 0 ? pairs[i / 2].baseColor : pairs[i / 2].shadowColor;
    color = engine::parseColor(arrColor[i].asText(), color);
  }
}

}  // namespace

void MMOFashionObject::describe(engine::Description& d) {
  d.field("idx", &MMOFashionObject::m_IDX)
      .field("id", &MMOFashionObject::m_iFashionID)
      .field("equip", &MMOFashionObject::m_iEquip)
      .field("overlap", &MMOFashionObject::m_iCount);
}

void RecvMMOFashionData::SetData(const engine::Json& arrFashion, bool _bNeedClear) {
  if (_bNeedClear) {
    m_bNeedRefresh = false;
    m_dicDatas.clear();
  }
  for (std::size_t i = 0; i < arrFashion.size(); ++i) {
    MMOFashionObject sent;
    ReadRecord(sent, arrFashion[i]);
    MMOFashionObjectPtr& held = m_dicDatas[sent.m_iFashionID];
    if (held == nullptr) held = std::make_shared<MMOFashionObject>();
    // Starts from the held colours, so that a shorter list changes just those it names; an entry
    // with no list at all drops them.
    sent.m_color = held->m_color;
    ReadColors(sent, arrFashion[i]["color"]);
    *held = sent;
  }
}

MMOFashionObjectPtr RecvMMOFashionData::GetData(std::int64_t lFashionID) const {
  return engine::findKey(m_dicDatas, lFashionID);
}

void RecvMMOFashionData::SetAllUnEquip() {
  for (const auto& [id, fashion] : m_dicDatas) fashion->m_iEquip = 0;
}

}  // namespace client
