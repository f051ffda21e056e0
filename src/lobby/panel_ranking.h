#pragma once

#include <cstdint>

#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class ScrollView;
}  // namespace engine

namespace client {

class LongList;

// The scores of a game: the best, or those around the player, whose own row then stands in the middle.
class Panel_Ranking : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override { SetRankingList(kArguments.bFlag); }
  void SetRankingList(bool bTopRanking);
  void OnButtonOK() { CloseWindow(); }

  // The row that has to stand in the middle so that the player's own is seen; -1: none has to.
  static std::int32_t GetCenterRow(std::int32_t iOwnRow, std::int32_t iRows, float fCell, float fView);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void SetUIRankingList();
  void ShowOwnRow(std::int32_t iOwnRow);

  engine::Ref<engine::SceneObject> m_objListItemTemplate;
  engine::Ref<engine::ScrollView> m_sc;
  engine::Ref<LongList> m_grid;
  engine::Ref<engine::Label> m_labelTitle, m_labelOK;
  ServerTalk m_kServer;
  bool m_bTopRanking = false;
};

}  // namespace client
