/*
 * Keeps a list of text and value pairs with one chosen index, and shows the chosen text in a
 * label. A click toggles the list: opening rebuilds its rows by cloning the child "Row" once per
 * item, and a click on a row closes the list and selects that row's index. Choices from rows and
 * from code meet in select(), which updates the label before it raises onChanged. Losing the
 * selection to an object outside this one closes the list.
 */
#include "engine/ui/popup_list.h"

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/event_system.h"
#include "engine/ui/label.h"
#include "engine/ui/touch_area.h"

namespace engine {

void PopupList::Item::describe(Description& d) { d.field("text", &Item::text).field("value", &Item::value); }

void PopupList::describe(Description& d) {
  d.field("items", &PopupList::items_).field("selected", &PopupList::selected_);
  d.field("rowHeight", &PopupList::rowHeight_).field("Label", &PopupList::label_).field("List", &PopupList::list_);
  d.field("onChange", &PopupList::onChanged);
}

void PopupList::onCreate() {
  object().getOrAdd<TouchArea>();
  if (list_) list_->setActive(false);
  showChoice();
}

void PopupList::addItem(std::string text, std::string value) {
  items_.push_back({std::move(text), std::move(value)});
  showChoice();
}

// Resets the index directly instead of through select(), so onChanged isn't raised.
void PopupList::clear() {
  items_.clear();
  selected_ = -1;
  close();
  showChoice();
}

// Null when nothing is chosen or when the index lies past the end, so callers must check before
// they read it.
const PopupList::Item* PopupList::item() const {
  return selected_ >= 0 && selected_ < static_cast<int>(items_.size()) ? &items_[static_cast<std::size_t>(selected_)]
                                                                       : nullptr;
}

void PopupList::showChoice() {
  if (label_) label_->setText(item() ? item()->text : "");
}

// Choosing the current index again does nothing and raises no event. An index of -1 passes the
// check and takes the choice back.
void PopupList::select(int index, Notice notice) {
  if (index == selected_ || index >= static_cast<int>(items_.size())) return;
  selected_ = index;
  showChoice();
  if (notice == Notice::Send) onChanged.invoke(*this);
}

// With duplicate values the first match wins. True means that the value exists, even if it was
// chosen already and nothing changed.
bool PopupList::selectValue(std::string_view value, Notice notice) {
  for (std::size_t i = 0; i < items_.size(); ++i) {
    if (items_[i].value != value) continue;
    select(static_cast<int>(i), notice);
    return true;
  }
  return false;
}

bool PopupList::isOpen() const { return list_ && list_->activeSelf(); }

// Rows are rebuilt at each opening, so later changes to the items show at the next one. Without a
// list or its "Row" child it stays closed. The children after "Row" are destroyed first, since
// they are the copies from last time.
void PopupList::open() {
  SceneObject* row = list_ ? list_->find("Row") : nullptr;
  if (row == nullptr) return;
  while (list_->childCount() > row->siblingIndex() + 1) list_->child(list_->childCount() - 1)->destroyNow();
  row->setActive(false);
  Widget* back = list_->get<Widget>();
  Widget* face = object().get<Widget>();
  if (back && face) back->setWidth(face->width());
  for (std::size_t i = 0; i < items_.size(); ++i) {
    SceneObject* copy = world().clone(*row, list_.get());
    // Rows run downwards: with a row height of 48, the third copy stands 96 below the template.
    copy->setLocalPosition(row->localPosition() - Vec3(0, rowHeight_ * static_cast<float>(i), 0));
    copy->setActive(true);
    if (Widget* line = copy->get<Widget>(); line && back) line->setWidth(back->width() - 20);
    if (Label* text = copy->getBelow<Label>(Include::Inactive)) text->setText(items_[i].text);
    if (Button* button = copy->get<Button>()) {
      // The handler holds a Ref and stops if the popup is gone by then. It closes first, so
      // listeners of onChanged already find the list closed.
      button->onClicked.handlers.add([self = Ref<PopupList>(this), index = static_cast<int>(i)] {
        if (!self) return;
        self->close();
        self->select(index);
      });
    }
  }
  // Three rows of 48 give 144, plus 16 for the frame: 160.
  if (back) back->setHeight(static_cast<int>(rowHeight_ * static_cast<float>(items_.size())) + 16);
  list_->setActive(true);
}

void PopupList::close() {
  if (list_) list_->setActive(false);
}

void PopupList::onClick(const Pointer&) { isOpen() ? close() : open(); }

void PopupList::onSelect(bool selected) {
  // A touch on one of the rows selects that row first.
  const SceneObject* now = EventSystem::current().selected();
  if (!selected && !(now && now->isBelow(object()))) close();
}

}  // namespace engine
