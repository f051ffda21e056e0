/*
 * Shows a pet running up with a gift, on top of what BoxResult does for opening a box. OpenWindow
 * places the box first, because PlacePet looks for the pet's spot inside it, then sets the reward
 * and opens. When the tween ends, OnFinishPetPosTween changes the pet's animation.
 */
#include "pets/windows/panel_pet_reward.h"

#include "engine/animation/animator.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "foundation/game_util.h"
#include "goods/mmo_pet_utility.h"
#include "pets/windows/string_ids.h"
#include "tables/string_manager.h"

namespace client {

void Panel_PetReward::describe(engine::Description& d) {
  BoxResult::describe(d);
  d.operation("OnFinishPetPosTween", &Panel_PetReward::OnFinishPetPosTween);
}

void Panel_PetReward::OpenWindow(const WindowArguments& kArguments) {
  // Without a pet a default one stands in, so the steps below need no null checks.
  const MMOPetObject pet = kArguments.kPet != nullptr ? *kArguments.kPet : MMOPetObject();
  PlaceBox("PetRewardBoxUI");
  PlacePet(pet);
  SetReward(pet.m_iRewardItemID, pet.m_iRewardCount,
            engine::fill(StringManager::GetString(string_id::PetBringsGift), {pet.m_strName}));
  OpenBox(1, kArguments.funcCloseResult);
}

void Panel_PetReward::PlacePet(const MMOPetObject& kPet) {
  engine::SceneObject* const place =
      m_kBoxPlace ? GameUtil::FindChildByName("PetPos", m_kBoxPlace.get(), true) : nullptr;
  engine::SceneObject* const model =
      place != nullptr ? MMOPetUtility::CreatePetModel(kPet.m_iItemID, place, true) : nullptr;
  if (model == nullptr) return;
  // The model takes over the layer of its place, with all its children.
  model->setLayerBelow(place->layer());
  m_kPet = model->get<engine::Animator>();
  if (m_kPet) m_kPet->play("Run");
}

void Panel_PetReward::OnFinishPetPosTween() {
  // Without a model or an animator there is nothing to blend, and the box goes on without the pet.
  if (m_kPet) m_kPet->crossFade("Fishing_Catch", 0.2f);
}

}  // namespace client
