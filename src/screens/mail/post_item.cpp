/*
 * Fills one row of the mail box and takes its mail when the button is pressed. A press may first
 * fetch the bag's contents, then checks for room and sends the request. Either outcome of that
 * request makes Panel_Post load its list again, which brings the rows up to date. m_bSendPacket
 * holds off further presses from the first one until an outcome is known.
 */
#include "screens/mail/post_item.h"

#include <array>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/purchase.h"
#include "screens/mail/panel_post.h"
#include "screens/mail/string_ids.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr std::array<engine::Color, 2> Tones{engine::Color{198 / 255.0f, 242 / 255.0f, 1, 1},
                                             engine::Color{1, 1, 1, 1}};

const char* IconOf(std::int32_t iType) {
  switch (static_cast<ePostType>(iType)) {
    case ePostType::Coin:
      return "common_icon_coin2";
    case ePostType::Heart:
      return "common_icon_heart";
    case ePostType::Jewel:
      return "common_icon_jewel2";
    default:
      return "common_icon_mail";
  }
}

// An empty name hides the object, so a refilled row doesn't keep the picture of its former mail.
void ShowSprite(const engine::Ref<engine::SpriteWidget>& sprite, const std::string& strName) {
  if (!sprite) return;
  sprite->object().setActive(!strName.empty());
  if (!strName.empty()) sprite->setSprite(strName);
}

}  // namespace

void PostItem::describe(engine::Description& d) {
  using C = PostItem;
  d.field("spriteBG", &C::spriteBG).field("spriteIcon", &C::spriteIcon).field("spriteItemIcon", &C::spriteItemIcon);
  d.field("labelCount", &C::labelCount).field("labelTitle", &C::labelTitle).field("labelButton", &C::labelButton);
  d.operation("OnRecvButton", &C::OnRecvButton);
}

void PostItem::SetPostItemData(const PostObject& kMail, std::size_t uTone) {
  // A reload can hand this row another mail; the lock and the pending request belong to the old
  // one. With the same m_IDX both stay in force.
  if (kMail.m_IDX != m_kMail.m_IDX) {
    m_bSendPacket = false;
    m_kServer.HangUp();
  }
  m_kMail = kMail;
  SetLabelText(labelButton, string_id::TakeMail);
  if (spriteBG) spriteBG->setColor(Tones[uTone % Tones.size()]);
  const std::string title = StringManager::GetString(kMail.m_string_id);
  SetLabelText(labelTitle, kMail.m_strNick.empty() ? title : engine::fill(title, {kMail.m_strNick}));
  // A value of 5 gives "x5"; 1 or less leaves the label blank.
  SetLabelText(labelCount, kMail.m_value > 1 ? "x" + engine::grouped(std::int64_t{kMail.m_value}) : std::string());

  const bool bItem = kMail.m_type == static_cast<std::int32_t>(ePostType::Item);
  // Stays null for an item that the table lacks, too; the row then falls back to IconOf, which
  // gives the mail icon.
  const Data_Item* item = bItem ? GameTableDataUtil::GetGameData<Data_Item>(kMail.m_iItemID) : nullptr;
  if (spriteItemIcon) UISpriteExpansion::LoadBundleAtlas(*spriteItemIcon, eBundleAtlas::MMOItemIcon);
  ShowSprite(spriteItemIcon, item ? item->Icon : std::string());
  ShowSprite(spriteIcon, item ? std::string() : IconOf(kMail.m_type));
}

void PostItem::OnRecvButton() {
  // Tested before the exchange, so a press during a reload doesn't lock the row.
  const bool bTakesAll = Panel_Post::Instance && Panel_Post::Instance->IsWaiting();
  if (bTakesAll || std::exchange(m_bSendPacket, true)) return;
  if (m_kMail.m_iItemID <= 0) return OnRecvButtonReal();
  const auto take = [this] {
    if (CheckBagRoom(m_kMail.m_iItemID, m_kMail.m_value)) return OnRecvButtonReal();
    // Without room nothing is sent, so the button must work again.
    m_bSendPacket = false;
  };
  RecvGlobalData& store = RecvGlobalData::Instance();
  // The room check needs current bag contents; when they are stale, take runs on the answer
  // instead.
  if (!store.GetNeedRefresMMOItemData()) return take();
  m_kServer.Ask([take](CommonWebPacketProcess& web,
                       const ServerTalk::Answer& answer) { web.Send_Packet_InvenItemList(answer(take), true); },
                [this](int) { m_bSendPacket = false; });
}

void PostItem::OnRecvButtonReal() {
  m_kServer.Ask(
      [this, lIDX = m_kMail.m_IDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_PostChoice(lIDX, answer([this] { Choise_Success(); }), answer.Failure());
      },
      [this](int) { Choise_Fail(); });
}

void PostItem::Choise_Success() {
  m_bSendPacket = false;
  if (Panel_Post::Instance) Panel_Post::Instance->SendPostList();
}

void PostItem::Choise_Fail() {
  // The dialog may outlast the row, hence the Ref that is tested before use.
  const auto goOn = [self = engine::Ref(this)] {
    if (self) self->m_bSendPacket = false;
    if (self && Panel_Post::Instance) Panel_Post::Instance->SendPostList(true);
  };
  // Without a dialog nobody would call goOn, and the row would stay locked.
  if (!WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::MailNotTaken, goOn)) goOn();
}

}  // namespace client
