/*
 * Puts an item's model into the pivot, or its icon where no model can be shown. SetItemModelViewer
 * drops the old model and calls ShowModel, which finds the look, clones the template, measures it
 * and lets PlaceModel fit it. Its result decides what SetFallback shows, so that the pivot and the
 * icon are not both on.
 */
#include "screens/bag/mmo_item_model_viewer.h"

#include <algorithm>
#include <utility>

#include "avatar/avatar_assets.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/bundle_asset.h"
#include "foundation/scene/render_queue_modifier.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/common/model_turner.h"
#include "screens/common/window_model.h"
#include "tables/game_table_data_util.h"
#include "ui/show_object.h"
#include "ui/widgets/ui_sprite_expansion.h"

namespace client {
namespace {

constexpr engine::Vec3 kBeforePane{0, 0, -130};

}  // namespace

void MMOItemModelViewer::describe(engine::Description& d) {
  using C = MMOItemModelViewer;
  d.field("m_spriteFallbackIcon", &C::m_spriteFallbackIcon);
  d.field("m_widgetRenderqueueTarget", &C::m_widgetRenderqueueTarget).field("m_fModelScale", &C::m_fModelScale);
  d.field("m_fModelWidth", &C::m_fModelWidth).field("m_fModelHeight", &C::m_fModelHeight);
  d.child("Pivot", &C::m_transPivot).child("Control", &C::m_colControl);
}

void MMOItemModelViewer::onCreate() {
  if (m_spriteFallbackIcon) UISpriteExpansion::LoadBundleAtlas(*m_spriteFallbackIcon, eBundleAtlas::MMOItemIcon);
}

void MMOItemModelViewer::SetItemModelViewer(std::int32_t iItemID) {
  // The new ID is stored in the same step as the comparison. m_iItemID starts at -1, so the first
  // real item gets through.
  if (std::exchange(m_iItemID, iItemID) == iItemID) return;
  if (m_kModel) m_kModel->destroyNow();
  const Data_Item* item = nullptr;
  GameTableDataUtil::Get_Data_Item(iItemID, item);
  SetFallback(ShowModel(*item) ? std::string() : item->Icon);
}

void MMOItemModelViewer::SetFallback(const std::string& strIcon) {
  ShowObject(m_transPivot, strIcon.empty());
  if (!m_spriteFallbackIcon) return;
  m_spriteFallbackIcon->object().setActive(!strIcon.empty());
  m_spriteFallbackIcon->setSprite(strIcon);
}

bool MMOItemModelViewer::ShowModel(const Data_Item& kItem) {
  const MMOItemData* look = MMOResourceTableManager::Instance().FindItemData(kItem.Resource);
  if (!m_transPivot || look == nullptr || look->meshPath.empty()) return false;
  const bool bFromWater = kItem.Type == Data_Item::kFish || kItem.Type == Data_Item::kOtherCatch;
  engine::SceneObject* original =
      LoadTemplate(bFromWater ? AvatarAssets::kFish : AvatarAssets::kPrefabs, look->meshPath);
  if (original == nullptr) return false;
  // The pivot may still be hidden after an item without a model, and SetFallback shows it only
  // once this method has returned.
  m_transPivot->setActive(true);
  m_kModel = world().clone(*original, m_transPivot.get());
  m_kModel->setLayerBelow(m_transPivot->layer());
  const engine::Bounds box = MeasureModel(*m_kModel);
  // Without a size there is nothing to fit, so the clone goes and the icon takes its place.
  if (box.empty()) {
    m_kModel->destroyNow();
    return false;
  }
  PlaceModel(box, *look);
  // A fish swims to and fro when it is turned, not around.
  if (m_colControl) m_colControl->m_bAutoRotate = kItem.Type != Data_Item::kFish;
  RenderQueueModifier::PutBefore(m_widgetRenderqueueTarget.get(), *m_kModel, true);
  return true;
}

// In the pivot's middle, and no larger than its place.
void MMOItemModelViewer::PlaceModel(const engine::Bounds& kBox, const MMOItemData& kLook) {
  // The half turn about y flips x and z but not y, hence the one minus sign. A scaled center of
  // (10, 20, 5) turns to (-10, 20, -5), and the shift of (10, -20, 5) brings it to zero.
  const engine::Vec3 center = kBox.center() * m_fModelScale;
  m_kModel->setLocalPose({center.x, -center.y, center.z}, engine::fromEuler({0, 180, 0}), engine::Vec3(m_fModelScale));
  const float scale = kLook.scale * kLook.uiScale;
  const engine::Vec3 size = kBox.size() * m_fModelScale * scale;
  const float width = std::max(size.x, size.z);  // it turns
  // Only shrinks, as 1 is the upper limit. With a place of 250 by 250, a size of (500, 200, 100)
  // has a width of 500, so fit is min(1, 0.5, 1.25) = 0.5.
  const float fit = std::min({1.0f, m_fModelWidth / width, m_fModelHeight / size.y});
  m_transPivot->setLocalPose(kBeforePane, engine::fromEuler(kLook.uiRotation), engine::Vec3(scale * fit));
}

}  // namespace client
