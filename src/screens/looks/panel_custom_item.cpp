/*
 * Hosts the editor for one item and sends its result to the server. OpenWindow() clones the canvas
 * from a template and hands it two callbacks, one to apply and one to close. Applying runs from
 * OnApply() through a question to Send(), then to OnSuccess() or OnApplyFail(). OnCloseWindow()
 * undoes what opening set up, and it also runs at the start of each opening.
 */
#include "screens/looks/panel_custom_item.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "screens/common/tell.h"
#include "screens/looks/panel_custom_item_canvas.h"
#include "screens/looks/string_ids.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"

namespace client {

void Panel_CustomItem::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.field("panelTemplate", &Panel_CustomItem::panelTemplate);
}

void Panel_CustomItem::OpenWindow(const WindowArguments& kArguments) {
  OnCloseWindow();  // another item may still be open
  m_kMMOItemData = kArguments.kItem;
  // Set after OnCloseWindow(), which would otherwise call the new callback at once.
  m_funcOnClose = kArguments.funcClose;
  if (!panelTemplate) return static_cast<void>(CloseWindow());
  engine::SceneObject* editor = world().clone(*panelTemplate, &object());
  editor->setLayerBelow(object().layer());
  editor->setActive(true);
  m_kCanvasPanel = editor->get<Panel_CustomItem_Canvas>();
  // Where the item can't be used, the canvas calls the second callback itself before it returns
  // false. Its history is still empty then, so OnButtonClose() closes without a question.
  const bool bOpened = m_kCanvasPanel && m_kCanvasPanel->OpenCustomItem(
                                             m_kMMOItemData, [this] { OnApply(); }, [this] { OnButtonClose(); });
  if (bOpened) m_kStickBlock.Set(true);
}

void Panel_CustomItem::OnCloseWindow() {
  m_kServer.HangUp();
  m_bSend = false;
  m_kStickBlock.Set(false);
  if (m_kCanvasPanel) m_kCanvasPanel->object().destroy();
  m_kCanvasPanel.reset();
  // Emptied before the call, so closing again doesn't report twice.
  Call(std::exchange(m_funcOnClose, {}));
}

void Panel_CustomItem::OnButtonClose() {
  // With the colours open, the first press closes just these and the window stays.
  if (m_kCanvasPanel && m_kCanvasPanel->CloseColors()) return;
  if (!m_kCanvasPanel || !m_kCanvasPanel->IsChanged()) return static_cast<void>(CloseWindow());
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskLeaveUnsaved,
                                 IfAlive(this, &Panel_CustomItem::CloseWindow, true));
}

void Panel_CustomItem::OnApply() {
  const auto* item = m_kMMOItemData ? GameTableDataUtil::GetGameData<Data_Item>(m_kMMOItemData->m_iItemID) : nullptr;
  if (m_bSend || item == nullptr || !m_kCanvasPanel) return;
  m_kCanvasPanel->CloseColors();
  const std::string question =
      StringManager::GetString(item->TitleID) + "\n" + StringManager::GetString(string_id::AskUseItem);
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, question, {}, IfAlive(this, &Panel_CustomItem::Send));
}

void Panel_CustomItem::Send() {
  const auto* item = GameTableDataUtil::GetGameData<Data_Item>(m_kMMOItemData->m_iItemID);
  const MMOUserCustomData* record = m_kCanvasPanel ? m_kCanvasPanel->GetUserCustomData() : nullptr;
  // The question was open in between, so item and canvas are looked up again. The flag comes last
  // in the condition: it is set only when there is something to send.
  if (item == nullptr || record == nullptr || std::exchange(m_bSend, true)) return;
  m_kServer.Ask(
      [this, item, idx = m_kMMOItemData->m_IDX, record = *record](CommonWebPacketProcess& web,
                                                                  const ServerTalk::Answer& answer) {
        const auto done = answer([this] { OnSuccess(); });
        // A LinkType above 0 sends the whole record as the new body; otherwise just the cloth of
        // the item's part goes out, for its colours.
        if (item->LinkType > 0) {
          web.Send_Packet_ChangeBaseBody(idx, item->ID, record, done, answer.Failure());
        } else {
          web.Send_Packet_ChangeFashionColor(idx, item->ID, record.Cloth(static_cast<eMMOClothPart>(item->FashionType)),
                                             done, answer.Failure());
        }
      },
      [this](int iResult) { OnApplyFail(iResult); });
}

void Panel_CustomItem::OnSuccess() {
  m_bSend = false;
  CloseWindow();
}

// A lost connection leaves the window and the edits as they are. With another result, the player
// is led on to closing once the error has been read.
void Panel_CustomItem::OnApplyFail(int iResult) {
  m_bSend = false;
  // The item may be used up, but who presses again for the same look gets it all the same.
  if (iResult == ServerTalk::kLost) return WindowManager::OpenDialogPopup_Internet({});
  // The question whether to leave has to wait until this dialog has gone.
  TellError(iResult, [self = engine::Ref(this)] {
    if (self) self->callLater(0, [self] { self->OnButtonClose(); });
  });
}

}  // namespace client
