/*
 * Blends line widths, object scales and material values from a start to an end during one timed
 * step of an effect, and describes their fields. The step passes Start, Update and End on to its
 * controls; material controls alone take part in Start and End, because only they swap a shader.
 * Start has to run before the first Update, so that the values are set on the swapped-in shader,
 * and before End, which puts back the shader that Start remembered. Each control multiplies the
 * progress it is given by its own speedFactor.
 */
#include "foundation/effects/fx_param_ani_data.h"

#include "engine/graphics/material.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {

void FxParamAniControl::describe(engine::Description& d) { d.field("speedFactor", &FxParamAniControl::speedFactor); }

void FxParamAniDataLineRender::describe(engine::Description& d) {
  FxParamAniControl::describe(d);
  d.field("targetLine", &FxParamAniDataLineRender::targetLine);
  d.field("startWidths", &FxParamAniDataLineRender::startWidths);
  d.field("endWidths", &FxParamAniDataLineRender::endWidths);
}

void FxParamAniDataLineRender::Update(float fProgress) const {
  if (!targetLine) return;
  // Both ends of the line get the same width, so the two fields are values over time, not along
  // the line. With widths 1 and 3, a factor of 1 and progress 0.5, both ends are 2 wide.
  const float width = engine::lerp(startWidths, endWidths, speedFactor * fProgress);
  targetLine->setStartWidth(width);
  targetLine->setEndWidth(width);
}

void FxParamAniDataScale::describe(engine::Description& d) {
  FxParamAniControl::describe(d);
  d.field("targetObj", &FxParamAniDataScale::targetObj);
  d.field("startScale", &FxParamAniDataScale::startScale);
  d.field("endScale", &FxParamAniDataScale::endScale);
}

void FxParamAniDataScale::Update(float fProgress) const {
  // slerp turns the scale vector from one direction to the other instead of blending each axis by
  // itself, which matters between unevenly scaled states.
  if (targetObj) targetObj->setLocalScale(engine::slerp(startScale, endScale, speedFactor * fProgress));
}

void FxParamAniDataMat::describe(engine::Description& d) {
  using M = FxParamAniDataMat;
  FxParamAniControl::describe(d);
  d.field("targetRenderer", &M::targetRenderer).field("strChangeShaderName", &M::strChangeShaderName);
  d.field("useRestore", &M::useRestore);
  d.field("isFloat", &M::isFloat).field("matParams", &M::matParams);
  d.field("startValue", &M::startValue).field("endValue", &M::endValue);
  d.field("colorParam", &M::colorParam);
  d.field("isColorAlpha", &M::isColorAlpha).field("startAlpha", &M::startAlpha).field("endAlpha", &M::endAlpha);
  d.field("isColor", &M::isColor).field("startColor", &M::startColor).field("endColor", &M::endColor);
}

void FxParamAniDataMat::Start() {
  const auto material = targetRenderer ? targetRenderer->material() : nullptr;
  if (!material || strChangeShaderName.empty()) return;
  // Has to be read before setShader replaces it.
  if (useRestore) restoreShader = material->shader();
  material->setShader(strChangeShaderName);
}

void FxParamAniDataMat::Update(float fProgress) const {
  const auto material = targetRenderer ? targetRenderer->material() : nullptr;
  if (!material) return;
  const float t = speedFactor * fProgress;
  if (isFloat && !matParams.empty()) material->setFloat(matParams, engine::lerp(startValue, endValue, t));
  if (colorParam.empty()) return;
  if (isColorAlpha) {
    // Red, green and blue come from the shared material at each update; only the alpha is blended.
    engine::Color color = targetRenderer->sharedMaterial()->getColor(colorParam);
    color.a = engine::lerp(startAlpha, endAlpha, t);
    material->setColor(colorParam, color);
  }
  // Set after the alpha, so with both flags on the whole colour, its alpha included, comes from
  // startColor and endColor.
  if (isColor) material->setColor(colorParam, engine::lerp(startColor, endColor, t));
}

void FxParamAniDataMat::End() const {
  const auto material = targetRenderer ? targetRenderer->material() : nullptr;
  if (material && useRestore && restoreShader) material->setShader(restoreShader);
}

void FxParamAniData::describe(engine::Description& d) {
  d.field("fDuration", &FxParamAniData::fDuration).field("lineControl", &FxParamAniData::lineControl);
  d.field("scaleControl", &FxParamAniData::scaleControl).field("matControl", &FxParamAniData::matControl);
}

void FxParamAniData::Start() {
  for (FxParamAniDataMat& control : matControl) control.Start();
}

void FxParamAniData::Update(float fProgress) const {
  for (const auto& control : lineControl) control.Update(fProgress);
  for (const auto& control : scaleControl) control.Update(fProgress);
  // Controls run in list order: where two set the same value of one target, the later one stands.
  for (const auto& control : matControl) control.Update(fProgress);
}

void FxParamAniData::End() const {
  for (const FxParamAniDataMat& control : matControl) control.End();
}

}  // namespace client
