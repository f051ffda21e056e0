/*
 * Dresses the actor on the same object from the user's own record when the component starts, and
 * plays a wave with a star effect when the greet operation is called. Both do nothing on an object
 * without an actor.
 */
#include "avatar/preview/player_avatar.h"

#include "avatar/mmo_custom_actor.h"
#include "engine/scene/scene_object.h"
#include "foundation/effects/cache_manager.h"
#include "foundation/effects/game_fx_player.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

// The pool made at the start and the effect played later both take their name from here.
const CacheData kStars{.m_strPath = "things", .m_strResource = "Stars", .m_iInitCount = 2, .m_iMaxCount = 4};
constexpr engine::Vec3 kHeart{0, 0.75f, 0};  // from the feet

}  // namespace

void PlayerAvatar::describe(engine::Description& d) { d.operation("OnButtonGreet", &PlayerAvatar::OnButtonGreet); }

void PlayerAvatar::onStart() {
  auto* actor = object().get<MMOCustomActor>();
  if (actor == nullptr) return;
  // The tables come first, because dressing the actor looks up their rows.
  MMOResourceTableManager::Instance().Initialize();
  actor->Initialize(RecvGlobalData::Instance().GetUserCustomData(), false, true);
  if (CacheManager* cache = CacheManager::Instance()) cache->CreatePool(kStars);
}

void PlayerAvatar::OnButtonGreet() {
  auto* actor = object().get<MMOCustomActor>();
  if (actor == nullptr) return;
  actor->PlayAnimation("Action_Hi", 0.15f);
  GameFXPlayer::Instance().PlayFX(kStars.m_strResource, object().position() + kHeart, engine::kNoRotation);
}

}  // namespace client
