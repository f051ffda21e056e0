/*
 * Carries a passing boss between its record, its scene objects and its text. The plain values go
 * through one table; the starting place is the position of a child object, so it can be moved by
 * hand.
 */
#include "games/shooting/authoring/wave_boss_object.h"

#include "games/shooting/authoring/authored_values.h"

namespace client {
namespace {

struct BossValues {
  template <class Visit>
  static void Values(Visit&& visit) {
    using W = WaveBossObject;
    using D = WaveBossData;
    visit("m_iValidDistance", "distance", &W::m_iValidDistance, &D::m_iValidDistance);
    visit("m_iBossID", "bossid", &W::m_iBossID, &D::m_iBossID);
    visit("m_iActorPatternID", "patterngroupid", &W::m_iActorPatternID, &D::m_iPatternGroupID);
    visit("m_iPlayPatternIDs", "pattern", &W::m_iPlayPatternIDs, &D::m_iPatternIDs);
    visit("m_bFire", "fire", &W::m_bFire, &D::m_bFire);
  }
};

}  // namespace

void WaveBossObject::describe(engine::Description& d) {
  DescribeValues<BossValues>(d);
  // The name has to match the one SetObject gives the child it creates.
  d.child("StartPos", &WaveBossObject::m_transBossStartPos);
}

void WaveBossObject::SetObject(const WaveBossData& kData) {
  TakeValues<BossValues>(*this, kData);
  // Loading again moves the child that is there instead of adding a second one.
  if (!m_transBossStartPos) m_transBossStartPos = world().create("StartPos", &object());
  m_transBossStartPos->setLocalPosition(kData.m_vecStartLocalPos.AsVector3());
  SetName();
}

std::string WaveBossObject::CreateData() const {
  engine::JsonWriter writer;
  ValueWriter values(writer.beginObject());
  values.WriteAll<BossValues>(*this);
  // Without the child, x and z are left out. Its height is set on loading but isn't written.
  if (m_transBossStartPos) {
    values.Write("x", m_transBossStartPos->localPosition().x);
    values.Write("z", m_transBossStartPos->localPosition().z);
  }
  return writer.endObject().take();
}

std::string WaveBossObject::MakeName() const {
  // Distance 3000, boss 12 and firing give "WaveBossObject_3000_12_Fire".
  return "WaveBossObject_" + std::to_string(m_iValidDistance) + "_" + std::to_string(m_iBossID) +
         (m_bFire ? "_Fire" : "_NoFire");
}

}  // namespace client
