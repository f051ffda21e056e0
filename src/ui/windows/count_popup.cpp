/*
 * Lets the player choose a number with a slider or with plus and minus buttons, and shows the
 * total price as it changes. OpenCountPopup copies the request and fills the window; from then on
 * m_iCurrCount is the value that counts. Buttons change it and then move the slider, while
 * dragging the slider sets it from the slider's position. Both ways end in SetUICount, which
 * redraws the number and, if shown, the price.
 */
#include "ui/windows/count_popup.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"

namespace client {
namespace {

constexpr engine::Color kPayable{1, 1, 1, 1};
constexpr engine::Color kTooDear{1, 0.4f, 0.4f, 1};  // pure red can't be read on the dark plates

}  // namespace

void CountPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Window", &CountPopup::m_transWindow).child("Window/Grid", &CountPopup::m_gridContents);
  d.child("Window/Grid/Label_Message", &CountPopup::m_labelMessage);
  d.child("Window/Grid/Label_Count", &CountPopup::m_labelCount);
  d.child("Window/Grid/Group_Price", &CountPopup::m_objGroupPrice);
  d.child("Window/Grid/Group_Price/Sprite_Icon", &CountPopup::m_spritePrice);
  d.child("Window/Grid/Group_Price/Label", &CountPopup::m_labelPrice);
  d.child("Window/Grid/Slider", &CountPopup::m_kSlider);
  d.child("Window/Button_Confirm/Label", &CountPopup::m_labelConfirm);
  d.child("Window/Button_Cancel/Label", &CountPopup::m_labelCancel);
  d.operation("OnChangeSlider", &CountPopup::OnChangeSlider).operation("OnButtonConfirm", &CountPopup::OnButtonConfirm);
  d.operation("OnButtonPlus", &CountPopup::OnButtonPlus).operation("OnButtonMinus", &CountPopup::OnButtonMinus);
}

void CountPopup::OpenCountPopup(const CountPopupData& kData) {
  m_kData = kData;
  m_iCurrCount = kData.iDefaultCount;
  if (m_transWindow) m_transWindow->setLocalPosition(kData.vPosition);
  // Has to come before RefreshSlider, because SetUICount looks at whether this group is active to
  // decide if a price is worked out. The grid is laid out after it, with the group already shown
  // or hidden.
  if (m_objGroupPrice) m_objGroupPrice->setActive(kData.iPrice > 0 && kData.ePriceType != eCountPrice::None);
  if (m_gridContents) m_gridContents->layoutNow();
  RefreshSlider();
  SetUIString();
}

// Takes the count as given; Step keeps it within the limits before calling this, and other callers
// should do the same.
void CountPopup::SetValue(std::int32_t iCount) {
  m_iCurrCount = iCount;
  RefreshSlider();
}

void CountPopup::RefreshSlider() {
  const int iRange = m_kData.iMaxCount - m_kData.iMinCount;
  // The slider runs from 0 to 1: with limits 1 and 10, a count of 4 gives 3 / 9 = 0.33. Equal
  // limits would divide by zero, so the slider then stands at its end.
  const float fValue =
      iRange == 0 ? 1 : static_cast<float>(m_iCurrCount - m_kData.iMinCount) / static_cast<float>(iRange);
  // Silent, so that moving the slider here doesn't come back as a drag and replace the count with
  // a rounded one.
  if (m_kSlider) m_kSlider->setValue(fValue, engine::Notice::Silent);
  SetUICount();
}

void CountPopup::OnChangeSlider() {
  if (!m_kSlider) return;
  const int iRange = m_kData.iMaxCount - m_kData.iMinCount;
  // The cast drops the fraction: with limits 1 and 10, a slider at 0.5 gives 4.5, cut to 4, and so
  // a count of 5.
  m_iCurrCount = m_kData.iMinCount + static_cast<std::int32_t>(m_kSlider->value() * static_cast<float>(iRange));
  SetUICount();
}

void CountPopup::OnButtonPlus() { Step(1, eUISound::Positive); }
void CountPopup::OnButtonMinus() { Step(-1, eUISound::Negative); }

void CountPopup::Step(std::int32_t iDelta, eUISound eSound) {
  ClientFront::current().PlayUISound(eSound);
  SetValue(std::max(m_kData.iMinCount, std::min(m_kData.iMaxCount, m_iCurrCount + iDelta)));
}

void CountPopup::SetUICount() {
  if (m_objGroupPrice && m_objGroupPrice->activeSelf()) SetUIPrice();
  SetLabelText(m_labelCount, engine::grouped(std::int64_t{m_iCurrCount}));
}

void CountPopup::SetUIPrice() {
  // Widened before multiplying, as 100000 pieces at 50000 make 5000000000, too much for 32 bits.
  const std::int64_t lTotal = std::int64_t{m_iCurrCount} * m_kData.iPrice;
  const bool bJewel = m_kData.ePriceType == eCountPrice::Jewel;
  if (m_spritePrice) m_spritePrice->setSprite(bJewel ? "common_icon_jewel2" : "common_icon_coin2");
  SetLabelText(m_labelPrice, engine::grouped(lTotal));
  if (!m_kData.bComparePrice || !m_labelCount || !m_labelPrice) return;

  const RecvGlobalData& player = RecvGlobalData::Instance();
  const bool bCoin = m_kData.ePriceType == eCountPrice::Coin;
  // Having exactly the total is enough: 900 coins pay for 3 at 300, but not for 4. Only the colour
  // changes; the confirm function still gets the count.
  const bool bTooDear = (bCoin && player.m_iCoin < lTotal) || (bJewel && player.m_iJewel < lTotal);
  const engine::Color& color = bTooDear ? kTooDear : kPayable;
  m_labelCount->setColor(color);
  m_labelPrice->setColor(color);
}

void CountPopup::SetUIString() {
  if (m_kData.strMessage.empty()) {
    SetLabelText(m_labelMessage, string_id::HowMany);
  } else {
    SetLabelText(m_labelMessage, m_kData.strMessage);
  }
  SetLabelText(m_labelConfirm, string_id::Ok);
  SetLabelText(m_labelCancel, string_id::Cancel);
}

void CountPopup::OnButtonConfirm() {
  // A copy: the opener may close the popup meanwhile.
  const OnConfirmCountPopup func = m_kData.funcOnConfirm;
  if (func) func(m_iCurrCount);
}

void CountPopup::OnClosePopup() {
  // Emptied before the call, so the opener's function runs once even if closing comes round again.
  const CommonCallBack func = std::exchange(m_kData.funcOnClose, {});
  Call(func);
}

}  // namespace client
