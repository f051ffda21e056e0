#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

class MMOPetModelViewer;
struct Data_Actor;

// What a pet is: its figure, name and description. Classes above this one add what can be done with it.
class PetPane : public engine::Component {
 public:
  static void describe(engine::Description& d);
  const Data_Actor* GetItemData() const { return m_kItemData; }

 protected:
  void ShowPet(const Data_Actor& kItemData, std::string_view strName);

  const Data_Actor* m_kItemData = nullptr;

 private:
  engine::Ref<MMOPetModelViewer> m_kModelViewer;
  engine::Ref<engine::Label> m_labelName, m_labelDescription;
};

}  // namespace client
