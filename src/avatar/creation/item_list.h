#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/scene_object.h"

namespace engine {
class Toggle;
}

namespace client {

struct MMOColorData;

// A list of copies of one template: the first child, which stays hidden.
class ItemList {
 public:
  explicit ItemList(engine::SceneObject* kGrid) : m_kGrid(kGrid) {}

  void Clear();
  engine::SceneObject* Add();  // none where the content gives no template
  int Count() const;
  engine::SceneObject* Item(int iIndex) const;
  void Layout();

 private:
  engine::Ref<engine::SceneObject> m_kGrid;
};

// Calls the function whenever somebody switches the toggle on. Set its first value before, or that is told, too.
void ListenToChoice(engine::Toggle& kToggle, std::function<void()> funcOn);

void ShowText(const engine::SceneObject& kObject, std::string_view strPath, std::string_view strText);
void ShowSprite(const engine::SceneObject& kObject, std::string_view strPath, std::string_view strSprite);
void ShowColor(const engine::SceneObject& kObject, std::string_view strPath, const engine::Color& kColor);

}  // namespace client
