/*
 * Joins the shared picker to the component's life: onStart runs the routine that fills the list,
 * and onFrame passes on the time step by which the picker counts down and notices that it should
 * close.
 */
#pragma once

#include <cstdint>

#include "foundation/singleton.h"
#include "village/signs/picker_window.h"

namespace client {

// Offers ready-made sentences, which everybody reads in his own language.
class MMOSpeechBox : public SingletonMono<MMOSpeechBox>, public PickerWindow {
 public:
  static constexpr const char* g_strKey = "\\Chat\\";
  static void describe(engine::Description& d);

  void OnButtonItemFunc(std::int32_t iStringID);

  void onCreate() override;
  void onStart() override { run(Fill()); }
  void onFrame() override { Process(world().clock().deltaTime()); }

 private:
  void CreateItems(engine::SceneObject& kGrid) override;

  engine::Ref<engine::SceneObject> m_objMMOSpeechItemResource;
};

}  // namespace client
