/*
 * Runs the chat list and its input field, and switches between a low and a wide form. Lines arrive
 * through a receiver object or a direct call, are placed below each other and are reused once the
 * limit is reached. SetUIWide is the one place where the form changes: it resizes the background
 * and then fits the list and scroll bar to it. Dragging and the input's focus open the wide form;
 * a touch elsewhere closes it. Two flags, for a running drag and for following new lines, decide
 * whether a new line moves the view.
 */
#include "village/hud/mmo_chat_box.h"

#include <algorithm>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/anchor.h"
#include "engine/ui/event_system.h"
#include "engine/ui/input_field.h"
#include "engine/ui/panel.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/touch_area.h"
#include "foundation/game_util.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/widgets/emoji_label.h"
#include "village/hud/mmo_chat_box_item.h"
#include "village/hud/mmo_ui_root.h"
#include "village/hud/string_ids.h"

namespace client {
namespace {

constexpr float kLineGap = 5;
constexpr float kSideways = 74;  // own lines stand to the right, others' to the left
constexpr float kDiceSeconds = 2.5f;
constexpr float kNearEnd = 0.85f;  // who scrolls as far wants the newest lines
// The end of the scroll range, where the newest line is; OnDragFinish measures kNearEnd on the
// same scale.
constexpr engine::Vec2 kEnd{0, 1};

// What the game socket hears of the chat while there is one.
class ChatFront final : public ChatReceiver {
 public:
  explicit ChatFront(MMOChatBox& kBox) : m_kBox(kBox) {}
  bool IsChatBox() const override { return true; }
  bool AddChatItem(const std::string& strText, bool bMine) override {
    const MMOChatBoxItem* item = m_kBox.AddChatItem(strText, bMine);
    // Tells the caller whether the line became an emoji; false also where no line could be made.
    return item && item->GetIsEmoji();
  }
  void AddChatItem_Delay(const std::string& strText, bool bMine) override { m_kBox.AddChatItem_Delay(strText, bMine); }

