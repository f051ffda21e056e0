/*
 * Gives a screen of the panel stack its open and closing state, its function for the return and
 * its input hooks. The stack opens and closes it, and calls OpenAgain when the screen above has
 * gone. The two states differ during the closing animation: IsOpen is false by then and IsClosing
 * true.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "ui/windows/window_callbacks.h"

namespace engine {
class Description;
class TouchArea;
class Tween;
class TweenPlayer;
}  // namespace engine

namespace client {

enum class ePanelType : std::int32_t {
  Panel_None,
  Panel_GameSelect,
  Panel_Option,
  Panel_ModeSelect,
  Panel_DifficultySelect,
  Panel_PlayerSelect,
  Panel_Ready,
  Panel_Shop,
  Panel_Cafe,
  Panel_Post,
  IngameHUD,
  Panel_Wardrobe,
  Panel_ItemShop,
  Panel_Pet,
  Panel_Board,
  Panel_Friend
};
// Must keep the order and number of ePanelType: place 0 is Panel_None, place 10 IngameHUD. A new
// type belongs in both lists at the same place.
inline constexpr const char* kPanelTypeNames[] = {
    "Panel_None",         "Panel_GameSelect", "Panel_Option",   "Panel_ModeSelect", "Panel_DifficultySelect",
    "Panel_PlayerSelect", "Panel_Ready",      "Panel_Shop",     "Panel_Cafe",       "Panel_Post",
    "IngameHUD",          "Panel_Wardrobe",   "Panel_ItemShop", "Panel_Pet",        "Panel_Board",
    "Panel_Friend"};
// The argument only selects the overload; its value isn't read.
inline const auto& enumNames(ePanelType) { return kPanelTypeNames; }

// A screen of the scene's panel stack.
class PanelBase : public engine::Component {
 public:
  virtual void OpenPanel(OnCommonFunc funcOnClose);
  // bNotify: the function given at the opening runs. False where the screen refuses.
  virtual bool ClosePanel(bool bImmediate, bool bNotify);
  // What covered it has closed.
  virtual void OpenAgain(const PanelBase& /*kClosed*/) { OpenPanel(GetCloseCallBack()); }
  virtual void JoystickAngle(float /*fAngle*/) {}
  virtual void ClickAButton() {}
  virtual void ClickBButton() {}  // the back key, too
  virtual void SetUIString() {}

  void SetClosing(bool bClosing);
  // The last step of a closing: the tween calls it at its end, or ClosePanel directly where no
  // animation is to play.
  void OnFinishTweenReverse();
  void ResetTweener();

  // Filled after a closing without bNotify, empty after one that ran it.
  const OnCommonFunc& GetCloseCallBack() const { return m_funcOnClose; }
  bool IsOpen() const { return m_bOpen; }
  bool IsClosing() const { return m_bClosing; }
  ePanelType GetPanelType() const { return m_eType; }
  // PanelChanger sets it to the panel's place in its list, and its stack holds these numbers.
  void SetPanelIndex(std::int32_t iIndex) { m_iPanelIndex = iIndex; }
  std::int32_t GetPanelIndex() const { return m_iPanelIndex; }
  bool ClosesOnOpenOtherPanel() const { return m_bCloseOnOpenOtherPanel; }
  bool UsesPanelControl() const { return m_bUsePanelControl; }

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  ePanelType m_eType = ePanelType::Panel_None;
  // Such a panel leaves the stack when another opens, instead of waiting beneath it.
  bool m_bCloseOnOpenOtherPanel = false;
  bool m_bUsePanelControl = true;
  bool m_bClosing = false;
  bool m_bOpen = false;
  std::int32_t m_iPanelIndex = 0;
  OnCommonFunc m_funcOnClose;
  engine::Ref<engine::TweenPlayer> m_playPopup;
  std::vector<engine::Ref<engine::Tween>> m_tweeners;
  // Off while closing, so that a panel on its way out takes no touches.
  std::vector<engine::Ref<engine::TouchArea>> m_kColliders;
};

// Shows, but never closes.
class Panel_Empty : public PanelBase {
 public:
  void OpenPanel(OnCommonFunc funcOnClose) override;
  // The refusal makes PanelChanger::ClosePanel stop before it changes the stack.
  bool ClosePanel(bool, bool) override { return false; }
  static void describe(engine::Description& d) { PanelBase::describe(d); }
};

}  // namespace client
