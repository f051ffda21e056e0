/*
 * Shows the fishing window and follows two sources: the overall fishing state, from creation to
 * Terminate, and the running game, from Play to End. The state decides which parts are visible and
 * whether the reel button works. ShowGame sizes the bars by the game's settings and then
 * subscribes to its events, whose handlers update the time, the progress, the two positions and
 * the look of the fish.
 */
#include "fishing/show/mmo_fishing_ui.h"

#include <cmath>
#include <string>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "fishing/show/mmo_fishing_pull_button.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

void MMOFishingUI::describe(engine::Description& d) {
  using C = MMOFishingUI;
  d.field("progressGradient", &C::progressGradient).field("progressThumbGradient", &C::progressThumbGradient);
  d.field("hitColor", &C::hitColor).field("missColor", &C::missColor);
  d.field("timeDefaultColor", &C::timeDefaultColor).field("timeWarningColor", &C::timeWarningColor);
  d.field("progressWidthFactor", &C::progressWidthFactor);
  d.child("Button_Pull", &C::m_kPullButton).child("Group_Play", &C::m_kPlayGroup);
  d.child("Group_Play/Label_Time", &C::m_kTimeLabel).child("Group_Play/Progress", &C::m_kProgress);
  d.child("Group_Play/Progress/Foreground", &C::m_kProgressSprite);
  d.child("Group_Play/Progress/Sprite", &C::m_kProgressCover);
  d.child("Group_Play/Progress/Thumb", &C::m_kProgressThumbSprite);
  d.child("Group_Play/Progress/Thumb/Effect", &C::m_objThumbEffect);
  d.child("Group_Play/Progress_Position", &C::m_kPositionSlider);
  d.child("Group_Play/Progress_Position/Background", &C::m_kPositionBackground);
  d.child("Group_Play/Progress_Position/Range", &C::m_kMyPositionSprite);
}

void MMOFishingUI::onCreate() {
  if (!Init()) return;
  // Taken before ShowGame changes the width. It is the base for each later game, so the bar does
  // not grow from one to the next.
  if (m_kProgress && m_kProgress->background()) m_iDefaultProgressWidth = m_kProgress->background()->width();
  m_iStateListener =
      FishingFront::current().onStateChanged.add([this](eMMOFishingState eState) { OnFishingStateChanged(eState); });
}

void MMOFishingUI::Terminate() {
  // The callbacks hold a plain pointer to this window, so they have to go before it does.
  FishingFront::current().onStateChanged.remove(m_iStateListener);
  StopListening();
}

void MMOFishingUI::OnFishingStateChanged(eMMOFishingState eState) {
  switch (eState) {
    case eMMOFishingState::Wait:
      return ShowWait();
    case eMMOFishingState::Hook:
      // The button works from the bite on, before the bars appear with Play.
      if (m_kPullButton) m_kPullButton->SetActive(true);
      break;
    case eMMOFishingState::Play:
      return ShowGame();
    case eMMOFishingState::SendResult:
      // The game's events are still received after this; they are dropped at End.
      return HideGame();
    case eMMOFishingState::End:
      HideGame();
      StopListening();
      object().setActive(false);
      break;
    default:
      break;
  }
}

void MMOFishingUI::ShowWait() {
  // End switches the whole window off, so each new round has to switch it on again before its
  // parts can be seen.
  object().setActive(true);
  ShowObject(m_kPlayGroup, false);
  if (!m_kPullButton) return;
  m_kPullButton->SetVisible(true);
  // The button is visible but disabled while waiting; Hook enables it.
  m_kPullButton->SetActive(false);
}

// A stronger fish has a longer bar.
void MMOFishingUI::ShowGame() {
  const MMOFishingManager* const manager = MMOFishingManager::Instance();
  if (manager == nullptr) return;
  const MMOFishingGameSettings& settings = manager->GetSettings();
  ShowObject(m_kPlayGroup, true);
  if (m_kMyPositionSprite && m_kPositionBackground) {
    // damageRange reaches to both sides of the player's position, as a share of the bar: 0.25 on a
    // background 400 wide makes a marker of 200.
    m_kMyPositionSprite->setWidth(
        static_cast<int>(2 * settings.damageRange * static_cast<float>(m_kPositionBackground->width())));
  }
  // Strength 1 keeps the default width. With a factor of 0.5 and a strength of 3 the length is 2,
  // so a default of 200 becomes 400.
  const float length = progressWidthFactor * (settings.hp - 1) + 1;
  const int width = static_cast<int>(length * static_cast<float>(m_iDefaultProgressWidth));
  if (m_kProgressCover) m_kProgressCover->setWidth(width);
  if (m_kProgress && m_kProgress->background()) {
    m_kProgress->background()->setWidth(width);
    m_kProgress->refresh();
  }
  // The last game may have ended with an angry fish, whose sprite and effect would still show.
  SetFishAngry(false);
  OnTimeChanged(settings.timeLimit);  // else the last game's time would still show
  ListenToGame();
}

