#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/render/line_renderer.h"

namespace engine {
class Shader;
}

namespace client {

// What a step of FXParamAnim changes. At a speed factor of 2 the end values stand at half the step.
struct FxParamAniControl {
  static void describe(engine::Description& d);
  float speedFactor = 1;
};

struct FxParamAniDataLineRender : FxParamAniControl {
  static void describe(engine::Description& d);
  void Update(float fProgress) const;

  engine::Ref<engine::LineRenderer> targetLine;
  float startWidths = 0;
  float endWidths = 0;
};

struct FxParamAniDataScale : FxParamAniControl {
  static void describe(engine::Description& d);
  void Update(float fProgress) const;

  engine::Ref<engine::SceneObject> targetObj;
  engine::Vec3 startScale{0};
  engine::Vec3 endScale{0};
};

struct FxParamAniDataMat : FxParamAniControl {
  static void describe(engine::Description& d);
  void Start();
  void Update(float fProgress) const;
  void End() const;

  engine::Ref<engine::Renderer> targetRenderer;
  std::string strChangeShaderName;  // for the time of the step; may be empty
  bool useRestore = false;          // and the old one afterwards
  std::shared_ptr<const engine::Shader> restoreShader;

  bool isFloat = false;
  std::string matParams;
  float startValue = 0;
  float endValue = 0;

  std::string colorParam;
  bool isColorAlpha = false;
  float startAlpha = 0;
  float endAlpha = 0;
  bool isColor = false;  // wins over the alpha
  engine::Color startColor;
  engine::Color endColor;
};

struct FxParamAniData {
  static void describe(engine::Description& d);
  void Start();
  void Update(float fProgress) const;
  void End() const;

  float fDuration = 1;
  std::vector<FxParamAniDataLineRender> lineControl;
  std::vector<FxParamAniDataScale> scaleControl;
  std::vector<FxParamAniDataMat> matControl;
};

}  // namespace client
