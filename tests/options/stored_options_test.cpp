/*
 * Checks how StoredOptions moves settings between the preferences and the running client. Loading
 * writes defaults where values are missing, then applies what is stored to static switches, the
 * render settings and, for the frame colour, a camera. The tests go through the static calls and
 * look at both ends, the stored keys and the applied values.
 */
#include "options/stored_options.h"

#include <gtest/gtest.h>

#include "engine/files/preferences.h"
#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {
namespace {

class StoredOptionsTest : public testing::Test {
 protected:
  // New for each test, so each begins without stored settings. StoredOptions is never handed this
  // object, yet reads and writes it.
  engine::Preferences preferences;
};

TEST_F(StoredOptionsTest, TheFirstStartWritesTheDefaults) {
  StoredOptions::LoadSetting();
  EXPECT_EQ(preferences.getInt("Setting_Version"), 1);
  const std::pair<const char*, float> kDefaults[] = {
      {"Setting_Sound", 1},      {"Setting_BGM", 1},    {"Setting_Control", 0},   {"Setting_Quality", 0},
      {"Setting_MMOControl", 1}, {"Setting_FrameR", 0}, {"Setting_FrameG", 0.8f}, {"Setting_FrameB", 0.7607843f}};
  // The default of -1 makes a missing key fail even where 0 is expected.
  for (const auto& [key, value] : kDefaults) EXPECT_EQ(preferences.getFloat(key, -1), value) << key;
  EXPECT_FALSE(StoredOptions::ms_bUseAnalogStick);
  EXPECT_FALSE(StoredOptions::ms_bTouchMoveMode);
}

TEST_F(StoredOptionsTest, StoredValuesAreApplied) {
  // Fills in the defaults first. Only three keys are saved below, and LoadSetting would reset them
  // all if another were missing.
  StoredOptions::CheckData();
  StoredOptions::SaveSettingValue(eSettingRadioType::Control, 1);
  StoredOptions::SaveSettingValue(eSettingRadioType::MMOControl, 0);
  StoredOptions::SaveSettingValue(eSettingRadioType::Quality, 0.6f);
  StoredOptions::LoadSetting();
  EXPECT_TRUE(StoredOptions::ms_bUseAnalogStick);
  // This switch is the reverse of its stored value: MMOControl 0 turns it on, the default 1 leaves
  // it off.
  EXPECT_TRUE(StoredOptions::ms_bTouchMoveMode);
  EXPECT_EQ(engine::renderSettings().quality(), 1);

  // One that is missing takes the others with it.
  preferences.remove("Setting_FrameB");
  StoredOptions::LoadSetting();
  EXPECT_FALSE(StoredOptions::ms_bUseAnalogStick);
  EXPECT_EQ(StoredOptions::GetSettingValue(eSettingRadioType::Quality), 0);
}

TEST_F(StoredOptionsTest, TheFrameColourGoesToTheCameraBehindTheInterface) {
  engine::World world{engine::Clock::Source::Manual};
  const auto camera = [&world](engine::ClearMode clear, std::uint32_t mask) {
    auto* made = world.create("camera")->add<engine::Camera>();
    made->clear = clear;
    made->cullingMask = mask;
    return made;
  };
  // Mask 32 is bit 5 alone, 33 adds bit 0. The first camera fails by its clear mode, the second by
  // its extra bit; only the third fits.
  const engine::Camera* sky = camera(engine::ClearMode::Sky, 32);
  const engine::Camera* all = camera(engine::ClearMode::Color, 33);
  const engine::Camera* frame = camera(engine::ClearMode::Color, 32);
  const engine::Color red{1, 0, 0, 1};
  StoredOptions::SetFrameColor(red);
  EXPECT_EQ(frame->background.r, 1);
  // Red has no green, so a green above 0 proves that the camera kept its own colour.
  EXPECT_NE(sky->background.g, 0);
  EXPECT_NE(all->background.g, 0);
  // Takes no colour: it stores the one set before.
  StoredOptions::SaveFrameColor();
  EXPECT_EQ(preferences.getFloat("Setting_FrameR"), 1);
}

}  // namespace
}  // namespace client
