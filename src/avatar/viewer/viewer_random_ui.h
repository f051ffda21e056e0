/*
 * Declares the handlers behind the random, reset and preset buttons, all of which act on the one
 * actor passed to Initialize. The body and face buttons share the private Randomize and differ
 * only in its first argument, so a change there affects both.
 */
#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class MMOCharacterViewerActor;

// Random and plain looks, and the ready-made avatars.
class MMOCharacterViewerRandomUI : public engine::Component {
 public:
  void Initialize(MMOCharacterViewerActor* kActor);

  void OnClickRandomizeAll(bool bWithPreset);
  void OnClickRandomizeBody(bool bWithPreset) { Randomize(false, bWithPreset); }
  void OnClickRandomizeFace(bool bWithPreset) { Randomize(true, bWithPreset); }
  void OnClickRandomizeSkinColor();
  void OnClickRandomizeCloth();
  void OnClickRandomizeClothColor();
  void OnClickResetAll();
  void OnClickResetBody();
  void OnClickResetFace();
  void OnClickResetSkinColor();
  void OnClickResetCloth();
  void OnClickResetClothColor();

  static void describe(engine::Description& d);

 private:
  void Randomize(bool bFace, bool bWithPreset);

  engine::Ref<engine::SceneObject> m_kUserPresetGrid;
  engine::Ref<MMOCharacterViewerActor> m_kActor;
};

}  // namespace client
