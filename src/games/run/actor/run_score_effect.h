#pragma once

#include <cstdint>
#include <string>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "fixed/ifloat.h"
#include "games/run/data/run_types.h"

namespace engine {
class ClipPlayer;
class TextMesh;
}  // namespace engine

namespace client {

// Points that rise where they were won.
class RunScoreEffect : public engine::Component {
 public:
  void Show(engine::Vec3 vPosition, const std::string& strText, const engine::Color& kColor, float fFontScale);

  void onCreate() override;
  void onEnable() override { run(CheckIfAnimationIsPlaying()); }

 private:
  engine::Routine CheckIfAnimationIsPlaying();

  engine::Ref<engine::TextMesh> m_kText;
  engine::Ref<engine::ClipPlayer> m_kAnimation;
  engine::Vec3 m_vDefaultScale{1};
};

namespace RunUtil {

std::int32_t GetScoreByType(eRunBlockType eBlockType, eRunItemType eItemType);
// The better the score, the larger; special items tell their name, too.
void SpawnScoreEffect(eRunBlockType eBlockType, eRunItemType eItemType, engine::Vec3 vPosition, std::int32_t iScore,
                      IFloat fScoreMultiplier);

}  // namespace RunUtil
}  // namespace client
