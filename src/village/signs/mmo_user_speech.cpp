/*
 * Shows one of three groups in a bubble: text, emoji or notice. Each setter goes through
 * ShowGroup, which switches the groups, plays the bubble in and sets the time after which
 * CloseSpeech plays it out. SetMMOUserSpeech has to come first, since until then ShowGroup refuses
 * and nothing is shown.
 */
#include "village/signs/mmo_user_speech.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "ui/show_object.h"
#include "ui/widgets/emoji_label.h"
#include "village/signs/mmo_emoji_item.h"
#include "village/signs/sign_tweens.h"

namespace client {
namespace {

constexpr int kLetters = 20;
constexpr float kHighestSpeech = 80;  // a longer one gets smaller letters: its bubble would hide the village

}  // namespace

void MMOUserSpeech::describe(engine::Description& d) {
  d.child("Group_Speech", &MMOUserSpeech::m_objGroupSpeech);
  d.child("Group_Speech/Label_Speech", &MMOUserSpeech::m_kSpeech);
  d.child("Group_Emoji", &MMOUserSpeech::m_objGroupEmoji);
  d.child("Group_Emoji/Widget_EmojiItemSize/Widget_EmojiItemPos", &MMOUserSpeech::m_kEmojiItem);
  d.child("Group_Notice", &MMOUserSpeech::m_objGroupNotice);
  d.child("Group_Notice/Sprite_Notice", &MMOUserSpeech::m_spriteNotice);
  d.operation("OnButtonNotice", &MMOUserSpeech::OnButtonNotice);
}

void MMOUserSpeech::SetMMOUserSpeech(CommonCallBack funcOnActive, CommonCallBack funcOnInactive) {
  m_funcOnActive = std::move(funcOnActive);
  m_funcOnInactive = std::move(funcOnInactive);
  // Callbacks may be exchanged at any time, but the hiding below happens once, or a bubble on show
  // would disappear.
  if (std::exchange(m_bInit, true)) return;
  m_play = object().get<engine::TweenPlayer>();
  if (m_play) HideAtStart(*m_play);
}

void MMOUserSpeech::SetUserSpeech(const std::string& strText, float fDuration) {
  if (!ShowGroup(m_objGroupSpeech, fDuration) || !m_kSpeech || !m_kSpeech->GetLabel()) return;
  engine::Label& label = *m_kSpeech->GetLabel();
  // The last text may have left smaller letters, and the height must be measured at full size.
  label.setFontSize(kLetters);
  m_kSpeech->SetLabelText(strText);
  const float fTooHigh = label.size().y / kHighestSpeech;
  if (fTooHigh <= 1) return;
  // Smaller letters make lines lower and also fit more into each, so the height falls roughly with
  // the square of the size; hence the root. A height of 160 is twice the limit: 20 / 1.414 gives
  // 14.
  label.setFontSize(std::max(1, static_cast<int>(kLetters / std::sqrt(fTooHigh))));
  // Set again so that the text is laid out for the new size.
  m_kSpeech->SetLabelText(strText);
}

void MMOUserSpeech::SetUserEmoji(std::int32_t iID, float fDuration) {
  if (ShowGroup(m_objGroupEmoji, fDuration) && m_kEmojiItem) m_kEmojiItem->SetMMOEmojiItem(iID);
}

void MMOUserSpeech::SetUserNotice(const std::string& strIcon, float fDuration, CommonCallBack funcClick) {
  if (!ShowGroup(m_objGroupNotice, fDuration)) return;
  m_funcOnNotice = std::move(funcClick);
  if (m_spriteNotice) m_spriteNotice->setSprite(strIcon);
}

bool MMOUserSpeech::ShowGroup(const engine::Ref<engine::SceneObject>& kGroup, float fDuration) {
  if (!m_bInit) return false;
  for (const auto& group : {m_objGroupSpeech, m_objGroupEmoji, m_objGroupNotice}) ShowObject(group, group == kGroup);
  // One that takes another's place is no news.
  PlayActive(true, !m_bAutoHide);
  // The countdown of the bubble before must not close this one.
  cancelCalls();
  m_bAutoHide = fDuration > 0;
  if (m_bAutoHide) callLater(fDuration, [this] { CloseSpeech(); });
  return true;
}

void MMOUserSpeech::CloseSpeech() {
  cancelCalls();
  m_bAutoHide = false;
  PlayActive(false, true);
}

void MMOUserSpeech::OnButtonNotice() {
  // Taken out before anything is called, so a second tap finds it empty, and a new notice set by
  // one of the callbacks keeps its own.
  const CommonCallBack func = std::exchange(m_funcOnNotice, {});
  CloseSpeech();
  Call(func);
}

void MMOUserSpeech::PlayActive(bool bActive, bool bNotify) {
  if (m_play) m_play->play(bActive);
  if (bNotify) Call(bActive ? m_funcOnActive : m_funcOnInactive);
}

}  // namespace client
