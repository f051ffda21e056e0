/*
 * Shows a pet that is for sale and passes a purchase on to the callback given with it.
 * SetPetShopDetail stores the row through ShowPet, and OnButtonBuy later hands that same row to
 * the callback.
 */
#include "pets/windows/pet_shop_detail.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "pets/windows/string_ids.h"
#include "screens/common/purchase.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/windows/label_text.h"

namespace client {

void PetShopDetail::describe(engine::Description& d) {
  PetPane::describe(d);
  using C = PetShopDetail;
  d.child("Group_Info/Button_Use/Label", &C::m_labelBuy);
  d.child("Group_Info/Button_Use/Group_Price/Sprite_Icon", &C::m_spritePrice);
  d.child("Group_Info/Button_Use/Group_Price/Label", &C::m_labelPrice);
  d.operation("OnButtonBuy", &C::OnButtonBuy);
}

void PetShopDetail::SetPetShopDetail(const Data_Actor& kItemData, OnBuyItem funcOnBuyItem) {
  m_funcOnBuyItem = std::move(funcOnBuyItem);
  // A pet in the shop has no name of its own yet, so the title from the table is used.
  ShowPet(kItemData, StringManager::GetString(kItemData.TitleID));
  ShowPrice(m_spritePrice, m_labelPrice, kItemData.CostType, kItemData.CostValue);
  SetLabelText(m_labelBuy, string_id::BuyPet);
}

void PetShopDetail::OnButtonBuy() {
  const RecvGlobalData& player = RecvGlobalData::Instance();
  if (m_kItemData == nullptr) return;
  // A full inventory stops the purchase before sound and callback: with room for 30, a count of 29
  // passes and 30 does not.
  if (player.GetMMOPetInvenCount() >= player.m_iMaxPetInvenCount) return TellPlayer(string_id::NoRoomForPets, {});
  ClientFront::current().PlayUISound(eUISound::Positive);
  if (m_funcOnBuyItem) m_funcOnBuyItem(*m_kItemData);
}

}  // namespace client
