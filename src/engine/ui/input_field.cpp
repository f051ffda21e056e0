/*
 * Edits a line or block of UTF-8 text while the event system has its object selected. Typed text
 * goes through insert() and named keys through press(); edits end in change(), which applies the
 * limit, updates the label and sends onChanged. Selection is owned by the event system:
 * setSelected() only asks for it, and onSelect() then changes the state and raises onSubmitted
 * when it is lost. The cursor is a byte offset into text_ that must stand between characters,
 * while limits count characters and the label's layout counts UTF-16 units.
 */
#include "engine/ui/input_field.h"

#include <algorithm>

#include "engine/core/text.h"
#include "engine/input/input.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/event_system.h"
#include "engine/ui/label.h"
#include "engine/ui/touch_area.h"

namespace engine {
namespace {

constexpr float kBlink = 0.55f;  // seconds a half

Ref<InputField>& currentField() {
  static Ref<InputField> field;
  return field;
}

// In UTF-8 the bytes after a character's first one have the form 10xxxxxx. So in "aé", 3 bytes
// long, before() leads from 3 to 1 and not into the middle of the é.
bool continues(char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; }

std::size_t before(std::string_view text, std::size_t at) {
  if (at == 0) return 0;
  do --at;
  while (at > 0 && continues(text[at]));
  return at;
}

std::size_t after(std::string_view text, std::size_t at) {
  if (at >= text.size()) return text.size();
  do ++at;
  while (at < text.size() && continues(text[at]));
  return at;
}

std::size_t characterCount(std::string_view text) {
  return static_cast<std::size_t>(std::count_if(text.begin(), text.end(), [](char c) { return !continues(c); }));
}

}  // namespace

InputField* InputField::current() { return currentField().get(); }

void InputField::describe(Description& d) {
  d.field("text", &InputField::text_).field("placeholder", &InputField::placeholder_);
  d.field("limit", &InputField::limit_).field("multiline", &InputField::multiline_);
  d.field("kind", &InputField::kind_);
  d.field("Label", &InputField::label_).field("Cursor", &InputField::cursorMark_);
  d.field("onChange", &InputField::onChanged).field("onSubmit", &InputField::onSubmitted);
}

void InputField::onCreate() {
  object().getOrAdd<TouchArea>();
  cursor_ = text_.size();
  if (cursorMark_) cursorMark_->setActive(false);
  if (!label_) return;
  // The width set in the content is the room for the text. It is read before the overflow mode
  // changes, and refresh() trims long lines to it.
  room_ = label_->size().x;
  label_->setMarkup(false);
  if (!multiline_) label_->setOverflow(Overflow::ResizeFreely);
  refresh();
}

// What is switched off isn't told that it has lost the selection. Its window closes, so nothing is submitted.
void InputField::onDisable() {
  if (!selected_) return;
  // Cleared before select(nullptr): should onSelect(false) still arrive, it finds nothing to
  // change and raises no onSubmitted.
  selected_ = false;
  Input::current().wantText(false);
  if (cursorMark_) cursorMark_->setActive(false);
  EventSystem& events = EventSystem::current();
  if (events.selected() == &object()) events.select(nullptr);
}

void InputField::setText(std::string_view text, Notice notice) { change(std::string(text), text.size(), notice); }

void InputField::setPlaceholder(std::string_view text) {
  placeholder_ = text;
  refresh();
}

void InputField::change(std::string text, std::size_t cursor, Notice notice) {
  // Cut after whole characters, since resizing to limit_ bytes could split one.
  if (limit_ > 0 && characterCount(text) > static_cast<std::size_t>(limit_)) {
    std::size_t end = 0;
    for (int i = 0; i < limit_; ++i) end = after(text, end);
    text.resize(end);
  }
  cursor_ = std::min(cursor, text.size());
  blink_ = 0;
  const bool changed = text != text_;
  text_ = std::move(text);
  refresh();
  // Last, so that handlers see the new text and cursor. Setting the same text again sends nothing.
  if (changed && notice == Notice::Send) raise(onChanged);
}

void InputField::raise(SceneEvent& event) {
  const Ref<InputField> previous = currentField();
  currentField() = this;
  event.invoke(*this);
  currentField() = previous;
}

std::string InputField::shownText() const {
  if (kind_ != InputKind::Password) return text_;
  std::string dots;
  // One dot for each character, not each byte: showCursor() relies on equal character counts.
  for (std::size_t i = characterCount(text_); i > 0; --i) dots += "•";
  return dots;
}

void InputField::refresh() {
  if (!label_) return;
  label_->setStyle(text_.empty() ? "hint" : "input");
  if (text_.empty()) {
    label_->setText(placeholder_);
    return showCursor();
  }
  const std::string shown = shownText();
  label_->setText(shown);
  // The end of a long line matters most.
  for (std::size_t first = 0; !multiline_ && first < shown.size() && label_->printedSize().x > room_;) {
    first = after(shown, first);
    label_->setText(std::string_view(shown).substr(first));
  }
  showCursor();
}

void InputField::showCursor() {
  if (!cursorMark_ || !label_) return;
  cursorMark_->setActive(selected_ && blink_ < kBlink);
  if (!selected_) return;
  const std::string_view shown = label_->text();
  // Counted from the end, because the label may lack the front of the text. With "cdef" shown of
  // "abcdef" and the cursor at 4, two characters stand behind it, which gives place 2 in the
  // label. A cursor in the hidden part stops at 0.
  const std::size_t behind = characterCount(std::string_view(text_).substr(cursor_));
  std::size_t at = text_.empty() ? 0 : shown.size();  // before the hint
  for (std::size_t i = 0; i < behind; ++i) at = before(shown, at);
  const int index = static_cast<int>(toUtf16(shown.substr(0, at)).size());
  const Vec2 place = label_->textCorner() + label_->layout().cursorAt(index);
  const float half = label_->layout().fontSize() * (kTextAscent + kTextDescent) / 2;
  const Vec3 world = label_->object().toWorld({place.x, place.y + half, 0});
  const SceneObject* parent = cursorMark_->parent();
  // The mark may hang under another parent than the label, so its place goes through world space.
  cursorMark_->setLocalPosition(parent ? parent->toLocal(world) : world);
}

void InputField::onFrame() {
  if (!selected_) return;
  // The mark is shown while blink_ is below 0.55 and hidden up to 1.1, where it starts again.
  blink_ += world().clock().realDeltaTime();
  if (blink_ > 2 * kBlink) blink_ = 0;
  if (cursorMark_) cursorMark_->setActive(blink_ < kBlink);
}

void InputField::setSelected(bool selected) {
  if (selected == selected_) return;
  EventSystem& events = EventSystem::current();
  if (selected) {
    events.select(&object());
  } else if (events.selected() == &object()) {
    events.select(nullptr);
  }
}

void InputField::onClick(const Pointer& pointer) {
  // A hint or a row of dots has other bytes than text_, so the offsets below would not fit.
  if (!label_ || kind_ == InputKind::Password || text_.empty()) return;
  const Vec2 point = pointer.on(label_->object()) - label_->textCorner();
  const int index = label_->layout().indexAt(point);
  const std::u16string units = toUtf16(label_->text());
  // The bytes trimmed from the front: with 10 in the text and 6 in the label, 4 are hidden and are
  // added to the clicked place.
  const std::size_t hidden = text_.size() - std::min(text_.size(), label_->text().size());
  // The layout's index counts UTF-16 units, so the part before it is turned back into UTF-8 to get
  // its length in bytes.
  cursor_ = hidden + toUtf8(std::u16string_view(units).substr(0, static_cast<std::size_t>(index))).size();
  cursor_ = std::min(cursor_, text_.size());
  showCursor();
}

void InputField::onSelect(bool selected) {
  if (selected == selected_) return;
  selected_ = selected;
  blink_ = 0;
  Input::current().wantText(selected);
  refresh();
  showCursor();
  // Raised however the selection was lost, by Return as well as by a touch elsewhere.
  if (!selected) raise(onSubmitted);
}

void InputField::onType(const Typed& typed) {
  if (!selected_) return;
  if (typed.isKey) {
    press(typed.text);
  } else {
    insert(typed.text);
  }
}

void InputField::insert(std::string_view typed) {
  std::string fitting;
  for (std::size_t at = 0; at < typed.size();) {
    const std::size_t next = after(typed, at);
    const char first = typed[at];
    const bool control = static_cast<unsigned char>(first) < 0x20 && !(multiline_ && first == '\n');
    // Digits only, so neither a sign nor a decimal point gets into a number.
    const bool allowed = kind_ != InputKind::Number || (first >= '0' && first <= '9');
    if (!control && allowed) fitting += typed.substr(at, next - at);
    at = next;
  }
  if (fitting.empty()) return;
  if (limit_ > 0) {
    // Only as much is taken as there is room for: typing never pushes out what stands behind the cursor.
    std::size_t room =
        static_cast<std::size_t>(limit_) - std::min(characterCount(text_), static_cast<std::size_t>(limit_));
    std::size_t end = 0;
    for (; room > 0 && end < fitting.size(); --room) end = after(fitting, end);
    fitting.resize(end);
  }
  std::string text = text_;
  text.insert(cursor_, fitting);
  change(std::move(text), cursor_ + fitting.size(), Notice::Send);
}

void InputField::erase(std::size_t begin, std::size_t end) {
  std::string text = text_;
  text.erase(begin, end - begin);
  // At either end of the text the range is empty; change() then finds the same text and sends
  // nothing.
  change(std::move(text), begin, Notice::Send);
}

void InputField::press(std::string_view key) {
  if (key == "Return" || key == "Keypad Enter") {
    if (multiline_) return insert("\n");
    // Giving up the selection is what submits, by way of onSelect().
    return setSelected(false);
  }
  if (key == "Backspace" || key == "Delete") {
    return key == "Backspace" ? erase(before(text_, cursor_), cursor_) : erase(cursor_, after(text_, cursor_));
  }
  if (key == "Left") cursor_ = before(text_, cursor_);
  if (key == "Right") cursor_ = after(text_, cursor_);
  if (key == "Home") cursor_ = 0;
  if (key == "End") cursor_ = text_.size();
  // Starts the blink anew, so that the mark is visible right after it has moved.
  blink_ = 0;
  showCursor();
}

}  // namespace engine
