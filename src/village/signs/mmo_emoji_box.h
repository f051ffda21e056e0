#pragma once

#include <cstdint>

#include "foundation/singleton.h"
#include "village/signs/picker_window.h"

namespace client {

class MMOEmojiItem;

// Offers the emoji pictures. A chosen one shows above the avatar and in the chat.
class MMOEmojiBox : public SingletonMono<MMOEmojiBox>, public PickerWindow {
 public:
  static constexpr const char* g_strChattingEmojiKey = "\\Emoji\\";
  static void describe(engine::Description& d);

  void OnButtonEmojiItemFunc(std::int32_t iID);

  void onCreate() override;
  void onStart() override { run(Fill()); }
  void onFrame() override { Process(world().clock().deltaTime()); }

 private:
  void CreateItems(engine::SceneObject& kGrid) override;

  engine::Ref<engine::SceneObject> m_objMMOEmojiItemResource;
};

}  // namespace client
