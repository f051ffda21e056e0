/*
 * Once a frame, step() turns touches into presses, drags, releases and clicks, then handles the
 * mouse's hover and wheel and at last the typed keys. Each finger that is down has a Hold, which
 * remembers what it pressed and what it drags until the finger is lifted. Objects are found
 * through cameras, touch areas and panels, and their handlers are called through tell(). Handlers
 * may close windows, destroy objects or switch the system off, so state is stored or copied before
 * they are called and looked up again afterwards.
 */
#include "engine/ui/event_system.h"

#include "engine/core/find.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/panel.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "engine/ui/widget.h"

namespace engine {
namespace {

// How far a finger may slip in a click, as a share of the screen's height.
constexpr float kClickSlip = 0.016f;

// What was closed in this frame hears nothing more: a second finger would answer or buy again.
bool touchable(const SceneObject& object) {
  // An object without a touch area counts as touchable, so that parents which merely listen are
  // reached too.
  const TouchArea* area = object.get<TouchArea>();
  return (area == nullptr || area->enabled()) && !object.leaving();
}

// Handlers may remove components or the object itself, so each one is looked up afresh.
template <class Call>
void tellAll(const Ref<SceneObject>& object, Call&& call) {
  for (std::size_t i = 0; object && i < object->components().size(); ++i) {
    Component& component = *object->components()[i];
    auto* handler = dynamic_cast<PointerHandler*>(&component);
    if (handler && component.enabled()) call(*handler);
  }
}

template <class Call>
void tell(const Ref<SceneObject>& object, Call&& call) {
  if (object && object->active() && touchable(*object)) tellAll(object, call);
}

// The first object upwards of which a component answers true.
template <class Call>
SceneObject* offer(SceneObject* from, Call&& call) {
  for (Ref<SceneObject> object = from; object; object = object->parent()) {
    bool taken = false;
    // The call stands before taken, so the object's other handlers still hear it after one has
    // accepted; the other way round || would skip them.
    tell(object, [&](PointerHandler& handler) { taken = call(handler) || taken; });
    if (taken) return object.get();
  }
  return nullptr;
}

// The widget that shows where a touchable object lies: its own, else the first below it.
const Widget* faceOf(const SceneObject& object) { return object.getBelow<Widget>(); }

// Different panels decide by their drawing order. Otherwise the greater widget depth wins, with 0
// for an object without a widget, and at equal depth the one that stands later.
bool isAbove(const SceneObject& a, const SceneObject& b) {
  const Panel* panelOfA = Panel::above(a);
  const Panel* panelOfB = Panel::above(b);
  if (panelOfA != panelOfB && panelOfA && panelOfB) return Panel::drawnBefore(*panelOfB, *panelOfA);
  const Widget *faceOfA = faceOf(a), *faceOfB = faceOf(b);
  const int depthOfA = faceOfA ? faceOfA->depth() : 0, depthOfB = faceOfB ? faceOfB->depth() : 0;
  return depthOfA != depthOfB ? depthOfA > depthOfB : standsBefore(b, a);
}

SceneObject* topmostOf(const UiCamera& camera, Vec2 pixels) {
  const Ray ray = camera.screenRay(pixels);
  SceneObject* top = nullptr;
  for (const TouchArea& area : TouchArea::allOn()) {
    SceneObject& object = area.object();
    if (!camera.shows(object.layer())) continue;
    const std::optional<Vec2> point = UiCamera::pointOn(object, ray);
    if (!point || !area.contains(*point)) continue;
    const Panel* panel = Panel::above(object);
    // What its panel doesn't show at this point can't be hit, such as a row scrolled out of a
    // list.
    if (panel && !panel->shows(object.toWorld({*point, 0}))) continue;
    if (top == nullptr || isAbove(object, *top)) top = &object;
  }
  return top;
}

bool isRoot(const SceneObject* object) { return object && object->get<UiRoot>() != nullptr; }

}  // namespace

Vec2 Pointer::on(const SceneObject& plane) const {
  // A press on the interface keeps its camera; for others the camera of the plane's layer is used.
  // Without a camera or a point on the plane the result is 0, 0.
  const UiCamera* through = camera ? camera.get() : UiCamera::forLayer(plane.layer());
  return through ? through->pointOn(plane, position).value_or(Vec2(0)) : Vec2(0);
}

SceneObject* EventSystem::interfaceAt(World& world, Vec2 pixels) const {
  SceneObject* top = nullptr;
  for (const UiCamera& camera : UiCamera::allOn()) {
    if (!camera.touchable || camera.target || &camera.world() != &world) continue;
    // A later camera replaces the find of an earlier one, so the order of allOn() decides between
    // cameras, and depth only within one.
    if (SceneObject* seen = topmostOf(camera, pixels)) top = seen;
  }
  return isRoot(top) ? nullptr : top;
}

SceneObject* EventSystem::objectAt(World& world, Vec2 pixels, bool& onInterface) const {
  SceneObject* object = interfaceAt(world, pixels);
  onInterface = object != nullptr;
  // The root stands in for the world, but onInterface stays false. Without a root the object is
  // null, and the touch is still held.
  if (object == nullptr && UiRoot::first()) object = &UiRoot::first()->object();
  return object;
}

EventSystem::Hold* EventSystem::holdOf(int finger) {
  return findWhere(holds_, [finger](const Hold& hold) { return hold.pointer.finger == finger; });
}

void EventSystem::step(World& world) {
  for (const Touch& touch : Input::current().touches()) {
    // Tested for each touch, since a handler of the one before may have switched the system off.
    if (!enabled_) return;
    // Nothing new can be pressed once another scene is on its way: a second tap would do the same thing twice.
    const bool leaving = world.sceneChangePending();
    if (touch.phase == TouchPhase::Began && !leaving) begin(world, touch.finger, touch.position);
    // Moving comes before ending, so that the last bit of the way counts when end() decides about
    // a click.
    if (touch.delta != Vec2(0)) move(world, touch.finger, touch.position);
    if (touch.phase >= TouchPhase::Ended) end(world, touch.finger, touch.phase == TouchPhase::Cancelled);
  }
  if (enabled_) hover(world);
  if (enabled_) deliverKeys();
}

void EventSystem::begin(World& world, int finger, Vec2 position) {
  Hold hold;
  SceneObject* object = objectAt(world, position, hold.onInterface);
  hold.pointer = {finger, position, Vec2(0), position, object, object, nullptr};
  if (hold.onInterface) hold.pointer.camera = UiCamera::forLayer(object->layer());
  pointer_ = hold.pointer;
  // Stored before any handler runs, so that a handler which ends all touches finds this one as
  // well. From here on only the local copy is used, as holds_ may change.
  holds_.push_back(hold);
  select(object);
  // The parents hear of the press first, from the nearest upwards, and the pressed object last.
  for (Ref<SceneObject> above = object ? object->parent() : nullptr; above; above = above->parent()) {
    tell(above, [this](PointerHandler& handler) { handler.onPressBelow(pointer_); });
  }
  tell(hold.pointer.pressed, [this](PointerHandler& handler) { handler.onPress(pointer_); });
}

bool EventSystem::takeOver(SceneObject& object) {
  for (const Touch& touch : Input::current().touches()) {
    // Touches that begin in this frame are left to step(), which would otherwise begin them a
    // second time.
    if (!enabled_ || touch.phase == TouchPhase::Began || touch.phase >= TouchPhase::Ended) continue;
    const Hold* hold = holdOf(touch.finger);
    const SceneObject* first = hold ? hold->pointer.pressed.get() : nullptr;
    // The finger is taken only if its old object is destroyed, inactive or no longer touchable;
    // one that still works keeps it.
    if (first && first->active() && touchable(*first)) continue;
    if (interfaceAt(object.world(), touch.position) != &object) continue;
    if (hold) holds_.erase(holds_.begin() + (hold - holds_.data()));
    begin(object.world(), touch.finger, touch.position);
    return true;
  }
  return false;
}

void EventSystem::move(World& world, int finger, Vec2 position) {
  Hold* hold = holdOf(finger);
  if (hold == nullptr) return;
  bool onInterface = false;
  Pointer& pointer = hold->pointer;
  pointer.over = objectAt(world, position, onInterface);
  pointer.delta = position - pointer.position;
  pointer.position = position;
  pointer_ = pointer;
  // The slip is measured from the start, not from the last position. At a screen height of 1000
  // the bound is 16 pixels: a finger 10 away is still at rest, and at 20 the drag begins with a
  // delta of 20 instead of 10.
  if (!pointer.moved && glm::distance(position, pointer.start) > kClickSlip * screenSize().y) {
    pointer.moved = true;
    pointer_.moved = true;
    pointer_.delta = position - pointer.start;  // the way so far belongs to the drag
    const Ref<SceneObject> dragged =
        offer(pointer.pressed.get(), [this](PointerHandler& handler) { return handler.onDragStart(pointer_); });
    hold = holdOf(finger);  // a handler may have ended all touches
    if (hold == nullptr) return;
    hold->dragged = dragged;
  }
  // Copied, because a handler may change holds_ and leave the pointer into it dangling.
  const Ref<SceneObject> dragged = hold->dragged;
  tell(dragged, [this](PointerHandler& handler) { handler.onDrag(pointer_); });
}

void EventSystem::letGo(const Hold& hold) {
  pointer_ = hold.pointer;
  tell(hold.dragged, [this](PointerHandler& handler) { handler.onDragEnd(pointer_); });
  const Ref<SceneObject>& pressed = hold.pointer.pressed;
  // A pressed object that has closed meanwhile is told only to forget the press, so a button
  // raises no event. tell() would refuse such an object, hence tellAll().
  if (pressed && !touchable(*pressed)) {
    tellAll(pressed, [](PointerHandler& handler) { handler.onForsake(); });
  } else {
    tell(pressed, [this](PointerHandler& handler) { handler.onRelease(pointer_); });
  }
}

void EventSystem::end(World& world, int finger, bool cancelled) {
  const Hold* present = holdOf(finger);
  if (present == nullptr) return;
  // Copied and removed before the handlers run: one that switches the system off then can't let go
  // of this finger twice.
  Hold hold = *present;
  holds_.erase(holds_.begin() + (present - holds_.data()));
  bool onInterface = false;
  hold.pointer.over = objectAt(world, hold.pointer.position, onInterface);
  hold.pointer.delta = Vec2(0);
  // Decided before letGo(), whose handlers may change what lies under the finger. A finger that
  // slipped still clicks if nobody took the drag and it ends on the object it pressed.
  const bool click = !cancelled && !hold.dragged && hold.pointer.over == hold.pointer.pressed;
  letGo(hold);
  if (click) tell(hold.pointer.pressed, [this](PointerHandler& handler) { handler.onClick(pointer_); });
}

void EventSystem::hover(World& world) {
  const Input& input = Input::current();
  SceneObject* over = nullptr;
  // A finger or button that is down ends the hover, so the object under the mouse hears
  // onHover(false) until all are lifted.
  if (!input.touchDevice() && holds_.empty()) over = interfaceAt(world, input.mousePosition());
  if (over != hovered_.get()) {
    pointer_.position = input.mousePosition();
    pointer_.over = over;
    const Ref<SceneObject> before = hovered_;
    hovered_ = over;
    tell(before, [this](PointerHandler& handler) { handler.onHover(pointer_, false); });
    tell(hovered_, [this](PointerHandler& handler) { handler.onHover(pointer_, true); });
  }
  const float wheel = input.axis(Axis::MouseWheel);
  // Offered upwards from the hovered object, so that a list can scroll while the mouse stands on
  // one of its rows.
  if (wheel != 0) offer(hovered_.get(), [wheel](PointerHandler& handler) { return handler.onWheel(wheel); });
}

void EventSystem::deliverKeys() {
  const std::vector<Typed>& typed = Input::current().typed();
  // selected_ is read for each key: if one key moves the selection, the following ones go to the
  // new object.
  for (const Typed& key : typed) tell(selected_, [&key](PointerHandler& handler) { handler.onType(key); });
}

void EventSystem::select(SceneObject* object) {
  if (selected_ == object) return;
  const Ref<SceneObject> before = selected_;
  selected_ = object;
  tell(before, [](PointerHandler& handler) { handler.onSelect(false); });
  // The handler that lost the selection may have selected something else; then this object must
  // not be told that it has it.
  if (selected_ == object) tell(selected_, [](PointerHandler& handler) { handler.onSelect(true); });
}

bool EventSystem::overInterface(int finger) const {
  for (const Hold& hold : holds_) {
    if (hold.pointer.finger == finger) return hold.onInterface;
  }
  // Finger 0 also stands for the mouse, which may hover without being down.
  return finger == 0 && hovered_;
}

void EventSystem::setEnabled(bool enabled) {
  enabled_ = enabled;
  if (enabled) return;
  std::vector<Hold> ended;
  // Emptied first, so that handlers find no touch left to end. Letting go this way gives releases
  // but no clicks.
  ended.swap(holds_);
  for (const Hold& hold : ended) letGo(hold);
}

}  // namespace engine
