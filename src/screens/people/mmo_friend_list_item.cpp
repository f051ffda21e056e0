/*
 * Shows one friend in a list and passes on what the player touches. SetFriendListItem binds the
 * record together with two callbacks, for the action and for deleting, and the row calls them with
 * itself and leaves the rest to their owner. Calling the friend and opening the profile are done
 * here. The buttons read the record, so the row has to be bound first.
 */
#include "screens/people/mmo_friend_list_item.h"

#include <string>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "screens/people/push_message.h"
#include "screens/people/rank_pictures.h"
#include "screens/people/string_ids.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void MMOFriendListItem::describe(engine::Description& d) {
  using C = MMOFriendListItem;
  d.child("Sprite_BG", &C::m_spriteBG).child("Sprite_Portrait", &C::m_spriteIcon);
  d.child("Texture_Portrait", &C::m_textureIcon).child("Label_Name", &C::m_labelName);
  d.child("Label_Message", &C::m_labelMessage).child("Button_Action/Label", &C::m_labelAction);
  d.child("Toggle_Select", &C::m_toggleSelect).child("Button_Push", &C::m_buttonPush);
  d.child("Button_Delete", &C::m_objButtonDelete);
  d.operation("OnButtonGift", &C::OnButtonGift).operation("OnButtonPush", &C::OnButtonPush);
  d.operation("OnButtonDelete", &C::OnButtonDelete).operation("OnButtonProfile", &C::OnButtonProfile);
}

void MMOFriendListItem::SetFriendListItem(const FriendObjectPtr& kFriendData, std::int64_t lActionStringID,
                                          OnFriendAction funcOnAction, OnFriendAction funcOnDelete,
                                          const engine::Color& kColor) {
  // Compared by number and not by pointer, and before the record is replaced: a list loaded again
  // brings new records, and a friend already called must not become callable through that.
  const bool bOther = !m_kFriendData || m_kFriendData->m_IDX != kFriendData->m_IDX;
  if (bOther && m_buttonPush) m_buttonPush->setEnabled(true);  // each is called once
  m_kFriendData = kFriendData;
  m_funcOnFriendAction = std::move(funcOnAction);
  m_funcOnDeleteFriend = std::move(funcOnDelete);
  if (m_spriteBG) m_spriteBG->setColor(kColor);
  ShowIcon();
  SetLabelText(m_labelName, m_kFriendData->m_strNick_Real);
  SetLabelText(m_labelMessage, std::string());
  SetLabelText(m_labelAction, lActionStringID);
  // The message names the player's channel, so the button is there only with a real-time
  // connection.
  if (m_buttonPush) m_buttonPush->object().setActive(Client::m_RealTimeConnected);
  ShowObject(m_objButtonDelete, m_funcOnDeleteFriend != nullptr);
}

// The hero of a score, else the user's portrait.
void MMOFriendListItem::ShowIcon() {
  const std::string hero = GetHeroPicture(m_kFriendData->m_iCharNum);
  // A score without a hero picture gets no portrait either: rank 3 leaves it off, rank 0 shows it.
  const bool bPortrait = hero.empty() && m_kFriendData->m_iRank <= 0;
  ShowSprite(m_spriteIcon, hero);
  if (m_textureIcon) m_textureIcon->object().setActive(bPortrait);
  if (bPortrait) m_kPortrait.Show(m_textureIcon, m_kFriendData->m_IDX);
}

void MMOFriendListItem::SetSelect(bool bSelect) {
  // Silent, so that marking a row from the code does not count as a touch.
  if (m_toggleSelect) m_toggleSelect->setValue(bSelect, engine::Notice::Silent);
}

void MMOFriendListItem::OnButtonGift() {
  // A copy is called, because the function may bind this row anew and so replace the member while
  // it runs. Deleting does the same.
  if (const OnFriendAction func = m_funcOnFriendAction) func(*this);
}

void MMOFriendListItem::OnButtonDelete() {
  if (const OnFriendAction func = m_funcOnDeleteFriend) func(*this);
}

void MMOFriendListItem::OnButtonPush() {
  // The disabled button is the only record that this friend has been called; it lasts until the
  // row gets another friend.
  if (!m_buttonPush || !m_buttonPush->enabled()) return;
  m_buttonPush->setEnabled(false);
  // Channels count from 0 but are told from 1: channel 0 becomes "1".
  const std::string channel = std::to_string(PacketProcess::g_iChannel + 1);
  SendPush(m_kServer, m_kFriendData->m_strNick_Real,
           engine::fill(StringManager::GetString(string_id::TellCalled), {channel}));
}

void MMOFriendListItem::OnButtonProfile() {
  WindowManager::OpenProfile(m_kFriendData->m_IDX, m_kFriendData->m_strNick_Real);
}

}  // namespace client
