#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/relay/relay_client.h"
#include "engine/scene/component.h"

namespace client {

// Hears what happens on the relay and tells those who wait for it.
class RelayCallback : public engine::Component, public engine::RelayListener {
 public:
  using delegateVoidCallback = std::function<void()>;
  using delegateIntCallback = std::function<void(std::int16_t)>;

  // Each is called once at most.
  delegateVoidCallback m_kSuccConnectFunc, m_kFailConnectFunc;
  delegateVoidCallback m_kSuccCreateFunc;
  delegateIntCallback m_kFailCreateFunc;
  delegateVoidCallback m_kSuccFunc, m_kFailFunc;  // of joining a room

  void FailConnect();
  static void ShowNobodyThere();  // no friend or no line, and so no game; its OK leads to the lobby

  void relayConnected() override;
  void relayDisconnected(engine::RelayEnd cause) override;
  void roomCreated() override;
  void roomNotCreated(std::int16_t code) override;
  void roomJoined() override;
  void roomNotJoined() override;
  void memberEntered(const engine::RelayMember& member) override;
  void memberLeft(const engine::RelayMember& member, bool wasMaster) override;
};

}  // namespace client
