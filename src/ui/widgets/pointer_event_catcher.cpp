/*
 * Splits the engine's one hover event into separate callbacks for enter and exit.
 */
#include "ui/widgets/pointer_event_catcher.h"

namespace client {

void PointerEventCatcher::onHover(const engine::Pointer& pointer, bool over) {
  (over ? onPointerEnter : onPointerExit).run(pointer);
}

}  // namespace client
