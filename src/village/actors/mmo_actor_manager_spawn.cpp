/*
 * Clones the scene's or the bundle's templates and makes avatars, tents, projectiles and dice of
 * them. Both kinds of avatar take the same path: clone, look, name, foot effects, ID, pose, pet,
 * and then Register, which puts them into the map under their ID. The local avatar is also handed
 * to the controller, the fishing and the sound listener. A tent replaces the one with its ID in
 * much the same way, while thrown things are set going and not recorded.
 */
#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "foundation/bundle_asset.h"
#include "foundation/sound/sound_manager.h"
#include "net/socket/packet_process.h"
#include "net/web/recv_global_data.h"
#include "tables/game_table_data_util.h"
#include "village/actors/fx_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_dice.h"
#include "village/actors/mmo_actor_fx_manager.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_projectile.h"
#include "village/actors/mmo_local_prop.h"
#include "village/common/fishing_front.h"
#include "village/signs/mmo_user_name.h"
#include "village/signs/mmo_user_speech.h"

// How avatars, tents and thrown things come into the scene.
namespace client {
namespace {

using engine::Vec3;

constexpr int kArrivalFX = 1;
constexpr int kPlayersBeforeCleanUp = 100;
constexpr double kSecondsBeforeCleanUp = 600;

void Place(MMOActorPlayer& kPlayer, const message::Pose& kPose) {
  kPlayer.SetPosImm(kPose.position);
  kPlayer.SetPosImm2(kPose.position);
  // kNoRotation stands for a pose without a direction, so the avatar keeps the one it has.
  if (kPose.rotation == engine::kNoRotation) return;
  kPlayer.SetRotImm(kPose.rotation);
  kPlayer.SetRotImm2(kPose.rotation);
}

// Whether the user has a seat. On a bench the avatar sits as on the ground, so its state alone doesn't tell. Without
// its seat it would stay there when the user gets off. Who is just sitting down tells it himself.
bool IsSeated(const message::VillageUser& kUser) {
  constexpr float kOnSeat = 0.5f;
  if (kUser.localProp <= 0) return false;
  const auto state = static_cast<eMMOActorAnimationState>(kUser.aniState);
  // A riding state is enough by itself, wherever the avatar stands.
  if (state >= MMO_ACTOR_ANISTATE_RIDE_START && state <= MMO_ACTOR_ANISTATE_RIDE_END) return true;
  const MMOLocalProp* prop = MMOActorManager::GetMMOLocalProp(kUser.localProp);
  const engine::SceneObject* seat = prop ? prop->GetPlayPos(kUser.playPos) : nullptr;
  // Any other state needs a known seat, a pose that isn't idle, and a place on it: 0.4 from the
  // seat counts as seated, 0.6 doesn't.
  return seat && state > MMO_ACTOR_ANISTATE_NONE && !MMOActorBase::IsIdleAniState(state) &&
         glm::distance(seat->position(), kUser.pose.position) < kOnSeat;
}

engine::SceneObject* TemplateAt(const std::vector<engine::Ref<engine::SceneObject>>& listTemplate, int iIndex) {
  const bool inside = iIndex >= 0 && iIndex < static_cast<int>(listTemplate.size());
  return inside ? listTemplate[static_cast<std::size_t>(iIndex)].get() : nullptr;
}

// Looking up or down must not tilt the throw.
Vec3 LevelForward(const engine::Quat& qRot) { return engine::flatDirection(qRot * engine::kForward); }

Vec3 OnGround(engine::World& kWorld, const Vec3& vPos) {
  constexpr float kRayLength = 100;
  // The ray begins above the point, so that ground level with it or slightly higher is still hit.
  // Where there is no ground below, the point itself is the answer.
  const engine::Ray down{vPos + engine::kUp, -engine::kUp};
  const auto hit = engine::Physics::of(kWorld).raycast(down, kRayLength, CommonActorUnitValue::GroundArea);
  return hit ? hit->point : vPos;
}

template <class Sign>
Sign* CreateSign(const engine::Ref<engine::SceneObject>& objTemplate, engine::SceneObject& transParent) {
  if (!objTemplate) return nullptr;
  engine::SceneObject* sign = transParent.world().clone(*objTemplate, &transParent);
  // The sign sits at its parent's origin at full scale and keeps only the template's rotation.
  sign->setLocalPose(Vec3(0), sign->localRotation(), Vec3(1));
  return sign->get<Sign>();
}

}  // namespace

// --- avatars ---

engine::SceneObject* MMOActorManager::CreateAvatar() {
  if (!viewerActorTemplate) return nullptr;
  engine::SceneObject* avatar = world().clone(*viewerActorTemplate, &object());
  avatar->setLocalPosition(Vec3(0));
  return avatar;
}

void MMOActorManager::Register(MMOActorPlayer& kPlayer, std::int64_t lIdx, bool bSpawnFX) {
  // An older avatar with this ID goes first; merely overwriting the entry would leave its object
  // in the scene with nobody to delete it.
  DeletePlayer(lIdx);
  ms_mapPlayers[lIdx] = &kPlayer;
  MMOActorFXManager* effects = MMOActorFXManager::Instance();
  if (bSpawnFX && effects) effects->PlayFX(kPlayer, kArrivalFX);
}

void MMOActorManager::CreateLocalPlayerActor(std::int64_t lIdx) {
  // One local avatar at a time: a second call leaves the first as it is.
  if (ms_kLocalPlayer) return;
  engine::SceneObject* avatar = CreateAvatar();
  if (!avatar) return;
  const RecvGlobalData& user = RecvGlobalData::Instance();
  // RefreshLocalPlayer compares against these two, so they must hold what the avatar is given
  // here.
  m_kUserCustomData = user.GetUserCustomData();
  m_strUserName = user.m_strNickname;
  auto* view = avatar->getBelow<MMOCustomActor>();
  if (view) view->Initialize(m_kUserCustomData, true, true);

  auto& player = *avatar->add<MMOActorLocalPlayer>();
  // Listeners get the avatar before it has its ID, view or pose, and before ms_kLocalPlayer points
  // to it, so they can't count on any of these.
  ms_onLocalPlayerCreated.run(player);
  if (IsCreateNameUI) player.MMOActorPlayer::SetUserName(user.m_strNickname, false);
  AttachFootFX(player);
  player.SetIdx(lIdx);
  player.SetViewActor(view);
  // The exchange empties the override as it is read, so it serves for one avatar and the next
  // begins at the portal again.
  Place(player, g_transSpawnPosition ? *std::exchange(g_transSpawnPosition, {}) : GetSpawnPos2());
  player.EnableCollider(false);
  if (const MMOPetObjectPtr& pet = user.GetEquipMMOPetData()) {
    player.SpawnPet(pet->m_IDX, pet->m_iItemID, pet->m_strName, true, true);
  }
  MMOActorController::SetPlayer(&player);
  FishingFront::current().SetPlayer(&player);
  // Set only now, when ID, pose and pet are in place; until here the rest of the manager sees no
  // local avatar.
  ms_kLocalPlayer = &player;
  Register(player, lIdx, m_HeroSpawnFX);
  SoundManager::AudioListenerChange(player.object());
}

void MMOActorManager::CreatePlayerActor(const MMOPlayerCreateInfo& kInfo) {
  const message::VillageUser& user = kInfo.kUser;
  // The player's own avatar comes from CreateLocalPlayerActor; a copy of it from the server's list
  // would stand beside it under the same ID.
  if (!user.look.record || user.idx == PacketProcess::g_lIdx) return;
  engine::SceneObject* avatar = CreateAvatar();
  if (!avatar) return;
  auto* view = avatar->getBelow<MMOCustomActor>();
  if (view) view->InitializeLater(*user.look.record, true, false);

  auto& player = *avatar->add<MMOActorPlayer>();
  player.SetUserName(user.name, false);
  AttachFootFX(player);
  player.SetIdx(user.idx);
  player.SetViewActor(view);
  Place(player, user.pose);
  const auto state = static_cast<eMMOActorAnimationState>(user.aniState);
  if (state > MMO_ACTOR_ANISTATE_NONE) player.ChangeAniState(state, true);
  // Comes after pose and state, so that the seat has the last word on both.
  if (IsSeated(user)) player.DoRideLocalProp(user.localProp, user.playPos);
  if (kInfo.iPetID > 0) player.SpawnPet(kInfo.iPetID, kInfo.strPetName);
  Register(player, user.idx, kInfo.bNewSpawn);
  // Someone newly arrived causes the own avatar to tell its seat; a user without bNewSpawn
  // doesn't.
  if (kInfo.bNewSpawn && ms_kLocalPlayer) ms_kLocalPlayer->TellSeat();

  ++m_iLoadedPlayerCount;
  const double age = engine::Clock::current().preciseTime() - m_fLastResourceClearTime;
  // The 101st avatar since the last clean-up sets it off, or the first one to come after ten
  // minutes. Time alone does nothing, as this is looked at only when somebody is created.
  if (m_iLoadedPlayerCount > kPlayersBeforeCleanUp || age > kSecondsBeforeCleanUp) ClearUnusedResources();
}

void MMOActorManager::AttachFootFX(MMOActorPlayer& kPlayer) {
  FXManager* effects = FXManager::Instance();
  if (!effects) return;
  auto controls = effects->CreatePSControl();
  for (const auto& control : controls) {
    if (!control) continue;
    control->object().setParent(&kPlayer.GetViewTransform(), engine::Keep::Local);
    // Slightly above the view's origin, to keep the effect out of the floor.
    control->object().setLocalPose(ms_vFootPos, engine::kNoRotation, Vec3(1));
    control->SetPlayer(&kPlayer);
    control->PSInActive(true);
  }
  // Moved, so the list is the avatar's from here on. Empty controls were skipped above but go
  // along in it.
  kPlayer.SetFootStepFX(std::move(controls));
}

MMOUserName* MMOActorManager::CreateUserName(engine::SceneObject& transParent, bool bProgress) {
  // Null where the scene has set no template, or the template lacks the component.
  return CreateSign<MMOUserName>(bProgress ? actorNameTemplate2 : actorNameTemplate, transParent);
}

MMOUserSpeech* MMOActorManager::CreateUserSpeech(engine::SceneObject& transParent) {
  return CreateSign<MMOUserSpeech>(actorSpeechTemplate, transParent);
}

// --- tents ---

void MMOActorManager::CreateTent(const message::TentState& kTent, bool bFirst) {
  const Data_Item* item = nullptr;
  // An item that isn't in the table makes no tent, and one already standing under this ID stays.
  if (!GameTableDataUtil::Get_Data_Item(kTent.itemID, item)) return;
  const engine::SceneObject* model = LoadTemplate("mmo/camping", item->Resource2);
  if (!model) return;
  engine::SceneObject* object = world().clone(*model, &this->object());
  object->setPosition(kTent.position);
  auto* tent = object->get<MMOTentBase>();
  if (!tent) return;
  tent->SetData(kTent.tent, std::string(kTent.title), kTent.users, kTent.maxUsers);
  // Only a tent that is being pitched moves and sounds; one that is merely shown again appears
  // quietly.
  if (bFirst) {
    tent->PlayAni();
    SoundManager::PlayMMOSFX("tent", 2);
  }
  // The old tent goes only when the new one is ready, so a failed load doesn't take it away. It
  // must go before the entry is written, since DeleteTent erases by ID and would remove the new
  // one.
  DeleteTent(kTent.tent);
  ms_mapTents[kTent.tent] = tent;
}

// --- thrown things ---

void MMOActorManager::FireProjectile(int iIndex, const Vec3& vStart, const engine::Quat& qRot,
                                     MMOActorPlayer* kShooter) {
  const engine::SceneObject* model = TemplateAt(templateProjectiles, iIndex);
  if (!model) return;
  const Vec3 dir = LevelForward(qRot);
  auto* shot = world().clone(*model)->get<MMOActorProjectile>();
  if (!shot) return;
  // From a hand at height 1, with m_fFireLength 0.5 and m_fLength 8, the shot begins 0.5 ahead at
  // height 1.1 and is aimed at the ground 8.5 ahead.
  const Vec3 start = vStart + dir * shot->m_fFireLength + Vec3(0, 0.1f, 0);
  shot->SetPosImm3(start);
  shot->SetRotImm3(engine::lookRotation(dir));
  shot->DoFire(OnGround(world(), start + dir * shot->m_fLength), kShooter);
}

void MMOActorManager::CallDice(int iKind, std::int32_t iValue, const Vec3& vStart, const engine::Quat& qRot) {
  const engine::SceneObject* model = TemplateAt(templateDices, iKind);
  if (!model) return;
  const Vec3 dir = LevelForward(qRot);
  engine::SceneObject* object = world().clone(*model);
  auto* die = object->get<MMOActorDice>();
  if (!die) return;
  object->setRotation(engine::lookRotation(dir));
  // The full rotation counts here, so looking down starts the die lower, while its way onward
  // follows the level direction.
  const Vec3 start = vStart + qRot * engine::kForward * 0.2f + Vec3(0, 0.1f, 0);
  die->SetPosImm3(start);
  // Facing level, it lands 1.3 ahead of vStart: 0.2 to the start and 1.1 from there. The lift of
  // 0.1 is taken off again, so that without ground the die still ends at the thrower's level. The
  // value comes from the caller and is not rolled here.
  die->DoDice(OnGround(world(), start + dir * 1.1f - Vec3(0, 0.1f, 0)), iValue);
}

}  // namespace client
