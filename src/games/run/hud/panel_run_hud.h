#pragma once

#include <string_view>

#include "foundation/time_helper.h"
#include "ui/panel_base.h"

namespace engine {
class Label;
}

namespace client {

class RunPlayer;
class RunReady;
class RunUserState;

// The screen of a run. It shows, and changes nothing.
class Panel_RunHUD : public PanelBase {
 public:
  void SetUIUserState(RunPlayer* kPlayer);
  void ShowNotice(std::string_view strText) const;
  void ShowReadyItem(const RunPlayer& kPlayer) const;  // and uses the first one
  void ShowSP(bool bShow) const;
  bool ClosePanel(bool bImmediate, bool bNotify) override;  // asks first

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  void UpdateLabelStage(std::int32_t iStageID) const;

  engine::Ref<RunUserState> m_kUserState;
  engine::Ref<RunReady> m_kReady;
  engine::Ref<engine::Label> m_labelStage, m_labelPing;
  TimeHelper m_kUpdateTimer{true};
};

}  // namespace client
