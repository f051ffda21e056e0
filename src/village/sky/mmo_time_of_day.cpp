/*
 * Moves fog, ambient light, main light, water and wetness from one time of day and weather to
 * another. The static Change records both in static members, which outlive the scene, and passes
 * them to the scene's instance; a new instance takes them up in onStart. The member Change picks
 * the target and either shows it at once or starts a timer, during which onFrame has Blend bring
 * the current Air closer. Show writes an Air out, and CurrentAir reads it back as the start of the
 * next step.
 */
#include "village/sky/mmo_time_of_day.h"

#include <algorithm>
#include <cmath>

#include "engine/core/find.h"
#include "engine/core/random.h"
#include "engine/graphics/material.h"
#include "engine/input/input.h"
#include "engine/render/particle_system.h"
#include "engine/render/render_settings.h"
#include "engine/render/renderer.h"
#include "foundation/effects/auto_destruct_shuriken.h"
#include "foundation/sound/sound_manager.h"
#include "shell/server_info/server_info.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"

namespace client {
namespace {

constexpr std::string_view kDay = "Day", kNight = "Night";
constexpr int kAmbientChannel = 0;

const engine::PropertyId kCaustic = "_Caustic_Str", kGloss = "_Glossness", kFoam = "_FoamStr",
                         kWaterColor01 = "_WaterColor01", kWaterColor02 = "_WaterColor02",
                         kWeather = "_Weather";  // of everything outdoors: how wet, how white

// A weather's place in the lists that begin with the first one that isn't clear.
template <class T>
T* ForWeather(std::vector<T>& listFromRain, eMMOWeather eWeather) {
  // Weather 1 has place 0. For 0 the subtraction wraps round to the largest size_t, which fails
  // the check below and gives null, as does a weather the list is too short for.
  const auto place = static_cast<std::size_t>(eWeather) - 1;
  return place < listFromRain.size() ? &listFromRain[place] : nullptr;
}

}  // namespace

void MMOTimeOfDay::WaterData::describe(engine::Description& d) {
  d.field("causticStrength", &WaterData::causticStrength)
      .field("glossness", &WaterData::glossness)
      .field("foamStrength", &WaterData::foamStrength)
      .field("waterColor01", &WaterData::waterColor01)
      .field("waterColor02", &WaterData::waterColor02);
}

void MMOTimeOfDay::WeatherData::describe(engine::Description& d) {
  d.field("fogOn", &WeatherData::fogOn)
      .field("fogColor", &WeatherData::fogColor)
      .field("fogStart", &WeatherData::fogStart)
      .field("lightColor", &WeatherData::lightColor);
}

void MMOTimeOfDay::Data::describe(engine::Description& d) {
  d.field("key", &Data::key)
      .field("fogOn", &Data::fogOn)
      .field("fogColor", &Data::fogColor)
      .field("fogStart", &Data::fogStart)
      .field("fogEnd", &Data::fogEnd)
      .field("skyColor", &Data::skyColor)
      .field("equatorColor", &Data::equatorColor)
      .field("groundColor", &Data::groundColor)
      .field("lightColor", &Data::lightColor)
      .field("waterData", &Data::waterData)
      .field("weatherData", &Data::weatherData)
      .field("onActivate", &Data::onActivate)
      .field("onDeactivate", &Data::onDeactivate);
}

void MMOTimeOfDay::SeasonData::describe(engine::Description& d) {
  d.field("id", &SeasonData::id)
      .field("onActivate", &SeasonData::onActivate)
      .field("onDeactivate", &SeasonData::onDeactivate);
}

void MMOTimeOfDay::describe(engine::Description& d) {
  d.field("transitionDuration", &MMOTimeOfDay::transitionDuration)
      .field("mainLight", &MMOTimeOfDay::mainLight)
      .field("water", &MMOTimeOfDay::water)
      .field("weatherFX", &MMOTimeOfDay::weatherFX)
      .field("dataList", &MMOTimeOfDay::dataList)
      .field("seasonList", &MMOTimeOfDay::seasonList);
}

void MMOTimeOfDay::Change(bool bDay, eMMOWeather eWeather) {
  // The old key is needed twice below: an empty one means there is nothing to blend from, and a
  // different one means that listeners must hear of it.
  const std::string lastKey = std::exchange(ms_strLastKey, bDay ? kDay : kNight);
  ms_eLastWeather = eWeather;
  // Stopped in any case, so rain ends with its weather and isn't started twice.
  SoundManager::StopENV(kAmbientChannel);
  if (MMOTimeOfDay* scene = Instance()) {
    scene->Change(ms_strLastKey, lastKey.empty(), eWeather);
    const bool rains = eWeather == eMMOWeather::Rain && !scene->weatherFX.empty();
    if (rains) SoundManager::PlayENV(kAmbientChannel, "Rain2", false);
  }
  // A change of weather alone isn't reported, but a change of day is, even with no instance in the
  // scene.
  if (ms_strLastKey != lastKey) onDayChanged.run(bDay);
}

// Before the first Change the key is empty, which counts as day.
bool MMOTimeOfDay::IsDay() { return ms_strLastKey != kNight; }

// After this a new scene keeps its own look until the next Change, which then takes effect at
// once.
void MMOTimeOfDay::Forget() {
  ms_strLastKey.clear();
  ms_eLastWeather = eMMOWeather::Default;
}

void MMOTimeOfDay::onCreate() {
  if (!Init()) return;
  // Each time of day is switched off first, so that later only the chosen one is on.
  for (Data& data : dataList) data.onDeactivate.invoke(*this);
  // A running timer would send onFrame into Blend, which needs a target, and there is none yet.
  m_kTransitionTimer.Stop();
  if (!water) return;
  m_kWaterMaterial = water->material();
  if (!m_kWaterMaterial) return;
  // The material's own values are where a blend of the water begins.
  m_kCurrentWaterData = {m_kWaterMaterial->getFloat(kCaustic), m_kWaterMaterial->getFloat(kGloss),
                         m_kWaterMaterial->getFloat(kFoam), m_kWaterMaterial->getColor(kWaterColor01),
                         m_kWaterMaterial->getColor(kWaterColor02)};
}

void MMOTimeOfDay::onStart() {
  // Shown at once, since the time of day was already there before this scene.
  if (!ms_strLastKey.empty()) Change(ms_strLastKey, true, ms_eLastWeather);
  DressForSeason();
}

// Its rain isn't heard in the next scene.
void MMOTimeOfDay::onDestroy() {
  SoundManager::StopENV(kAmbientChannel);
  // The value is global and would leave the next scene wet or white.
  engine::setGlobalVector(kWeather, engine::Vec4(0));
  SingletonMono::onDestroy();
}

void MMOTimeOfDay::DressForSeason() {
  // The others go off before the current one goes on, so an object that two seasons share ends up
  // on.
  for (SeasonData& season : seasonList) season.onDeactivate.invoke(*this);
  auto* now = engine::findBy(seasonList, ServerInfo::ms_iSeasonTheme, &SeasonData::id);
  if (now) now->onActivate.invoke(*this);
}

bool MMOTimeOfDay::Change(std::string_view strKey, bool bImmediate, eMMOWeather eWeather) {
  // Stands before the early returns, so a repeated call with the same time and weather still
  // renews the effect, for instance once there is a local player to carry it.
  ChangeWeather(eWeather);
  auto* found = engine::findBy(dataList, strKey, &Data::key);
  if (found == nullptr) return false;
  const WeatherData* weather = ForWeather(found->weatherData, eWeather);
  // Both point into the lists, so the same entry means the same target, and a blend under way
  // isn't started over. The lists must not be resized meanwhile.
  if (m_kTargetData == found && m_kWeatherData == weather) return false;

  // Goes before the new activation: if just the weather changes, old and new are the same entry,
  // which has to end up active.
  if (m_kTargetData) m_kTargetData->onDeactivate.invoke(*this);
  m_kTargetData = found;
  m_kWeatherData = weather;
  const Air target = AirOf(*found, weather);
  if (bImmediate || transitionDuration <= 0) {
    Show(target);
    m_kTransitionTimer.Stop();
  } else {
    engine::Fog& fog = engine::renderSettings().lighting.fog;
    // One speed for both ends of the fog, set by the longer way. With start going from 10 to 40,
    // end from 100 to 160 and 3 seconds, it is 60 / 3 = 20 a second: the start arrives after 1.5
    // seconds, the end after 3.
    m_fFogTransitionSpeed =
        std::max(std::abs(target.fog.start - fog.start), std::abs(target.fog.end - fog.end)) / transitionDuration;
    // On for the whole blend, so that fog can come or go gradually; the target's own setting
    // arrives with the last Show.
    fog.on = true;
    m_kTransitionTimer = TimeHelper(true);
  }
  found->onActivate.invoke(*this);
  return true;
}

bool MMOTimeOfDay::ChangeWeather(eMMOWeather eWeather) {
  // The old effect is told to stop and let go, not destroyed here, so drops in the air needn't
  // vanish at once.
  if (m_kWeatherFX) m_kWeatherFX->stop();
  m_kWeatherFX.reset();
  const auto* effect = ForWeather(weatherFX, eWeather);
  MMOActorLocalPlayer* player = MMOActorManager::ms_kLocalPlayer.get();
  if (effect == nullptr || !*effect || player == nullptr) return false;
  // Hangs below the local player and so moves along with him.
  engine::SceneObject* copy = world().clone(**effect, &player->object());
  copy->setActive(true);
  copy->getOrAdd<AutoDestructShuriken>();
  m_kWeatherFX = copy->getBelow<engine::ParticleSystem>();
  return true;
}

void MMOTimeOfDay::onFrame() {
  if (!m_kTransitionTimer.IsStopped()) {
    Blend(world().clock().deltaTime());
  } else {
    ChangeByKeys();
  }
}

MMOTimeOfDay::Air MMOTimeOfDay::AirOf(const Data& kData, const WeatherData* kWeather) {
  Air air{{kData.fogOn, kData.fogColor, kData.fogStart, kData.fogEnd},
          kData.skyColor,
          kData.equatorColor,
          kData.groundColor,
          kData.lightColor,
          kData.waterData};
  // A weather replaces the fog, except for its end, and the main light; ambient colours and water
  // stay those of the time of day.
  if (kWeather) {
    air.fog = {kWeather->fogOn, kWeather->fogColor, kWeather->fogStart, kData.fogEnd};
    air.lightColor = kWeather->lightColor;
    // Reverses ForWeather: the second entry has place 1 and so is weather 2. That holds only if
    // kWeather points into this very kData's list.
    const auto weather = static_cast<eMMOWeather>(kWeather - kData.weatherData.data() + 1);
    air.rain = weather == eMMOWeather::Rain ? 1 : 0;
    air.snow = weather == eMMOWeather::Snow ? 1 : 0;
  }
  return air;
}

MMOTimeOfDay::Air MMOTimeOfDay::CurrentAir() const {
  const engine::Lighting& light = engine::renderSettings().lighting;
  return {light.fog,
          light.ambientSky,
          light.ambientEquator,
          light.ambientGround,
          mainLight ? mainLight->color() : engine::Color{},
          m_kCurrentWaterData,
          m_fRain,
          m_fSnow};
}

void MMOTimeOfDay::Show(const Air& kAir) {
  engine::Lighting& light = engine::renderSettings().lighting;
  light.fog = kAir.fog;
  light.ambientSky = kAir.skyColor;
  light.ambientEquator = kAir.equatorColor;
  light.ambientGround = kAir.groundColor;
  if (mainLight) mainLight->setColor(kAir.lightColor);
  m_fRain = kAir.rain;
  m_fSnow = kAir.snow;
  engine::setGlobalVector(kWeather, {m_fRain, m_fSnow, 0, 0});
  // Kept even without a water material, because CurrentAir takes the water from here.
  m_kCurrentWaterData = kAir.water;
  if (!m_kWaterMaterial) return;
  m_kWaterMaterial->setFloat(kCaustic, kAir.water.causticStrength);
  m_kWaterMaterial->setFloat(kGloss, kAir.water.glossness);
  m_kWaterMaterial->setFloat(kFoam, kAir.water.foamStrength);
  m_kWaterMaterial->setColor(kWaterColor01, kAir.water.waterColor01);
  m_kWaterMaterial->setColor(kWaterColor02, kAir.water.waterColor02);
}

void MMOTimeOfDay::Blend(float fDelta) {
  const Air target = AirOf(*m_kTargetData, m_kWeatherData);
  // Ends on the exact target, whatever the steps have reached, and brings the target's fog switch
  // with it.
  if (m_kTransitionTimer.GetElapsedTime() >= transitionDuration) {
    Show(target);
    m_kTransitionTimer.Stop();
    return;
  }
  // A step is a share of 1, not of the distance left: over 5 seconds, a number going from 0 to 1
  // takes all 5, one going from 0.4 to 0.6 just 1. Whatever has more than 1 to go jumps the rest
  // at the end. The duration is above 0 here, as Change shows its target at once otherwise.
  const float step = fDelta / transitionDuration, fogStep = m_fFogTransitionSpeed * fDelta;
  const auto approach = [step](auto& now, const auto& goal) { now = engine::moveTowards(now, goal, step); };
  Air air = CurrentAir();
  approach(air.fog.color, target.fog.color);
  air.fog.start = engine::moveTowards(air.fog.start, target.fog.start, fogStep);
  air.fog.end = engine::moveTowards(air.fog.end, target.fog.end, fogStep);
  approach(air.skyColor, target.skyColor);
  approach(air.equatorColor, target.equatorColor);
  approach(air.groundColor, target.groundColor);
  approach(air.lightColor, target.lightColor);
  approach(air.rain, target.rain);
  approach(air.snow, target.snow);
  approach(air.water.causticStrength, target.water.causticStrength);
  approach(air.water.glossness, target.water.glossness);
  approach(air.water.foamStrength, target.water.foamStrength);
  approach(air.water.waterColor01, target.water.waterColor01);
  approach(air.water.waterColor02, target.water.waterColor02);
  Show(air);
}

// For who builds the village: another time and weather at a keystroke.
void MMOTimeOfDay::ChangeByKeys() {
  const engine::Input& input = engine::Input::current();
  if (!input.keyHeld("Left Shift") || !input.keyHeld("Left Ctrl") || !input.keyPressed("Z")) return;
  if (dataList.empty()) return;
  engine::Random& random = engine::Random::shared();
  constexpr int kTries = 10;
  // The number of tries is limited, since a list that holds only the current key would keep this
  // going forever.
  for (int i = 0; i < kTries; ++i) {
    const std::string& key = dataList[random.range(0, static_cast<int>(dataList.size()))].key;
    if (key == ms_strLastKey) continue;
    // Takes the static way, so the remembered key, the rain's sound and the listeners follow. A
    // key other than "Day" becomes night.
    return Change(key == kDay, static_cast<eMMOWeather>(random.range(0, 3)));
  }
}

}  // namespace client
