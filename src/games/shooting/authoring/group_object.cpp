/*
 * Turns a group's record into scene objects and those objects back into text. One table pairs each
 * plain value's member with its text key and its data field, and describing, loading and writing
 * all go through it, so the three can't drift apart. Units and the wave aren't in the table:
 * loading makes them child objects, and writing gathers them from below the group again, so
 * whatever was moved, added or removed by hand ends up in the text.
 */
#include "games/shooting/authoring/group_object.h"

#include <algorithm>

#include "games/shooting/authoring/authored_values.h"
#include "games/shooting/authoring/unit_object.h"
#include "games/shooting/authoring/wave_object.h"

namespace client {
namespace {

// A value added here is described, loaded and written at once; one left out is missing from all
// three. Keys and data fields may differ in name from the member, as with "groupspeed" and
// m_fGroupMoveSpeed.
struct GroupValues {
  template <class Visit>
  static void Values(Visit&& visit) {
    using G = GroupObject;
    using D = UnitGroupData;
    visit("m_iValidDifficulty", "diff", &G::m_iValidDifficulty, &D::m_iValidDifficulty);
    visit("m_bLandingSpawner", "landing", &G::m_bLandingSpawner, &D::m_bLandingSpawner, FlagForm::NumberWhenSet);
    visit("m_iLoopCount", "loopcount", &G::m_iLoopCount, &D::m_iLoopCount);
    visit("m_fLoopDelay", "loopdelay", &G::m_fLoopDelay, &D::m_fLoopDelay);
    visit("m_iValidDistance", "distance", &G::m_iValidDistance, &D::m_iValidDistance);
    visit("m_fMoveSpeed", "groupspeed", &G::m_fMoveSpeed, &D::m_fGroupMoveSpeed);
    visit("m_iDropItemID", "item", &G::m_iDropItemID, &D::m_iDropItemID);
    visit("m_bEnableDeadPhase", "deadphase", &G::m_bEnableDeadPhase, &D::m_bEnableDeadPhase, FlagForm::Number);
  }
};

}  // namespace

void GroupObject::describe(engine::Description& d) { DescribeValues<GroupValues>(d); }

void GroupObject::SetObject(const UnitGroupData& kData) {
  TakeValues<GroupValues>(*this, kData);
  for (const UnitData& unit : kData.m_listUnitDatas) {
    world().create("Unit", &object())->add<UnitObject>()->SetUnitObject(unit);
  }
  if (kData.m_kWaveData) {
    // Must be taken after the units and before the wave are created: child 0 is then the first
    // unit, and the wave starts at its place. Taken later, a group without units would find the
    // wave itself here.
    const engine::SceneObject* first = object().child(0);
    engine::SceneObject* wave = world().create("Wave", &object());
    if (first) wave->setLocalPosition(first->localPosition());
    wave->add<WaveObject>()->SetWavePoint(*kData.m_kWaveData);
  }
  SetName();
}

std::string GroupObject::CreateData() const {
  std::vector<std::string> units;
  for (const UnitObject* unit : object().allBelow<UnitObject>()) units.push_back(unit->CreateData());
  engine::JsonWriter writer;
  ValueWriter(writer.beginObject()).WriteAll<GroupValues>(*this);
  writer.key("unit").raw(WriteLines(units, 4));
  // Without a wave the key is left out altogether, not written empty.
  if (const auto* wave = object().getBelow<WaveObject>()) writer.key("wave").raw(wave->CreateData());
  return writer.endObject().take();
}

void GroupObject::onFrame() {
  // A negative difficulty typed by hand is raised to 0 before the base class does its work for the
  // frame.
  m_iValidDifficulty = std::max(m_iValidDifficulty, 0);
  CellObject::onFrame();
}

std::string GroupObject::MakeName() const {
  // Distance 1200, landing, item 5 and difficulty 3 give "GroupObject_1200_L_Item5_Difficulty3".
  // Difficulties 0 and 1 add nothing to the name.
  std::string name = "GroupObject_" + std::to_string(m_iValidDistance);
  if (m_bLandingSpawner) name += "_L";
  if (m_iDropItemID > 0) name += "_Item" + std::to_string(m_iDropItemID);
  if (m_iValidDifficulty > 1) name += "_Difficulty" + std::to_string(m_iValidDifficulty);
  return name;
}

}  // namespace client
