// What shows above an avatar's head.
#include "avatar/mmo_custom_actor.h"
#include "engine/scene/world.h"
#include "foundation/game_util.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_player.h"
#include "village/signs/mmo_user_name.h"
#include "village/signs/mmo_user_speech.h"
#include "village/signs/unit_ui.h"

namespace client {

// Hangs the name plate and the speech balloon on one shared object over the avatar, so moving that
// object moves both. Each sign is made on first use through GetUnitUI, which asks for a new
// placement when ProvideUnitUI reports true. PlaceUnitUI answers such requests and keeps answering
// for a while after a ride or an action. Without a manager no new sign is made, and the setters
// then do nothing.
engine::SceneObject& MMOActorPlayer::GetUnitUI() {
  if (ProvideUnitUI(object(), m_transGroupUnitUI)) m_bNeedUpdateUnitUIPosition = true;
  return *m_transGroupUnitUI;
}

// Clothes and sliders change how tall an avatar is. Of one who sits that shows only when he stands again.
void MMOActorPlayer::PlaceUnitUI() {
  constexpr double kGetsUp = 0.6;
  // Leaves the flag as it is, so a placement asked for while the view waits isn't lost.
  if (GetViewActor() != nullptr && GetViewActor()->IsWaiting()) return;
  const double now = world().clock().preciseTime();
  // Each call while he rides or acts pushes the end on: last seen so at 10.0, the flag stays set
  // until 10.6.
  if (m_kRidingLocalProp || IsPlayingActionAni()) m_dStandsFrom = now + kGetsUp;
  m_bNeedUpdateUnitUIPosition = now < m_dStandsFrom;
  engine::SceneObject& view = GetViewTransform();
  const engine::SceneObject* const place = GameUtil::FindChildByName("cc_namecard", &view, true);
  // toLocal takes the view's scale out, so it is multiplied back in: a height of 2 at scale 0.8
  // becomes 1.6.
  if (place != nullptr) m_transGroupUnitUI->setLocalPosition(view.toLocal(place->position()) * view.localScale());
}

MMOUserName* MMOActorPlayer::GetNamePlate() const { return m_kName.get(); }

void MMOActorPlayer::SetUserName(std::string_view strName, bool bProgress) {
  MMOActorManager* const manager = MMOActorManager::Instance();
  // bProgress counts only when the plate is made; later calls change just the text.
  if (!m_kName && manager != nullptr) m_kName = manager->CreateUserName(GetUnitUI(), bProgress);
  if (m_kName) m_kName->SetUserName(strName);
}

std::string MMOActorPlayer::GetUserName() const { return m_kName ? m_kName->GetUserName() : std::string(); }

MMOUserSpeech* MMOActorPlayer::ProvideSpeech() {
  MMOActorManager* const manager = MMOActorManager::Instance();
  if (m_kSpeech || manager == nullptr) return m_kSpeech.get();
  m_kSpeech = manager->CreateUserSpeech(GetUnitUI());
  if (!m_kSpeech) return nullptr;
  // The plate is looked up when the callback runs, so one made after the speech is hidden and
  // shown too.
  const auto showName = [self = engine::Ref(this)](bool bShow) {
    return [self, bShow] {
      if (self && self->m_kName) self->m_kName->Active(bShow);
    };
  };
  m_kSpeech->SetMMOUserSpeech(showName(false), showName(true));
  return m_kSpeech.get();
}

void MMOActorPlayer::SetSpeech(const std::string& strText, float fSeconds) {
  if (MMOUserSpeech* speech = ProvideSpeech()) speech->SetUserSpeech(strText, fSeconds);
}

void MMOActorPlayer::SetEmoji(std::int32_t iID, float fSeconds) {
  if (MMOUserSpeech* speech = ProvideSpeech()) speech->SetUserEmoji(iID, fSeconds);
}

void MMOActorPlayer::SetNotice(const std::string& strIcon, float fSeconds, CommonCallBack funcClick) {
  if (MMOUserSpeech* speech = ProvideSpeech()) speech->SetUserNotice(strIcon, fSeconds, std::move(funcClick));
}

}  // namespace client
