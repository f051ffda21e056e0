/*
 * Does the part of a row list that doesn't depend on the row's type: copies the template below the
 * parent, lays the rows out and brings the view to its start. Create has to come first; without a
 * parent there is no new row, no layout and no scrolling.
 */
#include "screens/common/row_list.h"

#include "engine/scene/world.h"
#include "engine/ui/grid.h"
#include "engine/ui/scroll_view.h"

namespace client {

void RowListBase::Create(const engine::Ref<engine::SceneObject>& objResource, engine::SceneObject* kParent) {
  m_objResource = objResource;
  m_kParent = kParent;
}

engine::SceneObject* RowListBase::Place() {
  if (!m_objResource || !m_kParent) return nullptr;
  engine::SceneObject* row = m_kParent->world().clone(*m_objResource, m_kParent.get());
  row->setLayerBelow(m_kParent->layer());
  return row;
}

void RowListBase::Layout() const {
  if (!m_kParent) return;
  // The rows take their positions first, as the view's bounds are to be measured from them
  // afterwards.
  if (auto* grid = m_kParent->get<engine::Grid>()) grid->layoutNow();
  if (auto* table = m_kParent->get<engine::Table>()) table->layoutNow();
  auto* view = m_kParent->getAbove<engine::ScrollView>();
  if (view == nullptr) return;
  view->invalidateBounds();
  view->restrict(true);  // a list that has got shorter leaves no gap
}

void RowListBase::ScrollToStart(Fitting eFitting) const {
  auto* view = m_kParent ? m_kParent->getAbove<engine::ScrollView>() : nullptr;
  if (view == nullptr) return;
  const bool bCentered =
      eFitting == Fitting::Centered && !view->canScrollVertically() && !view->canScrollHorizontally();
  // Set in both cases, since an earlier call may have left the other pivot; 0, 1 is the upper left
  // corner.
  view->contentPivot = bCentered ? engine::Vec2(0.5f) : engine::Vec2(0, 1);
  view->resetPosition();
}

}  // namespace client
