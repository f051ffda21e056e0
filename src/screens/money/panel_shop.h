#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <string>

#include "net/web/recv_shop_data.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"
#include "ui/panel_base.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace client {

class ShopListItem;

// Where coins, hearts and jewels are bought: a screen of the lobby, and of the village within Panel_MMOShop.
class Panel_Shop : public PanelBase {
 public:
  inline static engine::Ref<Panel_Shop> instance;                      // while it shows
  inline static eShopCategory g_eShopCategory = eShopCategory::Jewel;  // its tab, also the next one

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void ClickBButton() override;
  void SetUIString() override;

  bool OnButtonTabFunc(eShopCategory eCategory, bool bForce);  // false where that tab isn't offered
  void OnButtonTab();
  void SetCategoryBit(std::initializer_list<eShopCategory> listCategory);  // the tabs that are offered; none: all
  void OnInitIAPComplete();
  void OnButtonBuy(ShopListItem& kItem);
  void OnButtonRefundInfoDetail();

  // They tell the player also where the shop has gone meanwhile.
  static void OnBuySuccess(eShopCategory eGoodsType, std::int64_t lAmount);
  static void OnBuyComplete();
  static void OnBuyFail(int iResult);

  static void describe(engine::Description& d);
  void onEnable() override;
  void onDisable() override;

 private:
  void Init();
  bool IsOffered(eShopCategory eCategory) const;
  void ShowTab();
  void SetGameBehind(bool bBehind);
  void CheckList();
  void ShowList();
  static std::string GetQuestion(const ShopListItem& kItem);
  void BuyForMoney(ShopListItem& kItem);
  void BuyForJewels(ShopListItem& kItem);

  engine::Ref<engine::SceneObject> m_objListItemResource, m_kTabs, m_objGrid;
  engine::Ref<engine::SceneObject> m_objGroupWaiting, m_objRefundInfo, m_objButtonRestore;
  engine::Ref<engine::Label> m_labelTitle, m_labelWaiting, m_labelRestore;
  std::map<eShopCategory, engine::Ref<engine::Toggle>> m_dicToggleTab;
  RowList<ShopListItem> m_listShopItem;
  std::int32_t m_iValidCategoryBit = 0;
  engine::Ref<ShopListItem> m_kTargetListItem;  // that is being bought
  ServerTalk m_kServer;                         // for the lists; purchases outlive the shop
  int m_iInitHandler = 0;
  float m_fLastCameraDepth = 1;  // of the game behind it
  bool m_bInit = false;
};

// The same in the village, without hearts.
class Panel_MMOShop : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // iType: an eShopCategory, funcClose
  void OnCloseWindow() override;

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Ref<Panel_Shop> m_kShop;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
