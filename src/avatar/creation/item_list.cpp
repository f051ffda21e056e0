/*
 * Manages a grid whose first child is a template and whose other children are the items. Add
 * clones the template, Item and Count skip it, and Clear leaves it in place, so a list can be
 * filled again. ItemList keeps nothing but a reference to the grid, so several short-lived ones
 * may work on the same grid. The Show functions set one widget below an item and do nothing where
 * the path finds none.
 */
#include "avatar/creation/item_list.h"

#include "engine/scene/world.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"

namespace client {
namespace {

template <class Widget, class Show>
void OnWidget(const engine::SceneObject& object, std::string_view path, Show&& show) {
  if (auto* widget = object.find<Widget>(path)) show(*widget);
}

}  // namespace

void ItemList::Clear() {
  if (!m_kGrid) return;
  while (m_kGrid->childCount() > 1) m_kGrid->child(m_kGrid->childCount() - 1)->destroyNow();
}

engine::SceneObject* ItemList::Add() {
  const engine::SceneObject* original = m_kGrid ? m_kGrid->child(0) : nullptr;
  if (original == nullptr) return nullptr;
  engine::SceneObject* item = m_kGrid->world().clone(*original, m_kGrid.get());
  // The template is hidden, so the copy has to be switched on.
  item->setActive(true);
  return item;
}

int ItemList::Count() const { return m_kGrid ? m_kGrid->childCount() - 1 : 0; }

engine::SceneObject* ItemList::Item(int iIndex) const {
  // Child 0 is the template, so item 2 is child 3.
  return m_kGrid && iIndex >= 0 ? m_kGrid->child(iIndex + 1) : nullptr;
}

void ItemList::Layout() {
  if (!m_kGrid) return;
  if (auto* grid = m_kGrid->get<engine::Grid>()) grid->layoutNow();
}

void ListenToChoice(engine::Toggle& kToggle, std::function<void()> funcOn) {
  const engine::Ref<engine::Toggle> toggle(&kToggle);
  kToggle.onChanged.handlers.add([toggle, funcOn = std::move(funcOn)] {
    // Switching off is not passed on, and a toggle that is gone is left alone.
    if (toggle && toggle->value()) funcOn();
  });
}

void ShowText(const engine::SceneObject& kObject, std::string_view strPath, std::string_view strText) {
  OnWidget<engine::Label>(kObject, strPath, [&](engine::Label& label) { label.setText(strText); });
}

void ShowSprite(const engine::SceneObject& kObject, std::string_view strPath, std::string_view strSprite) {
  OnWidget<engine::SpriteWidget>(kObject, strPath, [&](engine::SpriteWidget& sprite) { sprite.setSprite(strSprite); });
}

void ShowColor(const engine::SceneObject& kObject, std::string_view strPath, const engine::Color& kColor) {
  OnWidget<engine::Widget>(kObject, strPath, [&](engine::Widget& widget) { widget.setColor(kColor); });
}

}  // namespace client
