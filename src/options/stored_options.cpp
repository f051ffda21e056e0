/*
 * Carries the player's options from the preferences to sound, rendering, controls and the frame's
 * colour. LoadSetting first has CheckData repair the stored set, then sends every value through
 * the same setters that apply a change while playing. The setters don't store anything:
 * SaveSettingValue and SaveFrameColor do that, so a value that is only set is gone at the next
 * load.
 */
#include "options/stored_options.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/scene/world.h"
#include "engine/ui/click_sound.h"
#include "foundation/client_front.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object_manager.h"

namespace client {
namespace {

// Raising this number makes CheckData put all options back to their defaults once on each device.
constexpr int ms_iSettingVersion = 1;
// CheckData looks after just the options listed here, so a new one must be added to get its
// default stored.
constexpr std::array kOptions{
    &kept::OptionSound,          &kept::OptionMusic, &kept::OptionControl, &kept::OptionQuality,
    &kept::OptionVillageControl, &kept::FrameR,      &kept::FrameG,        &kept::FrameB};

}  // namespace

const KeptFloat& StoredOptions::OptionOf(eSettingSliderType eType) {
  // Any type but BGM ends at the sound option, None included.
  return eType == eSettingSliderType::BGM ? kept::OptionMusic : kept::OptionSound;
}

const KeptFloat& StoredOptions::OptionOf(eSettingRadioType eType) {
  switch (eType) {
    case eSettingRadioType::Quality:
      return kept::OptionQuality;
    case eSettingRadioType::MMOControl:
      return kept::OptionVillageControl;
    default:
      return kept::OptionControl;
  }
}

void StoredOptions::CheckData() {
  const bool complete = kept::OptionsVersion.Get() == ms_iSettingVersion &&
                        std::all_of(kOptions.begin(), kOptions.end(), [](const auto* option) { return option->Has(); });
  if (complete) return;
  // One missing option or another version resets the whole set, also the values that were there.
  kept::OptionsVersion.Set(ms_iSettingVersion);
  for (const KeptFloat* option : kOptions) option->Set(option->GetDefault());
}

void StoredOptions::LoadSetting() {
  // Must come first, as the reads below rely on a complete set.
  CheckData();
  for (const auto type : {eSettingSliderType::Sound, eSettingSliderType::BGM}) {
    SetSliderSettingValue(type, GetSettingValue(type));
  }
  SetFrameColor({kept::FrameR.Get(), kept::FrameG.Get(), kept::FrameB.Get(), 1});
  for (const auto type : {eSettingRadioType::Control, eSettingRadioType::Quality, eSettingRadioType::MMOControl}) {
    SetRadioSettingValue(type, GetSettingValue(type));
  }
}

void StoredOptions::SetSliderSettingValue(eSettingSliderType eType, float fValue) {
  SoundManager* sounds = SoundManager::Instance();
  if (eType == eSettingSliderType::BGM) {
    // SetBGMVolume takes no argument, so the static has to hold the new volume before the call. It
    // is set without a SoundManager too.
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
  if (eType == eSettingRadioType::Control) {
    // The two control options run in opposite senses: 1 turns the analog stick on here, while 1
    // for MMOControl below turns touch movement off.
    ms_bUseAnalogStick = fValue > 0;
    ClientFront::current().SetUseAnalogStick(ms_bUseAnalogStick);
  }
  if (eType == eSettingRadioType::Quality) engine::renderSettings().setQuality(static_cast<int>(std::lround(fValue)));
  if (eType == eSettingRadioType::MMOControl) ms_bTouchMoveMode = fValue <= 0;
}

// --- the frame's colour ---

engine::Camera* StoredOptions::GetFrameCamera() {
  constexpr std::uint32_t kInterfaceOnly = 1u << 5;
  const engine::World* world = engine::World::currentOrNone();
  if (world == nullptr) return nullptr;
  for (engine::Camera* camera : engine::Camera::all(*world)) {
    // The mask must equal layer 5 alone (value 32); a camera that draws this layer among others
    // doesn't match.
    if (camera->clear == engine::ClearMode::Color && camera->cullingMask == kInterfaceOnly) return camera;
  }
  return nullptr;
}

void StoredOptions::SetFrameColor(const engine::Color& color) {
  // Remembered even where no frame camera exists, so SaveFrameColor has the right colour in any
  // scene.
  g_colorFrameCurrent = color;
  if (engine::Camera* camera = GetFrameCamera()) camera->background = color;
}

void StoredOptions::SaveFrameColor() {
  // Alpha isn't kept; LoadSetting fills in 1.
  kept::FrameR.Set(g_colorFrameCurrent.r);
  kept::FrameG.Set(g_colorFrameCurrent.g);
  kept::FrameB.Set(g_colorFrameCurrent.b);
}

}  // namespace client
