/*
 * Puts a second client beside the player, lets it send absurd positions and floods of actions
 * through the real server, and checks that the player's own client stays usable. The guest speaks
 * the protocol directly, while the results are read from the actors in the player's world. Each
 * test sends its messages, calls settle and only then looks, since both server and client need
 * time to work through them.
 */
#include <cmath>
#include <limits>

#include "net/socket/protocol.h"
#include "net/socket/village_messages.h"
#include "tests/peers/game/guest.h"
#include "tests/village/actors/stages/real_village.h"
#include "village/actors/mmo_actor_dice.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_projectile.h"

namespace client {
namespace {

using namespace message;
using enum Protocol;
using engine::Vec3;

// Another client that sends whatever it likes, as fast as the server lets it.
class WildClientTest : public RealVillageTest {
 protected:
  static constexpr std::int64_t kWild = 77;
  static constexpr std::int64_t kBall = 90000001;

  // The player has to have arrived first, because the guest enters next to where it stands.
  WildClientTest() {
    arrive();
    guest.emplace(ports.village);
    guest->send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = kWild, .name = "Wild", .pose = {place(), {}}});
    EXPECT_TRUE(until([] { return wild() != nullptr; }));
  }
  // Looked up anew each time, as the avatar comes and goes with its guest; null means that it is
  // not there.
  static MMOActorPlayer* wild() { return MMOActorManager::GetMMOActorPlayer(kWild); }
  static Vec3 place() { return player().GetRenderPos() + Vec3(1, 0, 0); }
  // The server has handled all that was sent, and the client what came of it.
  void settle() {
    // Sent last, the emoticon serves as a marker: its answer shows that the server has got through
    // what came before. The 60 frames then give the client 2 s of its own time.
    guest->send(CLIENT_EMOTICON_REQ, Emoticon{kWild, 3});
    guest->expect<Emoticon>(CLIENT_EMOTICON_ACK);
    for (int i = 0; i < 60; ++i) frame();
  }

  std::optional<peers::Guest> guest;
};

TEST_F(WildClientTest, WildPlacesTroubleItsOwnAvatarAtMost) {
  const Vec3 before = player().GetRenderPos();
  const float none = std::numeric_limits<float>::quiet_NaN();
  // From merely far away to not a number; 3e38 still fits a float, but its square overflows to
  // infinity.
  for (const float far : {9e4f, 3e38f, -std::numeric_limits<float>::infinity(), none}) {
    const Vec3 there(far, -far, far);
    // A rotation of length 1e15 rather than 1, which must not stretch the avatar's forward vector,
    // as checked below.
    const Pose stretched{there, engine::Quat(1e15f, 0, 0, 0)};
    for (std::uint8_t action = 0; action < 40; ++action) {
      guest->send(CLIENT_ACTION_REQ, Action{kWild, action, stretched, there, -action});
    }
    guest->send(CLIENT_MOVE_POS_REQ, MovePos{kWild, there, true});
    guest->send(CLIENT_CLICK_PROP_REQ, ClickProp{kWild, 80000001, 200, there, false});
    guest->send(CLIENT_CATCH_PROP_REQ, CatchProp{kWild, kBall, there, there, true});
    guest->send(CLIENT_PROP_POS_REQ, PropPos{kBall, there});
    // Here the guest names the player instead of itself; the player must not set off for the
    // origin.
    guest->send(CLIENT_MOVE_POS_REQ, MovePos{PacketProcess::g_lIdx, {0, 0, 0}, true});
    guest->send(CLIENT_MOVE_STOP_REQ, MoveStop{kWild, stretched, 1 << 30});
    settle();
    ASSERT_NE(wild(), nullptr);
    EXPECT_TRUE(std::isfinite(glm::length(wild()->GetRenderPos()))) << far;
    EXPECT_NEAR(glm::length(wild()->GetForward()), 1, 0.01f) << far;
    EXPECT_LT(glm::distance(player().GetRenderPos(), before), 0.01f) << far;
  }
  const MMOActorNetProp& ball = *MMOActorManager::GetMMOActorNetProp(kBall);
  // The ball may have been thrown anywhere, but has to end up within 50 of the origin and not
  // below the ground for good.
  EXPECT_TRUE(until([&ball] { return glm::length(ball.object().position()) < 50 && ball.object().position().y > -4; }));
  EXPECT_TRUE(canWalk());
  guest->close();
  EXPECT_TRUE(until([] { return wild() == nullptr; }));
}

TEST_F(WildClientTest, AThousandActionsFillNoStage) {
  constexpr std::uint8_t kDie = MMO_ACTOR_ACTION_DICE4, kShot = MMO_ACTOR_ACTION_WATERGUN;
  for (int i = 0; i < 400; ++i) {
    // 200 dice and 200 shots in turn, all beside the player.
    guest->send(CLIENT_ACTION_REQ, Action{kWild, i % 2 == 0 ? kDie : kShot, {place(), {}}, {}, 1});
  }
  settle();
  const std::size_t things =
      application->world().findAll<MMOActorDice>().size() + application->world().findAll<MMOActorProjectile>().size();
  // Some must be there, or the flood never arrived and the upper limit would prove nothing.
  EXPECT_GT(things, 0u);
  EXPECT_LT(things, 25u);
  EXPECT_TRUE(canWalk());
}

}  // namespace
}  // namespace client
