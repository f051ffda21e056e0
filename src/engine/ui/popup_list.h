#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/ui/pointer.h"
#include "engine/ui/toggle.h"

namespace engine {

class Label;

// One choice out of a list that opens when touched. Its rows are copies of the hidden child "List/Row".
class PopupList : public Component, public PointerHandler {
 public:
  struct Item {
    std::string text;
    std::string value;
    static void describe(Description& d);
  };

  const std::vector<Item>& items() const { return items_; }
  void addItem(std::string text, std::string value = {});
  void clear();
  int selected() const { return selected_; }  // -1: none
  void select(int index, Notice notice = Notice::Send);
  bool selectValue(std::string_view value, Notice notice = Notice::Send);
  const Item* item() const;  // the chosen one

  bool isOpen() const;
  void open();
  void close();

  SceneEvent onChanged;

  static void describe(Description& d);
  void onCreate() override;
  void onClick(const Pointer& pointer) override;
  void onSelect(bool selected) override;

 private:
  void showChoice();

  std::vector<Item> items_;
  int selected_ = -1;
  float rowHeight_ = 48;
  Ref<Label> label_;
  Ref<SceneObject> list_;
};

}  // namespace engine
