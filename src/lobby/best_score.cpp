#include "lobby/best_score.h"

#include "engine/graphics/window.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "lobby/string_ids.h"
#include "net/web/recv_global_data.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

void BestScore::describe(engine::Description& d) {
  d.field("scoreRoot", &BestScore::scoreRoot).field("labelScoreTitle", &BestScore::labelScoreTitle);
  d.field("labelScoreValue", &BestScore::labelScoreValue);
}

void BestScore::onCreate() {
  if (!Init()) return;
  constexpr float kNarrowest = 1.4f;
  const engine::Vec2 screen = engine::screenSize();
  m_bEnableResolution = screen.x >= screen.y * kNarrowest;
  ShowBestScore(false);
}

void BestScore::onStart() {
  SetLabelText(labelScoreTitle, string_id::BestScoreTitle);
  RefreshBestScore();
}

void BestScore::ShowBestScore(bool bShow) {
  if (BestScore* self = Instance()) ShowObject(self->scoreRoot, bShow && self->m_bEnableResolution);
}

void BestScore::RefreshBestScore() {
  const BestScore* self = Instance();
  if (self) SetLabelText(self->labelScoreValue, RecvGlobalData::Instance().GetNowGameScoreString());
}

void BestScore::SetEnableResolution(bool bEnable) {
  m_bEnableResolution = bEnable;
  if (!bEnable) ShowBestScore(false);
}

}  // namespace client
