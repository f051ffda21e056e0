#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "foundation/singleton.h"
#include "net/web/recv_shop_data.h"
#include "ui/panel_base.h"

namespace client {

// The scene's stack of full screens: only the top one shows.
class PanelChanger : public SingletonMono<PanelChanger> {
 public:
  // Counted: who disables the stack enables it again.
  static bool GetEnable();
  static void SetEnable(bool bEnable);

  std::int32_t GetCurrIndex() const;  // -1 without a screen
  static PanelBase* GetCurPanel();
  bool IsPanelTop(ePanelType eType) const;

  static bool OpenPanel(ePanelType eType, OnCommonFunc funcOnClose = {});
  static bool OpenPanel(std::int32_t iIndex, OnCommonFunc funcOnClose = {});
  static bool ClosePanel(std::int32_t iIndex = -1);  // -1: the top one
  static bool OpenShop(eShopCategory eTab, OnCommonFunc funcOnClose = {});
  static void CloseAll(const CommonCallBack& funcFinish, bool bImmediate, bool bNotify);
  engine::Routine ProcessCloseAll(std::int32_t iIndex, CommonCallBack funcFinish, bool bNotify);

  void OnButtonOpenPanel(const std::string& strPanel);  // by its object's name
  void OnButtonBack();                                  // the back key ends here, too
  void GoBack();                                        // one panel, or out of the game after a question
  void GoLobby();

  static constexpr int kStartOrder = -40;  // others open panels at their start

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;

 private:
  PanelBase* PanelAt(std::int32_t iIndex) const;
  static PanelBase* FindPanel(ePanelType eType);
  void CloseForOther();
  void UpdateBackButton();

  std::int32_t m_iBackButtonVisibleDepth = 0;
  engine::Ref<engine::SceneObject> m_objBackButton;
  std::vector<engine::Ref<PanelBase>> m_listWindow;
  std::map<ePanelType, engine::Ref<PanelBase>> m_dicPanelBase;
  engine::Ref<engine::SceneObject> decoLeft;
  engine::Ref<engine::SceneObject> decoRight;
  std::vector<std::int32_t> m_listDepth;  // bottom first
  std::int32_t m_iDisableCount = 0;
};

}  // namespace client