 private:
  MMOChatBox& m_kBox;
};

}  // namespace

void MMOChatBox::describe(engine::Description& d) {
  using C = MMOChatBox;
  d.field("m_objChatItemResource", &C::m_objChatItemResource);
  d.field("m_listUIRectForUpdateAnchor", &C::m_listUIRectForUpdateAnchor).field("m_iMaxCount", &C::m_iMaxCount);
  d.field("m_fScrollBarWidth", &C::m_fScrollBarWidth).field("m_iWideBGHeight", &C::m_iWideBGHeight);
  d.field("m_bUploadLogOnDestroy", &C::m_bUploadLogOnDestroy);
  d.child("Panel", &C::m_sc).child("Panel", &C::m_kListPanel).child("Panel/Grid", &C::m_transGroupItem);
  d.child("ScrollBar", &C::m_kScrollBar).child("Input", &C::m_kInput).child("Input/Label_Emoji", &C::m_labelInput);
  d.child("Sprite_BG", &C::m_spriteBG).child("Button_Wide/Toggle", &C::m_toggleWide);
  d.operation("OnButtonWide", &C::OnButtonWide).operation("OnSummitChat", &C::OnSummitChat);
}

void MMOChatBox::onCreate() {
  if (!Init()) return;
  // The receiver holds a plain reference to this box, so Terminate gives it up.
  m_kReceiver = std::make_shared<ChatFront>(*this);
  if (m_sc) {
    m_sc->onDragStarted.handlers.add([this] { OnDragStart(); });
    m_sc->onDragFinished.handlers.add([this] { OnDragFinish(); });
  }
  if (m_spriteBG && m_kListPanel) {
    m_iDefaultBGHeight = m_spriteBG->height();
    // Measures the gaps between background and list as the scene has them. With a background 300
    // high whose low edge is at -200, and a list 250 high from -180, the gap is 20 below and 300 -
    // 20 - 250 = 30 above. FitList keeps these gaps at either height.
    const float low = m_spriteBG->object().localPosition().y + m_spriteBG->area().y;
    const float listLow = m_kListPanel->object().localPosition().y + m_kListPanel->clipArea().y;
    m_fListBottom = listLow - low;
    m_fListTop = m_spriteBG->size().y - m_fListBottom - m_kListPanel->clipSize().y;
  }
  if (m_kInput) m_kInput->setPlaceholder(StringManager::GetString(string_id::WriteHere));
}

engine::Routine MMOChatBox::Begin() {
  co_await engine::endOfFrame();
  if (!IsInputAllowed() && m_kInput) {
    m_kInput->object().setActive(false);
    // Without the input field its room goes to the list: gaps of 30 and 20 both become 20. This
    // has to precede SetUIWide, which lays out the list with them.
    m_fListTop = m_fListBottom = std::min(m_fListTop, m_fListBottom);
  }
  SetUIWide(false);
}

// 1 allows it everywhere, 2 nowhere; else one writes in tents and in games.
bool MMOChatBox::IsInputAllowed() {
  const MMOUIRoot* root = MMOUIRoot::Instance();
  // Without a root the second test applies, so a value of 0 allows writing there, while it forbids
  // it under a root that isn't a tent.
  return root && !root->IsTent() ? ServerInfo::ms_iChatEnable == 1 : ServerInfo::ms_iChatEnable != 2;
}

void MMOChatBox::Terminate() {
  m_kReceiver.reset();
  if (m_bUploadLogOnDestroy) SendChatLogData();
}

void MMOChatBox::onFrame() {
  const bool selected = m_kInput && m_kInput->selected();
  // The selection is polled, and only a change is passed on, so each focus handler runs once per
  // change.
  if (selected != m_bLastInputSelect) {
    m_bLastInputSelect = selected;
    selected ? OnInputFocus() : OnInputFocusOut();
  }
  const engine::SceneObject* touched = engine::EventSystem::current().selected();
  // Nothing selected leaves the box wide; only an object outside it makes it low.
  if (m_bWide && touched && !GameUtil::IsChildObject(&object(), touched)) SetUIWide(false);
}

// --- height ---

void MMOChatBox::SetUIWide(bool bWide) {
  m_bWide = bWide;
  if (m_toggleWide) m_toggleWide->setValue(bWide);
  // The height comes first, as the anchors, the list and the scroll bar below are all fitted to
  // it.
  if (m_spriteBG) m_spriteBG->setHeight(bWide ? m_iWideBGHeight : m_iDefaultBGHeight);
  if (auto* area = m_spriteBG ? m_spriteBG->object().get<engine::TouchArea>() : nullptr) area->setEnabled(bWide);
  for (const auto& anchor : m_listUIRectForUpdateAnchor) {
    if (anchor) anchor->update();
  }
  FitList();
  CheckScrollBarActive();
  // Only the change to low ends a drag and returns to the newest line. OnDragStart relies on this:
  // it sets its flag and then calls for the wide form, which must leave the flag alone.
  if (bWide) return;
  m_bScrollDragging = false;
  m_bNewTextFocus = true;
  ShowNewest();
}

void MMOChatBox::OnButtonWide() { SetUIWide(!m_bWide); }

bool MMOChatBox::CloseWide() {
  if (!m_bWide) return false;
  engine::EventSystem::current().select(&object());  // what is typed stays, unsent
  SetUIWide(false);
  return true;
}

// The list fills its part of the background. What was scrolled stays so, but for room that would be empty. While it is
// low only its lines take touches: a finger between them means the world.
void MMOChatBox::FitList() {
  if (!m_spriteBG || !m_kListPanel) return;
  const float height = m_spriteBG->size().y - m_fListTop - m_fListBottom;
  const float low = m_spriteBG->object().localPosition().y + m_spriteBG->area().y + m_fListBottom;
  const float home = m_kListPanel->object().localPosition().y + m_kListPanel->clipOffset().y;
  // The clip's center is relative to the panel's position plus its scroll offset, so both are
  // taken off. With a height of 510 from a low edge at -180 and home at 0, the center is -180 +
  // 255 = 75.
  const engine::Vec2 center(m_kListPanel->clipCenter().x, low + height / 2 - home);
  const engine::Vec2 size(m_kListPanel->clipSize().x, height);
  m_kListPanel->setClip(center, size);
  if (auto* area = m_kListPanel->object().get<engine::TouchArea>()) {
    // The touch box doesn't take the scroll offset into account by itself, so it is added back
    // here.
    area->setBox(center + m_kListPanel->clipOffset(), m_bWide ? size : engine::Vec2(0));
  }
  if (!m_sc) return;
  m_sc->restrict(true);
  m_sc->updateBars();
}

void MMOChatBox::CheckScrollBarActive() {
  auto* area = m_kScrollBar ? m_kScrollBar->object().get<engine::TouchArea>() : nullptr;
  if (!area || !m_sc) return;
  const engine::Widget* bar = m_kScrollBar->object().get<engine::Widget>();
  area->setEnabled(m_bWide && m_sc->canScrollVertically());
  // Widens the touch area to one side only. A bar 20 wide with an area of 60 gives a center of 20,
  // so the area spans -10 to 50 and keeps the bar's left edge.
  area->setBox({(m_fScrollBarWidth - bar->size().x) / 2, 0}, {m_fScrollBarWidth, bar->size().y});
}

void MMOChatBox::OnDragStart() {
  m_bScrollDragging = true;
  if (!m_bWide) SetUIWide(true);
}

// Who reads older lines isn't pulled away from them.
void MMOChatBox::OnDragFinish() {
  m_bScrollDragging = false;
  // A list too short to scroll says nothing about what the player wants to read, so the flag keeps
  // its value.
  if (!m_sc->canScrollVertically()) return;
  // Letting go at 0.9 follows new lines again, at 0.5 the view stays where it is.
  m_bNewTextFocus = m_sc->place().y >= kNearEnd;
  if (m_bNewTextFocus) ShowNewest();
}

void MMOChatBox::ShowNewest() {
  if (!m_sc) return;
  if (m_sc->canScrollVertically()) {
    m_sc->setPlace(kEnd);
  } else {
    m_sc->resetPosition();
  }
}

// --- writing ---

void MMOChatBox::OnInputFocus() {
  SetUIWide(true);
  // The pictures go while the text changes.
  if (m_labelInput) m_labelInput->SetLabelText(m_kInput->text(), false);
  m_kInput->refresh();
}

void MMOChatBox::OnInputFocusOut() {
  if (!m_labelInput) return;
  // The field writes its plain text to the label first; then the pictures are put in. An empty
  // field gets none.
  m_kInput->refresh();
  if (!m_kInput->text().empty()) m_labelInput->SetLabelText();
}

void MMOChatBox::OnSummitChat() {
  // A finger that leaves the field for something else sends nothing.
  if (!m_kInput || engine::EventSystem::current().selected()) return;
  const std::string text = m_kInput->text();
  const std::u32string characters = engine::toUtf32(text);
  // Also true for an empty text, so neither that nor mere spaces are sent.
  if (std::all_of(characters.begin(), characters.end(), engine::isSpaceCharacter)) return;
  // The text was copied above, so the field can be emptied before sending. No line is added here;
  // this only makes the request.
  m_kInput->setText("");
  TcpPacketSend::Send_CHATTING_REQ(false, StringManager::ReplaceSLangWord(text));
  OnInputFocusOut();
}

// --- lines ---

MMOChatBoxItem* MMOChatBox::NextItem() {
  // With a limit of 50, the 50th line is still cloned and the 51st takes over the oldest. The
  // limit has to be at least 1, as the reuse below needs a first entry. A reused line leaves the
  // list here, and AddChatItem appends it again.
  if (std::ssize(m_listChatItems) < m_iMaxCount) {
    if (!m_objChatItemResource || !m_transGroupItem) return nullptr;
    engine::SceneObject* line = world().clone(*m_objChatItemResource, m_transGroupItem.get());
    line->setLayerBelow(m_transGroupItem->layer());
    return line->get<MMOChatBoxItem>();
  }
  MMOChatBoxItem* oldest = m_listChatItems.front().get();
  m_listChatItems.erase(m_listChatItems.begin());
  return oldest;
}

MMOChatBoxItem* MMOChatBox::AddChatItem(const std::string& strText, bool bIsMe) {
  MMOChatBoxItem* line = NextItem();
  if (line == nullptr) return nullptr;
  // The text has to be set before the line's margin and height are read, as both depend on it.
  line->SetChatBox(strText);
  m_listChatItems.push_back(line);
  m_fLastHeight -= kLineGap;
  // Adding the margin lines up the outer edges: a text 400 wide at 74 ends at 274, and an emoji
  // 200 wide at 174 does too.
  const float aside = line->GetWidthMargin() + kSideways;
  line->object().setLocalPosition({bIsMe ? aside : -aside, m_fLastHeight, 0});
  m_fLastHeight -= line->GetHeight();
  if (m_sc) {
    m_sc->invalidateBounds();
    m_sc->updateBars();
    const bool reads = m_bScrollDragging || !m_bNewTextFocus;
    // A reader keeps their place, unless everything fits without scrolling; then the list is put
    // back to its start position.
    if (!reads || !m_sc->canScrollVertically()) ShowNewest();
  }
  CheckScrollBarActive();
  return line;
}

void MMOChatBox::AddChatItem_Delay(const std::string& strText, bool bIsMe) {
  callLater(kDiceSeconds, [this, strText, bIsMe] { AddChatItem(strText, bIsMe); });
}

}  // namespace client
