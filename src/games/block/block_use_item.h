#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/component.h"
#include "games/block/block_game_const.h"

namespace engine {
class Button;
class Description;
class Label;
class ProgressBar;
}  // namespace engine

namespace client {

enum class eBlockUseItemType : std::int32_t { None, Bomb, Ball, UpgradePower, UpgradeUltraPower, Count };
inline constexpr const char* kBlockUseItemTypeNames[] = {"None", "Bomb", "Ball", "UpgradePower", "UpgradeUltraPower",
                                                         "Count"};
inline const auto& enumNames(eBlockUseItemType) { return kBlockUseItemTypeNames; }

// What an upgrade takes and gives; the others have no price.
struct BlockPrice {
  BallType ePay = BallType::None, eGet = BallType::None;
  int iPay = 0, iGet = 0;
};

// A button for what the player may use while playing. Upgrades only show when they can be paid.
class BlockUseItem : public engine::Component {
 public:
  using OnUseItem = std::function<void(BlockUseItem& kItem)>;

  void InitUseItemBallIcon(const engine::SceneObject& kBall);
  void UpdateItemCount(int iCount);
  void UpdateProgress(float fShare);  // towards the next one; negative: there will be none
  void SetUseItemFunc(OnUseItem funcOnUse) { m_funcOnUse = std::move(funcOnUse); }
  void OnButtonUseItem();
  eBlockUseItemType GetItemType() const { return m_eUseItemType; }
  BlockPrice GetPrice() const;

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  eBlockUseItemType m_eUseItemType = eBlockUseItemType::None;
  engine::Ref<engine::Button> m_button;
  engine::Ref<engine::Label> m_labelCount, m_labelPrice, m_labelReward;
  engine::Ref<engine::SceneObject> m_objDisable;
  engine::Ref<engine::ProgressBar> m_kProgress;
  OnUseItem m_funcOnUse;
};

}  // namespace client
