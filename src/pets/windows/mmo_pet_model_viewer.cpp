/*
 * Builds a pet's figure for the interface and swaps it when another pet is asked for.
 * SetItemModelViewer removes the old figure, resets the pivot and lets PlacePetModel create,
 * centre and scale the new one below it. The figure then goes into the render queue before the
 * target widget.
 */
#include "pets/windows/mmo_pet_model_viewer.h"

#include <utility>

#include "engine/physics/collider.h"
#include "engine/scene/description.h"
#include "foundation/scene/render_queue_modifier.h"
#include "goods/mmo_pet_utility.h"
#include "screens/common/window_model.h"
#include "tables/game_table_data_util.h"

namespace client {

engine::SceneObject* PlacePetModel(std::int32_t iPetID, engine::SceneObject& kPlace, float fScale, float fTurn) {
  const auto* const row = GameTableDataUtil::GetGameData<Data_Actor>(iPetID);
  engine::SceneObject* const model = MMOPetUtility::CreatePetModel(iPetID, &kPlace, true);
  if (row == nullptr || model == nullptr) return nullptr;
  const engine::Bounds box = MeasureModel(*model);
  if (box.empty()) {
    model->destroyNow();
    return nullptr;
  }
  const engine::Vec3 center = box.center() * fScale;
  // The middle is brought down to the place by subtracting y: a centre 0.5 up at scale 360 gives
  // -180. x and z are added, since a turn of 180 degrees flips their signs and the offset then
  // cancels them.
  model->setLocalPose({center.x, -center.y, center.z}, engine::fromEuler({0, fTurn, 0}),
                      model->localScale() * (fScale * row->UIScale));
  model->setLayerBelow(kPlace.layer());
  // The figure takes no taps: they are meant for what lies behind it.
  for (engine::Collider* collider : model->allBelow<engine::Collider>()) collider->setEnabled(false);
  return model;
}

void MMOPetModelViewer::describe(engine::Description& d) {
  using C = MMOPetModelViewer;
  d.field("m_widgetRenderqueueTarget", &C::m_widgetRenderqueueTarget).field("m_fModelScale", &C::m_fModelScale);
  d.child("Pivot", &C::m_transPivot);
}

void MMOPetModelViewer::SetItemModelViewer(std::int32_t iItemID) {
  // The id is stored even where no figure comes of it, so asking for the same one again does
  // nothing. Without a pivot it isn't stored.
  if (!m_transPivot || std::exchange(m_iOldItemID, iItemID) == iItemID) return;
  if (m_kModel) m_kModel->destroyNow();
  m_transPivot->setLocalPose({0, 0, -40}, engine::fromEuler({0, 30, 0}), engine::Vec3(1));
  m_kModel = PlacePetModel(iItemID, *m_transPivot, m_fModelScale, 180);
  if (m_kModel) RenderQueueModifier::PutBefore(m_widgetRenderqueueTarget.get(), *m_kModel, true);
}

}  // namespace client
