#include "options/stored_options.h"

#include <algorithm>
#include <cmath>

#include "engine/files/preferences.h"
#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/scene/world.h"
#include "engine/ui/click_sound.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object_manager.h"

namespace client {
namespace {

constexpr int ms_iSettingVersion = 1;
constexpr const char* ms_strREGVersion = "Setting_Version";

struct Option {
  std::string_view strName;
  float fDefault;
};
constexpr Option kOptions[] = {
    {"Sound", 1},
    {"BGM", 1},
    {"Control", 0},
    {"Quality", 0},
    {"MMOControl", 1},
    {"FrameR", StoredOptions::g_colorFrameDefault.r},
    {"FrameG", StoredOptions::g_colorFrameDefault.g},
    {"FrameB", StoredOptions::g_colorFrameDefault.b},
};

std::string KeyOf(std::string_view strName) { return "Setting_" + std::string(strName); }

}  // namespace

float StoredOptions::Load(std::string_view strName) {
  const auto option = std::find_if(std::begin(kOptions), std::end(kOptions),
                                   [strName](const Option& o) { return o.strName == strName; });
  return engine::Preferences::current().getFloat(KeyOf(strName), option != std::end(kOptions) ? option->fDefault : 0);
}

void StoredOptions::Save(std::string_view strName, float fValue) {
  engine::Preferences::current().setFloat(KeyOf(strName), fValue);
}

void StoredOptions::CheckData() {
  engine::Preferences& preferences = engine::Preferences::current();
  const bool complete = preferences.getInt(ms_strREGVersion) == ms_iSettingVersion &&
                        std::all_of(std::begin(kOptions), std::end(kOptions), [&preferences](const Option& option) {
                          return preferences.has(KeyOf(option.strName));
                        });
  if (complete) return;
  preferences.setInt(ms_strREGVersion, ms_iSettingVersion);
  for (const Option& option : kOptions) Save(option.strName, option.fDefault);
}

void StoredOptions::LoadSetting() {
  CheckData();
  for (const auto type : {eSettingSliderType::Sound, eSettingSliderType::BGM}) {
    SetSliderSettingValue(type, GetSettingValue(type));
  }
  SetFrameColor({Load("FrameR"), Load("FrameG"), Load("FrameB"), 1});
  for (const auto type : {eSettingRadioType::Control, eSettingRadioType::Quality, eSettingRadioType::MMOControl}) {
    SetRadioSettingValue(type, GetSettingValue(type));
  }
}

void StoredOptions::SetSliderSettingValue(eSettingSliderType eType, float fValue) {
  SoundManager* sounds = engine::World::currentOrNone() ? SoundManager::Instance() : nullptr;
  if (eType == eSettingSliderType::BGM) {
    SoundManager::m_fBGMVolume = fValue;
    if (sounds != nullptr) sounds->SetBGMVolume();
    return;
  }
  SoundManager::m_fUISoundVolume = fValue;
  engine::ClickSound::setGlobalVolume(fValue);
  if (sounds != nullptr) sounds->SetOtherVolume(fValue);
  SoundObjectManager::Instance().VolumeRefresh();
}

void StoredOptions::SetRadioSettingValue(eSettingRadioType eType, float fValue) {
  if (eType == eSettingRadioType::Control) ms_bUseAnalogStick = fValue > 0;
  if (eType == eSettingRadioType::Quality) engine::renderSettings().setQuality(static_cast<int>(std::lround(fValue)));
  if (eType == eSettingRadioType::MMOControl) ms_bTouchMoveMode = fValue <= 0;
}

// --- the frame's colour ---

engine::Camera* StoredOptions::GetFrameCamera() {
  constexpr std::uint32_t kInterfaceOnly = 1u << 5;
  const engine::World* world = engine::World::currentOrNone();
  if (world == nullptr) return nullptr;
  for (engine::Camera* camera : engine::Camera::all(*world)) {
    if (camera->clear == engine::ClearMode::Color && camera->cullingMask == kInterfaceOnly) return camera;
  }
  return nullptr;
}

void StoredOptions::SetFrameColor(const engine::Color& color) {
  g_colorFrameCurrent = color;
  if (engine::Camera* camera = GetFrameCamera()) camera->background = color;
}

void StoredOptions::SaveFrameColor() {
  Save("FrameR", g_colorFrameCurrent.r);
  Save("FrameG", g_colorFrameCurrent.g);
  Save("FrameB", g_colorFrameCurrent.b);
}

}  // namespace client
