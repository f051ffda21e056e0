/*
 * Sells one fixed package of hearts or coins for jewels. OpenWindow keeps the type, and OfferOf
 * turns it into texts, pictures, size and price, both there and in the button handlers. Yes sends
 * the purchase, whose answer goes to static functions that close the popup and open a dialog. No
 * closes the popup and asks whether to open the shop instead.
 */
#include "screens/money/buy_popup.h"

#include <optional>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/common/purchase.h"
#include "screens/common/server_talk.h"
#include "screens/money/string_ids.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// What the popup needs for one type: iCount is what the player gets, iJewel the price, lAskShop
// the question after a No, and eGoodsType the shop tab that a Yes to it opens.
struct Offer {
  const char* strTitleIcon;
  const char* strPicture;
  std::int64_t lTitle, lDesc, lAskShop;
  eShopCategory eGoodsType;
  std::int32_t iCount, iJewel;
};

// Only hearts and coins come in such packages.
std::optional<Offer> OfferOf(eBuyPopupType eType) {
  if (eType == eBuyPopupType::BuyPopup_Heart) {
    // The values go in by position and must follow the order of Offer's fields.
    return Offer{"common_icon_noheart",        "shop_set_heart02",          string_id::NoHeartsLeft,
                 string_id::HeartCount,        string_id::AskBuyHearts,     eShopCategory::Heart,
                 QuickPackages::Heart99_Count, QuickPackages::Heart99_Jewel};
  }
  if (eType != eBuyPopupType::BuyPopup_Coin) return {};
  return Offer{"common_icon_nocoin",   "shop_set_purchase02", string_id::NoCoinsLeft,      string_id::CoinCount,
               string_id::AskBuyCoins, eShopCategory::Coin,   QuickPackages::Coin99_Count, QuickPackages::Coin99_Jewel};
}

// Reached from the check before sending and from the server's own refusal, so both end at the
// jewel tab.
void AskForJewels() {
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::NotEnoughJewel,
                                 [] { OpenMoneyShop(eShopCategory::Jewel); });
}

}  // namespace

void BuyPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = BuyPopup;
  d.field("titleIcon", &C::titleIcon).field("mainIcon", &C::mainIcon).field("titleLabel", &C::titleLabel);
  d.child("Window/Desc", &C::m_labelDesc).child("Window/Button_Yes/Price", &C::m_labelYes);
  d.child("Window/Button_No/Price", &C::m_labelNo);
  d.operation("OnButtonYes", &C::OnButtonYes).operation("OnButtonNo", &C::OnButtonNo);
}

void BuyPopup::OpenWindow(const WindowArguments& kArguments) {
  m_eType = static_cast<eBuyPopupType>(kArguments.iType);
  const std::optional<Offer> offer = OfferOf(m_eType);
  // A type without a package leaves the widgets as they are.
  if (!offer) return;
  if (titleIcon) titleIcon->setSprite(offer->strTitleIcon);
  if (mainIcon) mainIcon->setSprite(offer->strPicture);
  SetLabelText(titleLabel, offer->lTitle);
  SetLabelText(m_labelDesc, engine::fill(StringManager::GetString(offer->lDesc), {std::to_string(offer->iCount)}));
  SetLabelText(m_labelYes, std::to_string(offer->iJewel));
  SetLabelText(m_labelNo, string_id::Cancel);
}

void BuyPopup::OnButtonYes() {
  // The exchange returns the old value: the first press goes on, later ones stop here before any
  // sound or request.
  if (std::exchange(m_bSendPacket, true)) return;
  ClientFront::current().PlayUISound(eUISound::Positive);
  const std::optional<Offer> offer = OfferOf(m_eType);
  if (!offer) return;
  // Spares a request that would be refused. The server still decides, as m_iJewel may be out of
  // date; see Failed_Packet.
  if (RecvGlobalData::Instance().m_iJewel < offer->iJewel) return AskForJewels();
  static ServerTalk purchases;  // the player is told also where the popup has gone
  purchases.Ask(
      [eType = m_eType](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        if (eType == eBuyPopupType::BuyPopup_Heart) {
          web.Send_Packet_BuyHeart(kQuickPackage, answer(Success_Packet), answer.Failure());
        } else {
          web.Send_Packet_BuyCoin(kQuickPackage, answer(Success_Packet), answer.Failure());
        }
      },
      Failed_Packet);
}

void BuyPopup::OnButtonNo() {
  // Read before the popup closes, so that no member is needed afterwards.
  const std::optional<Offer> offer = OfferOf(m_eType);
  WindowManager::CloseBuyPopup();
  ClientFront::current().PlayUISound(eUISound::Negative);
  if (!offer) return;
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, offer->lAskShop,
                                 [eGoods = offer->eGoodsType] { OpenMoneyShop(eGoods); });
}

// Type and amount come from the answer, not from the Offer that was shown.
void BuyPopup::Success_Packet(eShopCategory eGoodsType, std::int64_t lAmount) {
  WindowManager::CloseBuyPopup();
  const std::int64_t text = eGoodsType == eShopCategory::Coin ? string_id::BoughtCoins : string_id::BoughtHearts;
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK_2,
                                 engine::fill(StringManager::GetString(text), {std::to_string(lAmount)}), {});
}

void BuyPopup::Failed_Packet(int iResult) {
  WindowManager::CloseBuyPopup();
  if (iResult == result::JewelsShort) return AskForJewels();
  // No answer arrived, so the text speaks of the network rather than of a refused purchase.
  const bool bLost = iResult == ServerTalk::kLost;
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, bLost ? string_id::CheckNetwork : string_id::CouldntBuy);
}

}  // namespace client
