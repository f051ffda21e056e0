/*
 * Starts the village connection if the pump is disabled, then checks each frame whether it stands
 * and changes to the village scene once.
 */
#include "net/socket/server_connect.h"

#include "foundation/client_front.h"
#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/client_info.h"
#include "net/web/recv_global_data.h"

namespace client {

void ServerConnect::onStart() {
  if (RecvGlobalData::Instance().m_lIdx == 0) ClientInfo::DefaultSetting();
  if (AsyncUpdate* pump = AsyncUpdate::Instance(); pump != nullptr && AsyncUpdate::IsDisabled()) {
    pump->StartAsync(eConnectTarget::Village);
  }
  run(AsyncUpdate::GoHomeUnless([this] { return m_bChangeScene; }));
}

void ServerConnect::onFrame() {
  if (m_bChangeScene || PacketProcess::g_iChannel != -1 || !Client::m_RealTimeConnected) return;
  // Set before the scene changes, so that later frames return early and the condition given to
  // GoHomeUnless holds.
  m_bChangeScene = true;
  AsyncUpdate::ms_bUpdatePause = true;
  ClientFront::current().ChangeScene("Village");
}

}  // namespace client
