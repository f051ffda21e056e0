/*
 * Carries a group's flight path between its record, its scene objects and its text. The plain
 * values and the attack marks are members, each kind with a table that links it to its key and
 * data field. The points are child objects, and their order among the children is the order of the
 * path. Writing reads those children again, so points moved by hand are kept.
 */
#include "games/shooting/authoring/wave_object.h"

#include <algorithm>

#include "engine/scene/world.h"
#include "games/shooting/authoring/authored_values.h"

namespace client {
namespace {

struct WayValues {
  template <class Visit>
  static void Values(Visit&& visit) {
    using W = WaveObject;
    using D = ShootingWaveData;
    visit("m_fDuration", "duration", &W::m_fDuration, &D::m_fDuration);
    visit("m_eWaveRotationType", "rot_type", &W::m_eWaveRotationType, &D::m_eRotationType);
    visit("m_iMultiPoint", "multi", &W::m_iMultiPoint, &D::m_iMultiPoint);
  }
};

struct AttackValues {
  template <class Visit>
  static void Values(Visit&& visit) {
    using A = WaveObject::AttackInfo;
    using D = ShootingWaveData::WaveAttackInfo;
    visit("m_fTime", "time", &A::m_fTime, &D::m_fAttackTimePerDuration);
    visit("m_iIndex", "index", &A::m_iIndex, &D::m_iAttackIndex);
  }
};

// The author's list may hold marks that aren't placed yet.
bool IsPlaced(const WaveObject::AttackInfo& kAttack) {
  // Both ends of the way, 0 and 1, are allowed. A new mark starts with index -1 and so counts as
  // not placed until it gets one.
  return kAttack.m_fTime >= 0 && kAttack.m_fTime <= 1 && kAttack.m_iIndex >= 0;
}

}  // namespace

void WaveObject::AttackInfo::describe(engine::Description& d) { DescribeValues<AttackValues>(d); }

void WaveObject::describe(engine::Description& d) {
  DescribeValues<WayValues>(d);
  d.field("m_listAttackInfo", &WaveObject::m_listAttackInfo);
}

void WaveObject::SetWavePoint(const ShootingWaveData& kData) {
  TakeValues<WayValues>(*this, kData);
  // Points are added behind any children already there, while the marks below are replaced. This
  // expects an object that has no points yet.
  AddPoint(kData.m_vecPoints);
  m_listAttackInfo.clear();
  for (const auto& attack : kData.m_listWaveAttackInfo) {
    TakeValues<AttackValues>(m_listAttackInfo.emplace_back(), attack);
  }
}

void WaveObject::AddPoint(const std::vector<IVector3>& listPoint) {
  for (const IVector3& point : listPoint) {
    // Compares addresses, not values, so a path that ends where it began still gets a "Start" and
    // an "End". This works only because the loop takes each point by reference. A single point is
    // "Start". CreateData goes by order and ignores these names.
    const bool last = &point == &listPoint.back();
    const char* name = &point == &listPoint.front() ? "Start" : last ? "End" : "Point";
    world().create(name, &object())->setLocalPosition(point.AsVector3());
  }
}

std::string WaveObject::CreateData() const {
  engine::JsonWriter writer;
  ValueWriter values(writer.beginObject());
  values.WriteAll<WayValues>(*this);
  // Asked first, so that a list holding only unplaced marks writes no empty "att".
  if (std::ranges::any_of(m_listAttackInfo, IsPlaced)) {
    writer.key("att").beginArray();
    for (const AttackInfo& attack : m_listAttackInfo) {
      // Skipped in the text only; the mark stays in the list for further editing.
      if (!IsPlaced(attack)) continue;
      writer.beginObject();
      values.WriteAll<AttackValues>(attack);
      writer.endObject();
    }
    writer.endArray();
  }
  if (object().childCount() > 0) {
    writer.key("point").beginArray();
    // Every child is written as a point, whatever its name, so nothing else should be put under
    // this object.
    for (const auto& point : object().children()) {
      const engine::Vec3 place = point->localPosition();
      writer.beginObject();
      values.Write("x", place.x);
      // Height counts here, unlike for units, which are written with x and z only.
      values.Write("y", place.y);
      values.Write("z", place.z);
      writer.endObject();
    }
    writer.endArray();
  }
  return writer.endObject().take();
}

}  // namespace client
