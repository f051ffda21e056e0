#pragma once

#include "foundation/singleton.h"
#include "village/common/actor_values.h"
#include "village/signs/picker_window.h"

namespace client {

// Offers what the avatar can do: all that has a picture.
class MMOActionBox : public SingletonMono<MMOActionBox>, public PickerWindow {
 public:
  static void describe(engine::Description& d);

  void OnButtonActionItemFunc(eMMOActorAction eAction);

  void onCreate() override;
  void onStart() override { run(Fill()); }
  void onFrame() override { Process(world().clock().deltaTime()); }

 private:
  void CreateItems(engine::SceneObject& kGrid) override;

  engine::Ref<engine::SceneObject> m_objMMOActionItemResource;
};

}  // namespace client
