#pragma once

#include <cstdint>
#include <vector>

#include "screens/common/purchase.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace client {

class WardrobeListItem;

// Sells at once all that an outfit lacks.
class FashionItemBuyPopup : public WindowBase {
 public:
  // listID: the fashions, kSubject: the avatar that poses them, funcSuccess, funcClose: cancelled
  void OpenWindow(const WindowArguments& kArguments) override;
  void OnButtonBuy();
  void OnButtonCancel();
  void OnButtonClose() override { OnButtonCancel(); }

  static void describe(engine::Description& d);

 private:
  void UpdatePrice();
  void OnBuySuccess();
  ShopVisit GetShopVisit();  // the popup hides meanwhile

  engine::Ref<engine::SceneObject> m_objListItemResource, m_grid, m_gridPrice;
  engine::Ref<engine::TextureWidget> m_kClippingArea;
  engine::Ref<engine::Label> m_labelCoin, m_labelJewel;
  engine::Ref<engine::Label> m_labelTitle, m_labelList, m_labelPrice, m_labelBuy, m_labelCancel;
  RowList<WardrobeListItem> m_listItem;
  std::vector<std::int64_t> m_listTargetFashionID;
  Cost m_kCost;
  int m_iModelClippingGroup = 1334;
  CommonCallBack m_funcOnSuccess, m_funcOnCancel;
  ServerTalk m_kServer;
  bool m_bSend = false;
};

}  // namespace client
