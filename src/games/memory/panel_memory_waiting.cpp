/*
 * Shows what comes before a match: nothing, a waiting text with a hint, or the animated pairing of
 * two players with names and portraits. SetWaiting and SetMatch each hide the other's display, and
 * SetEmpty hides both. The waiting state is stored so that SetUIString can choose the right text
 * whenever it is called.
 */
#include "games/memory/panel_memory_waiting.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "games/memory/string_ids.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_MemoryWaiting::describe(engine::Description& d) {
  using C = Panel_MemoryWaiting;
  d.child("Group_Waiting", &C::m_objWaiting).child("Group_Waiting/Label", &C::m_labelWaiting);
  d.child("Group_Match", &C::m_objMatch).child("Label_DamageInfo", &C::m_labelDamageInfo);
}

void Panel_MemoryWaiting::onCreate() {
  if (m_objMatch) {
    m_playMatch.Set(m_objMatch->get<engine::TweenPlayer>());
    for (std::size_t i = 0; i < m_listPlayerInfo.size(); ++i) {
      // Sides are found by name, Player0 and Player1, and the number is the player id that
      // SetMatch uses. A missing side is skipped and keeps its empty references.
      const engine::SceneObject* side = m_objMatch->find("Player" + std::to_string(i));
      if (side == nullptr) continue;
      m_listPlayerInfo[i].m_texturePortrait = side->find<engine::TextureWidget>("Texture");
      m_listPlayerInfo[i].m_labelName = side->find<engine::Label>("Label_Name");
    }
  }
  SetUIString();
  SetEmpty();
}

void Panel_MemoryWaiting::SetUIString() {
  SetLabelText(m_labelDamageInfo, string_id::MemoryDamageHint);
  // Only state 1 says that somebody was found; 0 and the initial -1 both give the searching text.
  SetLabelText(m_labelWaiting, m_iWaitingState == 1 ? string_id::MemoryMatched : string_id::MemorySearching);
}

void Panel_MemoryWaiting::SetEmpty() {
  ShowObject(m_objWaiting, false);
  m_playMatch.Hide();
  if (m_labelDamageInfo) m_labelDamageInfo->object().setActive(false);
}

void Panel_MemoryWaiting::SetWaiting(std::int32_t iState) {
  // Stored first, since SetUIString below reads it.
  m_iWaitingState = iState;
  SetEmpty();
  SetUIString();
  ShowObject(m_objWaiting, true);
  if (m_labelDamageInfo) m_labelDamageInfo->object().setActive(true);
}

void Panel_MemoryWaiting::SetMatch(const std::vector<MemoryGameUserDataPtr>& listUser, CommonCallBack funcOnFinish) {
  m_iWaitingState = -1;
  for (const MemoryGameUserDataPtr& user : listUser) {
    // A negative id becomes a huge number in the cast, so -1 and 2 are both skipped.
    const auto side = static_cast<std::size_t>(user->GetPlayerID());
    if (side >= m_listPlayerInfo.size()) continue;
    MatchPlayerInfo& info = m_listPlayerInfo[side];
    info.m_kPortrait.Show(info.m_texturePortrait, user->GetUserIDX());
    SetLabelText(info.m_labelName, user->GetName(user->IsMine()));
  }
  ShowObject(m_objWaiting, false);
  if (m_labelDamageInfo) m_labelDamageInfo->object().setActive(true);
  m_playMatch.PlayFromStart(std::move(funcOnFinish));
}

}  // namespace client
