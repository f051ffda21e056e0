/*
 * Shows a long column with few live rows: Update compares the part in sight with the one last
 * shown, fills and places the rows that fall into it, hides the rest and sizes the widget for the
 * whole list. Changes to the entries and scrolling go through Update too, at once or on the next
 * late step. Distances run downwards from the list's upper edge, while local positions have y
 * pointing up.
 */
#include "screens/common/long_list.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widget.h"

namespace client {

void LongList::describe(engine::Description& d) { d.field("m_fSpacing", &LongList::m_fSpacing); }

void LongList::ShowObjects(const engine::Ref<engine::SceneObject>& objResource, std::size_t uCount, Fill funcFill) {
  m_objResource = objResource;
  m_funcFill = std::move(funcFill);
  m_uCount = uCount;
  m_listRow.resize(std::max(m_listRow.size(), uCount));
  for (Row& row : m_listRow) row.bFilled = false;
  // Measured at once, since without a usual height the unseen rows would count only their spacing,
  // and far too many would seem to be in sight.
  if (m_fUsual == 0 && uCount > 0) FillRow(0);
  OnChanged();
}

void LongList::OnChanged() {
  m_bChanged = true;
  // This pass sets the size that restrict goes by. The view may move there, so a second pass fills
  // what has come into sight.
  Update();
  if (auto* view = object().getAbove<engine::ScrollView>()) view->restrict(true);  // a shorter list leaves no gap
  Update();
}

void LongList::Remove(std::size_t uIndex) {
  if (uIndex >= m_uCount) return;
  const auto removed = m_listRow.begin() + static_cast<std::ptrdiff_t>(uIndex);
  // The removed row goes behind the entries and waits for reuse; those that followed keep their
  // content and move up by one index.
  std::rotate(removed, removed + 1, m_listRow.end());
  --m_uCount;
  OnChanged();
}

void LongList::ScrollToStart() {
  if (auto* view = object().getAbove<engine::ScrollView>()) view->resetPosition();
  Update();
}

void LongList::ScrollToEnd() {
  auto* view = object().getAbove<engine::ScrollView>();
  if (view == nullptr) return;
  float fBefore = 0;
  do {  // the last rows may be higher than was thought, so that the end moves on
    fBefore = Height();
    view->setPlace({0, 1});
    Update();
  } while (Height() != fBefore);
}

void LongList::ScrollTo(std::size_t uIndex) {
  auto* view = object().getAbove<engine::ScrollView>();
  if (view == nullptr || uIndex >= m_uCount) return;
  float fFrom = 0;
  for (std::size_t i = 0; i < uIndex; ++i) fFrom += HeightOf(m_listRow[i]);
  FillRow(uIndex);
  Place(m_listRow[uIndex], fFrom);
  if (const auto& row = m_listRow[uIndex].object) view->springTo(view->positionCentering(*row));
  // The row may have changed its height outside Update, so the next one must place the others anew
  // even if the view stands still.
  m_bChanged = true;
}

LongList::Sight LongList::InSight() const {
  const auto* view = object().getAbove<engine::ScrollView>();
  const auto* panel = view ? view->object().get<engine::Panel>() : nullptr;
  if (panel == nullptr) return {};
  const engine::Rect area = panel->clipArea();
  const float fTop = panel->object().toLocal(object().position()).y - area.y;
  // With area.y at -200, a height of 400 and the list's top at 500, the sight runs from 300 to
  // 700.
  return {fTop - area.height, fTop};
}

void LongList::Update() {
  const Sight sight = InSight();
  if (!m_bChanged && sight == m_kShown) return;
  m_bChanged = false;
  m_kShown = sight;
  const float fGrown = ShowRows(sight);
  TakeSize();
  auto* view = object().getAbove<engine::ScrollView>();
  if (view) view->invalidateBounds();
  if (view && fGrown != 0) view->moveBy({0, fGrown});  // what is seen stays where it is
}

// Answers by how much more room those take that begin above the view.
float LongList::ShowRows(const Sight& kSight) {
  float fFrom = 0, fGrown = 0;
  for (std::size_t i = 0; i < m_listRow.size(); ++i) {
    Row& row = m_listRow[i];
    const float fBefore = HeightOf(row);
    const bool bSeen = i < m_uCount && fFrom < kSight.fTo && fFrom + fBefore > kSight.fFrom;
    if (bSeen) {
      FillRow(i);
      Place(row, fFrom);
      // A row counted as 110 that turns out to be 150 adds 40; Update moves the view by that, so
      // what lies below doesn't jump.
      if (fFrom < kSight.fFrom) fGrown += HeightOf(row) - fBefore;
    }
    if (row.object && row.object->activeSelf() != bSeen) row.object->setActive(bSeen);
    fFrom += HeightOf(row);
  }
  return fGrown;
}

void LongList::FillRow(std::size_t uIndex) {
  Row& row = m_listRow[uIndex];
  if (row.bFilled) return;
  if (!row.object && m_objResource) {
    row.object = world().clone(*m_objResource, &object());
    row.object->setLayerBelow(object().layer());
  }
  if (!row.object) return;
  row.object->setActive(true);
  m_funcFill(*row.object, uIndex);
  const engine::Bounds box = engine::widgetBounds(*row.object, object());
  row.fHeight = box.size().y;
  // If the widgets reach 30 above the object's own point, a row due at 220 is placed at y -250,
  // and its top edge lies at -220.
  row.fTop = box.empty() ? 0 : box.max.y - row.object->localPosition().y;
  row.bFilled = true;
  if (m_fUsual == 0) m_fUsual = row.fHeight;
}

void LongList::Place(const Row& kRow, float fFrom) {
  if (kRow.object) kRow.object->setLocalPosition({0, -fFrom - kRow.fTop, 0});
}

float LongList::Height() const {
  // There is no spacing after the last row: three of 100 with 10 between them make 320.
  float fHeight = -m_fSpacing;
  for (std::size_t i = 0; i < m_uCount; ++i) fHeight += HeightOf(m_listRow[i]);
  return fHeight;
}

void LongList::TakeSize() {
  auto* widget = object().get<engine::Widget>();
  if (widget == nullptr) return;
  widget->setEnabled(m_uCount > 0);
  widget->setSize({widget->size().x, Height()});
}

}  // namespace client
