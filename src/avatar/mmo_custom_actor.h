#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "avatar/actor_skeleton.h"
#include "avatar/mesh_combiner.h"
#include "avatar/mmo_blink.h"
#include "engine/scene/component.h"
#include "records/mmo_user_custom_data.h"

namespace engine {
class Animator;
struct AnimatorController;
class Material;
class MeshRenderer;
class RenderTarget;
class Renderer;
class SkinnedMeshRenderer;
}  // namespace engine

namespace client {

struct MMOClothData;
struct MMOItemData;
struct MMOCustomRendererCombineInfo;

// Makes a model look like an avatar record: puts on its clothes, colours and shape, holds its things,
// blinks and moves. Each part is drawn by itself, until the avatar is combined into one mesh with one
// picture; then it refuses to be dressed until it is taken apart again.
//
// Stands on an object whose first child is the model: "Body" with the skinned mesh that brings the bones,
// "root" with the bones themselves, "Head", and "Cloth_Tail", which is on while something hangs on the back.
class MMOCustomActor : public engine::Component {
 public:
  static void describe(engine::Description& d);
  static constexpr float ANIMATOR_LAYER_WEIGHT_UPDATE_SPEED = 5;
  static constexpr std::string_view kNameCardBone = "cc_namecard";  // carries what floats above the head

  enum class AnimatorLayer { Base, RightArm, Pet, BothArms, Count };

  virtual void Initialize(const MMOUserCustomData& kCustomData, bool bCombine, bool bEnableBlink);
  // The same in one of the next frames, so that a whole crowd can come at once. Whoever asks something
  // of the avatar before that has it dressed at once.
  void InitializeLater(const MMOUserCustomData& kCustomData, bool bCombine, bool bEnableBlink);
  void FinishInitialize();
  bool IsWaiting() const { return m_bWaiting; }

  // --- the record ---
  // The avatar keeps its own copy and notes in it what it puts on.
  bool SetCustomData(MMOUserCustomData kCustomData);
  const MMOUserCustomData& GetCustomData() const { return m_kUserCustomData; }

  // --- clothes ---
  bool EquipFashion(std::int32_t iFashionID, bool bRevertToOriginalColor, bool bUpdateMisc = true);
  bool UnequipFashion(std::int32_t iFashionID, bool bUpdateMisc = true);
  bool UnequipFashion(eMMOClothPart ePart, bool bUpdateMisc = true);
  std::int32_t GetFashionID(eMMOClothPart ePart) const { return m_kUserCustomData.Cloth(ePart).fashionID; }
  bool _EquipCloth(std::int32_t iClothID, bool bRevertToOriginalColor, std::int32_t iClothColorIndex,
                   bool bUpdateMisc = true);
  bool _UnequipCloth(eMMOClothPart ePart, bool bUpdateMisc = true);

  // --- held things ---
  bool EquipItem(eMMOAttachableBone eBone, std::int32_t iItemID, bool bUpdateMisc, bool bAllowUncombine);
  bool UnequipItem(eMMOAttachableBone eBone, bool bUpdateMisc, bool bAllowUncombine);
  std::int32_t GetEquipItemID(eMMOAttachableBone eBone) const;
  engine::SceneObject* GetEquipItemObject(eMMOAttachableBone eBone) const;
  void HideItems(bool bHide);

  // --- what shows ---
  void SetClothVisible(eMMOClothPart ePart, bool bVisible);
  void HideClothFX(bool bHide);
  void SetVisibleHiddenMesh(bool bVisible);  // the body also where clothes cover it
  void UpdateMisc();

  // --- colours ---
  bool SetSkinColor(std::int32_t iColorIndex, const MMOColorData& kColor);
  const auto& GetSkinColor() const { return m_kUserCustomData.skinColors; }
  bool SetClothColor(eMMOClothPart ePart, std::int32_t iColorIndex, const MMOColorData& kColor);
  const auto& GetClothColor(eMMOClothPart ePart) const { return m_kUserCustomData.Cloth(ePart).colors; }

  // --- shape ---
  void UpdateBodyValue(std::int32_t iIndex, std::uint8_t byValue);
  void UpdateFaceValue(std::int32_t iIndex, std::uint8_t byValue);
  void UpdateBodyValues(const decltype(MMOUserCustomData::bodyValues)& arrValue);
  void UpdateFaceValues(const decltype(MMOUserCustomData::faceValues)& arrValue);
  void SetIgnoreRootOffset(bool bIgnore, float fFadingSpeed);  // of the shoes' height

  // --- animation ---
  void PlayAnimation(std::string_view strState, float fFadeLength);
  bool IsAnimationPlaying(std::string_view strClip) const;
  void SetAnimatorParameter(const std::string& strName, float fValue);
  void SetAnimatorSpeed(float fSpeed);  // 0 freezes the pose
  void SetAnimatorController(std::shared_ptr<const engine::AnimatorController> kController);
  engine::Animator* GetAnimator() const;
  void EnableAnimatorLayer(AnimatorLayer eLayer, bool bEnable, bool bImmediate);
  void RebindAnimator();
  void RefreshAnimator();

  // --- combining ---
  bool IsCombined() const { return static_cast<bool>(m_kCombinedRenderer); }
  bool Combine();
  virtual bool Uncombine();
  engine::SkinnedMeshRenderer* GetCombineRenderer() const { return m_kCombinedRenderer.get(); }
  float GetCombinedHeight() const { return m_fCombinedHeight; }

