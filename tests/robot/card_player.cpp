/*
 * Plays the card battle by touching one place at a time, and keeps a log of it. Each call of act
 * either lifts the finger, or notes the state of the battle and, when the pause is over, looks for
 * a place to touch. An answer to a lost connection comes first, then now and then an item, then a
 * card. The log is written whether or not it is this player's turn.
 */
#include "tests/robot/card_player.h"

#include <string>
#include <vector>

#include "engine/core/random.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/memory_user_param_skill.h"
#include "tests/robot/sight.h"

namespace robot {

using namespace client;

void CardPlayer::act(const engine::World& world, engine::Input& input) {
  constexpr int kPause = 12;
  if (finger_.isDown()) {
    finger_.put(input, {});
    pause_ = kPause;
    return;
  }
  const MemoryGameManager* battle = MemoryGameManager::Instance();
  if (battle == nullptr) return;
  // Noted before the pause is checked, or a short turn start could pass unseen.
  note(*battle);
  if (--pause_ > 0) return;
  // Without a place nothing is touched and the pause stays used up, so the next call looks again.
  finger_.put(input, choosePlace(world, *battle));
}

std::optional<engine::Vec2> CardPlayer::choosePlace(const engine::World& world, const MemoryGameManager& battle) {
  if (battle.GetState() == eMemoryGameState::Result) return {};
  // Comes before the checks of the turn, since the message can appear at any time. While a
  // question with "Yes" is open, nothing is touched.
  if (const auto answer = findText(world, "OK")) return answer;  // the connection was lost
  if (findText(world, "Yes") || !battle.IsEnableOpen() || !battle.IsMyTurn()) return {};
  const engine::Component* choice = chooseItem(world, battle);
  if (choice == nullptr) choice = chooseCard(battle);
  // The choice may be a button or a card, on different layers, so its own layer decides which
  // camera turns its position into a place on the screen.
  const engine::Camera* camera = choice ? engine::Camera::forLayer(world, choice->object().layer()) : nullptr;
  return camera ? std::optional(engine::Vec2(camera->worldToScreen(choice->object().position()))) : std::nullopt;
}

// Seldom, and only where a button may be pressed.
engine::Component* CardPlayer::chooseItem(const engine::World& world, const MemoryGameManager& battle) {
  constexpr int kUses = 25;
  // The draw is from 0 to 99, so an item is considered in 25 of 100 cases.
  if (!battle.CanUseItem() || engine::Random::shared().range(0, 100) >= kUses) return nullptr;
  for (const MemoryUserParamSkill* item : world.findAll<MemoryUserParamSkill>()) {
    auto* button = item->object().getBelow<engine::Button>();
    if (button != nullptr && button->enabled()) return button;
  }
  return nullptr;
}

// Mostly it cheats: it knows the hidden cards and takes one that makes a pair.
MemoryGameCard* CardPlayer::chooseCard(const MemoryGameManager& battle) {
  constexpr int kPeeps = 70;
  std::vector<MemoryGameCard*> closed, pairs;
  for (const auto& card : battle.GetCardList()) {
    if (card->GetIsBack() && card->GetLogicState() == eMemoryGameCardState::STATE_IDLE) closed.push_back(card.get());
  }
  for (const auto& open : battle.GetCardList()) {
    for (MemoryGameCard* card : closed) {
      // Two cards are partners when they share an index and the first isn't closed in the battle's
      // sense, which differs from lying face down.
      const bool partner = open != card && open->GetCardIndex() == card->GetCardIndex() && !battle.IsClosed(*open);
      // With a card already open, its partner must be face up; with none open, the partner must be
      // hidden, too. For hidden cards 4, 7, 4 both fours are listed; once one of them is open,
      // only the other.
      if (partner && open->GetIsBack() != battle.HasOpenCard()) pairs.push_back(card);
    }
  }
  engine::Random& random = engine::Random::shared();
  // In the other 30 of 100 cases, or without a pair, any hidden card will do, which may still hit
  // a pair by chance.
  const auto& choice = !pairs.empty() && random.range(0, 100) < kPeeps ? pairs : closed;
  return choice.empty() ? nullptr : choice[static_cast<std::size_t>(random.range(0, static_cast<int>(choice.size())))];
}

void CardPlayer::note(const MemoryGameManager& battle) {
  const std::string folder = engine::Folders::current().cache();
  if (battle.GetState() == eMemoryGameState::GameOver && !notedWinner_) {
    notedWinner_ = true;
    engine::appendFile(folder + "/winner.txt", battle.GetWinnerName() + "\n");
  }
  // A turn start can last over several calls; the remembered number keeps it to one line per turn.
  if (battle.GetState() != eMemoryGameState::TurnStart || battle.GetTotalTurn() == notedTurn_) return;
  notedTurn_ = battle.GetTotalTurn();
  std::string line = std::to_string(notedTurn_) + " player " + std::to_string(battle.GetTurnID());
  for (const auto& user : battle.GetUserList()) {
    line += " " + engine::fixedDecimals(static_cast<double>(user->GetActor()->GetHP()), 3);
  }
  for (const auto& card : battle.GetCardList()) {
    // A closed card gets a minus before its index. Turn 3 of player 1, with hit points 1 and 0.5,
    // an index of 4 and a closed 7, gives "3 player 1 1.000 0.500 4 -7".
    line += (battle.IsClosed(*card) ? " -" : " ") + std::to_string(card->GetCardIndex());
  }
  engine::appendFile(folder + "/cards.txt", line + "\n");
}

}  // namespace robot
