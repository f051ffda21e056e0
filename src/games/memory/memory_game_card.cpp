/*
 * Runs a single card as a set of routines, one for each state: it flies to its place, waits, turns
 * over, and then either turns back to wait again or merges, shows its result and ends. ChangeState
 * replaces the running routine with the next. The manager steers it from outside through flags
 * such as m_bBack and m_eFrontState, which the routines look at frame by frame, while onFrame
 * moves the scale that makes the card seem to turn.
 */
#include "games/memory/memory_game_card.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/tweens.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/memory/memory_const.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_manager.h"
#include "ui/show_object.h"
#include "village/common/mmo_game_util.h"

namespace client {

namespace {

constexpr float kScaleSpeed = 3;  // halves of a turn a second
constexpr float kFadeSeconds = 0.8f;
constexpr int kFadeGroup = 9;        // the board's own showing and hiding leaves it alone
constexpr float kMergeSpeed = 1.1f;  // in the world
constexpr int kDepth = 1, kMergeDepth = 2;

void PlaySound(const char* strSound) { SoundManager::PlaySFX(strSound, 0); }

}  // namespace

void MemoryGameCard::describe(engine::Description& d) {
  using C = MemoryGameCard;
  d.field("m_kCardImage", &C::m_kCardImage).field("m_kCollider", &C::m_kCollider);
  d.operation("OnClick_Card", &C::OnClick_Card);
}

void MemoryGameCard::SetManager(MemoryGameManager& kManager) { m_kManager = &kManager; }

void MemoryGameCard::onCreate() {
  m_kAlphaTween = object().add<engine::TweenAlpha>();
  m_kAlphaTween->from = 1;
  m_kAlphaTween->to = 0;
  m_kAlphaTween->setDuration(kFadeSeconds);
  m_kAlphaTween->setGroup(kFadeGroup);
  // Made ready but off; it first runs in STATE_MERGE.
  m_kAlphaTween->setEnabled(false);
  if (!m_kCardImage) return;
  // The picture's first two children are the highlights, 0 for one's own choice and 1 for the
  // opponent's.
  for (int i = 0; i < 2; ++i) m_objSelectFX[static_cast<std::size_t>(i)] = m_kCardImage->object().child(i);
}

// --- dealing ---

void MemoryGameCard::Initialize(std::int32_t iIndex, std::int32_t iArena, const engine::Vec3& vCardPos, int iImageWidth,
                                int iImageHeight, std::int32_t iCardID) {
  constexpr std::int32_t kFirstBack = 1, kLastBack = 8;
  m_iIndex = iIndex;
  m_vSpawnPosition = vCardPos;
  // There are backs 1 to 8: arena 0 uses Card_Back_01 and arena 9 uses Card_Back_08.
  m_strBackImage = "Card_Back_0" + std::to_string(std::clamp(iArena, kFirstBack, kLastBack));
  SetImageSize(iImageWidth, iImageHeight);
  SetCard(iCardID);
  Refresh();
  ChangeState(eMemoryGameCardState::STATE_SPAWN);
}

// Brings a card back from whatever state it is in, undoing what merging did to its alpha, depth
// and collider. Its position is left alone, because STATE_SPAWN starts the flight from there.
void MemoryGameCard::ResetCard(std::int32_t iCardID, const engine::Vec3& vSpawnPos) {
  // Set before Refresh, which chooses the picture by it.
  m_bBack = true;
  m_bResultCard = false;
  m_vSpawnPosition = vSpawnPos;
  SetCard(iCardID);
  Refresh();
  m_kAlphaTween->setEnabled(false);
  m_kAlphaTween->rewind();
  m_kAlphaTween->sample(0);
  if (m_kCardImage) {
    m_kCardImage->setAlpha(1);
    m_kCardImage->setDepth(kDepth);
  }
  if (m_kCollider) m_kCollider->setEnabled(true);
  // Stops a turn in progress, or onFrame would overwrite the scale set next.
  m_bScaleing = false;
  object().setLocalScale(engine::Vec3(1));
  m_eFrontState = eMemoryGameCardFrontState::NONE;
  ChangeState(eMemoryGameCardState::STATE_SPAWN);
}

void MemoryGameCard::SetCard(std::int32_t iCardID) { m_kData = MemoryGameDataManager::Instance().GetCardData(iCardID); }

std::int32_t MemoryGameCard::GetCardIndex() const { return m_kData ? m_kData->m_iID : 0; }

// --- what shows ---

void MemoryGameCard::SetImageSize(int iWidth, int iHeight) {
  constexpr float kDrawnSize = 100;
  m_iImgWidth = iWidth;
  m_iImgHeight = iHeight;
  if (!m_kCardImage) return;
  // A size of 170 gives a scale of 1.7. This is the picture's scale; turning changes that of the
  // card itself, so the two don't disturb each other.
  m_kCardImage->object().setLocalScale(
      {static_cast<float>(iWidth) / kDrawnSize, static_cast<float>(iHeight) / kDrawnSize, 1});
}

void MemoryGameCard::Refresh() {
  const bool bFace = !m_bBack || m_kManager->ShowsAllFaces();
  // Without card data the back is shown, even for an open card.
  if (m_kCardImage) m_kCardImage->setSprite(bFace && m_kData ? m_kData->m_strIconName : m_strBackImage);
}

void MemoryGameCard::ScaleOff() { StartScale(MemoryGameConst::XCloseVector); }
void MemoryGameCard::ScaleRestore() { StartScale(engine::Vec3(1)); }

void MemoryGameCard::StartScale(const engine::Vec3& vTarget) {
  // Starts from the present scale, so a turn that interrupts another goes on without a jump.
  m_vScaleFrom = object().localScale();
  m_vScaleTarget = vTarget;
  m_kScaleTimer.Reset();
  m_bScaleing = true;
}

void MemoryGameCard::onFrame() {
  if (!m_bScaleing) return;
  // After 0.1 seconds the share is 0.3, after a third of a second 1. The cap makes the last step
  // land exactly on the target, and the same frame clears the flag that StepFront waits for.
  const float share = std::min(m_kScaleTimer.GetElapsedTime() * kScaleSpeed, 1.0f);
  m_bScaleing = share < 1;
  object().setLocalScale(engine::lerp(m_vScaleFrom, m_vScaleTarget, share));
}

void MemoryGameCard::ShowSelectFX(int iIndex) { ShowObject(m_objSelectFX[static_cast<std::size_t>(iIndex)], true); }

void MemoryGameCard::HideSelectFX() {
  for (const auto& highlight : m_objSelectFX) ShowObject(highlight, false);
}

// --- taps ---

void MemoryGameCard::OnClick_Card() {
  // The state changes a frame or more after m_bBack is cleared, so both are checked; otherwise a
  // second tap could slip in between.
  const bool bWaits = m_eState == eMemoryGameCardState::STATE_IDLE && !m_bScaleing && m_bBack;
  const bool bVisible = !m_kCardImage || m_kCardImage->alpha() > 0;
  if (bWaits && bVisible && m_kManager->IsEnableOpen() && m_kManager->IsMyTurn()) m_kManager->TapCard(m_iIndex);
}

// --- states ---

void MemoryGameCard::ChangeState(eMemoryGameCardState eState) {
  using C = MemoryGameCard;
  using Process = engine::Routine (C::*)();
  // Indexed by the state's value, so the order must match the enum. Value 0 has no routine and
  // must not be passed.
  static constexpr Process kProcess[] = {nullptr,         &C::STATE_SPAWN,  &C::STATE_IDLE, &C::STATE_FRONT,
                                         &C::STATE_MERGE, &C::STATE_RESULT, &C::STATE_END};
  // Set before the routine starts, because STATE_FRONT keeps running only while it reads its own
  // state here.
  m_eState = eState;
  m_kNowState.Start(*this, (this->*kProcess[static_cast<std::size_t>(eState)])());
}

void MemoryGameCard::TurnBack() {
  if (m_eState == eMemoryGameCardState::STATE_FRONT) {
    // Not turned at once: StepFront acts on it when the current half of the turn is finished.
    m_eFrontState = eMemoryGameCardFrontState::FRONT_MISS;
  } else if (m_eState < eMemoryGameCardState::STATE_FRONT) {
    m_bBack = true;  // it hasn't begun to turn over
  } else {
    ChangeState(eMemoryGameCardState::STATE_END);
  }
}

engine::Routine MemoryGameCard::STATE_SPAWN() {
  constexpr float kSeconds = 1;
  HideSelectFX();
  const TimeHelper timer(true);
  const engine::Vec3 centre = object().parent() ? object().parent()->position() : engine::Vec3(0);
  const engine::Vec3 start = object().position();
  const engine::Vec3 half = (m_vSpawnPosition - start) * 0.5f;
  // The point that bends the path. For a new card, which starts at the centre, it is the midpoint
  // pushed aside by half the path's length: a path 2 long bends through a point 1 along and 1
  // across.
  const engine::Vec3 aside = centre + half + glm::cross(half, engine::kForward);
  do {
    co_await engine::nextFrame();
    // Capped, so a frame that ends after the full second doesn't carry the card past its place.
    const float share = std::min(timer.GetElapsedTime() / kSeconds, 1.0f);
    object().setPosition(MMOGameUtil::CalculateQuadraticBezierPoint(share, start, aside, m_vSpawnPosition));
  } while (timer.GetElapsedTime() < kSeconds);
  ChangeState(eMemoryGameCardState::STATE_IDLE);
}

engine::Routine MemoryGameCard::STATE_IDLE() {
  HideSelectFX();
  do {
    co_await engine::nextFrame();
  } while (m_bBack);
  ChangeState(eMemoryGameCardState::STATE_FRONT);
}

engine::Routine MemoryGameCard::STATE_FRONT() {
  PlaySound("Memory_Choise");
  m_eFrontState = eMemoryGameCardFrontState::NONE;
  ScaleOff();
  while (m_eState == eMemoryGameCardState::STATE_FRONT) {
    co_await engine::nextFrame();
    // While the scale moves, the next step waits, so each case below finds the card either edge-on
    // or fully open.
    if (!m_bScaleing) StepFront();
  }
}

// An opening goes from NONE, where the width is 0 and the picture can change unseen, through
// FRONT_STARTING to FRONT_READY. There it rests until a miss or a success is set. A miss closes
// the card, swaps the picture at width 0, opens it again and returns to idle.
void MemoryGameCard::StepFront() {
  using enum eMemoryGameCardFrontState;
  switch (m_eFrontState) {
    case NONE:
      Refresh();
      ScaleRestore();
      m_eFrontState = FRONT_STARTING;
      break;
    case FRONT_STARTING:
      ShowSelectFX(m_kManager->IsMyTurn() ? 0 : 1);
      m_eFrontState = FRONT_READY;
      break;
    case FRONT_READY:
      break;
    case FRONT_MISS:
      HideSelectFX();
      PlaySound("Memory_Miss");
      ScaleOff();
      m_eFrontState = FRONT_RESTORE_START;
      break;
    case FRONT_RESTORE_START:
      // Also needed for the idle state that follows, which would otherwise turn the card over
      // again.
      m_bBack = true;
      Refresh();
      ScaleRestore();
      m_eFrontState = FRONT_RESTORE_PROCESS;
      break;
    case FRONT_RESTORE_PROCESS:
      m_eFrontState = NONE;
      ChangeState(eMemoryGameCardState::STATE_IDLE);
      break;
    case FRONT_SUCCESS:
      ChangeState(eMemoryGameCardState::STATE_MERGE);
      break;
  }
}

engine::Routine MemoryGameCard::STATE_MERGE() {
  HideSelectFX();
  // Raised above the other cards, as it now crosses them.
  if (m_kCardImage) m_kCardImage->setDepth(kMergeDepth);
  m_kAlphaTween->rewind();
  m_kAlphaTween->play();
  PlaySound("Memory_Merge");
  const auto playFX = [this](const char* strEffect) {
    // Limited to the card marked as the result, and placed at the meeting point, so the flare
    // still appears there after the card has been moved back.
    if (m_bResultCard) GameFXPlayer::Instance().PlayFX(strEffect, m_vCardPosition, engine::kNoRotation);
  };
  do {
    co_await engine::nextFrame();
    const float step = kMergeSpeed * engine::Clock::current().deltaTime();
    object().setPosition(engine::moveTowards(object().position(), m_vCardPosition, step));
  } while (!engine::nearlyEqual(object().position(), m_vCardPosition));
  playFX("FX_CardGlow01");
  co_await engine::waitSeconds(0.3f);
  // Back to its own place, from where a later ResetCard lets it fly.
  object().setPosition(m_vSpawnPosition);
  // The card is invisible from here on and must not catch taps; ResetCard undoes both.
  if (m_kCollider) m_kCollider->setEnabled(false);
  if (m_kCardImage) m_kCardImage->setAlpha(0);
  PlaySound("Memory_Merged");
  playFX("FX_Flare01");
  ChangeState(eMemoryGameCardState::STATE_RESULT);
}

engine::Routine MemoryGameCard::STATE_RESULT() {
  // The other card of the pair, and a card without a skill, go straight to the end.
  if (m_bResultCard && m_kData && m_kData->m_eSkill != eMemoryGameCardSkill::NONE) {
    constexpr float kEnlarged = 1.7f;
    co_await engine::waitSeconds(0.4f);
    PlaySound("shoot_main_bullet_hit_hero4");
    // A picture of 130 is shown at 221.
    m_kManager->ShowCardFX(m_kData->m_strIconName, static_cast<int>(static_cast<float>(m_iImgWidth) * kEnlarged),
                           static_cast<int>(static_cast<float>(m_iImgHeight) * kEnlarged), object());
    co_await engine::waitSeconds(1.1f);
    m_kManager->HideCardFX();
    // Waited for, so the card doesn't reach STATE_END while its skill is still running.
    co_await RunSkill();
  }
  ChangeState(eMemoryGameCardState::STATE_END);
}

// Only waits to be dealt again.
engine::Routine MemoryGameCard::STATE_END() { co_return; }

}  // namespace client
