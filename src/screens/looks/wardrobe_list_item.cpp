/*
 * Fills one row of a clothing list: marks and price at once, the model later. SetWardrobeListItem
 * stores the garment, reads what the player owns of it and starts ProcessSetModel, which waits
 * until the row is near the visible part of its list and has a turn in the frame. Then the mesh is
 * set first, because materials, size and colours are all worked out from it. The baked meshes and
 * the count of models made in a frame are shared by all rows.
 */
#include "screens/looks/wardrobe_list_item.h"

#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <utility>

#include "avatar/avatar_assets.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shader.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "foundation/scene/render_queue_modifier.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "screens/common/window_model.h"
#include "tables/data_rows.h"
#include "ui/show_object.h"

namespace client {
namespace {

constexpr float kModelScale = 270;  // list units a metre
constexpr float kModelSize = 130;   // of the box that it fits into
constexpr float kRigidScale = 75;   // what hangs on a bone has a hundredth of its size
// A part numbered 3 gets group 3 for its equipped mark and 103 for its selection, which stay apart
// as long as part numbers are below this.
constexpr int kSelectGroups = 100;  // apart from those of the equipped marks

struct Pose {
  eMMOClothPart ePart;
  float fYaw, fTilt;
};
constexpr Pose kPoses[] = {{eMMOClothPart::Shoes, 20, -30},   {eMMOClothPart::Hat, 30, -10},
                           {eMMOClothPart::Glasses, 30, -10}, {eMMOClothPart::Back, -150, 10},
                           {eMMOClothPart::Weapon, 30, -10},  {eMMOClothPart::Pet, 30, -10}};

// Parts without an entry in the table are turned by 30 degrees and not tilted.
Pose PoseOf(eMMOClothPart ePart) {
  const auto found = std::ranges::find(kPoses, ePart, &Pose::ePart);
  return found == std::end(kPoses) ? Pose{ePart, 30, 0} : *found;
}

bool IsRigid(const MMOClothData& kCloth) { return kCloth.parentBone != eMMOAttachableBone::None; }

bool IsInner(const MMOClothData& kCloth) {
  return kCloth.clothPartType == eMMOClothPart::InnerUpper || kCloth.clothPartType == eMMOClothPart::InnerLower;
}

// A garment in the avatar's present pose. Several colours of it share one shape for as long as any of them shows it.
std::shared_ptr<engine::Mesh> BakeMesh(const std::shared_ptr<engine::Mesh>& kMesh, const MMOCustomActor& kActor) {
  struct Baked {
    std::shared_ptr<engine::Mesh> kFrom;  // held, or another mesh could take its place
    std::weak_ptr<engine::Mesh> kMesh;
  };
  // Keyed by the address of the unposed mesh. Only the rows own the baked one, so it goes when the
  // last of them drops it.
  static std::map<const engine::Mesh*, Baked> baked;
  // Swept before the search, so an entry that is found still has its mesh and lock() gives one.
  // Sweeping also lets go of the unposed mesh.
  std::erase_if(baked, [](const auto& entry) { return entry.second.kMesh.expired(); });
  if (const auto found = baked.find(kMesh.get()); found != baked.end()) return found->second.kMesh.lock();
  // A short-lived renderer on the avatar's own bones takes the shape. It is destroyed within this
  // call, so nothing of it stays in the scene.
  engine::SceneObject* poser = kActor.GetModel()->world().create("Poser", kActor.GetModel());
  auto* renderer = poser->add<engine::SkinnedMeshRenderer>();
  renderer->setSharedMesh(kMesh);
  renderer->setBones(kActor.GetSharedSkeleton().arrBones);
  const auto mesh = std::make_shared<engine::Mesh>(renderer->bake());
  poser->destroyNow();
  baked[kMesh.get()] = {kMesh, mesh};
  return mesh;
}

// Inner wear is painted on the body, of which other clothes cover the most.
std::shared_ptr<engine::Mesh> BakeBody(eMMOClothPart ePart, MMOCustomActor& kActor) {
  // The body has to be showing while its mesh is looked up and baked, and is hidden again
  // afterwards. A return between the two calls would leave it visible.
  kActor.SetVisibleHiddenMesh(true);
  const engine::SkinnedMeshRenderer* body =
      ePart == eMMOClothPart::InnerUpper ? kActor.GetUpperBodyRenderer() : kActor.GetLowerBodyRenderer();
  const auto mesh = body && body->sharedMesh() ? BakeMesh(body->sharedMesh(), kActor) : nullptr;
  kActor.SetVisibleHiddenMesh(false);
  return mesh;
}

// Without a path inner wear borrows the body's mesh and other clothes have none. Rigid pieces are
// used as they are, since no bones bend them, and the rest is baked in the avatar's pose. A null
// result leaves the row without a model.
std::shared_ptr<engine::Mesh> FindMesh(const MMOClothData& kCloth, MMOCustomActor& kActor) {
  if (kCloth.meshPath.empty()) return IsInner(kCloth) ? BakeBody(kCloth.clothPartType, kActor) : nullptr;
  const auto mesh = AvatarAssets::FindMesh(kCloth.meshPath);
  return mesh == nullptr || IsRigid(kCloth) ? mesh : BakeMesh(mesh, kActor);
}

// A list of hundreds of models makes some of them a frame.
bool TakeTurn(engine::World& kWorld) {
  constexpr int kModelsAFrame = 3;
  static std::int64_t frame = -1;
  static int made = 0;
  // The exchange stores the present frame and gives back the last one, so the count restarts with
  // the first call in a new frame. The fourth call in a frame finds 3 made and is refused, and its
  // row asks again in the next.
  if (std::exchange(frame, kWorld.clock().frame()) != kWorld.clock().frame()) made = 0;
  return made++ < kModelsAFrame;
}

}  // namespace

// The paths are those of objects below the row, and the operations are found by their names, so
// renaming either in the scene needs the same change here.
void WardrobeListItem::describe(engine::Description& d) {
  using C = WardrobeListItem;
  d.field("m_fModelRotateSpeed", &C::m_fModelRotateSpeed).child("Group_Model/Pivot", &C::m_transPivot);
  d.child("Group_Model/Pivot/Model", &C::m_kRenderer).child("Toggle_Select", &C::m_toggleSelect);
  d.child("Toggle_Equipment", &C::m_toggleEquip).child("Group_Price", &C::m_objGroupPrice);
  d.child("Group_Price/Sprite_Icon", &C::m_spritePrice).child("Group_Price/Label_Price", &C::m_labelPrice);
  d.operation("OnButtonItem", &C::OnButtonItem).operation("OnButtonInfo", &C::OnButtonInfo);
}

void WardrobeListItem::SetWardrobeListItem(const Data_Fashion& kFashionData, MMOCustomActor* kCustomActor,
                                           OnSelectWardrobeListItem funcOnSelect, int iClippingGroup, Marks eMarks) {
  // Compared before the member is overwritten. A row that is given the same table entry again
  // keeps its model and only renews marks, price and colours.
  const bool bNewModel = m_kFashionData != &kFashionData;
  m_kFashionData = &kFashionData;
  m_kCustomActor = kCustomActor;
  m_funcOnSelect = std::move(funcOnSelect);
  m_iClippingGroup = iClippingGroup;
  m_eMarks = eMarks;
  m_kClothData = MMOResourceTableManager::Instance().FindClothData(kFashionData.Resource);
  UpdateWardRobeListItem();
  if (!bNewModel || !m_kRenderer) return;
  // The former garment's mesh goes at once, or it would be seen under the new price until the new
  // model's turn comes. The old routine is stopped so that two never work on one row.
  m_kRenderer->setSharedMesh(nullptr);
  m_kModelRoutine.stop();
  m_kModelRoutine = run(ProcessSetModel());
}

// Rows that hide lose their work.
void WardrobeListItem::onEnable() {
  // A missing mesh is the sign of unfinished work. The check for a running routine keeps the one
  // just started by SetWardrobeListItem from being doubled.
  const bool bMissing = m_kFashionData && m_kRenderer && m_kRenderer->sharedMesh() == nullptr;
  if (bMissing && !m_kModelRoutine.running()) m_kModelRoutine = run(ProcessSetModel());
}

void WardrobeListItem::UpdateWardRobeListItem() {
  // Read anew each time and before all else, because IsOwn, and with it the marks, the price and
  // the colours, depends on it.
  m_kRecvData = RecvGlobalData::Instance().GetFashionData(m_kFashionData->ID);
  const int part = m_kFashionData->Kind;
  const bool bGroups = m_eMarks == Marks::Exclusive;
  if (m_toggleSelect) m_toggleSelect->setGroup(bGroups ? part + kSelectGroups : 0);
  if (m_toggleEquip) {
    m_toggleEquip->setGroup(bGroups ? part : 0);
    m_toggleEquip->object().setActive(IsOwn());
    // Silent, so that showing the state isn't taken for the player's touch. IsOwn comes first
    // because there is no record to read for clothes that aren't owned.
    m_toggleEquip->setValue(IsOwn() && m_kRecvData->m_iEquip > 0, engine::Notice::Silent);
  }
  ShowObject(m_objGroupPrice, !IsOwn());
  ShowPrice(m_spritePrice, m_labelPrice, m_kFashionData->CostType, m_kFashionData->CostValue);
  SetColor();
}

void WardrobeListItem::SetSelect(bool bSelect) {
  if (m_toggleSelect) m_toggleSelect->setValue(bSelect);
}

void WardrobeListItem::OnButtonItem() { Call(m_funcOnSelect, *this); }
void WardrobeListItem::OnButtonInfo() { TellAbout(m_kFashionData->TitleID, m_kFashionData->DescID); }

// --- the model ---

bool WardrobeListItem::IsInView() const {
  // Measures how far the row is from the middle of the clipped area, in the panel's own units.
  // With an area of 600 by 400 the reach is 430 by 330, so a row 400 to the side counts and its
  // model is begun shortly before it scrolls in. A row outside a scroll view always counts.
  const auto* view = object().getAbove<engine::ScrollView>();
  const auto* panel = view ? view->object().get<engine::Panel>() : nullptr;
  if (panel == nullptr) return true;
  const engine::Vec3 place = panel->object().toLocal(object().position());
  const engine::Vec2 way = glm::abs(engine::Vec2(place) - panel->clipCenter() - panel->clipOffset());
  const engine::Vec2 reach = panel->clipSize() / 2.0f + engine::Vec2(kModelSize);
  return way.x < reach.x && way.y < reach.y;
}

engine::Routine WardrobeListItem::ProcessSetModel() {
  co_await engine::nextFrame();  // the list is laid out by then
  while (!IsInView() || !TakeTurn(world())) co_await engine::nextFrame();
  // Looked at only after the waiting, as many frames may have passed since the row was filled.
  if (m_kClothData == nullptr || !m_kCustomActor) co_return;
  const std::shared_ptr<engine::Mesh> mesh = FindMesh(*m_kClothData, *m_kCustomActor);
  if (mesh == nullptr) co_return;
  // Has to precede the next three calls: the first counts its submeshes, the second measures its
  // bounds and SetColor does nothing without it.
  m_kRenderer->setSharedMesh(mesh);
  SetMaterials();
  SetModelTransform();
  SetColor();
  if (auto* queue = m_transPivot->getAbove<RenderQueueModifier>()) queue->Reset();
}

void WardrobeListItem::SetMaterials() {
  const auto slot = static_cast<std::size_t>(std::max(m_kClothData->materialIndex, 0));
  const auto material = AvatarAssets::FindMaterial(m_kClothData->materialPath);
  if (material) {
    auto materials = m_kRenderer->sharedMaterials();
    // Every slot gets the same material, up to the garment's own slot or the number of submeshes,
    // whichever is more. Index 2 on a mesh of one submesh makes three entries, so SetColor finds
    // the material at that index.
    materials.assign(std::max(slot + 1, static_cast<std::size_t>(m_kRenderer->sharedMesh()->subMeshCount())), material);
    m_kRenderer->setSharedMaterials(std::move(materials));
  }
  SetClippingGroup(*m_kRenderer, m_iClippingGroup);
}

// Centres the mesh on the pivot, so that it turns about its middle, and shrinks what is too big. A
// shirt of 0.6 by 0.7 by 0.3 metres measures 162 by 189 by 81, its diagonal width is about 181, so
// 189 is the largest and the scale becomes 130 / 189, about 0.69. Smaller pieces keep their
// starting scale.
void WardrobeListItem::SetModelTransform() {
  const engine::Bounds bounds = m_kRenderer->sharedMesh()->bounds();
  const engine::Vec3 size = bounds.size() * kModelScale;
  const eMMOClothPart part = m_kClothData->clothPartType;
  float scale = IsRigid(*m_kClothData) ? kRigidScale : part == eMMOClothPart::Shoes ? 1.5f : 1.0f;
  // A turning model shows its diagonal at some point, so that is what has to fit. One-piece
  // clothes are measured by their front alone.
  const float width = part == eMMOClothPart::Onepiece ? size.x : glm::length(engine::Vec2(size.x, size.z));
  const float largest = std::max(width, size.y);
  // A mesh without any size never gets here, so nothing is divided by zero.
  if (scale * largest > kModelSize) scale = kModelSize / largest;
  m_kRenderer->object().setLocalPose(-bounds.center() * kModelScale, engine::kNoRotation, engine::Vec3(kModelScale));
  m_transPivot->setLocalScale(engine::Vec3(scale));
  SetDefaultRotation();
}

void WardrobeListItem::SetDefaultRotation() {
  if (!m_transPivot || m_kClothData == nullptr) return;
  const Pose pose = PoseOf(m_kClothData->clothPartType);
  // Interface models look at the player when they are turned by half.
  m_transPivot->setLocalRotation(engine::fromEuler({pose.fTilt, 0, 0}) * engine::fromEuler({0, 180 + pose.fYaw, 0}));
}

void WardrobeListItem::onFrame() {
  const bool bRotate = m_toggleSelect && m_toggleSelect->value();
  // The exchange keeps the last frame's state, so the pose is restored once, in the frame in which
  // the choice ends.
  if (std::exchange(m_bRotateModel, bRotate) && !bRotate) SetDefaultRotation();
  if (!bRotate || !m_transPivot) return;
  // The turn is multiplied from the left, which makes it go round the world's upright axis even
  // when the model is tilted. At a speed of 2 a full turn takes 180 frames.
  m_transPivot->setRotation(engine::fromEuler({0, m_fModelRotateSpeed, 0}) * m_transPivot->rotation());
}

// Runs after each update of the row and again when the model is ready; the earlier call simply
// returns if there is no mesh yet. The colours of an owned piece go before those of the table.
void WardrobeListItem::SetColor() {
  if (m_kClothData == nullptr || !m_kRenderer || m_kRenderer->sharedMesh() == nullptr) return;
  const auto material = m_kRenderer->material(m_kClothData->materialIndex);
  if (material == nullptr) return;
  // The table counts from 1. An index of 0 turns into a huge number here, fails the size check
  // below and leaves the colours empty.
  const auto set = static_cast<std::size_t>(m_kFashionData->ColorIndex - 1);
  std::vector<MMOColorData> colors;
  if (IsOwn() && m_kRecvData->m_color) {
    colors.assign(m_kRecvData->m_color->begin(), m_kRecvData->m_color->end());
  } else if (set < m_kClothData->defaultColors.size()) {
    const auto& standard = m_kClothData->defaultColors[set].colors;
    colors.assign(standard.begin(), standard.end());
  }
  // Inner wear is shown on the body's mesh, so its first colour has to be the avatar's skin.
  if (IsInner(*m_kClothData) && !colors.empty() && m_kCustomActor) {
    colors[0] =
        m_kCustomActor->GetCustomData().skinColors[static_cast<std::size_t>(MMOUserCustomData::eSkinColorIndex::Skin)];
  }
  // Colour 1 goes to _Color1Base and _Color1Shadow. A shader that lacks one of them is left alone.
  for (std::size_t i = 0; i < colors.size(); ++i) {
    const std::string color = "_Color" + std::to_string(i);
    if (material->hasProperty(color + "Base")) material->setColor(color + "Base", colors[i].baseColor);
    if (material->hasProperty(color + "Shadow")) material->setColor(color + "Shadow", colors[i].shadowColor);
  }
}

}  // namespace client
