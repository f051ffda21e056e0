/*
 * Moves and turns objects step by step. ModelSwing goes to and fro between two places by a timer,
 * ModelLeftRight adds a step to wherever the object is, and the rotaters add a turn to its present
 * rotation. Steps are scaled by the frame's time, so the pace doesn't depend on the frame rate.
 */
#include "foundation/scene/model_movers.h"

#include "engine/scene/description.h"
#include "engine/scene/world.h"

namespace client {

using engine::Vec3;

void ModelSwing::describe(engine::Description& d) {
  d.field("Up", &ModelSwing::Up).field("Down", &ModelSwing::Down).field("Speed", &ModelSwing::Speed);
}

Vec3 ModelSwing::Swing() {
  // The share of the way that is done: at a Speed of 0.5 it reaches 1 after two seconds.
  const float way = m_kTimer.GetElapsedTime() * Speed;
  const Vec3 place = m_bDir ? engine::lerp(Up, Down, way) : engine::lerp(Down, Up, way);
  // The place was worked out before turning round, so this call still gives the end of the old way
  // and the next one starts from there.
  if (way > 1) {
    m_kTimer.Reset();
    m_bDir = !m_bDir;
  }
  return place;
}

void ModelUpDown2::onLate() {
  Vec3 place = object().position();
  // Only the height is taken from the swing; x and z stay free for others to move.
  place.y = Swing().y;
  object().setPosition(place);
}

void ModelLeftRight::describe(engine::Description& d) {
  d.field("speed", &ModelLeftRight::speed).field("tick", &ModelLeftRight::tick);
  d.operation("Play", &ModelLeftRight::Play).operation("Stop", &ModelLeftRight::Stop);
}

void ModelLeftRight::onFrame() {
  if (!m_bPlay) return;
  const Vec3 step = m_vDir * (world().clock().deltaTime() * speed);
  // The step is meant along the object's own axes, so it follows when the object turns.
  object().setPosition(object().position() + object().directionToWorld(step));
  if (m_kTimer.GetElapsedTime() <= tick) return;
  m_vDir = -m_vDir;
  // Time past the tick is dropped, not carried over into the way back.
  m_kTimer.Reset();
}

void ModelRotate::describe(engine::Description& d) {
  d.field("speed", &ModelRotate::speed).field("local", &ModelRotate::local);
  d.operation("Play", &ModelRotate::Play).operation("Stop", &ModelRotate::Stop);
}

void ModelRotate::onFrame() {
  if (!m_bPlay) return;
  const engine::Quat turn = engine::angleAxis(speed * world().clock().deltaTime(), engine::kUp);
  if (local) {
    // The turn on the right is about the object's own up; on the left, as below, it is about the
    // world's.
    object().setLocalRotation(object().localRotation() * turn);
  } else {
    object().setRotation(turn * object().rotation());
  }
}

void SimpleRotater::describe(engine::Description& d) { d.field("speed", &SimpleRotater::speed); }

void SimpleRotater::onFrame() {
  // One speed for each axis, applied on the right and so about the object's own axes.
  object().setLocalRotation(object().localRotation() * engine::fromEuler(speed * world().clock().deltaTime()));
}

}  // namespace client
