#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "games/common/telling_play.h"
#include "games/memory/memory_game_user_data.h"
#include "screens/people/user_portrait.h"

namespace engine {
class Description;
class Label;
class TextureWidget;
}  // namespace engine

namespace client {

// What is shown until a match starts: the search for an opponent, then who plays against whom.
class Panel_MemoryWaiting : public engine::Component {
 public:
  void SetEmpty();
  void SetWaiting(std::int32_t iState);  // 0: searches, 1: has found somebody
  void SetMatch(const std::vector<MemoryGameUserDataPtr>& listUser, CommonCallBack funcOnFinish);
  void SetUIString();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  struct MatchPlayerInfo {
    engine::Ref<engine::TextureWidget> m_texturePortrait;
    engine::Ref<engine::Label> m_labelName;
    UserPortrait m_kPortrait;
  };

  engine::Ref<engine::SceneObject> m_objWaiting, m_objMatch;
  engine::Ref<engine::Label> m_labelWaiting, m_labelDamageInfo;
  std::int32_t m_iWaitingState = -1;
  TellingPlay m_playMatch;
  std::array<MatchPlayerInfo, 2> m_listPlayerInfo;
};

}  // namespace client
