/*
 * Carries one environment event between its record, its editable fields and the stage's text.
 * Tables name each value once, and description, loading and writing all run over them, so a new
 * row reaches all three. Durations also act as switches: they decide which camera and limit values
 * are written, and which parts show up in the object's name.
 */
#include "games/shooting/authoring/environment_object.h"

#include <algorithm>

#include "games/shooting/authoring/authored_values.h"

namespace client {
namespace {

using E = EnvironmentObject;
using D = EnvironmentData;

// Each row gives the field's name for the description, its key in the text, the member here and
// the member of the record. The order of the rows is the order of the keys in the text.
struct TrackValues {
  template <class Visit>
  static void Values(Visit&& visit) {
    visit("m_iValidDistance", "distance", &E::m_iValidDistance, &D::m_iValidDistance);
    // As a Number the flag is written as 0 or 1, also when it isn't set.
    visit("m_bExcuteScale", "exescale", &E::m_bExcuteScale, &D::m_bExecuteScale, FlagForm::Number);
    visit("m_fChangeHeight", "height", &E::m_fChangeHeight, &D::m_fChangeHeight);
    visit("m_fChangeHeightDuration", "heightduration", &E::m_fChangeHeightDuration, &D::m_fChangeHeightDuration);
    visit("m_fChangeChunkSpeed", "chunkspeed", &E::m_fChangeChunkSpeed, &D::m_fChangeChunkSpeed);
    visit("m_fChangeSpeedDuration", "speedduration", &E::m_fChangeSpeedDuration, &D::m_fChangeSpeedDuration);
    visit("m_fChangeCurveDuration", "curveduration", &E::m_fChangeCurveDuration, &D::m_fChangeCurveDuration);
    visit("m_fUpDownSize", "curvex", &E::m_fUpDownSize, &D::m_fCurveUpDownSize);
    visit("m_fUpDownOffset", "curvey", &E::m_fUpDownOffset, &D::m_fCurveUpDownOffset);
    visit("m_fLeftRightSize", "curvez", &E::m_fLeftRightSize, &D::m_fCurveLeftRightSize);
    visit("m_fLeftRightOffset", "curvew", &E::m_fLeftRightOffset, &D::m_fCurveLeftRightOffset);
    visit("m_strBGM", "bgm", &E::m_strBGM, &D::m_strBGM);
  }
};

// A list of its own because CreateData writes it last, after the camera and the limits.
struct ActionValues {
  template <class Visit>
  static void Values(Visit&& visit) {
    visit("m_bClearBullet", "clearbullet", &E::m_bClearBullet, &D::m_bClearBullet, FlagForm::Number);
  }
};

// The record holds value and duration together in a Glide. A pointer to member can't reach into
// that nested struct, so these rows can't stand in TrackValues.
struct CameraRow {
  const char* strName;
  const char* strKey;
  float E::*fValue;
  float E::*fDuration;
  D::Glide D::*kGlide;
};
constexpr CameraRow kCamera[] = {{"m_fPitch", "pitch", &E::m_fPitch, &E::m_fPitchDuration, &D::m_kPitch},
                                 {"m_fYaw", "yaw", &E::m_fYaw, &E::m_fYawDuration, &D::m_kYaw},
                                 {"m_fRoll", "roll", &E::m_fRoll, &E::m_fRollDuration, &D::m_kRoll},
                                 {"m_fZoom", "zoom", &E::m_fZoom, &E::m_fZoomDuration, &D::m_kZoom},
                                 {"m_fOffsetZ", "offsetz", &E::m_fOffsetZ, &E::m_fOffsetZDuration, &D::m_kOffsetZ}};

// The limits are nested in the record's m_kShootingLimit and share a single duration, which is
// handled beside the table.
struct LimitRow {
  const char* strName;
  const char* strKey;
  float E::*fValue;
  IFloat ShootingLimit::*fLimit;
};
constexpr LimitRow kLimit[] = {{"m_fLimitX", "limit_x", &E::m_fLimitX, &ShootingLimit::m_fLimitX},
                               {"m_fLimitNearZ", "limit_nearz", &E::m_fLimitNearZ, &ShootingLimit::m_fLimitNearZ},
                               {"m_fLimitFarZ", "limit_farz", &E::m_fLimitFarZ, &ShootingLimit::m_fLimitFarZ}};

}  // namespace

void EnvironmentObject::describe(engine::Description& d) {
  DescribeValues<TrackValues>(d);
  DescribeValues<ActionValues>(d);
  for (const CameraRow& row : kCamera) {
    // "m_fPitch" is followed by "m_fPitchDuration", so a row needs only the one name.
    d.field(row.strName, row.fValue).field(std::string(row.strName) + "Duration", row.fDuration);
  }
  for (const LimitRow& row : kLimit) d.field(row.strName, row.fValue);
  d.field("m_fLimitDuration", &E::m_fLimitDuration);
}

void EnvironmentObject::SetObject(const EnvironmentData& kData) {
  TakeValues<TrackValues>(*this, kData);
  TakeValues<ActionValues>(*this, kData);
  for (const CameraRow& row : kCamera) {
    const D::Glide& glide = kData.*row.kGlide;
    this->*row.fValue = glide.fValue.AsFloat();
    this->*row.fDuration = glide.fDuration.AsFloat();
  }
  for (const LimitRow& row : kLimit) this->*row.fValue = (kData.m_kShootingLimit.*row.fLimit).AsFloat();
  // A negative duration becomes 0, which counts as no limit in CreateData and MakeName.
  m_fLimitDuration = std::max(kData.m_fLimitDuration, IFloat::Zero).AsFloat();
  // Names the object right away instead of at its first frame.
  SetName();
}

std::string EnvironmentObject::CreateData() const {
  engine::JsonWriter writer;
  ValueWriter values(writer.beginObject());
  values.WriteAll<TrackValues>(*this);
  for (const CameraRow& row : kCamera) {
    // A negative duration leaves both keys out. 0 is still written, unlike for the limits, which
    // need more than 0.
    if (this->*row.fDuration < 0) continue;
    values.Write(row.strKey, this->*row.fValue);
    // The duration's key comes from the value's: "pitch" and "pitch_d".
    values.Write(std::string(row.strKey) + "_d", this->*row.fDuration);
  }
  if (m_fLimitDuration > 0) {
    for (const LimitRow& row : kLimit) values.Write(row.strKey, this->*row.fValue);
    values.Write("limit_d", m_fLimitDuration);
  }
  values.WriteAll<ActionValues>(*this);
  return writer.endObject().take();
}

void EnvironmentObject::Stretch(float fRatio) {
  CellObject::Stretch(fRatio);
  // The speed grows with the distances, so a stretch takes the same time: 100 units at speed 10
  // and 200 at speed 20 both take 10. A negative duration leaves the speed alone.
  if (m_bExcuteScale && m_fChangeSpeedDuration >= 0) m_fChangeChunkSpeed *= fRatio;
}

std::string EnvironmentObject::MakeName() const {
  // The camera counts from a duration of 0 on, as in CreateData; the other parts are named only
  // above 0.
  const bool camera = std::ranges::any_of(kCamera, [this](const CameraRow& row) { return this->*row.fDuration >= 0; });
  // An event at 1200 that changes speed over 2 and nothing else is named "EnvObject_1200_Speed".
  std::string name = "EnvObject_" + std::to_string(m_iValidDistance);
  if (m_fChangeHeightDuration > 0) name += "_Height";
  if (m_fChangeSpeedDuration > 0) name += "_Speed";
  if (m_fChangeCurveDuration > 0) name += "_Curve";
  if (camera) name += "_Camera";
  if (!m_strBGM.empty()) name += "_BGM(" + m_strBGM + ")";
  if (m_fLimitDuration > 0) name += "_Limit";
  return name;
}

}  // namespace client
