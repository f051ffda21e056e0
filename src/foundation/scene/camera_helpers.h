#pragma once

#include <string>

#include "engine/graphics/window.h"
#include "engine/render/camera.h"

namespace client {

// A narrow screen shows exactly what others do, and leaves a strip above it free.
void KeepSameView(engine::Camera& kCamera);

// Shows the picture of its camera as in a mirror.
class MirrorCamera : public engine::Component, public engine::CameraListener {
 public:
  void onPreCull(engine::Camera& camera) override;
  void onPreRender(engine::Camera& camera) override { camera.mirrored = true; }
  void onPostRender(engine::Camera& camera) override { camera.mirrored = false; }
};

// Lets its camera draw everything with one shader.
class CameraShaderReplacer : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onStart() override;

 private:
  std::string replacementShader;
};

// Keeps a game's picture in an area of fixed proportions in the middle of the screen. Sizes count
// interface units.
class GameViewPort : public engine::Component {
 public:
  int FixedHeight = 720;  // of the whole screen
  int Width = 912;
  int Height = 454;
  int HeightMargin = 20;  // above the middle

  static void describe(engine::Description& d);
  void Play();
  void onCreate() override { Play(); }
  void onStart() override { Play(); }
  void onFrame() override {
    if (m_kScreen.changed()) Play();
  }

 private:
  engine::Ref<engine::Camera> targetCamera;
  engine::ScreenWatch m_kScreen;
};

}  // namespace client
