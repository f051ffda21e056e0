/*
 * Settles what a matched pair's skill does, spends ready items and passes display requests on to
 * the HUD. A skill is held in reserve until its damage is known: at once in a dummy match,
 * otherwise when the echo comes in, or when the turn code gives up waiting and applies the reserve
 * itself. Applying it fills the hit action in the projectile data, which flying projectiles check
 * before they hit. An item is first spent on the web server, then played as a move, and its use
 * ends the turn.
 */
#include <cmath>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/scene/world.h"
#include "foundation/bundle_asset.h"
#include "foundation/object_pooling_manager.h"
#include "games/memory/memory_const.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/memory_game_xenos.h"
#include "games/memory/memory_projectile.h"
#include "games/memory/panel_memory_hud.h"
#include "net/web/common_web_packet_process.h"
#include "tables/string_manager.h"

namespace client {

namespace {

// Goes by the order of the enum, so a skill inserted between the first and the third damage skill
// would count as an attack, too.
bool IsAttack(eMemoryGameCardSkill eSkill) {
  return eSkill >= eMemoryGameCardSkill::SKILL_DAMAGE1 && eSkill <= eMemoryGameCardSkill::SKILL_DAMAGE3;
}

}  // namespace

// --- the acting device tells the damage ---

void MemoryGameManager::Send_TCPPacket_Skill(MemoryProjectileDataPtr kProjectileData, std::int32_t iPlayerID1,
                                             std::int32_t iPlayerID2, float fDamage, CommonCallBack funcOnRecvSkill) {
  // Must be set before TakeSkillEcho, which does nothing without it. An echo may have come before
  // this device got here; then the call at the end applies it at once, and the callback runs
  // before this method returns.
  m_bReadySkill = true;
  m_kReserveProjectileData = std::move(kProjectileData);
  m_funcOnRecvSkill = std::move(funcOnRecvSkill);
  m_fReserveDamage = fDamage;
  // WaitForSkill measures its patience from here.
  m_kSkillTimer.Reset();
  if (IsDummy()) return ApplySkill(fDamage);
  // Only the device whose turn it is sends its damage, but both go on to wait for the echo.
  if (IsMyTurn()) m_kRequests.AskSkill({iPlayerID1, iPlayerID2, fDamage});
  TakeSkillEcho();
}

// Both devices know by themselves who acts on whom, so only the damage counts.
void MemoryGameManager::Recv_TCPPacket_Skill(std::int32_t, std::int32_t, float fDamage) {
  // Only logged here: ApplySkill puts this device's own value in its place.
  if (!std::isfinite(fDamage)) engine::logWarning("The other device tells a damage that is no number");
  m_kRequests.AnswerSkill(fDamage);
  News().kSkillEchoes.Add(fDamage);
  TakeSkillEcho();
}

// Called after reserving and after receiving, as either may come first. The later of the two finds
// both in place and applies the skill.
void MemoryGameManager::TakeSkillEcho() {
  if (!m_bReadySkill) return;
  if (const std::optional<float> damage = m_kNews.kSkillEchoes.Take(m_fReserveDamage)) ApplySkill(*damage);
}

// Clearing the flag first keeps a late echo or WaitForSkill from applying the same skill twice.
void MemoryGameManager::ApplySkill(float fDamage) {
  m_bReadySkill = false;
  const MemoryProjectileDataPtr data = std::exchange(m_kReserveProjectileData, nullptr);
  // With 12.5 in reserve, a told 11 counts as 11, but a told NaN or infinity as 12.5.
  const float damage = std::isfinite(fDamage) ? fDamage : m_fReserveDamage;
  if (data && IsAttack(data->m_kCardData->m_eSkill)) {
    // The function is kept in the data itself, so it may hold a plain pointer to that.
    data->m_funcOnProjectileHitAction = [data = data.get(), defender = engine::Ref(GetNextTurnActor()),
                                         damage](const MemoryProjectile* kProjectile) {
      // Null for a hit that is made without a projectile.
      const engine::SceneObject* object = kProjectile ? &kProjectile->object() : nullptr;
      // The defender was fixed when the skill was applied, while the remaining hits are counted
      // anew at each hit. Each hit passes on the full damage, not a share of it.
      return defender && defender->DoDamage(damage, data->GetRemainHitCount(), object, false);
    };
  } else if (data) {
    // Any other skill goes to the acting player as a card to hold. The result is false where that
    // player keeps a better one.
    data->m_funcOnProjectileHitAction = [card = data->m_kCardData, holder = engine::Ref(GetCurrTurnActor())](
                                            const MemoryProjectile*) { return holder && holder->AddCardData(*card); };
  }
  // Taken out of the field before the call, so the callback can reserve another skill without
  // having its function wiped afterwards.
  Call(std::exchange(m_funcOnRecvSkill, {}));
}

// --- ready items ---

bool MemoryGameManager::CanUseItem() const {
  // An item can only be used before the first card of a turn. A tap counts from the moment it is
  // asked for, even while no answer has come and no card is open.
  const bool bTapped = HasOpenCard() || m_kNews.kMoves.size() > 0 || !m_kRequests.listMove.empty();
  return m_eCurrState == eMemoryGameState::TurnPlay && IsMyTurn() && !bTapped && !m_bSpending;
}

void MemoryGameManager::SpendItem(std::int32_t iParamID, CommonCallBack funcFail) {
  // While this is set, TapCard ignores taps and the clock doesn't end the turn. Both outcomes
  // below must clear it, or the player would stay locked out.
  m_bSpending = true;
  m_kServer.Ask(
      [this, iParamID](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        const auto use = [this, iParamID] {
          m_bSpending = false;
          // The match may have moved on while the server was answering, for instance because a
          // player left.
          if (m_eCurrState != eMemoryGameState::TurnPlay) return;
          if (IsDummy()) return OnUseParamSkill(m_iTurnID, iParamID);
          // Not applied here: the move comes back through OnRecvItem, and TakeMove then calls
          // OnUseParamSkill.
          m_kRequests.Ask({true, iParamID});
        };
        // Items are numbered from 1 here but from 0 in the packet, so item 4 goes out as 3.
        web.Send_Packet_UseParam(iParamID - 1, answer(use), answer.Failure());
      },
      [this, funcFail = std::move(funcFail)](int) {
        m_bSpending = false;
        Call(funcFail);
      });
}

void MemoryGameManager::OnUseParamSkill(std::int32_t iPlayerID, std::int32_t iParamID) {
  MemoryGameUserData* user = GetUserData(iPlayerID);
  if (user == nullptr || user->GetActor() == nullptr) return;
  // Makes ProcessTurnEnd wait a second longer.
  m_bUseParamSkill = true;
  user->SubParam(iParamID);
  // Stored as an absolute turn number, since m_iTotalTurn grows by one at each turn's end. Were
  // the constant 2, an item used in turn 6 would be stored with 8; other items get the current
  // turn.
  const std::int32_t valid = iParamID == kItemSecondAttack ? MemoryGameConst::ValidTurn_ParamSkill4
                             : iParamID == kItemShield     ? MemoryGameConst::ValidTurn_ParamSkill5
                                                           : 0;
  user->GetActor()->SetReadyParamSkill(iParamID, m_iTotalTurn + valid);
  m_kHUD->UpdateParamSkill(iPlayerID, iParamID);
  m_kHUD->PlayParamCastInfo(iPlayerID, iParamID);
  // Using an item costs the turn. ProcessTurnPlay sees the changed state right after TakeMove and
  // stops.
  ChangeState(eMemoryGameState::TurnEnd);
}

// --- what skills need ---

std::string MemoryGameManager::GetSkillTooltip(const MemoryGamePlayer& kPlayer, const MemoryGameCardData& kData) const {
  const std::string tooltip = StringManager::GetString(kData.m_lTooltipID);
  // The player's own attack is added to the card's: 1.5 and 3 show as 4.5. The sum is coloured
  // only where the player's share is above zero.
  std::string damage = engine::grouped(static_cast<double>(kPlayer.GetDamage() + kData.m_fAttack), 2);
  if (kPlayer.GetDamage() > 0) damage = Colored(MemoryGameConst::UISkillTooltip_Damage, damage);
  return StringManager::GetString(kData.m_lSkillNameID) + "\n" +
         (IsAttack(kData.m_eSkill) ? engine::fill(tooltip, {damage}) : tooltip);
}

MemoryProjectile* MemoryGameManager::CreateProjectile(const std::string& strResource) {
  return ObjectPoolingManager::GetObjectIfPooled<MemoryProjectile>(strResource);
}

// Cloned on first use and kept. Without the template the result is null, and the next call tries
// again.
MemoryGameXenos* MemoryGameManager::GetXenos() {
  if (m_kXenos) return m_kXenos.get();
  const engine::SceneObject* source = LoadTemplate("memory/projectile", "MemoryXenos");
  if (source == nullptr) return nullptr;
  engine::SceneObject* monster = world().clone(*source, world().findObject("XenosPos"));
  monster->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  m_kXenos = monster->get<MemoryGameXenos>();
  // Stays hidden until Spawn switches it on.
  monster->setActive(false);
  return m_kXenos.get();
}

// --- the screen ---

void MemoryGameManager::SetActiveCard(bool bActive, CommonCallBack funcOnFinish) {
  m_kHUD->SetActiveCard(bActive, std::move(funcOnFinish));
}
void MemoryGameManager::UpdateUIUserParam(std::int32_t iPlayerID, float fCardDamage) {
  m_kHUD->UpdateParams(iPlayerID, fCardDamage);
}
void MemoryGameManager::OnChangeSkill(std::int32_t iPlayerID, const MemoryGameCardData* kNewSkill) {
  m_kHUD->ChangeSkill(iPlayerID, kNewSkill);
}
void MemoryGameManager::OnActiveSkill(std::int32_t iPlayerID, bool bActive) { m_kHUD->ActiveSkill(iPlayerID, bActive); }
// The player must hold a skill, as its data is dereferenced unchecked.
void MemoryGameManager::ShowUsedSkill(const MemoryGamePlayer& kPlayer, CommonCallBack funcOnFinish) {
  m_kHUD->ActiveSkill(kPlayer.GetPlayerID(), true);
  m_kHUD->PlayCastInfo(kPlayer.GetPlayerID(), *kPlayer.GetSkillData(), std::move(funcOnFinish));
}
void MemoryGameManager::OnActorDamage(std::int32_t iPlayerID, eMinMaxState eState) {
  m_kHUD->UpdateHP(iPlayerID);
  if (eState != eMinMaxState::None) m_kHUD->PlayDamageInfo(iPlayerID, eState);
}
engine::SceneObject* MemoryGameManager::GetCurrTurnSkillIconPos() const { return m_kHUD->GetSkillIconPos(m_iTurnID); }

}  // namespace client
