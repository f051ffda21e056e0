/*
 * Turns events placed in animation clips into game actions. A clip calls an operation by its
 * registered name, and the operation reads its text, number or value from the clip event being
 * handled. Timing therefore lies with the clip: a shot, a hit or a death takes effect at the
 * moment that was marked in the movement.
 */
#include "games/memory/memory_animation_events.h"

#include "engine/animation/clip_time.h"
#include "engine/scene/description.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/memory_game_xenos.h"

namespace client {

namespace {

// Outside a clip event there is nothing to read, so callers get a default event instead of a null
// pointer.
engine::ClipEvent Event() {
  const engine::ClipEvent* event = engine::currentClipEvent();
  return event ? *event : engine::ClipEvent();
}

void PlayEventSound() {
  constexpr int kFirstChannel = 10;
  const engine::ClipEvent event = Event();
  // The event's number is shifted by 10: number 2 plays on channel 12, apart from channel 0, which
  // the cards use.
  SoundManager::PlaySFX(event.text, event.number + kFirstChannel, false, event.value);
}

}  // namespace

void MemoryPlayerAnimationEvent::describe(engine::Description& d) {
  using C = MemoryPlayerAnimationEvent;
  d.field("m_kPlayer", &C::m_kPlayer).operation("FireProjectile", &C::FireProjectile);
  d.operation("PlaySFX", &C::PlaySFX).operation("OnFinishDead", &C::OnFinishDead);
}

void MemoryPlayerAnimationEvent::FireProjectile() {
  if (m_kPlayer) m_kPlayer->FireProjectile(Event().number);
}
void MemoryPlayerAnimationEvent::PlaySFX() { PlayEventSound(); }
void MemoryPlayerAnimationEvent::OnFinishDead() {
  // Counts as dead from here on, when the clip reports its end, not from the moment the movement
  // starts.
  if (m_kPlayer) m_kPlayer->SetDead(true);
}

void MemoryXenosAnimationEvent::describe(engine::Description& d) {
  using C = MemoryXenosAnimationEvent;
  d.field("m_kXenos", &C::m_kXenos).operation("PlayBGM", &C::PlayBGM).operation("StopBGM", &C::StopBGM);
  d.operation("PlaySFX", &C::PlaySFX).operation("PlayFX", &C::PlayFX);
  d.operation("DoDamage", &C::DoDamage).operation("OnEnd", &C::OnEnd);
}

void MemoryXenosAnimationEvent::PlayBGM() {
  // An event without a text leaves the current music alone.
  if (!Event().text.empty()) SoundManager::PlayBGM(Event().text, false, true);
}
void MemoryXenosAnimationEvent::StopBGM() { SoundManager::StopBGM(true); }
void MemoryXenosAnimationEvent::PlaySFX() { PlayEventSound(); }
void MemoryXenosAnimationEvent::PlayFX() {
  if (m_kXenos) {
    GameFXPlayer::Instance().PlayFX(Event().text, m_kXenos->object().position(), m_kXenos->object().rotation());
  }
}
void MemoryXenosAnimationEvent::DoDamage() {
  if (m_kXenos) m_kXenos->DoDamage();
}
void MemoryXenosAnimationEvent::OnEnd() {
  if (m_kXenos) m_kXenos->Despawn();
}

}  // namespace client
