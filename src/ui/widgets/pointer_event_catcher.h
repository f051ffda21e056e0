#pragma once

#include "engine/core/callbacks.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

namespace client {

// Hands on what a finger does to its object. Added from code, beside whatever else stands there.
class PointerEventCatcher : public engine::Component, public engine::PointerHandler {
 public:
  using PointerEvent = engine::CallbackList<const engine::Pointer&>;

  PointerEvent onPointerEnter;
  PointerEvent onPointerExit;
  PointerEvent onPointerClick;
  PointerEvent onPointerDown;
  PointerEvent onPointerUp;

  void onHover(const engine::Pointer& pointer, bool over) override;
  void onClick(const engine::Pointer& pointer) override { onPointerClick.run(pointer); }
  void onPress(const engine::Pointer& pointer) override { onPointerDown.run(pointer); }
  void onRelease(const engine::Pointer& pointer) override { onPointerUp.run(pointer); }
};

}  // namespace client
