#pragma once

#include "ui/windows/window_base.h"

namespace engine {
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

struct Data_Item;

// Offers one piece of an item that the player has just been missing.
class ItemBuyPopup : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // lID: the item
  void OnButtonYes();
  void OnButtonNo();
  void OnButtonClose() override { OnButtonNo(); }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  static void Success_Packet();
  static void Failed_Packet(int iResult);

  engine::Ref<engine::SpriteWidget> titleIcon, mainIcon, buttonIcon;
  engine::Ref<engine::Label> titleLabel, m_labelDesc, m_labelYes, m_labelNo;
  const Data_Item* m_kItemData = nullptr;  // none for an unknown one
  bool m_bSendPacket = false;
};

}  // namespace client
