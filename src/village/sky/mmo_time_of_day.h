#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callbacks.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/scene_event.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "net/socket/village_values.h"

namespace engine {
class Light;
class Material;
class ParticleSystem;
class Renderer;
}  // namespace engine

namespace client {

// Shows the time of day and the weather that the server has for the whole village: light, fog, water, rain and snow.
class MMOTimeOfDay : public SingletonMono<MMOTimeOfDay> {
 public:
  struct WaterData {
    static void describe(engine::Description& d);
    float causticStrength = 0, glossness = 0, foamStrength = 0;
    engine::Color waterColor01{}, waterColor02{};
  };
  // What a weather changes of a preset.
  struct WeatherData {
    static void describe(engine::Description& d);
    bool fogOn = false;
    engine::Color fogColor{};
    float fogStart = 0;
    engine::Color lightColor{};
  };
  struct Data {
    static void describe(engine::Description& d);
    std::string key;  // "Day" or "Night"
    bool fogOn = false;
    engine::Color fogColor{};
    float fogStart = 0, fogEnd = 0;
    engine::Color skyColor{}, equatorColor{}, groundColor{}, lightColor{};
    WaterData waterData;
    std::vector<WeatherData> weatherData;  // from Rain on
    engine::SceneEvent onActivate, onDeactivate;
  };
  struct SeasonData {
    static void describe(engine::Description& d);
    std::int32_t id = 0;
    engine::SceneEvent onActivate, onDeactivate;
  };

  static void describe(engine::Description& d);
  inline static engine::CallbackList<bool> onDayChanged;

  // What the server says. The first time of a run it shows at once, later the scene fades to it.
  static void Change(bool bDay, eMMOWeather eWeather);
  static bool IsDay();   // also before it is known
  static void Forget();  // as at the program's start

  // False where nothing but the weather's particles is new.
  bool Change(std::string_view strKey, bool bImmediate, eMMOWeather eWeather);
  bool ChangeWeather(eMMOWeather eWeather);

  void onCreate() override;
  void onStart() override;
  void onFrame() override;
  void onDestroy() override;

 private:
  // Everything that a preset colours, as it shows.
  struct Air {
    engine::Fog fog;
    engine::Color skyColor, equatorColor, groundColor, lightColor;
    WaterData water;
    float rain = 0, snow = 0;  // how wet and how white the ground is
  };
  static Air AirOf(const Data& kData, const WeatherData* kWeather);
  Air CurrentAir() const;
  void Show(const Air& kAir);
  void Blend(float fDelta);
  void DressForSeason();
  void ChangeByKeys();

  inline static std::string ms_strLastKey;
  inline static eMMOWeather ms_eLastWeather = eMMOWeather::Default;

  float transitionDuration = 2;
  engine::Ref<engine::Light> mainLight;
  engine::Ref<engine::Renderer> water;
  std::vector<engine::Ref<engine::SceneObject>> weatherFX;  // from Rain on
  std::vector<Data> dataList;
  std::vector<SeasonData> seasonList;

  Data* m_kTargetData = nullptr;
  const WeatherData* m_kWeatherData = nullptr;
  TimeHelper m_kTransitionTimer{true};
  float m_fFogTransitionSpeed = 0;
  std::shared_ptr<engine::Material> m_kWaterMaterial;
  WaterData m_kCurrentWaterData;
  float m_fRain = 0, m_fSnow = 0;
  engine::Ref<engine::ParticleSystem> m_kWeatherFX;
};

}  // namespace client
