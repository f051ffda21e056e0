/*
 * Carries one unit between its record, its scene object and its text. The plain values sit in
 * three tables, which describing and loading run through one after another, while writing puts two
 * of them into records of their own. Place and angle are in no table: they live in the scene
 * object, so moving or turning it there changes what is written. The object's name follows the
 * values in every frame.
 */
#include "games/shooting/authoring/unit_object.h"

#include <algorithm>
#include <cmath>

#include "games/shooting/authoring/authored_values.h"

namespace client {
namespace {

// In the text movement and turning are records of their own.
struct Movement {
  template <class Visit>
  static void Values(Visit&& visit) {
    using U = UnitObject;
    using D = UnitData;
    visit("m_fMoveSpeed", "val", &U::m_fMoveSpeed, &D::m_fMoveSpeed);
    visit("m_fAccDuration", "acctime", &U::m_fAccDuration, &D::m_fAccDuration);
    visit("m_fMoveAccMin", "minacc", &U::m_fMoveAccMin, &D::m_fMoveAccMin);
    visit("m_fMoveAccMax", "maxacc", &U::m_fMoveAccMax, &D::m_fMoveAccMax);
    visit("m_bMoveAccPingpong", "pingpong", &U::m_bMoveAccPingpong, &D::m_bMoveAccPingpong);
    visit("m_kMoveAccCurve", "acccurve", &U::m_kMoveAccCurve, &D::m_kMoveAccCurve);
  }
};

// Shares the keys "val", "minacc", "maxacc", "pingpong" and "acccurve" with Movement, so the two
// must stay in separate records.
struct Turning {
  template <class Visit>
  static void Values(Visit&& visit) {
    using U = UnitObject;
    using D = UnitData;
    visit("m_fAngleSpeed", "val", &U::m_fAngleSpeed, &D::m_fAngleSpeed);
    visit("m_fAngleMin", "minacc", &U::m_fAngleMin, &D::m_fAngleMin);
    visit("m_fAngleMax", "maxacc", &U::m_fAngleMax, &D::m_fAngleMax);
    visit("m_bAnglePingpong", "pingpong", &U::m_bAnglePingpong, &D::m_bAnglePingpong);
    visit("m_kAngleCurve", "acccurve", &U::m_kAngleCurve, &D::m_kAngleCurve);
  }
};

// These values go straight into the unit's own record. The last argument, where given, picks the
// form in which a flag is written.
struct Nature {
  template <class Visit>
  static void Values(Visit&& visit) {
    using U = UnitObject;
    using D = UnitData;
    visit("m_iValidDifficulty", "diff", &U::m_iValidDifficulty, &D::m_iValidDifficulty);
    visit("m_bIsLanding", "landing", &U::m_bIsLanding, &D::m_bLanding);
    visit("m_bHeightCollision", "heightcol", &U::m_bHeightCollision, &D::m_bHeightCollision, FlagForm::BoolWhenSet);
    visit("m_eMoveType", "movetype", &U::m_eMoveType, &D::m_eMoveType);
    visit("m_fMoveValue", "moveval", &U::m_fMoveValue, &D::m_fMoveVal);
    visit("m_strResource", "resourcename", &U::m_strResource, &D::m_strResource);
    visit("m_iEnemyID", "enemyid", &U::m_iEnemyID, &D::m_iEnemyID);
    visit("m_iDropItemID", "item", &U::m_iDropItemID, &D::m_iDropItemID);
    visit("m_bEnableDeadPhase", "deadphase", &U::m_bEnableDeadPhase, &D::m_bEnableDeadPhase, FlagForm::Number);
    visit("m_fSpawnDelay", "delay", &U::m_fSpawnDelay, &D::m_fSpawnDelay);
    visit("m_bTransformRotate", "trans_rot", &U::m_bTransformRotate, &D::m_bTransformRotate, FlagForm::Number);
  }
};

}  // namespace

void UnitObject::describe(engine::Description& d) {
  DescribeValues<Nature>(d);
  DescribeValues<Movement>(d);
  DescribeValues<Turning>(d);
}

void UnitObject::SetUnitObject(const UnitData& kData) {
  TakeValues<Nature>(*this, kData);
  TakeValues<Movement>(*this, kData);
  TakeValues<Turning>(*this, kData);
  // Units are laid out flat: the height is set to 0 and CreateData writes only x and z, so a
  // height given by hand isn't kept.
  object().setLocalPosition({kData.m_vecStartUnitPos.X.AsFloat(), 0, kData.m_vecStartUnitPos.Z.AsFloat()});
  // Remembered so that GetAngle can tell later whether the unit has been turned since.
  m_fSetAngle = kData.m_fStartUnitAngle.AsFloat();
  object().setLocalEuler({0, m_fSetAngle, 0});
  SetName();
}

std::string UnitObject::CreateData() const {
  engine::JsonWriter writer;
  // Both names write into the same text, and a value lands in whichever record is open. The calls
  // below therefore have to stay between their beginObject and endObject.
  ValueWriter values(writer.beginObject());
  values.WriteAll<Nature>(*this);
  writer.key("move").beginObject();
  values.WriteAll<Movement>(*this);
  writer.endObject().key("rot").beginObject();
  values.WriteAll<Turning>(*this);
  writer.endObject();
  // Relative to the parent, just as SetUnitObject set it, so moving the whole group leaves these
  // numbers alone.
  values.Write("x", object().localPosition().x);
  values.Write("z", object().localPosition().z);
  values.Write("angle", GetAngle());
  return writer.endObject().take();
}

// What a rotation tells is never quite the angle that it was made from: unless it has been turned, that one counts.
float UnitObject::GetAngle() const {
  constexpr float kUnturned = 0.001f;
  const float angle = object().euler().y;
  // The remainder folds whole turns away. Set to 270 and read back as about -90, the difference is
  // about -360 and folds to almost 0, so 270 is written. Turned to 45, the difference folds to 135
  // and 45 is written.
  return std::abs(std::remainder(angle - m_fSetAngle, 360.0f)) < kUnturned ? m_fSetAngle : angle;
}

void UnitObject::onFrame() {
  m_iValidDifficulty = std::max(m_iValidDifficulty, 0);
  // Repeated in every frame, so that an item or template changed by hand shows in the name.
  SetName();
}

void UnitObject::SetName() {
  // Without a template, item 7 and difficulty 2 give "Unit_Item7_Difficulty2". Difficulties 0 and
  // 1 aren't shown.
  std::string name = m_strResource.empty() ? "Unit" : m_strResource;
  if (m_iDropItemID > 0) name += "_Item" + std::to_string(m_iDropItemID);
  if (m_iValidDifficulty > 1) name += "_Difficulty" + std::to_string(m_iValidDifficulty);
  // Called in every frame, so the object is renamed only when the wanted name differs from the
  // last one.
  if (name == m_strLastName) return;
  m_strLastName = name;
  object().setName(std::move(name));
}

}  // namespace client
