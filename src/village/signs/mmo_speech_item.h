/*
 * Declares a picker entry that knows just a number and a callback, so whoever fills the picker
 * decides what a tap on the sentence does.
 */
#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

// One ready-made sentence in its picker.
class MMOSpeechItem : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetItem(std::int32_t iStringID, CommonCallBackInt funcOnButton);
  void OnButtonItem();

 private:
  engine::Ref<engine::Label> m_labelSpeech;
  CommonCallBackInt m_funcOnButton;
  std::int32_t m_iStringID = 0;
};

}  // namespace client
