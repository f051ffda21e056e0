#include "lockstep/play/relay_manager.h"

#include <array>
#include <random>
#include <utility>

#include "engine/core/log.h"
#include "engine/relay/relay_template.h"
#include "foundation/kept.h"
#include "lockstep/play/lockstep_view.h"

namespace client {
namespace {

constexpr int kMembers = 2;

// Others see it, so it isn't the device's id, with which a guest logs in. Made once on each device.
std::string GetNickname() {
  std::string name = kept::RelayNickname.Get();
  if (!name.empty()) return name;
  std::random_device random;
  for (int i = 0; i < 16; ++i) name += "0123456789abcdef"[random() % 16];
  kept::RelayNickname.Set(name);
  return name;
}

}  // namespace

void RelayManager::onCreate() {
  if (!Init()) return;
  m_relayCallback = object().getOrAdd<RelayCallback>();
  Relay().settings.nickname = GetNickname();
  Relay().setListener(m_relayCallback.get());
  engine::addRelayTemplate<LockStepView>(world(), LockStepView::kTemplate);
}

void RelayManager::ConnectServer(Done succFunc, Done failFunc) {
  if (ms_bTryDisconnect) return;
  // An earlier attempt may still run, though its caller has stopped waiting: then it goes on.
  if (!Relay().connecting() && !Relay().connect()) {
    if (failFunc) failFunc();
    return;
  }
  m_relayCallback->m_kSuccConnectFunc = std::move(succFunc);
  m_relayCallback->m_kFailConnectFunc = std::move(failFunc);
  m_kCheckTimer.Reset();
  run(ConnectCheck());
}

engine::Routine RelayManager::ConnectCheck() {
  constexpr float kPatience = 10;
  while (!Relay().connected()) {
    if (m_kCheckTimer.GetElapsedTime() > kPatience) {
      if (const Done fail = std::exchange(m_relayCallback->m_kFailConnectFunc, nullptr)) fail();
      co_return;
    }
    co_await engine::nextFrame();
  }
}

void RelayManager::DisConnectRelay() {
  // Only with a connection, since otherwise no event follows that resets this.
  if (Relay().disconnect()) ms_bTryDisconnect = true;
}

void RelayManager::CreateRoom(std::string_view strName, Done succFunc, DoneInt failFunc) {
  if (strName.empty()) return;
  m_relayCallback->m_kSuccCreateFunc = std::move(succFunc);
  m_relayCallback->m_kFailCreateFunc = std::move(failFunc);
  Relay().createRoom(strName, kMembers);
}

void RelayManager::JoinRoom(std::string_view strName, Done succFunc, Done failFunc) {
  if (strName.empty()) return;
  m_relayCallback->m_kSuccFunc = std::move(succFunc);
  m_relayCallback->m_kFailFunc = std::move(failFunc);
  Relay().joinRoom(strName);
}

void RelayManager::PutPing() const { engine::logInfo("Ping : " + std::to_string(GetPing())); }

engine::SceneObject* RelayManager::CreateLockstepView() { return Relay().create(LockStepView::kTemplate); }

}  // namespace client