  // --- bones and renderers ---
  engine::SceneObject* GetModel() const { return m_kModel.get(); }
  const ActorSkeleton& GetSkeleton() const { return m_kSkeleton; }
  const SharedSkeleton& GetSharedSkeleton() const { return m_kShared; }
  engine::Renderer* GetClothRenderer(eMMOClothPart ePart) const;
  engine::SkinnedMeshRenderer* GetHeadRenderer() const { return m_kHeadRenderer.get(); }
  engine::SkinnedMeshRenderer* GetUpperBodyRenderer() const { return m_kUpperBodyRenderer.get(); }
  engine::SkinnedMeshRenderer* GetLowerBodyRenderer() const { return m_kLowerBodyRenderer.get(); }

  void onCreate() override;
  void onLate() override;
  void onDestroy() override;

 protected:
  virtual void DressRecord();  // puts on everything that the record names, on separate parts
  enum class Held { Thing, Fish, FlatFish };
  // What the record says that it holds there; none where it holds nothing.
  virtual const MMOItemData* FindHeldItem(eMMOAttachableBone eBone) const;
  void RemoveItemObject(eMMOAttachableBone eBone);
  void CreateItemObject(eMMOAttachableBone eBone, const MMOItemData& kItem, Held eKind);
  void UpdateAnimatorLayerWeight();

  MMOUserCustomData m_kUserCustomData;

 private:
  struct ItemObject {
    engine::Ref<engine::SceneObject> kSceneObject;
    std::vector<engine::Ref<engine::MeshRenderer>> arrMeshRenderer;
    std::shared_ptr<engine::Material> kCombinedMaterial;
  };
  static constexpr std::size_t kLayerCount = static_cast<std::size_t>(AnimatorLayer::Count);

  // Whether it can be dressed right now; dresses it first where that is still to come.
  bool IsDressable();

  void SetupBodyRenderer();
  void CreateBodyRenderer();
  engine::SkinnedMeshRenderer* CreateSkinnedRenderer(std::string strName);
  void SetupClothRenderer();

  void UpdateClothMaterial(const MMOClothData& kCloth);
  void UpdateTattoo(const MMOClothData& kCloth, int iTattoo);
  engine::Renderer* ProvideClothRenderer(const MMOClothData& kCloth);
  // From the figure's space to that of a cloth that hangs on the bone.
  engine::Mat4 GetRigidMatrix(const engine::SceneObject* kBone, eMMOClothPart ePart) const;
  void PlaceRigidCloth(engine::Renderer& kRenderer, eMMOClothPart ePart) const;
  engine::Vec3 GetBoneScale(const engine::SceneObject& kBone) const;  // by the sliders
  void CreateClothFX(const MMOClothData& kCloth);
  void DestroyClothFX(eMMOClothPart ePart);
  void SetClothMaterialColor(const MMOClothData& kCloth, const decltype(MMOUserClothData::colors)& arrColor);
  void UpdateSkinMaterial();

  bool PrepareItemChange(bool bAllowUncombine);
  void FinishItemChange(bool bUpdateMisc, bool bAllowUncombine);
  void PlaceFish(engine::SceneObject& kHolder, const MMOItemData& kData, bool bFlat) const;

  void UpdateHiddenParts();
  void CombineBodyParts(const std::vector<bool>& arrBodyPartHidden);
  void PlaceNameCard();
  void UpdateRootOffset();
  void UpdateWeaponPetScale();
  void UpdateBodyBone(bool bFace);
  void UpdateBonePositions();

  void SetAnimatorLayerWeight(AnimatorLayer eLayer, float fWeight);
  void ApplyAnimatorLayerWeights(bool bImmediate);
  engine::Routine FadeAnimatorLayer(int iLayer, float fTarget);

  std::vector<MMOCustomRendererCombineInfo> GatherRenderersToCombine();
  void DestroyCombinedAssets();
  void DestroyCombinedBody();

  MMOBlinkData blinkData;

  bool m_bCombine = false;
  bool m_bWaiting = false;  // for its first dressing
  bool m_bDressed = false;

  engine::Ref<engine::SceneObject> m_kModel;
  engine::Ref<engine::SceneObject> m_kTailSimulation;
  SharedSkeleton m_kShared;
  ActorSkeleton m_kSkeleton;
  engine::Ref<engine::SkinnedMeshRenderer> m_kHeadRenderer, m_kUpperBodyRenderer, m_kLowerBodyRenderer;
  std::map<eMMOClothPart, engine::Ref<engine::Renderer>> m_dicClothRenderer;
  std::map<eMMOClothPart, engine::Ref<engine::SceneObject>> m_dicClothFX;
  std::map<eMMOAttachableBone, ItemObject> m_dicItemObject;

  std::array<bool, kClothSlotCount> m_arrClothPartHidden{};
  bool m_bHideClothFX = false;
  bool m_bVisibleHiddenMesh = false;

  engine::Vec3 m_vecNameCard{0};  // where its bone stands on the hips
  float m_fShoeHeight = 0;
  float m_fTargetRootOffsetWeight = 1, m_fCurrentRootOffsetWeight = 1, m_fRootOffsetFadingSpeed = 0;

  ActorBlink m_kBlink;
  bool m_bBlinkEnabled = true;

  engine::Ref<engine::Animator> m_kAnimator;
  std::string m_strCurrentAnimation;
  std::map<std::string, float> m_dicAnimatorParameters;
  std::array<float, kLayerCount> m_arrAnimatorLayerWeight{};
  std::array<bool, kLayerCount> m_arrAnimatorLayerEnabled{true, true, true, true};
  std::vector<engine::RoutineHandle> m_listFading;
  bool m_bAnimated = true;  // the animation wrote the last pose
  int m_iUnseenFrames = 0;

  engine::Ref<engine::SkinnedMeshRenderer> m_kCombinedRenderer;
  std::vector<std::shared_ptr<engine::RenderTarget>> m_listBakedTextures;
  float m_fCombinedHeight = 0;
};

}  // namespace client
