/*
 * Registers the components of the lockstep controls and manager with the engine in a single call;
 * a class joins them by being added to the template list and having its header included.
 */
#include "lockstep/play/classes.h"

#include "engine/scene/class_info.h"
#include "lockstep/play/analog_move_handler.h"
#include "lockstep/play/digital_move_handler.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/pad_buttons.h"
#include "lockstep/play/pad_root.h"
#include "lockstep/play/test_bed.h"

namespace client {

void RegisterLockStepClasses() {
  engine::registerClasses<AnalogMoveHandler, CButton, DigitalButton, DigitalMoveHandler, InputControl, LockStepManager,
                          PadRoot, TestBed>();
}

}  // namespace client
