#pragma once

#include <cstdint>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class MMOCharacterViewerCameraController;
class MMOCustomActor;
struct MMOUserCustomData;

// An avatar within a window, with its pet beside it if it has one. Fingers turn it. It stands on a stage of its own far
// below the world, which goes with the window; content/ui/avatar_preview.json is all of it.
class AvatarPreview : public engine::Component {
 public:
  static constexpr int kLateOrder = 10;  // the avatar stands as it will be seen; the camera moves afterwards

  void ShowPreview(const MMOUserCustomData& kRecord, std::int32_t iPetID = 0);  // seen from the front again
  void ResetView();
  void LookAtHead();  // until the view is reset

  MMOCustomActor* GetActor() const { return m_kPreviewActor.get(); }
  MMOCharacterViewerCameraController* GetCamera() const { return m_kPreviewController.get(); }

  static void describe(engine::Description& d);
  void onCreate() override;
  void onEnable() override;
  void onDisable() override;
  void onLate() override;
  void onDestroy() override;

 private:
  void ShowPet(std::int32_t iPetID);

  engine::Ref<engine::SceneObject> m_kStage;
  engine::Ref<MMOCustomActor> m_kPreviewActor;
  engine::Ref<MMOCharacterViewerCameraController> m_kPreviewController;
  engine::Vec3 petOffset{0};  // where the pet stands, and its owner then
  engine::Vec3 petOwnerOffset{0};

  engine::Ref<engine::SceneObject> m_kPet;
  std::int32_t m_iLastPetID = 0;
  bool m_bDressed = false;
  bool m_bHead = false;  // it looks at the head alone
  float m_fStartDistance = 0;
  engine::Vec3 m_vecStartOffset{0}, m_vecStartPos{0};
  engine::Quat m_quatStartRot = engine::kNoRotation, m_quatModelRot = engine::kNoRotation;
};

}  // namespace client
