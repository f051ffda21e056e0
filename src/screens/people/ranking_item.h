#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/scene/component.h"
#include "net/web/recv_friend_data.h"
#include "screens/people/user_portrait.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class TextureWidget;
}  // namespace engine

namespace client {

// A row of any ranking: of a game's players, or of one player's games.
class RankingItem : public engine::Component {
 public:
  struct Shown {
    bool bHero = true;
    bool bDifficulty = true;
  };
  // Where the row names its game it has a title, too.
  void SetRankItemData(std::size_t uIndex, const FriendObject& kRank, const Shown& kShown);
  void OnClickItem();
  void OnClickProfile();

  static void describe(engine::Description& d);

 private:
  void ShowGame();

  engine::Ref<engine::SpriteWidget> m_spriteBG, spriteIcon, m_spriteChar, m_spriteDifficulty;
  engine::Ref<engine::TextureWidget> m_textureProfile;
  engine::Ref<engine::Label> labelName, labelScore, labelRank, labelGame, labelSeasonTitle, labelSeasonCount;
  engine::Ref<engine::SceneObject> m_GroupSeason;
  bool changeBGColor = true;
  UserPortrait m_kPortrait;
  FriendObject m_kRank;
};

}  // namespace client
