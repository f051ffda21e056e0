/*
 * Checks the game's UDP link over the loopback address, with two plain sockets as its partners.
 * The guest sits on the port that the link targets, and the stranger on one picked by the system.
 * Both send to the link, which may pass on just the actions of the guest.
 */
#include "lockstep/play/udp_socket.h"

#include <gtest/gtest.h>

#include <atomic>

#include "engine/net/udp_socket.h"
#include "engine/scene/world.h"
#include "lockstep/action_generator.h"
#include "tests/until.h"

namespace client {
namespace {

TEST(UDPSocketTest, TakesActionsFromItsTargetOnly) {
  const engine::World world(engine::Clock::Source::Manual);
  UDPSocket& link = *UDPSocket::Instance();
  std::atomic<bool> greeted = false;
  // Each datagram overwrites greeted, so the greeting has to be the last thing the link sends. It
  // is atomic because the callback may run on another thread.
  engine::UdpSocket guest(UDPSocket::ms_iGuestPort,
                          [&greeted](std::string_view datagram) { greeted = datagram == "Hi ! master!"; });
  engine::UdpSocket stranger(0, [](std::string_view) {});
  ASSERT_NE(guest.port(), 0);
  link.InitSocket(true, UDPSocket::ms_iMasterPort);
  ASSERT_TRUE(link.IsOpen());
  EXPECT_FALSE(link.SendPacket({eLockStepAction::CButtonAction}));  // to nobody yet
  link.TargetSetting("127.0.0.1");
  EXPECT_EQ(link.GetTargetPoint(), "127.0.0.1:12001");
  EXPECT_TRUE(link.SendPacket({eLockStepAction::CButtonAction}));

  ActionGenerator generator;
  const auto send = [&generator](engine::UdpSocket& socket, eLockStepAction kind) {
    const auto bytes = generator.GetBytes({.m_listActions = {{kind}}});
    EXPECT_TRUE(socket.send({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
  };
  for (engine::UdpSocket* socket : {&guest, &stranger}) {
    socket->setTarget(engine::IpAddress::loopback(), UDPSocket::ms_iMasterPort);
  }
  // The order matters: if B is the first action taken, the stranger's A and the unreadable text
  // before it were dropped.
  send(stranger, eLockStepAction::AButtonAction);
  guest.send("no action");
  send(guest, eLockStepAction::BButtonAction);
  EXPECT_TRUE(link.SendString(""));
  std::optional<LockStepAction> first;
  ASSERT_TRUE(happens([&] {
    if (!first) first = link.TakePacket();
    return first && greeted;
  }));
  EXPECT_EQ(first->id, eLockStepAction::BButtonAction);
  EXPECT_FALSE(link.TakePacket());

  // A name that cannot be resolved leaves the old target in place, while an empty one clears it.
  link.TargetSetting("no such device");
  EXPECT_TRUE(link.IsConnected());
  link.TargetSetting("");
  EXPECT_FALSE(link.IsConnected() || link.SendDgram("to nobody"));
  link.Close();
}

}  // namespace
}  // namespace client
