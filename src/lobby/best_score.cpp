/*
 * Shows the chosen game's best score while two conditions hold together: a caller wants it and the
 * screen is wide enough. Both start as false, so the box stays hidden until both are set, and a
 * change of either goes through ShowBox.
 */
#include "lobby/best_score.h"

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "lobby/string_ids.h"
#include "net/web/recv_global_data.h"
#include "ui/windows/label_text.h"

namespace client {

void BestScore::describe(engine::Description& d) {
  d.field("scoreRoot", &BestScore::scoreRoot).field("labelScoreTitle", &BestScore::labelScoreTitle);
  d.field("labelScoreValue", &BestScore::labelScoreValue);
}

void BestScore::onCreate() {
  if (Init()) ShowBox();
}

void BestScore::onStart() {
  SetLabelText(labelScoreTitle, string_id::BestScoreTitle);
  RefreshBestScore();
}

void BestScore::onFrame() {
  constexpr float kNarrowest = 1.4f;
  if (!m_kScreen.changed()) return;
  const engine::Vec2 screen = engine::screenSize();
  // At 1920 x 1080 the limit is 1512, so the box may show; at 1024 x 768 it is 1075.2, so it may
  // not.
  SetEnableResolution(screen.x >= screen.y * kNarrowest);
}

void BestScore::ShowBestScore(bool bShow) {
  BestScore* self = Instance();
  if (self == nullptr) return;
  self->m_bShow = bShow;
  self->ShowBox();
}

void BestScore::RefreshBestScore() {
  const BestScore* self = Instance();
  if (self) SetLabelText(self->labelScoreValue, RecvGlobalData::Instance().GetNowGameScoreString());
}

void BestScore::SetEnableResolution(bool bEnable) {
  m_bEnableResolution = bEnable;
  ShowBox();
}

}  // namespace client
