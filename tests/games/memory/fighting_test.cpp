/*
 * Tests the rules of a fight piece by piece: how much a hit takes, which skill card a player
 * keeps, what the built-in opponent remembers, how repeated messages are counted and which arena a
 * rating leads to. Tests that need players, cards or tables start a Device first, while those
 * about messages work on the bare queues. Within a test the steps build on each other, since
 * players, brain and queues keep their state from one check to the next.
 */
#include <gtest/gtest.h>

#include "games/memory/memory_dummy_brain.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_requests.h"
#include "games/memory/memory_skill_echoes.h"
#include "tests/games/memory/device.h"

namespace client {
namespace {

// Gives the card with the lowest id from 1 to 99 that has the skill, and throws if there is none,
// so that a test doesn't go on with a wrong card.
const MemoryGameCardData& cardWith(eMemoryGameCardSkill skill) {
  for (std::int32_t id = 1; id < 100; ++id) {
    const MemoryGameCardData* card = MemoryGameDataManager::Instance().GetCardData(id);
    if (card && card->m_eSkill == skill) return *card;
  }
  throw std::runtime_error("no such card");
}

}  // namespace

TEST(CardBattleFighting, AHitTakesATenthToFourTenthsOfAllHitPoints) {
  Device device;
  device.begin(0);
  MemoryGamePlayer& player = *device->GetActor(1);
  // Spawns the player anew before each hit, so that the result is the loss of this hit alone and
  // earlier ones don't add up.
  const auto hit = [&player](float damage, bool monster = false) {
    player.SpawnPlayer();
    player.DoDamage(damage, 0, nullptr, monster);
    return player.GetMaxHP() - player.GetHP();
  };
  EXPECT_EQ(player.GetMaxHP(), 10);
  // The defence of 0.5 comes off first: 2 - 0.5 = 1.5. The next two meet the limits: 0.2 would
  // leave less than nothing and is raised to 1, and 100 is cut to 4, a tenth and four tenths of
  // 10.
  EXPECT_FLOAT_EQ(hit(2), 1.5f);
  EXPECT_FLOAT_EQ(hit(0.2f), 1);
  EXPECT_FLOAT_EQ(hit(100), 4);
  // A monster's hit takes its full 5: neither the defence nor the upper limit of 4 applies.
  EXPECT_FLOAT_EQ(hit(5, true), 5);
  player.SetReadyParamSkill(5, device->GetTotalTurn());
  // Has to outlast the spawn inside hit(), and then stops even the least loss of 1.
  player.SetShield(true);
  EXPECT_FLOAT_EQ(hit(100), 0);
}

TEST(CardBattleFighting, TheBetterSkillOfAKindStays) {
  using enum eMemoryGameCardSkill;
  Device device;
  device.begin(0);
  MemoryGamePlayer& player = *device->GetActor(0);
  struct Offer {
    eMemoryGameCardSkill skill;
    bool taken;
    float damage, defence;  // against a hit of 8
  };
  // One player gets these offers in turn, so their order matters. Double makes 3 into 6 and triple
  // into 9; the double after it is refused and 9 stays. A card of the other kind replaces the held
  // one even so: damage falls back to 3 while defence goes from 0.5 to 1 and then 1.5.
  for (const Offer& offer :
       {Offer{SKILL_ATTACK_ATTACK_DOUBLE, true, 6, 0.5f}, Offer{SKILL_ATTACK_ATTACK_TRIPLE, true, 9, 0.5f},
        Offer{SKILL_ATTACK_ATTACK_DOUBLE, false, 9, 0.5f}, Offer{SKILL_ATTACK_DEFENCE_DOUBLE, true, 3, 1},
        Offer{SKILL_ATTACK_DEFENCE_TRIPLE, true, 3, 1.5f}, Offer{SKILL_ATTACK_DEFENCE_DOUBLE, false, 3, 1.5f},
        Offer{SKILL_ATTACK_NODAMAGE, true, 3, 8}, Offer{SKILL_ATTACK_ATTACK_DOUBLE, true, 6, 0.5f}}) {
    SCOPED_TRACE(static_cast<int>(offer.skill));
    EXPECT_EQ(player.AddCardData(cardWith(offer.skill)), offer.taken);
    EXPECT_FLOAT_EQ(player.GetTotalDamage(3), offer.damage);
    EXPECT_FLOAT_EQ(player.GetTotalDefence(8), offer.defence);
  }
}

// Cards 0 and 1 are a pair, as are 2 and 3.
TEST(CardBattleFighting, TheBrainForgetsTheOldestAndFindsPartners) {
  Device device;
  device.begin(0);
  const auto card = [&device](std::size_t index) -> MemoryGameCard& { return *device->GetCardList()[index]; };
  MemoryDummyBrain brain;
  brain.SetDepth(3);
  // Four pushes with a depth of 3 leave three entries: 0, 2 and 3.
  for (const std::size_t index : {0u, 2u, 0u, 3u}) brain.PushBrainInfo(card(index));
  EXPECT_EQ(brain.size(), 3u);
  EXPECT_EQ(brain.GetInfoFromBrain(card(0)), nullptr) << "the card itself is no partner";
  // With three cards in mind, 3 finds nothing, while 2 yields a card of the pair 2 and 3.
  EXPECT_EQ(brain.GetSmartInfoFromBrain(3), nullptr) << "too few are known";
  EXPECT_EQ(brain.GetSmartInfoFromBrain(2), &card(2));
  card(3).SetBack(false);
  EXPECT_EQ(brain.GetSmartInfoFromBrain(2), nullptr) << "its partner lies open";
  EXPECT_EQ(brain.GetInfoFromBrain(card(1)), &card(0));
  // One entry fewer than before: looking something up can take it out, so these checks can't be
  // reordered freely.
  EXPECT_EQ(brain.size(), 2u);
}

TEST(CardBattleMessages, EachCountsOnce) {
  constexpr MemoryMove kCard{false, 4}, kOther{false, 5}, kThird{false, 6}, kItem{true, 4};
  MemoryTurnMoves cards, items;
  // The first move decides on the kind: the repeated card counts once, the item is refused, and
  // the third card is one too many. Below, an item that comes first shuts out the card in the same
  // way.
  for (const MemoryMove& move : {kCard, kCard, kItem, kOther, kThird}) cards.Add(move);
  EXPECT_EQ(cards.Take(), kCard);
  EXPECT_EQ(cards.Take(), kOther);
  EXPECT_FALSE(cards.Take());
  for (const MemoryMove& move : {kItem, kCard}) items.Add(move);
  EXPECT_EQ(items.size(), 1u);

  MemorySkillEchoes skills;  // an attack with a skill that doubles it, told twice, and the second attack
  for (const float damage : {6.0f, 6.0f, 3.0f}) skills.Add(damage);
  EXPECT_EQ(skills.Take(6), 6);
  EXPECT_EQ(skills.Take(3), 3);
}

// What is repeated after a return may be an older one.
TEST(CardBattleMessages, NothingCountsAsAnsweredWhileADeviceReturns) {
  constexpr MemoryMove kCard{false, 4};
  MemoryRequests requests;
  requests.Ask(kCard);
  // While this is set, an answer is accepted but the request stays in the list. It is static, so
  // it must be cleared again for the tests that follow.
  MemoryReceiver::ms_bReturning = true;
  EXPECT_TRUE(requests.Answer(kCard));
  EXPECT_EQ(requests.listMove.size(), 1u);
  MemoryReceiver::ms_bReturning = false;
  EXPECT_TRUE(requests.Answer(kCard));
  EXPECT_FALSE(requests.Answer(kCard));
}

TEST(CardBattleTables, TheBetterRatingChoosesTheArena) {
  const Device device;
  const auto& tables = MemoryGameDataManager::Instance();
  // The better of the two ratings counts, whichever side it is on: 69 still gives arena 0, 70
  // gives arena 1.
  EXPECT_EQ(tables.GetArena(0, 69), 0);
  EXPECT_EQ(tables.GetArena(70, 0), 1);
  EXPECT_EQ(tables.GetArena(0, 1 << 30), 9);
  for (const std::int32_t card : tables.GetValidCardList(3)) EXPECT_LE(tables.GetCardData(card)->m_iMinArena, 3);
  EXPECT_LT(tables.GetValidCardList(0).size(), tables.GetValidCardList(9).size());
  // Arena 9 is the last one; a number past it gives an empty list.
  EXPECT_TRUE(tables.GetValidCardList(10).empty());
}

}  // namespace client
