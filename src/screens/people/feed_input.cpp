/*
 * Runs the page on which a post is written, from opening through typing to publishing and closing.
 * OpenFeedInput fills the field and keeps the caller's callback, and every change of the text goes
 * through OnInputChange, which draws it and fits the height of the field. Confirming sends the
 * text; success sets m_bNewFeed, sends a push message and then tells the player, and that notice
 * closes the page. OnButtonClose hands m_bNewFeed to the callback, so the caller learns whether
 * anything was published.
 */
#include "screens/people/feed_input.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/tween_player.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/tell.h"
#include "screens/people/panel_mmo_feed.h"
#include "screens/people/push_message.h"
#include "screens/people/string_ids.h"
#include "screens/people/typed_text.h"
#include "services/advertisements.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/widgets/emoji_label.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {
namespace {

constexpr int kBorder = 24;  // above and below the text in its field

}  // namespace

void MMOFeedContents_Input::describe(engine::Description& d) {
  using C = MMOFeedContents_Input;
  d.field("m_playPopup", &C::m_playPopup).child("List", &C::m_sc);
  d.child("List/MainFeed/Label_Name", &C::m_labelName).child("List/MainFeed/Sprite_Message", &C::m_kInput);
  d.child("List/MainFeed/Sprite_Message", &C::m_widgetInput);
  d.child("List/MainFeed/Sprite_Message/Label_Message", &C::m_kEmoji);
  d.child("List/MainFeed/Button_Input", &C::m_objButtonInput);
  d.operation("OnButtonClose", &C::OnButtonClose).operation("OnButtonInput", &C::OnButtonInput);
  d.operation("OnInputChange", &C::OnInputChange).operation("OnInputSubmit", &C::OnInputSubmit);
  d.operation("OnButtonConfirm", &C::OnButtonConfirm);
}

void MMOFeedContents_Input::OpenFeedInput(const std::string& strText, CommonCallBackBool funcOnClose) {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  if (m_playPopup) {
    ShowStart(*m_playPopup);
    m_playPopup->playForward();
  }
  m_funcOnClose = std::move(funcOnClose);
  // Has to be cleared at each opening: OnButtonClose reports it, and OnButtonConfirm refuses to
  // send while it is set.
  m_bNewFeed = false;
  if (Panel_MMOFeed::instance) {
    // The panel may be showing another user's avatar, but the writer is the player; OnButtonClose
    // puts the former one back with ShowHost.
    Panel_MMOFeed::instance->ShowPreview(store.GetUserCustomData(), store.GetEquipMMOPetID());
  }
  SetLabelText(m_labelName, store.m_strNickname);
  // Taken once, before a text has stretched the field. Later openings keep it, or the height left
  // by the last text would become the new minimum.
  if (m_iOverHeight == 0 && m_widgetInput) m_iOverHeight = m_widgetInput->height();
  ShowObject(m_objButtonInput, true);
  if (!m_kInput) return;
  m_kInput->setPlaceholder(StringManager::GetString(string_id::WriteHere));
  m_kInput->setText(strText);
  OnInputChange();
}

void MMOFeedContents_Input::OnButtonClose() {
  object().setActive(false);
  Advertisements::current().JustShow_Banner();
  if (Panel_MMOFeed::instance) Panel_MMOFeed::instance->ShowHost();
  // The member is emptied before the call, so a callback that opens this page again can store a
  // new one without losing it.
  Call(std::exchange(m_funcOnClose, {}), m_bNewFeed);
  ClientFront::current().PlayUISound(eUISound::BookClose);
}

// --- writing ---

void MMOFeedContents_Input::OnButtonInput() {
  ShowObject(m_objButtonInput, false);
  if (m_kInput) m_kInput->setSelected(true);
  if (m_sc && m_sc->canScrollVertically()) m_sc->setPlace({0, 1});  // where the text ends
}

void MMOFeedContents_Input::OnInputChange() {
  ShowTypedText(m_kInput, m_kEmoji);
  FitToText();
}

void MMOFeedContents_Input::OnInputSubmit() {
  ShowTypedText(m_kInput, m_kEmoji);
  ShowObject(m_objButtonInput, true);
}

// What is being written stays in view.
void MMOFeedContents_Input::FitToText() {
  // The height is measured on the input field's own label, not on m_kEmoji, which shows the same
  // text.
  const engine::Label* label = m_kInput ? m_kInput->label() : nullptr;
  if (!label || !m_widgetInput) return;
  const int iOld = m_widgetInput->height();
  // Never lower than at the first opening: with 80 kept there, a label of 40 gives max(80, 64) =
  // 80 and one of 100 gives 124.
  const int iNew = std::max(m_iOverHeight, label->height() + kBorder);
  // While the height stays the same, the scroll position is left where the player has put it.
  if (iNew == iOld) return;
  m_widgetInput->setHeight(iNew);
  if (!m_sc) return;
  m_sc->invalidateBounds();
  if (m_sc->canScrollVertically()) {
    // Moves by the difference: growing from 80 to 124 scrolls by 44, and shrinking scrolls back.
    m_sc->moveBy({0, iNew - iOld});
  } else {
    m_sc->resetPosition();
  }
}

// --- publishing ---

void MMOFeedContents_Input::OnButtonConfirm() {
  // A second touch does nothing while a request is out, nor between the success and the closing of
  // the page.
  if (!m_kInput || m_bNewFeed || m_kServer.IsWaiting()) return;
  // The trimmed text serves this test alone; what is sent keeps its outer blanks.
  if (engine::trim(m_kInput->text()).empty()) {
    m_kInput->setText({});
    OnInputChange();
    return TellPlayer(string_id::WriteHere, {});
  }
  // The text is captured at the touch, so what is typed while waiting does not get into the post.
  m_kServer.Ask(
      [this, text = StringManager::ReplaceSLangWord(m_kInput->text())](CommonWebPacketProcess& web,
                                                                       const ServerTalk::Answer& answer) {
        web.Send_Packet_Feed(text, answer([this] { OnFeedSuccess(); }), answer.Failure());
      },
      [](int iResult) { TellError(iResult); });
}

void MMOFeedContents_Input::OnFeedSuccess() {
  // Set before the push goes out, so that a page closed from here on reports the post even if the
  // notice has not come yet.
  m_bNewFeed = true;
  SendPush(m_kServer, {}, StringManager::GetString(string_id::TellNewPost), [this] { OnPushSuccess(); });
}

void MMOFeedContents_Input::OnPushSuccess() {
  // The player may have closed the page before the notice is answered; without the test the sound
  // and the banner would come a second time.
  TellPlayer(string_id::PostPublished, [self = engine::Ref(this)] {
    if (self && self->object().activeSelf()) self->OnButtonClose();
  });
}

}  // namespace client
