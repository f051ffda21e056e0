#include "goods/mmo_pet_utility.h"

#include <memory>
#include <string>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/assets.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/bundle_asset.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

constexpr const char* kTemplates = "mmo/pet/template";
constexpr const char* kMaterials = "mmo/pet/material";

const char* GetFallback(const Data_Actor& kRow) { return kRow.NextPetID > 0 ? "_Fallback_Baby" : "_Fallback"; }

std::shared_ptr<engine::Material> FindMaterial(const Data_Actor& kRow) {
  const auto material = engine::findMaterial(BundlePath(kMaterials, kRow.Resource2));
  return material != nullptr ? material : engine::findMaterial(BundlePath(kMaterials, GetFallback(kRow)));
}

// A copy with the shader "Fur" in place of "Fur_Lit"; the same one where there is no such pair.
std::shared_ptr<engine::Material> WithoutLight(const std::shared_ptr<engine::Material>& kMaterial) {
  const std::string name = kMaterial->shader() != nullptr ? kMaterial->shader()->name() : "";
  const std::size_t lit = name.find("_Lit");
  // Everything from "_Lit" on is cut off, so "Fur_Lit_Soft" leads to "Fur" as well. A name that
  // begins with it would leave nothing to look for.
  const auto shader = lit != std::string::npos && lit > 0 ? engine::findShader(name.substr(0, lit)) : nullptr;
  if (shader == nullptr) return kMaterial;
  // The material may be in use elsewhere; a new shader on it would change those models too.
  auto copy = std::make_shared<engine::Material>(*kMaterial);
  copy->setShader(shader);
  return copy;
}

engine::Renderer* FindSurface(const engine::SceneObject& kModel) {
  // Looks at direct children, not at the model itself or at deeper parts; the first renderer found
  // is taken.
  for (const auto& part : kModel.children()) {
    if (auto* surface = part->get<engine::Renderer>()) return surface;
  }
  return nullptr;
}

}  // namespace

engine::SceneObject* MMOPetUtility::CreatePetModel(std::int32_t iPetID, engine::SceneObject* kParent,
                                                   bool bUseUnlitShader) {
  const Data_Actor* const row = GameTableDataUtil::GetGameData<Data_Actor>(iPetID);
  if (row == nullptr) return nullptr;
  engine::SceneObject* figure = LoadTemplate(kTemplates, row->Resource);
  if (figure == nullptr) figure = LoadTemplate(kTemplates, GetFallback(*row));
  const auto material = FindMaterial(*row);
  if (figure == nullptr || material == nullptr) return nullptr;

  engine::SceneObject* const model = engine::World::current().clone(*figure, kParent);
  model->setLocalScale(engine::Vec3(row->Scale));
  engine::Renderer* const surface = FindSurface(*model);
  if (surface == nullptr) {
    // The clone already stands below kParent, so it has to go again.
    model->destroyNow();
    return nullptr;
  }
  surface->setSharedMaterial(bUseUnlitShader ? WithoutLight(material) : material);
  return model;
}

std::int32_t MMOPetUtility::GetNextPetID(std::int32_t iPetID) {
  const Data_Actor* const row = GameTableDataUtil::GetGameData<Data_Actor>(iPetID);
  return row != nullptr ? row->NextPetID : 0;
}

engine::DateTime MMOPetUtility::GetNow() { return ToLocalTime(RecvGlobalData::Instance().GetNowTime()); }

float MMOPetUtility::GetCycleShare(engine::DateTime dateStart, std::int32_t iMinutes) {
  constexpr double kMinute = 60;
  if (iMinutes <= 0) return 0;
  // 45 minutes into a cycle of 30 give 2700 / 1800 = 1.5; a start still to come gives less than 0.
  // kMinute is a double, so long cycles don't overflow an int.
  return static_cast<float>(GetNow().secondsSince(dateStart) / (iMinutes * kMinute));
}

void MMOPetUtility::SavePetReward(std::int32_t iItemID, std::int32_t iItemCount) {
  kept::PetRewardCount.Set(iItemCount);
  // Written last, because GetSavedPetReward goes by its presence: the count is set by then.
  kept::PetRewardItem.Set(iItemID);
}

bool MMOPetUtility::GetSavedPetReward(std::int32_t& iItemID, std::int32_t& iItemCount) {
  const bool waits = kept::PetRewardItem.Has();
  // Without a gift both become 0, so the caller's old values don't remain.
  iItemID = waits ? kept::PetRewardItem.Get() : 0;
  iItemCount = waits ? kept::PetRewardCount.Get() : 0;
  return waits;
}

void MMOPetUtility::ClearSavedPetReward() {
  kept::PetRewardCount.Remove();
  kept::PetRewardItem.Remove();
}

}  // namespace client
