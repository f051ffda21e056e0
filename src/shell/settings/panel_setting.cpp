/*
 * Runs the settings screen. onCreate fills the controls from the current options and gives sliders
 * and radio rows handlers that put a choice to use and store it. OpenPanel changes things around
 * the screen, such as the title, the banner and, in a mini game, the camera's depth and the frame
 * timer; ClosePanel puts these back. Language takes a longer way: the list only writes
 * m_eCurrSelectLanguage, and ClosePanel compares it with the language in use. Children of the
 * scene may be missing, so they are tested before use.
 */
#include "shell/settings/panel_setting.h"

#include <charconv>

#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/progress_bar.h"
#include "fixed/frame_timer.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "foundation/sound/sound_manager.h"
#include "net/web/recv_global_data.h"
#include "net/web/url_define.h"
#include "services/advertisements.h"
#include "shell/settings/popup_color_option.h"
#include "shell/settings/string_ids.h"
#include "shell/settings/texts.h"
#include "tables/data_manager.h"
#include "tables/tell_player.h"
#include "ui/panel_changer.h"
#include "ui/top_title.h"

namespace client {

namespace {

constexpr eSettingSliderType kSliders[] = {eSettingSliderType::Sound, eSettingSliderType::BGM};
// The rows that share one handler in InitRadio. The notification row isn't among them, as its
// choice counts only once the server has answered.
constexpr eSettingRadioType kRadios[] = {eSettingRadioType::Control, eSettingRadioType::Quality,
                                         eSettingRadioType::MMOControl};
constexpr std::int32_t kKorean = 23;

// Games that are steered in one way only.
bool HasOwnControl(std::int32_t iGame) {
  constexpr std::int32_t kRun = 1, kRunSeason = 3, kMemory = 4;
  return iGame == kRun || iGame == kRunSeason || iGame == kMemory;
}

void GotoFirstScene() { ClientFront::current().GotoFirstScene(); }

}  // namespace

struct Panel_Setting::Caption {
  const char* strPath;
  std::int64_t lID;
};
// SetUIString goes through this table at each call, so another label with a fixed text needs only
// a line here.
const Panel_Setting::Caption Panel_Setting::kCaptions[] = {
    {"Group_Slider/Group_Sound/Label_Caption", string_id::OptionSound},
    {"Group_Slider/Group_BGM/Label_Caption", string_id::OptionMusic},
    {"Group_Color/Label_Caption", string_id::OptionFrameColor},
    {"Group_Radio/Group_Quality/Label_Caption", string_id::OptionQuality},
    {"Group_Radio/Group_Control/Label_Caption", string_id::OptionPad},
    {"Group_Radio/Group_MMOControl/Label_Caption", string_id::OptionVillageControl},
    {"Group_Notification/Label_Caption", string_id::OptionNotices},
    {"Group_Language/Label_Caption", string_id::OptionLanguage},
    {"Button_PersonalPolicy/Label", string_id::PersonalPolicy},
};

// Sliders, radio rows and captions aren't tied to members here; FindSlider, InitRadio and
// SetUIString look them up by path.
void Panel_Setting::describe(engine::Description& d) {
  PanelBase::describe(d);
  d.child("Group_Color/Button_Color", &Panel_Setting::m_buttonColor);
  d.child("Popup_ColorOption", &Panel_Setting::m_kColorOption);
  d.child("Group_Language", &Panel_Setting::m_kGroupLanguage);
  d.child("Group_Language/Select", &Panel_Setting::m_kLanguageSelect);
  d.child("Group_Social", &Panel_Setting::m_kGroupSocial);
  d.child("Group_Social/Button_GooglePlay/Label", &Panel_Setting::m_labelSocialLogin);
  d.child("Label_LoginInfo", &Panel_Setting::m_labelLoginInfo);
  d.child("Label_Version", &Panel_Setting::m_labelVersion);
  d.child("Button_PersonalPolicy", &Panel_Setting::m_kButtonPolicy);
  d.operation("OnButtonColor", &Panel_Setting::OnButtonColor);
  d.operation("OnButtonPersonalPolicy", &Panel_Setting::OnButtonPersonalPolicy);
  d.operation("OnButtonSocial", &Panel_Setting::OnButtonSocial);
  d.operation("OnChangeLanguage", &Panel_Setting::OnChangeLanguage);
  d.operation("ClickBButton", &Panel_Setting::ClickBButton);
}

// --- set-up ---

void Panel_Setting::onCreate() {
  PanelBase::onCreate();
  InitSlider();
  InitRadio();
  InitLanguage();
  if (m_buttonColor) m_buttonColor->setNormalColor(g_colorFrameCurrent);
  if (m_kColorOption) m_kColorOption->object().setActive(false);
  if (m_kGroupSocial) {
    for (const auto& [name, shown] : {std::pair{"Button_GooglePlay", true}, {"Button_GameCenter", false}}) {
      if (engine::SceneObject* button = m_kGroupSocial->find(name)) button->setActive(shown);
    }
  }
  // Both must be Korean: a Korean device with the game set to English doesn't show the policy
  // button.
  const bool korean = engine::Device::current().language() == kKorean && StringManager::g_eCurrLanguage == kKorean;
  if (m_kButtonPolicy) m_kButtonPolicy->setActive(korean);
  SetUILoginInfo();
  // Must come after InitRadio, because it passes the texts on to the rows made there.
  SetUIString();
}

// The type's value is the place of its name in kSettingSliderNames, so the two must keep the same
// order. Answers null where the scene has no such slider, and InitSlider then skips it.
engine::Slider* Panel_Setting::FindSlider(eSettingSliderType eType) const {
  return object().find<engine::Slider>("Group_Slider/Group_" +
                                       std::string(kSettingSliderNames[static_cast<int>(eType)]) + "/Slider");
}

void Panel_Setting::InitSlider() {
  for (const eSettingSliderType type : kSliders) {
    engine::Slider* slider = FindSlider(type);
    if (slider == nullptr) continue;
    const bool music = type == eSettingSliderType::BGM;
    // Silent, because putting in the current volume is no change by the player.
    slider->setValue(music ? SoundManager::m_fBGMVolume : SoundManager::m_fUISoundVolume, engine::Notice::Silent);
    // The slider holds this handler itself, so the plain pointer to it doesn't outlive it.
    slider->onChanged.handlers.set([slider, type] {
      SetSliderSettingValue(type, slider->value());
      SaveSettingValue(type, slider->value());
    });
    // A drag changes the value many times. Each change is heard and stored at once, but the
    // preferences are written out only when the drag ends.
    slider->onDragFinished.handlers.set([] { engine::Preferences::current().save(); });
  }
}

void Panel_Setting::InitRadio() {
  const auto choose = [this](eSettingRadioType eType, float fValue) {
    SetRadioSettingValue(eType, fValue);
    SaveSettingValue(eType, fValue);
    engine::Preferences::current().save();
    Radio(eType).SelectByValue(fValue);
  };
  for (const eSettingRadioType type : kRadios) {
    const std::string path = "Group_Radio/Group_" + std::string(kSettingRadioNames[static_cast<int>(type)]);
    // Where the row is missing, the default SettingRadio stays in the array. It still gets the
    // calls here and in SetUIString, so it has to bear them without a row.
    if (engine::SceneObject* row = object().find(path)) Radio(type) = SettingRadio(*row, type, choose);
    Radio(type).SelectByValue(GetSettingValue(type));
  }
  // Replaces what the loop has just marked: for quality, the value the renderer really uses
  // counts, not the stored one.
  Radio(eSettingRadioType::Quality).SelectByValue(static_cast<float>(engine::renderSettings().quality()));

  engine::SceneObject* row = object().find("Group_Notification");
  if (row == nullptr) return;
  // None, since this row has no place in m_listRadio. The handler ignores the type and only passes
  // on whether the value is above 0.
  m_kNotification = SettingRadio(*row, eSettingRadioType::None,
                                 [this](eSettingRadioType, float fValue) { SetNotification(fValue > 0); });
  m_kNotification.SelectByValue(kept::Notification.Get() > 0 ? 1 : 0);
}

void Panel_Setting::InitLanguage() {
  if (!m_kLanguageSelect) return;
  const Language* current = FindLanguage(StringManager::g_eCurrLanguage);
  // One bit for each location, counted from 1: location 1 gives 1, location 3 gives 4. A location
  // of 0 would shift by -1 and must not get here.
  const auto bit = [](eVoiceLocation eLocation) { return 1 << (static_cast<int>(eLocation) - 1); };
  // A reference, so the choice made below for missing switches is written back and also holds for
  // whoever reads them later.
  std::int32_t& enabled = LanguageSwitches::ms_iLanguageEnable;
  if (enabled <= 0) {
    // Starting from 0, this offers Korean, English and the language in use. If the current
    // language isn't in the table, it adds nothing.
    enabled |= bit(eVoiceLocation::Korean) | bit(eVoiceLocation::English) | (current ? bit(current->eLocation) : 0);
  }
  m_kLanguageSelect->clear();
  for (const Language& language : GetLanguages()) {
    if ((enabled & bit(language.eLocation)) == 0) continue;
    // The value is the language's number as text. selectValue below looks for the same text, and
    // OnChangeLanguage turns it back into the number.
    m_kLanguageSelect->addItem(std::string(language.strName), std::to_string(language.iSystemNumber));
  }
  // Starts out equal to the language in use, so TakeLanguage does nothing until another item is
  // chosen.
  m_eCurrSelectLanguage = StringManager::g_eCurrLanguage;
  m_kLanguageSelect->selectValue(std::to_string(m_eCurrSelectLanguage), engine::Notice::Silent);
}

void Panel_Setting::SetUIString() {
  for (const Caption& caption : kCaptions) SetText(object().find<engine::Label>(caption.strPath), caption.lID);
  for (const eSettingRadioType type : kRadios) Radio(type).SetUIString();
  m_kNotification.SetUIString();
  SetUIStringForSocialLogin();
}

void Panel_Setting::SetUILoginInfo() {
  if (m_labelLoginInfo) m_labelLoginInfo->setText(RecvGlobalData::GetDeviceKey());
  if (m_labelVersion) {
    m_labelVersion->setText(engine::Device::current().version() + " (" + BundleVersion::g_strBundleVersion + ")");
  }
}

// --- opening and closing ---

void Panel_Setting::OpenPanel(OnCommonFunc funcOnClose) {
  PanelBase::OpenPanel(std::move(funcOnClose));
  // Keep first, then set: the title of the screen before would otherwise be overwritten, and
  // ClosePanel could not bring it back.
  TopTitle::KeepTitleString();
  TopTitle::SetTitleText(string_id::Settings);
  if (ClientFront::current().IsMiniGame()) {
    ShowInGame();
  } else {
    ClientFront::current().SetEnablePad(false);
  }
  Advertisements::current().JustShow_Banner();
}

void Panel_Setting::ShowInGame() {
  m_mainCamera = engine::Camera::main(world());
  if (m_mainCamera) {
    // The depth is noted before it is lowered, so that HideInGame can give the same camera its old
    // one.
    m_fLastCameraDepth = m_mainCamera->depth;
    m_mainCamera->depth = -1;
  }
  TopTitle::SetActive(true);
  Radio(eSettingRadioType::Control).SetActive(!HasOwnControl(ChosenGame::ms_iGameIndex));
  // A choice in either group can end at the first scene, so neither is offered while a game is
  // running.
  if (m_kGroupLanguage) m_kGroupLanguage->setActive(false);
  if (m_kGroupSocial) m_kGroupSocial->setActive(false);
  // Remembers that the pause came from here. HideInGame goes by this flag rather than asking
  // again, so pause and resume stay a pair.
  m_bPausedGame = ClientFront::current().IsSingleGame();
  if (m_bPausedGame) FrameTimer::PauseFrame();
}

void Panel_Setting::HideInGame() {
  if (m_mainCamera) m_mainCamera->depth = m_fLastCameraDepth;
  // With the camera let go and the flag below cleared, a second call changes neither depth nor
  // timer.
  m_mainCamera.reset();
  TopTitle::SetActive(false);
  if (m_bPausedGame) FrameTimer::ResumeFrame();
  m_bPausedGame = false;
}

// With bNotify, an open colour choice is cancelled first and the answer is false: the panel is
// still open, and the caller has to ask again. Without bNotify the colour choice is left alone and
// a newly chosen language isn't taken. While m_bClosing is set, both steps are skipped, so the
// language isn't taken twice.
bool Panel_Setting::ClosePanel(bool bImmediate, bool bNotify) {
  if (bNotify && !m_bClosing) {
    if (CancelColorOption()) return false;
    TakeLanguage();
  }
  TopTitle::RestoreTitleString();
  if (ClientFront::current().IsMiniGame()) HideInGame();
  Advertisements::current().Hide_Banner();
  return PanelBase::ClosePanel(bImmediate, bNotify);
}

// Answers whether the popup was open before the call, which tells ClosePanel that this request was
// used up by it.
bool Panel_Setting::CancelColorOption() {
  const bool open = m_kColorOption && m_kColorOption->object().activeSelf();
  if (open) m_kColorOption->OnButtonCancel();
  return open;
}

// Texts that stand already keep their old language, so the game starts again.
void Panel_Setting::TakeLanguage() {
  if (m_eCurrSelectLanguage == StringManager::g_eCurrLanguage) return;
  // Stored and written out before the message appears, so the choice is already kept when its
  // callback goes to the first scene.
  kept::Language.Set(m_eCurrSelectLanguage);
  engine::Preferences::current().save();
  // Loaded ahead of TellPlayer, so that the message can appear in the new language.
  StringManager::LoadStrings(m_eCurrSelectLanguage, true);
  TellPlayer(string_id::LanguageChanged, GotoFirstScene);
}

void Panel_Setting::ClickBButton() { PanelChanger::ClosePanel(); }

// --- single options ---

void Panel_Setting::OnChangeLanguage() {
  const engine::PopupList::Item* chosen = m_kLanguageSelect ? m_kLanguageSelect->item() : nullptr;
  if (chosen == nullptr) return;
  // If the text is no number or one too large, from_chars leaves the variable as it was, and the
  // earlier choice stands.
  std::from_chars(chosen->value.data(), chosen->value.data() + chosen->value.size(), m_eCurrSelectLanguage);
}

void Panel_Setting::OnButtonColor() {
  // A second press while the popup is open does nothing, so a choice under way isn't set back to
  // the current colour.
  if (!m_kColorOption || m_kColorOption->object().activeSelf()) return;
  m_kColorOption->object().setActive(true);
  m_kColorOption->SetColorOption(g_colorFrameCurrent, SetFrameColor, [this](bool bConfirmed) {
    // Unconfirmed, nothing is stored and the button keeps its colour.
    if (!bConfirmed) return;
    SaveFrameColor();
    engine::Preferences::current().save();
    if (m_buttonColor) m_buttonColor->setNormalColor(g_colorFrameCurrent);
  });
}

void Panel_Setting::OnButtonPersonalPolicy() {
  engine::Device::current().openAddress(ClientFront::current().GetPolicyURL());
}

}  // namespace client
