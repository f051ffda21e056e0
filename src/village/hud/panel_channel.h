#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/callbacks.h"
#include "ui/windows/window_base.h"

namespace engine {
class Button;
class Grid;
class Label;
class ScrollView;
}  // namespace engine

namespace client {

class ChannelGroupItem;
class ChannelItem;

// A stage runs in several copies, its channels. Here the player changes to another one.
class Panel_Channel : public WindowBase {
 public:
  inline static engine::Ref<Panel_Channel> instance;  // while it shows
  inline static bool ms_bChangeComplete = true;       // false while the server is being asked
  inline static bool ms_bChangeAllowed = false;       // the server has agreed, but isn't done yet
  static void describe(engine::Description& d);

  void OpenWindow(const WindowArguments& kArguments) override;
  void OnCloseWindow() override;
  void OnButtonConfirm();
  void OnChangeSuccess(std::int32_t iChannel);

  void onCreate() override;
  void onDestroy() override;
  void onEnable() override;
  void onDisable() override;

 private:
  void Init();
  void CreateGroups();
  void CreateChannels(std::int32_t iCount);
  void OnSelectChannelGroup(std::int32_t iLow, std::int32_t iHigh);
  void OnSelectChannel(std::int32_t iChannel);
  void ShowChoice();
  void ShowLast();

  engine::Ref<engine::SceneObject> m_objButtonChannelGroupResource, m_objButtonChannelResource;
  engine::Ref<engine::ScrollView> m_scChannelGroup, m_scChannel;
  engine::Ref<engine::Grid> m_gridChannelGroup, m_gridChannel;
  engine::Ref<engine::Label> m_labelTitle, m_labelDesc, m_labelConfirm;
  engine::Ref<engine::Label> m_labelLastChannel, m_labelSelectChannel;
  engine::Ref<engine::Button> m_buttonConfirm;

  std::vector<engine::Ref<ChannelGroupItem>> m_listChannelGroup;
  std::vector<engine::Ref<ChannelItem>> m_listChannel;  // as many as the largest range has
  std::int32_t m_iLastChannel = -1;
  std::int32_t m_iSelectChannel = -1;
  CommonCallBack m_funcOnClose;
  engine::CallbackList<>::Id m_iStageKept = 0;
  bool m_bInit = false;
};

}  // namespace client
