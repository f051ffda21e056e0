/*
 * Plays a hero's animations with the matching voices and effects, and chooses which idle movement
 * follows the last. The Do methods start their state through Play and then pick a sound by the
 * hero's number. A second component, reached through the operations it registers in describe,
 * counts the usual idles and lets the other one in by chance.
 */
#include "games/block/block_game_hero.h"

#include <array>
#include <string>

#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/block/block_game_const.h"

namespace client {

namespace {

// Both voice tables are indexed by the number of eHeroDefine, so their order must follow the enum,
// and a hero added there needs an entry in each.
constexpr std::array kSkillVoices{"", "run_voice_skill_hero1", "run_voice_tobbel_10_ranger", "run_voice_skill_hero3",
                                  "run_voice_pemma_03"};
constexpr std::array kCeremonyVoices{"", "run_voice_start_hero1", "run_voice_skill_hero2", "run_voice_start_hero3",
                                     "run_voice_start_hero4"};

}  // namespace

void BlockGameHero::describe(engine::Description& d) {
  d.field("m_eHeroType", &BlockGameHero::m_eHeroType).child("Model", &BlockGameHero::m_kAnimator);
}

void BlockGameHero::Play(const char* strState) {
  // Without a model only the movement is left out; the caller still plays its sound.
  if (!m_kAnimator) return;
  m_kAnimator->resetPose();
  m_kAnimator->play(strState);
}

void BlockGameHero::DoSkill() {
  Play("Skill");
  SoundManager::PlaySFX(kSkillVoices[static_cast<std::size_t>(m_eHeroType)], 12);
}

void BlockGameHero::DoCeremony() {
  Play("Ceremony");
  SoundManager::PlaySFX(kCeremonyVoices[static_cast<std::size_t>(m_eHeroType)], 15);
}

void BlockGameHero::DoDead() {
  Play("Dead");
  SoundManager::PlaySFX("run_voice_death_hit_hero" + std::to_string(static_cast<int>(m_eHeroType)), 10);
}

void BlockGameHero::DoRevive() {
  Play("Revive");
  SoundManager::PlaySFX("run_voice_skill_hero" + std::to_string(static_cast<int>(m_eHeroType)), 7);
  SoundManager::PlaySFX("run_revival", 6);
  GameFXPlayer::Instance().PlayFX("FX_Block_Revive", object().position() + BlockGameConst::FX_POSITION_OFFSET,
                                  object().rotation());
}

void BlockHeroAnimationEvent::describe(engine::Description& d) {
  using C = BlockHeroAnimationEvent;
  d.field("m_kAnimator", &C::m_kAnimator).field("m_iMinIdle1PlayCount", &C::m_iMinIdle1PlayCount);
  d.field("m_iIdleRating", &C::m_iIdleRating).operation("PlayRandomIdle", &C::PlayRandomIdle);
  d.operation("PlayIdle0", &C::PlayIdle0).operation("PlayIdle1", &C::PlayIdle1);
}

// With the defaults the count starts at the minimum of 1, so the first call already rolls: 50 or
// more gives Idle1, less gives Idle0. After Idle1 the count is 0, so the next call must play
// Idle0.
void BlockHeroAnimationEvent::PlayRandomIdle() {
  if (m_iIdle1PlayCount >= m_iMinIdle1PlayCount) {
    m_iIdle1PlayCount = 0;
    if (engine::Random::shared().range(0, 100) >= m_iIdleRating) return PlayIdle1();
  }
  PlayIdle0();
}

void BlockHeroAnimationEvent::PlayIdle0() {
  if (m_kAnimator) m_kAnimator->crossFadeByShare("Idle0", 0.15f);
  ++m_iIdle1PlayCount;
}

void BlockHeroAnimationEvent::PlayIdle1() {
  if (m_kAnimator) m_kAnimator->crossFadeByShare("Idle1", 0.15f);
}

}  // namespace client
