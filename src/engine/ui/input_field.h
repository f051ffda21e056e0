#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/ui/pointer.h"
#include "engine/ui/toggle.h"

namespace engine {

class Label;

enum class InputKind : std::uint8_t { Text, Number, Password };
inline constexpr const char* kInputKindNames[] = {"Text", "Number", "Password"};
inline const auto& enumNames(InputKind) { return kInputKindNames; }

// A text that the player types into its label while the field is selected.
class InputField : public Component, public PointerHandler {
 public:
  const std::string& text() const { return text_; }
  void setText(std::string_view text, Notice notice = Notice::Send);
  const std::string& placeholder() const { return placeholder_; }
  void setPlaceholder(std::string_view text);
  int limit() const { return limit_; }  // characters; 0: any number
  void setLimit(int limit) { limit_ = limit; }
  bool selected() const { return selected_; }
  void setSelected(bool selected);  // the keyboard comes and goes with it
  Label* label() const { return label_.get(); }
  void refresh();

  SceneEvent onChanged;
  SceneEvent onSubmitted;  // by the enter key or by leaving the field

  static InputField* current();  // whose event is being handled

  static void describe(Description& d);
  void onCreate() override;
  void onDisable() override;
  void onFrame() override;

  void onClick(const Pointer& pointer) override;
  void onSelect(bool selected) override;
  void onType(const Typed& typed) override;

 private:
  void raise(SceneEvent& event);
  void insert(std::string_view typed);
  void press(std::string_view key);
  void erase(std::size_t begin, std::size_t end);
  void change(std::string text, std::size_t cursor, Notice notice);
  std::string shownText() const;
  void showCursor();

  std::string text_;
  std::string placeholder_;
  int limit_ = 0;
  bool multiline_ = false;
  InputKind kind_ = InputKind::Text;
  Ref<Label> label_;
  Ref<SceneObject> cursorMark_;

  std::size_t cursor_ = 0;  // in bytes
  bool selected_ = false;
  float blink_ = 0;
  float room_ = 0;
};

}  // namespace engine
