#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "screens/common/server_talk.h"

namespace engine {
class ClipPlayer;
class Description;
}  // namespace engine

namespace client {

class MMOPropButton;

// A box that opens: the daily one in the village, its likeness in the result's window, and the one that pets bring.
class TreasureBoxItem : public engine::Component {
 public:
  static constexpr const char* ms_strOpenAniName = "FXAnim_TreasureBox_Open";
  enum eState { Nothing, Item, Coins };  // what was taken

  void SetTreasureBoxItem(bool bShowButton, CommonCallBackInt funcOnComplete);
  void OnGetTreasureBox();
  void OpenBox();
  void SetOpenBoxFinish();  // straight to its end

  static void describe(engine::Description& d);

 private:
  void OnSuccessDailyMission(std::int32_t iItemID, std::int32_t iCount);
  void OnFailDailyMission(int iResult);

  engine::Ref<engine::ClipPlayer> m_kAnimation;
  engine::Ref<MMOPropButton> m_kButton;
  CommonCallBackInt m_funcOnComplete;
  ServerTalk m_kServer;
};

}  // namespace client
