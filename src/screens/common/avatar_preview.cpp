/*
 * Shows an avatar on a stage that is taken out of the window and set far below the world. onCreate
 * moves the stage and records how the camera and the model stood, and ResetView goes back to that.
 * ShowPreview resets the view, dresses the actor and places the pet. From then on onLate fits the
 * camera to the figure, or to the head after LookAtHead.
 */
#include "screens/common/avatar_preview.h"

#include <utility>

#include "avatar/avatar_frame.h"
#include "avatar/mmo_custom_actor.h"
#include "avatar/preview/character_viewer_camera_controller.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "goods/mmo_pet_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "ui/show_object.h"

namespace client {
namespace {

constexpr engine::Vec3 kStagePlace{0, -300, 0};  // no camera of the world looks there
constexpr float kStageGap = 40;                  // between those of several windows
constexpr float kHeadHeight = 0.86f;             // of the usual avatar
constexpr float kHeadDistance = 2.1f;            // shows it whole
constexpr float kHeadRoom = 0.303f;              // to each side of its middle

// Gives 1, 2 and so on to 15, then 0, and begins anew. With a gap of 40 the first stage stands at
// x = 40 and the farthest at 600.
int NextPlace() {
  static int next = 0;
  return next = (next + 1) % 16;
}

}  // namespace

void AvatarPreview::describe(engine::Description& d) {
  using C = AvatarPreview;
  d.field("m_kStage", &C::m_kStage).field("m_kPreviewActor", &C::m_kPreviewActor);
  d.field("m_kPreviewController", &C::m_kPreviewController);
  d.field("petOffset", &C::petOffset).field("petOwnerOffset", &C::petOwnerOffset);
}

// In the interface the stage would have its scale and its layer, and move with every window that slides open.
void AvatarPreview::onCreate() {
  if (!m_kStage || !m_kPreviewActor || !m_kPreviewController) return;
  m_kStage->setParent(nullptr, engine::Keep::Local);
  m_kStage->setLayerBelow(0);
  m_kStage->setLocalPose(kStagePlace + engine::Vec3(kStageGap * static_cast<float>(NextPlace()), 0, 0),
                         engine::kNoRotation, engine::Vec3(1));
  const engine::SceneObject& camera = m_kPreviewController->object();
  // ResetView restores these values, so they must be recorded before the first ShowPreview; until
  // then the distance is 0.
  m_fStartDistance = m_kPreviewController->distance;
  m_vecStartOffset = m_kPreviewController->targetOffset;
  m_vecStartPos = camera.localPosition();
  m_quatStartRot = camera.localRotation();
  if (m_kPreviewController->target) m_quatModelRot = m_kPreviewController->target->localRotation();
}

// The stage is no longer below the window in the scene, so it has to be shown and hidden along
// with it by hand.
void AvatarPreview::onEnable() { ShowObject(m_kStage, true); }
void AvatarPreview::onDisable() { ShowObject(m_kStage, false); }

void AvatarPreview::onDestroy() {
  // For the same reason the stage wouldn't go with the window by itself.
  if (m_kStage) m_kStage->destroy();
}

void AvatarPreview::ShowPreview(const MMOUserCustomData& kRecord, std::int32_t iPetID) {
  if (!m_kPreviewActor) return;
  ResetView();
  // Only the first call initializes the actor; later ones just change its data. The flag also lets
  // onLate begin.
  if (std::exchange(m_bDressed, true)) {
    m_kPreviewActor->SetCustomData(kRecord);
  } else {
    MMOResourceTableManager::Instance().Initialize();
    m_kPreviewActor->Initialize(kRecord, false, true);
  }
  ShowPet(iPetID);
}

void AvatarPreview::ResetView() {
  if (!m_kPreviewActor || !m_kPreviewController) return;
  if (m_kPreviewController->target) m_kPreviewController->target->setLocalRotation(m_quatModelRot);
  engine::SceneObject& camera = m_kPreviewController->object();
  camera.setLocalPose(m_vecStartPos, m_quatStartRot, engine::Vec3(1));
  m_kPreviewController->distance = m_fStartDistance;
  m_kPreviewController->targetOffset = m_vecStartOffset;
  m_kPreviewController->Init();
  m_bHead = false;
}

void AvatarPreview::LookAtHead() {
  if (!m_kPreviewController) return;
  // Only the height changes; ResetView brings back the whole offset and clears m_bHead.
  m_kPreviewController->targetOffset.y = -kHeadHeight;
  m_kPreviewController->distance = kHeadDistance;
  m_kPreviewController->Init();
  m_bHead = true;
}

// Bodies differ in size, also while someone changes them, and hats in height.
void AvatarPreview::onLate() {
  if (!m_bDressed || !m_kPreviewController || !m_kPreviewController->target) return;
  const engine::Quat view = m_kPreviewController->object().rotation();
  const AvatarFrame frame = m_bHead ? FrameHead(*m_kPreviewActor, kHeadRoom, view) : FrameFigure(*m_kPreviewActor);
  // How far the middle of the frame lies above the camera's target. For the head, the usual height
  // times the scale is taken off, as LookAtHead has already put it into the offset: 1.05 at a
  // scale of 1.2 leaves 1.05 - 1.032 = 0.018.
  const float height = frame.vCenter.y - m_kPreviewController->target->position().y;
  m_kPreviewController->Fit(frame.fScale, height - (m_bHead ? kHeadHeight * frame.fScale : 0));
}

void AvatarPreview::ShowPet(std::int32_t iPetID) {
  // The same pet as before is kept and only placed again. Another ID destroys the old one, and 0
  // or less leaves none.
  if (std::exchange(m_iLastPetID, iPetID) != iPetID) {
    if (m_kPet) m_kPet->destroy();
    m_kPet = iPetID > 0 ? MMOPetUtility::CreatePetModel(iPetID, m_kPreviewActor->object().parent(), true) : nullptr;
  }
  if (m_kPet) m_kPet->setLocalPosition(petOffset);
  // The owner steps aside only if there really is a pet, and otherwise stands in the middle.
  m_kPreviewActor->object().setLocalPosition(m_kPet ? petOwnerOffset : engine::Vec3(0));
}

}  // namespace client
