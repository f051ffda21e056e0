/*
 * Keeps a camera behind and above a followed object. CameraProcess is the entry for each frame:
 * touches change the yaw, pitch and wanted zoom, the real pitch eases after them, PlaceCamera
 * makes a pose of it all and lifts it over houses, and shaking comes on top. Timed zooms and turns
 * run beside it as routines, whose flags hold back pinches and drags meanwhile. Global shader
 * values tell surfaces where to open the view to the target, and the zoom can be kept in a small
 * JSON file.
 */
#include "village/actors/target_attach_camera.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <vector>

#include "engine/core/random.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/graphics/material.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/scene/description.h"
#include "engine/ui/event_system.h"
#include "village/actors/mmo_actor_base.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_building.h"
#include "village/signs/mmo_user_name.h"

namespace client {
namespace {

constexpr float kPinchSpeed = 2;        // zoom a pixel and second
constexpr float kZoomSpeed = 5;         // a second, as the next two
constexpr float kPitchSpeed = 10;       // degrees
constexpr float kFollowSpeed = 3;       // shares of the way
constexpr float kNearZoom = 5;          // closer than that the camera looks less steeply
constexpr float kNearPitch = 25;        // degrees
constexpr float kReadableTilt = 2;      // degrees by which name plates may look askew
constexpr float kTouchPause = 0.5f;     // after it was turned by hand
constexpr float kOpenView = 0.8f;       // units around the target that nothing may hide
constexpr float kSlender = 0.5f;        // by how much less of that to its sides
constexpr float kBeforeTarget = 0.15f;  // what is nearer to it stays whole
constexpr float kAboveGround = 1;       // where a hill rises behind the target
constexpr float kHighest = 8;           // such a hill
constexpr float kShockScale = 0.01f;    // units for each point of intensity

const engine::PropertyId kSeen = "_Seen";  // surfaces of places grow see-through before it
const engine::PropertyId kRoom = "_Room";  // and walls outside it aren't drawn where the camera looks in

float DeltaTime() { return engine::Clock::current().deltaTime(); }

std::vector<const engine::Touch*> HeldTouches() {
  std::vector<const engine::Touch*> held;
  for (const engine::Touch& touch : engine::Input::current().touches()) {
    if (touch.phase < engine::TouchPhase::Ended) held.push_back(&touch);
  }
  return held;
}

// A finger that leads the avatar, or is on a button, leaves the view alone.
bool Steers(const engine::Touch& kTouch) {
  return MMOActorController::ms_bTouchMoveMode || engine::EventSystem::current().overInterface(kTouch.finger);
}

// Takes back one full turn at most before clamping: with limits 0 and 80, 370 becomes 10, and -370
// becomes -10 and then 0.
float ClampAngle(float fAngle, float fMin, float fMax) {
  if (fAngle < -360) fAngle += 360;
  if (fAngle > 360) fAngle -= 360;
  return std::clamp(fAngle, fMin, fMax);
}

std::string ZoomFile() { return engine::Folders::current().data() + "/CameraData.txt"; }

}  // namespace

void TargetAttachCamera::describe(engine::Description& d) {
  using C = TargetAttachCamera;
  d.field("TriggerOn", &C::_TriggerOn).field("m_bUsePull", &C::m_bUsePull);
  d.field("m_fYaw", &C::m_fYaw).field("m_fPitch", &C::m_fPitch);
  d.field("m_yMinPitchLimit", &C::m_yMinPitchLimit).field("m_yMaxPitchLimit", &C::m_yMaxPitchLimit);
  d.field("m_fZoom", &C::m_fZoom).field("m_fLoadZoom", &C::m_fLoadZoom).field("m_fDestZoom", &C::m_fDestZoom);
  d.field("m_fMinZoom", &C::m_fMinZoom).field("m_fMaxZoom", &C::m_fMaxZoom);
  d.field("m_fZoomStartDelay", &C::m_fZoomStartDelay).field("m_fZoomStartTime", &C::m_fZoomStartTime);
  d.field("m_vCameraOffset", &C::m_vCameraOffset);
  d.field("m_fRotateDelayTime", &C::m_fRotateDelayTime);
  d.field("m_bEnableRotate", &C::m_bEnableRotate).field("m_bDragCamera", &C::m_bDragCamera);
  d.field("m_bStartYawEffect", &C::m_bStartYawEffect);
  d.field("StartYawEffect", &C::StartYawEffect).field("StartYawEffectDuration", &C::StartYawEffectDuration);
  d.field("LimitBoxSize", &C::LimitBoxSize).field("LimitBoxOffset", &C::LimitBoxOffset);
  d.field("LimitBoxHeight", &C::LimitBoxHeight).field("RoomSize", &C::RoomSize);
}

void TargetAttachCamera::onCreate() {
  if (!Init()) return;
  m_kCamera = object().get<engine::Camera>();
  MMOActorController::ms_kCamera = this;
  // These are static and outlive a single camera, so what an earlier one left in them must not
  // carry over.
  ms_bNewZoomProcess = ms_bOldZoomProcess = false;
  ms_bEnableZoom = true;
}

void TargetAttachCamera::onStart() {
  m_fRealPitch = m_fPitch;
  engine::setGlobalVector(kRoom, {LimitBoxOffset, RoomSize * 0.5f});
  if (m_bUsePull) {
    // Gathered once: a house that appears later isn't climbed over.
    for (MMOBuilding* house : world().findAll<MMOBuilding>()) m_listHouse.emplace_back(house);
  }
  if (!m_bStartYawEffect) return;
  // The zoom has to come first, since ZoomDuration stops all routines and would end the turn begun
  // below.
  if (m_fZoom != m_fLoadZoom) ZoomDuration(m_fLoadZoom, m_fZoomStartTime, m_fZoomStartDelay);
  YawDuration(StartYawEffect, StartYawEffectDuration, 0);
}

void TargetAttachCamera::onDestroy() {
  // The values are global, so surfaces would go on opening for a camera that is gone.
  engine::setGlobalVector(kSeen, engine::Vec4(0));
  engine::setGlobalVector(kRoom, engine::Vec4(0));
  SingletonMono::onDestroy();
}

void TargetAttachCamera::SetTarget(MMOActorBase* kActor) {
  m_kTargetActor = kActor;
  _CamTarget = kActor ? &kActor->object() : nullptr;
}

// The order matters: touches and pitch feed PlaceCamera, and ShockProcess shifts the finished
// pose, so that shaking doesn't enter the eased position.
void TargetAttachCamera::CameraProcess() {
  if (_TriggerOn) return;
  if (!m_kCamera) m_kCamera = engine::Camera::main(world());
  if (!m_kCamera) return;
  TouchProcess();
  PitchProcess();
  PlaceCamera();
  ShockProcess();
}

// --- fingers ---

bool TargetAttachCamera::IsPinched() { return ms_bNewZoomProcess || ms_bOldZoomProcess; }

void TargetAttachCamera::TouchProcess() {
  // During the pause after AddYawPich the easing towards the wanted zoom rests too, as
  // PinchProcess does it.
  if (m_kZoomDelayTimer && m_kZoomDelayTimer->GetElapsedTime() < kTouchPause) return;
  DragProcess();
  PinchProcess();
}

void TargetAttachCamera::DragProcess() {
  if (!m_bDragCamera || !m_bEnableRotate || m_bYawDurationing) return;
  const auto touches = HeldTouches();
  // Anything but one steering finger drops the timer, so after a pinch the full delay has to pass
  // again before a drag turns the view.
  if (touches.size() != 1 || Steers(*touches[0])) return m_kDelayTimer.reset();
  if (!m_kDelayTimer) m_kDelayTimer.emplace(true);
  if (m_kDelayTimer->GetElapsedTime() <= m_fRotateDelayTime) return;
  m_fYaw += touches[0]->delta.x;
  // Both pitches are set, so that PitchProcess doesn't ease the drag away again; below kNearZoom
  // it still moves towards kNearPitch.
  m_fPitch = m_fRealPitch = ClampAngle(m_fPitch - touches[0]->delta.y, m_yMinPitchLimit, m_yMaxPitchLimit);
}

void TargetAttachCamera::PinchProcess() {
  // The last frame's answer moves on, which lets IsPinched stay true for one frame after the
  // fingers rest.
  ms_bOldZoomProcess = std::exchange(ms_bNewZoomProcess, false);
  if (!ms_bEnableZoom) {
    oldZoomDistance = 0;  // or the next pinch would begin with a leap
    return;
  }
  const auto touches = HeldTouches();
  const float distance = touches.size() < 2 ? 0 : glm::distance(touches[0]->position, touches[1]->position);
  // Counts only if two fingers were down in both frames; the first frame of a pinch merely stores
  // its distance.
  const float change = distance != 0 && oldZoomDistance != 0 ? distance - oldZoomDistance : 0;
  oldZoomDistance = distance;
  if (change != 0 && !m_bDurationZoom) {
    ms_bNewZoomProcess = true;
    // Spreading the fingers brings the camera nearer: 30 pixels within a frame of 1/60 second ask
    // for 30 / 60 * 2 = 1 unit less.
    SetZoom(m_fZoom - change * DeltaTime() * kPinchSpeed);
  }
  m_fZoom = engine::moveTowards(m_fZoom, m_fDestZoom, kZoomSpeed * DeltaTime());
}

// --- zoom and turn ---

void TargetAttachCamera::SetZoom(float fZoom) {
  // Asking again for the present goal must not overwrite m_fPrevZoom with a zoom that is still on
  // its way.
  if (fZoom == m_fDestZoom) return;
  m_fPrevZoom = m_fZoom;
  m_fDestZoom = std::clamp(fZoom, m_fMinZoom, m_fMaxZoom);
}

void TargetAttachCamera::RestoreZoom() {
  // A negative m_fPrevZoom means that there is nothing to return to, so a second call in a row
  // changes nothing.
  if (m_fPrevZoom > 0) m_fDestZoom = std::clamp(m_fPrevZoom, m_fMinZoom, m_fMaxZoom);
  m_fPrevZoom = -1;
}

void TargetAttachCamera::SetImmZoom(float fZoom, float fMaxZoom) {
  // With all three equal nothing is left to ease. The value itself isn't clamped; the new maximum
  // holds for later calls of SetZoom.
  m_fLoadZoom = m_fDestZoom = m_fZoom = fZoom;
  m_fMaxZoom = fMaxZoom;
}

void TargetAttachCamera::ZoomDuration(float fZoom, float fSeconds, float fDelay) {
  stopAllRoutines();
  // A turn that was just stopped can't clear its own flag any more, and drags would stay blocked.
  m_bYawDurationing = false;
  run(ProcessZoom(fZoom, fSeconds, fDelay));
}

void TargetAttachCamera::YawDuration(float fYaw, float fSeconds, float fDelay) {
  run(ProcessYaw(fYaw, fSeconds, fDelay));
}

engine::Routine TargetAttachCamera::ProcessZoom(float fZoom, float fSeconds, float fDelay) {
  // Set before the delay, so pinches are held back while it waits as well.
  m_bDurationZoom = true;
  if (fDelay > 0) co_await engine::waitSeconds(fDelay);
  const float start = m_fZoom;
  for (float elapsed = DeltaTime(); elapsed < fSeconds; elapsed += DeltaTime()) {
    // This moves only the goal; PinchProcess brings the zoom itself there, at kZoomSpeed at most,
    // so a short duration may end before the camera arrives. With 0 seconds the loop is skipped
    // and nothing is divided by zero.
    SetZoom(engine::lerp(start, fZoom, elapsed / fSeconds));
    co_await engine::nextFrame();
  }
  SetZoom(fZoom);
  m_bDurationZoom = false;
}

engine::Routine TargetAttachCamera::ProcessYaw(float fYaw, float fSeconds, float fDelay) {
  m_bYawDurationing = true;
  if (fDelay > 0) co_await engine::waitSeconds(fDelay);
  const float start = m_fYaw;
  for (float elapsed = DeltaTime(); elapsed < fSeconds; elapsed += DeltaTime()) {
    // Plain interpolation without wrapping: from 350 to 10 the camera turns back through 180, not
    // 20 degrees onwards.
    m_fYaw = engine::lerp(start, fYaw, elapsed / fSeconds);
    co_await engine::nextFrame();
  }
  m_fYaw = fYaw;
  m_bYawDurationing = false;
}

void TargetAttachCamera::AddYawPich(float fYaw, float fPitch) {
  m_kZoomDelayTimer.emplace(true);
  // Only the real pitch changes, so PitchProcess takes it back to the usual one at 10 degrees a
  // second.
  SetYawPitch(m_fYaw + fYaw, ClampAngle(m_fRealPitch + fPitch, m_yMinPitchLimit, m_yMaxPitchLimit));
}

void TargetAttachCamera::SetYawPitch(float fYaw, float fPitch) {
  m_fYaw = fYaw;
  m_fRealPitch = fPitch;
}

// --- where it stands ---

engine::Vec3 TargetAttachCamera::GetLookAtPos() const {
  // Callers make sure that there is a target.
  engine::Vec3 pos = _CamTarget->position();
  // The box lies on the ground, so the y of these pairs is the world's z. With size 20 and offset
  // 0, a target at x = 13 is looked at as if it stood at 10.
  const engine::Vec2 low = LimitBoxOffset - LimitBoxSize * 0.5f, high = LimitBoxOffset + LimitBoxSize * 0.5f;
  pos.x = std::clamp(pos.x, low.x, high.x);
  pos.y = std::min(pos.y, LimitBoxHeight);
  pos.z = std::clamp(pos.z, low.y, high.y);
  return pos + m_vCameraOffset;
}

// As surfaces of places are drawn.
bool TargetAttachCamera::SeesThrough(const engine::Vec3& vPos) const {
  if (!_CamTarget || !m_kCamera) return false;
  const engine::Vec3 eye = m_kCamera->object().position(), way = GetLookAtPos() - eye, here = vPos - eye;
  const engine::Vec2 level(way.x, way.z);  // a wall before the target is so from top to bottom
  // How far the point lies short of the target, measured level along the view.
  const float before = glm::dot(engine::Vec2(way.x - here.x, way.z - here.z), level) / glm::length(level);
  // The point's place along the line from eye to target: 0 at the eye, 1 at the target.
  const float share = glm::dot(here, way) / glm::dot(way, way);
  const engine::Vec3 offset = here - way * share, right = m_kCamera->object().rotation() * engine::kRight;
  // The part to the side counts 1.5 times, which makes the opening narrower than it is high: at
  // the target 0.8 upwards but about 0.53 sideways.
  const float aside = glm::length(offset + kSlender * glm::dot(offset, right) * right);
  // The opening is a cone with its tip at the eye, so halfway to the target its radius is 0.4.
  return before > kBeforeTarget && aside < share * kOpenView;
}

// Within a hill one would look out through it.
engine::Vec3 TargetAttachCamera::AboveGround(const engine::Vec3& vPos) const {
  // The ray covers 8 units above the point to 1 below it. For a point at height 3, ground at 2.5
  // raises it to 3.5, while ground at 1.9 isn't hit and leaves it alone.
  const engine::Ray down{vPos + kHighest * engine::kUp, -engine::kUp};
  const auto hit =
      engine::Physics::of(world()).raycast(down, kHighest + kAboveGround, CommonActorUnitValue::g_iGroundLayer);
  return hit ? engine::Vec3(vPos.x, hit->point.y + kAboveGround, vPos.z) : vPos;
}

// Houses in the way are seen through, but nobody looks out of one: the camera glides over their roofs, and where it
// would look down on hair alone, it stands further back.
engine::Vec3 TargetAttachCamera::GetWayOverHouse(const engine::Vec3& vBack) const {
  constexpr float kSteepest = 1.1f;  // rise a unit of the way back
  constexpr float kSoft = 0.6f;      // the rise begins and ends gently
  float missing = -kSoft;
  for (const auto& house : m_listHouse) {
    // Needs m_vPrevPos, which PlaceCamera sets before it calls this. The house that asks for the
    // most height decides.
    if (house) missing = std::max(missing, house->GetHeightAbove(*m_vPrevPos) - m_vPrevPos->y);
  }
  if (missing <= -kSoft) return engine::Vec3(0);
  // A parabola that joins both straight parts without a kink: missing -0.6 gives 0, 0 gives 0.15,
  // and 0.6 gives 0.6, from where lift equals missing.
  const float lift = missing < kSoft ? (missing + kSoft) * (missing + kSoft) / (4 * kSoft) : missing;
  const engine::Vec3 level(vBack.x, 0, vBack.z);
  // Keeps the divisions below from dividing by zero when the camera looks straight down.
  const float way = std::max(glm::length(level), 0.01f);
  const float steepest = std::max(kSteepest, vBack.y / way);  // players may look down more steeply
  // With 4 back, 3 up and a lift of 3, a height of 6 needs 6 / 1.1 = 5.45 of way, so the camera
  // moves 1.45 further back.
  const float further = std::max((vBack.y + lift) / steepest - way, 0.0f);
  return lift * engine::kUp + level * (further / way);
}

void TargetAttachCamera::PitchProcess() {
  // Going from 40 to 25 degrees takes 1.5 seconds at kPitchSpeed.
  const float usual = m_fZoom < kNearZoom ? kNearPitch : m_fPitch;
  m_fRealPitch = engine::moveTowards(m_fRealPitch, usual, kPitchSpeed * DeltaTime());
}

void TargetAttachCamera::PlaceCamera() {
  if (!_CamTarget) return;
  const engine::Vec3 back = engine::fromEuler({m_fRealPitch, m_fYaw, 0}) * engine::Vec3(0, 0, -m_fZoom);
  const engine::Vec3 wanted = AboveGround(GetLookAtPos() + back);
  const float share = kFollowSpeed * engine::Clock::current().smoothDeltaTime();
  // Without an earlier position the camera starts where it is wanted; otherwise it covers about a
  // twentieth of the way in a frame of 1/60 second.
  m_vPrevPos = m_vPrevPos ? engine::slerp(*m_vPrevPos, wanted, share) : wanted;
  m_vOverHouse = GetWayOverHouse(back);
  const engine::Vec3 seen = back + m_vOverHouse;
  // Taken from the raised offset, not from m_fRealPitch, so that the view tilts down to the target
  // as the camera climbs. The yaw can stay, as the extra way runs straight back.
  const float pitch = glm::degrees(std::atan2(seen.y, std::hypot(seen.x, seen.z)));
  const engine::Quat rotation = engine::fromEuler({pitch, m_fYaw, 0});
  m_kCamera->object().setPose(*m_vPrevPos + m_vOverHouse, rotation);
  engine::setGlobalVector(kSeen, {GetLookAtPos(), kOpenView});
  // Turning the plates searches the whole world, so small changes of the view are left to add up
  // first.
  if (engine::angleBetween(rotation, m_qFaced) > kReadableTilt) TurnNamePlates(rotation);
}

// They face the camera only when asked to.
void TargetAttachCamera::TurnNamePlates(const engine::Quat& qRot) {
  m_qFaced = qRot;
  // Inactive plates are included, or they would show up later with an old turn.
  for (BillboardSettingOnce* plate : world().findAll<BillboardSettingOnce>(engine::Include::Inactive)) plate->Refresh();
}

// --- shaking ---

void TargetAttachCamera::Shock(int iIntensity, float fSeconds) {
  shockIntensity = static_cast<float>(iIntensity);
  // A new shock replaces the running one. Negative time becomes 0, which ShockProcess leaves out
  // before it divides by the duration.
  shockDuration = shockRemainTime = std::max(fSeconds, 0.0f);
}

void TargetAttachCamera::ShockProcess() {
  if (shockRemainTime <= 0) return;
  // Fades out evenly: intensity 50 reaches 0.5 units at first and 0.25 at half time.
  const float reach = shockIntensity * shockRemainTime / shockDuration * kShockScale;
  engine::Random& random = engine::Random::shared();
  engine::SceneObject& place = m_kCamera->object();
  const engine::Vec3 offset{random.range(-reach, reach), random.range(-reach, reach), random.range(-reach, reach)};
  // Starts from the unshaken position, so that the offsets of successive frames don't add up.
  place.setPosition((m_vPrevPos ? *m_vPrevPos + m_vOverHouse : place.position()) + offset);
  shockRemainTime -= DeltaTime();
}

// --- the kept zoom ---

void TargetAttachCamera::SaveZoomData() const {
  engine::JsonWriter writer;
  writer.beginObject().key("CameraData").beginObject();
  // Written as text, which is how LoadZoomData reads it.
  writer.member("ZoomData", std::string_view(engine::upTo(m_fZoom, 6)));
  engine::writeFile(ZoomFile(), writer.endObject().endObject().take());
}

void TargetAttachCamera::LoadZoomData() {
  engine::JsonDocument document;
  const auto text = engine::readFile(ZoomFile());
  if (!text || !document.parse(*text)) return;
  const auto zoom = engine::parseFloat(document.root()["CameraData"]["ZoomData"].asText());
  // Only the zoom to load is set, and onStart eases there if the start effect is on. Without a
  // usable file or a positive number the earlier value stays.
  if (zoom && *zoom > 0) m_fLoadZoom = *zoom;
}

}  // namespace client
