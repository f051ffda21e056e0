#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"
#include "foundation/time_helper.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace client {

// How properties of a material change for a while.
struct MMOMaterialPropertyCurveData {
  enum class ePropertyType : std::int32_t { Float, Color };

  struct SingleCurveData {
    static void describe(engine::Description& d);
    std::string propertyName;
    ePropertyType propertyType = ePropertyType::Float;
    float targetValue = 0;
    engine::Color targetColor;
    engine::Curve curve;  // over the whole time, from the material's own value at 0 to the target at 1
  };

  static void describe(engine::Description& d);
  std::vector<SingleCurveData> curves;
  float duration = 0;
};

inline constexpr std::array kCurvePropertyTypes{"Float", "Color"};
inline const auto& enumNames(MMOMaterialPropertyCurveData::ePropertyType) { return kCurvePropertyTypes; }

// Plays them on one material of a renderer, which then gets its own back.
class MMOMaterialPropertyAnimator : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void Play();

  void onCreate() override;
  void onFrame() override;

 private:
  void PutMaterial(const std::shared_ptr<engine::Material>& kMaterial);

  engine::Ref<engine::Renderer> targetRenderer;
  std::int32_t targetMaterialIndex = 0;
  MMOMaterialPropertyCurveData curveData;
  std::shared_ptr<engine::Material> m_kOriginalMaterial, m_kTempMaterial;
  TimeHelper m_kTimer{true};
};

}  // namespace client