void MMOFishingUI::HideGame() {
  ShowObject(m_kPlayGroup, false);
  if (!m_kPullButton) return;
  m_kPullButton->SetActive(false);
  m_kPullButton->SetVisible(false);
}

// --- the tug ---

void MMOFishingUI::ListenToGame() {
  // Removes the callbacks of an earlier game first, or each event would be handled twice after a
  // second Play.
  StopListening();
  MMOFishingManager* const manager = MMOFishingManager::Instance();
  if (manager == nullptr) return;
  MMOFishingGame& game = manager->GetFishingGame();
  m_kListeners.iTime = game.onTimeChanged.add([this](float fSeconds) { OnTimeChanged(fSeconds); });
  m_kListeners.iHP = game.onHPChanged.add([this](float fHP, float fFullHP) { OnTargetHPChanged(fHP, fFullHP); });
  m_kListeners.iFish = game.onFishPositionChanged.add([this](float fPosition) { OnFishPositionChanged(fPosition); });
  m_kListeners.iMine = game.onMyPositionChanged.add([this](float fPosition) { OnMyPositionChanged(fPosition); });
  // The event tells whether the pattern is normal, the opposite of what the method takes.
  m_kListeners.iPattern = game.onFishPatternChanged.add([this](bool bNormal) { SetFishAngry(!bNormal); });
}

void MMOFishingUI::StopListening() {
  MMOFishingManager* const manager = MMOFishingManager::Instance();
  // The events belong to the manager's game, so without a manager there is nothing to unsubscribe
  // from.
  if (manager == nullptr) return;
  MMOFishingGame& game = manager->GetFishingGame();
  game.onTimeChanged.remove(m_kListeners.iTime);
  game.onHPChanged.remove(m_kListeners.iHP);
  game.onFishPositionChanged.remove(m_kListeners.iFish);
  game.onMyPositionChanged.remove(m_kListeners.iMine);
  game.onFishPatternChanged.remove(m_kListeners.iPattern);
}

void MMOFishingUI::OnTimeChanged(float fSeconds) {
  constexpr float kHurry = 10;
  // Rounded up, so that 0 appears when the time has run out and not during the last second. The
  // colour goes by the exact time: 9.5 shows as 10 but already has the warning colour.
  SetLabelText(m_kTimeLabel, std::to_string(static_cast<int>(std::ceil(fSeconds))));
  if (m_kTimeLabel) m_kTimeLabel->setColor(fSeconds >= kHurry ? timeDefaultColor : timeWarningColor);
}

void MMOFishingUI::OnTargetHPChanged(float fHP, float fFullHP) {
  if (!m_kProgress || fFullHP <= 0) return;
  // The bar fills as the fish weakens: 30 of 40 left gives 0.25. A full strength of 0 would make
  // this a division by zero, hence the check above.
  const float progress = 1 - fHP / fFullHP;
  // Has to be compared before setValue below replaces the old value. No change counts as progress,
  // so the reel then turns as for a fish that comes closer.
  if (m_kPullButton) m_kPullButton->SetRotationSign(progress >= m_kProgress->value() ? 1.0f : -1.0f);
  m_kProgress->setValue(progress);
  if (m_kProgressSprite) m_kProgressSprite->setColor(progressGradient.Evaluate(progress));
  if (m_kProgressThumbSprite) m_kProgressThumbSprite->setColor(progressThumbGradient.Evaluate(progress));
  // Uses the progress of the previous event, so m_fOldProgress is updated after it. Here too an
  // equal value counts as a hit.
  if (m_kMyPositionSprite) m_kMyPositionSprite->setColor(progress >= m_fOldProgress ? hitColor : missColor);
  m_fOldProgress = progress;
}

void MMOFishingUI::OnFishPositionChanged(float fPosition) {
  if (m_kPositionSlider) m_kPositionSlider->setValue(fPosition);
}

void MMOFishingUI::OnMyPositionChanged(float fPosition) {
  if (!m_kMyPositionSprite || !m_kPositionBackground) return;
  engine::SceneObject& marker = m_kMyPositionSprite->object();
  const engine::Vec3 place = marker.localPosition();
  // Positions run along the bar with 0.5 at its middle, which is the marker's local zero: on a
  // background 400 wide, 0.75 puts it 100 to the right. Height and depth stay as the scene has
  // them.
  marker.setLocalPosition({(fPosition - 0.5f) * static_cast<float>(m_kPositionBackground->width()), place.y, place.z});
}

void MMOFishingUI::SetFishAngry(bool bAngry) {
  if (m_kProgressThumbSprite) m_kProgressThumbSprite->setSprite(bAngry ? "Fish_Progress_fish01" : "Fish_Progress_fish");
  ShowObject(m_objThumbEffect, bAngry);
}

}  // namespace client
