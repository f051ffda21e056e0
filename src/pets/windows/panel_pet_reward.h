#pragma once

#include "screens/money/box_result.h"

namespace engine {
class Animator;
}

namespace client {

// A pet brings a gift: the box opens, and there it is.
class Panel_PetReward : public BoxResult {
 public:
  static void describe(engine::Description& d);

  void OpenWindow(const WindowArguments& kArguments) override;  // kPet, with what it brings; funcCloseResult
  void OnFinishPetPosTween();                                   // it has run to its place

 private:
  void PlacePet(const MMOPetObject& kPet);

  engine::Ref<engine::Animator> m_kPet;
};

}  // namespace client
