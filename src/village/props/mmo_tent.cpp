/*
 * Runs a pitched tent: the plate with its title and head count, the opening clip and the request
 * to enter. New data or a new count rewrites the plate, which is made on first need, and onLate
 * keeps it at a bone of the model. A tap ends in a message if the tent is full, in a request
 * without a password for the owner, and otherwise in a popup whose text SendTentClick sends.
 */
#include "village/props/mmo_tent.h"

#include "engine/animation/clip_player.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/game_util.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "ui/window_manager.h"
#include "ui/windows/input_popup.h"
#include "village/props/string_ids.h"
#include "village/signs/mmo_user_name.h"
#include "village/signs/unit_ui.h"

namespace client {
namespace {

constexpr int kPasswordLength = 8;

void ShowMessage(std::int64_t lMessage) { WindowManager::OpenDialogPopup(ePopupType::Popup_OK, lMessage); }

}  // namespace

void MMOTent::describe(engine::Description& d) { d.operation("ClickTent", &MMOTent::ClickTent); }

void MMOTent::onCreate() {
  m_kAnimation = object().get<engine::ClipPlayer>();
  engine::SceneObject* view = object().find("Model");
  // Searches below the child "Model", or below the first child if there is none of that name. If
  // the bone isn't found, onLate leaves the plate where it is.
  m_kNameCardBone = GameUtil::FindChildByName("cc_namecard", view ? view : object().child(0), true);
}

// --- its name plate ---

void MMOTent::SetData(std::int64_t lSeq, const std::string& strTitle, std::int32_t iNow, std::int32_t iMax) {
  m_lSeq = lSeq;
  m_strTitle = strTitle;
  m_iNowUserCount = iNow;
  m_iMaxUserCount = iMax;
  ShowTitle();
}

void MMOTent::SetNowUserCount(std::int32_t iCount) {
  m_iNowUserCount = iCount;
  ShowTitle();
}

void MMOTent::ShowTitle() {
  auto* manager = MMOActorManager::Instance();
  // Made once and then reused. If the manager isn't there yet, the next SetData or SetNowUserCount
  // tries again with the values kept in the fields.
  if (!m_kName && manager) {
    m_kName = manager->CreateUserName(GetUnitUI(), false);
    if (m_kName) m_kName->SetSize(400, 40);
  }
  if (!m_kName) return;
  // The count stands on a line above the title: 3 of 8 gives "(3/8)", then the title.
  m_kName->SetUserName("(" + std::to_string(m_iNowUserCount) + "/" + std::to_string(m_iMaxUserCount) + ")\n" +
                       m_strTitle);
}

engine::SceneObject& MMOTent::GetUnitUI() {
  // Asks onLate for one placement even though no clip is playing.
  if (ProvideUnitUI(object(), m_transGroupUnitUI)) m_bNeedUpdateUnitUIPosition = true;
  return *m_transGroupUnitUI;
}

void MMOTent::PlayAni() {
  if (m_kAnimation) m_kAnimation->play("open");
}

void MMOTent::onLate() {
  if (!m_transGroupUnitUI || !m_kNameCardBone) return;
  // The bone is followed while the clip plays, since the clip may move it. At rest one placement
  // per request is enough.
  if (!m_bNeedUpdateUnitUIPosition && !(m_kAnimation && m_kAnimation->playing())) return;
  m_bNeedUpdateUnitUIPosition = false;
  m_transGroupUnitUI->setPosition(m_kNameCardBone->position());
}

// --- going in ---

void MMOTent::ClickTent() {
  // With a maximum of 8, a count of 7 still lets one in and 8 doesn't.
  if (m_iNowUserCount >= m_iMaxUserCount) return ShowMessage(string_id::TentIsFull);
  // The owner isn't asked for a password; an empty one goes with his request.
  if (m_lSeq == PacketProcess::g_lIdx) return TcpPacketSend::Send_CLIENT_TENT_CLICK_REQ(m_lSeq, {});
  AskPassword();
}

void MMOTent::AskPassword() {
  // A popup that is still open is used again instead of opening a second one.
  if (!m_kTentInput) m_kTentInput = WindowManager::OpenInputPopup();
  if (!m_kTentInput) return;
  // The callbacks hold Refs and test them, because the tent can go away while the popup is still
  // open.
  const engine::Ref<MMOTent> tent(this);
  const engine::Ref<InputPopup> popup = m_kTentInput;
  m_kTentInput->OpenPopup(
      string_id::AskTentPassword, std::string(), string_id::Join, kPasswordLength,
      [tent, popup](const std::string& strPW) {
        if (tent) return tent->SendTentClick(strPW);
        if (popup) popup->OnButtonClose();  // it was packed up meanwhile
      },
      [tent] {
        // Forgets the closed popup, so that the next tap opens a new one.
        if (tent) tent->m_kTentInput.reset();
      });
}

void MMOTent::SendTentClick(const std::string& strPW) {
  // Blanks alone count as no password: the message comes and the popup stays open. Trimming serves
  // this test, and the text is sent as typed.
  if (engine::trim(strPW).empty()) return ShowMessage(string_id::AskTentPassword);
  TcpPacketSend::Send_CLIENT_TENT_CLICK_REQ(m_lSeq, strPW);
  // Closes once the request is sent, without waiting for the answer.
  if (m_kTentInput) m_kTentInput->OnButtonClose();
}

}  // namespace client
