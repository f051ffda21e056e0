/*
 * Declares the settings screen: a panel that also inherits the stored options and the account's
 * calls. Its private methods set up the controls, make room in front of a running mini game and
 * clear it again, and move or change the account. The radio rows and the language chosen but not
 * yet taken are the state these parts share.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "options/account_glue.h"
#include "options/stored_options.h"
#include "shell/settings/setting_radio.h"
#include "ui/panel_base.h"

namespace engine {
class Button;
class Camera;
class Label;
class PopupList;
class Slider;
}  // namespace engine

namespace client {

class Popup_ColorOption;

// The settings screen. What is changed counts at once and is kept; only another language waits for the close.
class Panel_Setting : public PanelBase, public StoredOptions, public AccountGlue {
 public:
  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void ClickBButton() override;
  void SetUIString() override;

  void OnButtonColor();
  void OnButtonPersonalPolicy();
  void OnButtonSocial();
  void OnChangeLanguage();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  // Only named here; its members and the length of the table are settled in the source file.
  struct Caption;
  static const Caption kCaptions[];

  void InitSlider();
  void InitRadio();
  void InitLanguage();
  void ShowInGame();
  void HideInGame();
  bool CancelColorOption();
  void TakeLanguage();
  void SetUILoginInfo();
  // The type is used as the index, so it must be below Count. The notification row is made with
  // None and has its own member instead.
  SettingRadio& Radio(eSettingRadioType eType) { return m_listRadio[static_cast<std::size_t>(eType)]; }
  engine::Slider* FindSlider(eSettingSliderType eType) const;

  // The account.
  void SetNotification(bool bOn);
  void SetUIStringForSocialLogin();
  static void SwitchAccount();
  void SocialLogin_IdChange();
  void IDChangeFail(int iResult);
  // The flag decides what a yes does: true logs in with the account found there, false tries to
  // move the guest's account again.
  engine::Routine IDChangeFail2(bool bAccountThere);

  std::array<SettingRadio, static_cast<std::size_t>(eSettingRadioType::Count)> m_listRadio;
  SettingRadio m_kNotification;
  engine::Ref<engine::Button> m_buttonColor;
  engine::Ref<Popup_ColorOption> m_kColorOption;
  engine::Ref<engine::SceneObject> m_kGroupLanguage;
  engine::Ref<engine::PopupList> m_kLanguageSelect;
  engine::Ref<engine::SceneObject> m_kGroupSocial;
  engine::Ref<engine::Label> m_labelSocialLogin;
  engine::Ref<engine::Label> m_labelLoginInfo;
  engine::Ref<engine::Label> m_labelVersion;
  engine::Ref<engine::SceneObject> m_kButtonPolicy;
  // The choice in the list. It takes effect only in TakeLanguage, when the panel closes.
  std::int32_t m_eCurrSelectLanguage = 0;
  engine::Ref<engine::Camera> m_mainCamera;  // of the game behind the settings
  // Means something only while m_mainCamera is set; ShowInGame writes it, HideInGame reads it.
  float m_fLastCameraDepth = 1;
  // True from ShowInGame to HideInGame, and only if the frame timer was paused there.
  bool m_bPausedGame = false;
};

}  // namespace client
