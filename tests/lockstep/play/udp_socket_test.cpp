#include "lockstep/play/udp_socket.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/net/udp_socket.h"
#include "engine/scene/world.h"
#include "lockstep/action_generator.h"

namespace client {
namespace {

TEST(UDPSocketTest, TakesActionsFromItsTargetOnly) {
  const engine::World world(engine::Clock::Source::Manual);
  UDPSocket& link = *UDPSocket::Instance();
  engine::UdpSocket guest(UDPSocket::ms_iGuestPort, [](std::string_view) {});
  engine::UdpSocket stranger(0, [](std::string_view) {});
  ASSERT_NE(guest.port(), 0);
  link.InitSocket(true, UDPSocket::ms_iMasterPort);
  ASSERT_TRUE(link.IsOpen());
  EXPECT_FALSE(link.SendPacket({eLockStepAction::CButtonAction}));  // to nobody yet
  link.TargetSetting("127.0.0.1");
  EXPECT_TRUE(link.SendPacket({eLockStepAction::CButtonAction}));

  ActionGenerator generator;
  const auto send = [&generator](engine::UdpSocket& socket, eLockStepAction kind) {
    const auto bytes = generator.GetBytes({.m_listActions = {{kind}}});
    EXPECT_TRUE(socket.send({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
  };
  for (engine::UdpSocket* socket : {&guest, &stranger}) {
    socket->setTarget(engine::IpAddress::loopback(), UDPSocket::ms_iMasterPort);
  }
  send(stranger, eLockStepAction::AButtonAction);
  guest.send("no action");
  send(guest, eLockStepAction::BButtonAction);
  std::optional<LockStepAction> first;
  for (int i = 0; i < 5000 && !first; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    first = link.TakePacket();
  }
  ASSERT_TRUE(first);
  EXPECT_EQ(first->id, eLockStepAction::BButtonAction);
  EXPECT_FALSE(link.TakePacket());
  link.Close();
}

}  // namespace
}  // namespace client
