/*
 * Keeps the real-time connection going from the late step of each frame. ms_eLink leads the way:
 * Connecting waits in PreUpdate and becomes Open, where PostUpdate handles packets and checks the
 * health. A break keeps the player's place, closes the client and asks by dialog or tries again at
 * once. RetryConnect then puts the place back and sets Returning, and the first frame with a
 * connection tells the server where the player is.
 */
#include "net/socket/async_update.h"

#include <algorithm>
#include <utility>

#include "foundation/client_front.h"
#include "net/socket/client.h"
#include "net/socket/client_info.h"
#include "net/socket/memory_receiver.h"
#include "net/socket/string_ids.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "net/socket/voxel_receiver.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_packet_module.h"
#include "tables/string_manager.h"

namespace client {
namespace {

constexpr int kConnectDelay = 100;
constexpr int kHealthInterval = 3000;
constexpr int kArrivalInterval = 1000;  // while one try follows the other
constexpr int kLongestEcho = 7000;
constexpr float kLowestHeight = -50;

bool WebIsFree() { return WebPacketModule::ms_bCallCallback; }

// Behind the dialog it has walked on, or even sat down, and nobody else knows.
void EndWay(VillageActor& kActor) {
  kActor.ClearTargetLocalProp();
  kActor.LeaveSeat();
  kActor.DoMoveStopAndStopPathFind();
}

}  // namespace

void AsyncUpdate::onCreate() {
  if (!Init()) return;
  world().keepAcrossScenes(object());
}

void AsyncUpdate::onQuit() {
  SingletonMonoCreateWhenNot::onQuit();
  DisableRealTimeNetwork(true);
}

void AsyncUpdate::onLate() {
  // Comes before the pause check, so a dialog that couldn't open yet is tried again each frame
  // even during a pause.
  if (ms_eLink == eLink::Asking) ShowPopup();
  if (IsDisabled() || ms_bUpdatePause) return;
  if (ms_eLink != eLink::Connecting) {
    PostUpdate();
  } else if (WebIsFree()) {
    PreUpdate();
  }
}

// --- switching on and off ---

void AsyncUpdate::StartAsync(eConnectTarget eTarget) {
  PacketProcess::Register(eTarget);
  // Another target needs another server, so the old connection is closed. With the same target it
  // stays, and PreUpdate connects only if Client::Update gives false.
  if (eTarget != ms_eConnectTarget) Client::Close();
  ms_bTold = false;
  ResetTimer();
  EnableRealTimeNetwork(eTarget);
}

void AsyncUpdate::EnableRealTimeNetwork(eConnectTarget eTarget) {
  ms_eConnectTarget = eTarget;
  StopActionCheckTime();
  ms_eLink = eLink::Connecting;
  ms_kConnectTimer.Reset();
}

void AsyncUpdate::DisableRealTimeNetwork(bool bResetChannel) {
  // A break passes false here, because the channel is sent again when the village connection comes
  // back.
  if (bResetChannel) PacketProcess::g_iChannel = -1;
  VillageReceiver::ms_iNextScenePortal = 0;
  ms_eLink = eLink::Off;
  StopActionCheckTime();
  Client::Close();
}

void AsyncUpdate::GiveUp() {
  DisableRealTimeNetwork(true);
  // With no target left, a retry from a dialog that is still open ends at once in RetryConnect.
  ms_eConnectTarget = eConnectTarget::None;
  ms_bTold = false;
}

engine::Routine AsyncUpdate::GoHomeUnless(std::function<bool()> funcArrived) {
  constexpr float kPatience = 15;
  constexpr float kLongestFrame = Client::kConnectWait / 1000.0f;  // beyond it the device was put aside
  for (float waited = 0; !funcArrived();) {
    if (waited >= kPatience) {
      // Read before GiveUp, which clears it. GoHome gets the opposite: true if the player has not
      // yet confirmed a lost connection on this arrival.
      const bool told = ms_bTold;
      GiveUp();
      ClientInfo::m_curChatServerIndex = -1;  // the next try may find a server that works
      co_return VillageReceiver::current().GoHome(!told);
    }
    co_await engine::nextFrame();
    // A frame counts for kConnectWait at most, so a long standstill of the device doesn't use up
    // the 15 seconds in one step.
    waited += std::min(engine::Clock::current().realDeltaTime(), kLongestFrame);
  }
  ms_bTold = false;
}

void AsyncUpdate::StartActionCheckTime() {
  // A check that is already running keeps its start, so the wait is measured from the first action
  // and not from the latest.
  if (ms_bCheckActionTime) return;
  ms_bCheckActionTime = true;
  ms_kActionCheckTimer.Reset();
}

void AsyncUpdate::ResetTimer() {
  ms_kTimer.Reset();
  ms_kActionCheckTimer.Reset();
}

// --- connecting ---

void AsyncUpdate::PreUpdate() {
  if (ms_kConnectTimer.GetElapsedTimeInt() <= kConnectDelay) return;
  ResetTimer();
  // Set before connecting, so that PostUpdate takes over from the next frame whatever becomes of
  // this try.
  ms_eLink = eLink::Open;
  if (!Client::Update()) Connect();
}

void AsyncUpdate::Connect() {
  std::int32_t& current = ClientInfo::m_curRegion;
  // A negative region means none chosen yet and becomes the first one.
  current = std::max(current, 0);
  const ClientElement* region = ClientInfo::GetCurrentClientRegion();
  if (region == nullptr) return;
  Client::Close();
  switch (ms_eConnectTarget) {
    case eConnectTarget::None:
      break;
    case eConnectTarget::Village: {
      const std::int32_t chat = ClientInfo::m_curChatServerIndex;
      // Without a chosen chat server, index -1, the region's own real-time server is taken.
      Client::ConnectRealTimeServer_Async(chat == -1 ? region->m_kRealTimeServer
                                                     : ClientElement::GetServer(region->m_listChatServer, chat));
      break;
    }
    case eConnectTarget::Memory:
      Client::ConnectPVPServer_Async(ClientElement::GetServer(region->m_listPVPServer, 0));
      break;
    case eConnectTarget::MMOGame:
      Client::ConnectPVPServer_Async(ClientElement::GetServer(region->m_listMMOGameServer, 0));
      break;
  }
}

// --- connected ---

void AsyncUpdate::PostUpdate() {
  if (Client::IsWeakConnected()) {
    // The reconnection request goes out before any packet of the new connection is parsed; parsing
    // goes on in the next frame.
    if (ms_eLink == eLink::Returning) {
      ms_eLink = eLink::Open;
      return SendReconnection();
    }
    const eHealth health = DisconnectCheckUpdate();
    // On a failed check the frame's packets are left unparsed. Only a fall gives up the old
    // position, since coming back to it would mean falling again.
    if (health != eHealth::Sound) return OpenReConnectPopup(health == eHealth::Fallen);
  }
  PacketProcess::PacketParsing();
}

AsyncUpdate::eHealth AsyncUpdate::DisconnectCheckUpdate() {
  const int interval = IsArriving() && ms_bTold ? kArrivalInterval : kHealthInterval;
  if (ms_kTimer.GetElapsedTimeInt() <= interval || !WebIsFree()) return eHealth::Sound;
  ms_kTimer.Reset();
  if (!Client::Update()) return eHealth::Broken;
  const VillageActor* player = VillageReceiver::current().GetLocalPlayer();
  if (player != nullptr && player->GetHeight() < kLowestHeight) return eHealth::Fallen;
  // Looked at only once per interval, so with 3000 ms between checks a missing echo is noticed up
  // to about 3 seconds after the 7000 ms have passed, or later while the web is busy.
  const bool late = ms_bCheckActionTime && ms_kActionCheckTimer.GetElapsedTimeInt() > kLongestEcho;
  return late ? eHealth::NoEcho : eHealth::Sound;
}

// --- coming back ---

bool AsyncUpdate::IsArriving() {
  // Arriving means that the player isn't in yet: no room in the MMO game, no local player in the
  // village. The other targets have no such phase.
  if (ms_eConnectTarget == eConnectTarget::MMOGame) return PacketProcess::g_iMMOGameRoomID == -1;
  return ms_eConnectTarget == eConnectTarget::Village && VillageReceiver::current().GetLocalPlayer() == nullptr;
}

void AsyncUpdate::OpenReConnectPopup(bool bResetPos) {
  // The place has to be read before the connection is taken down and the receivers are told.
  KeepPlace(bResetPos);
  VoxelReceiver::ms_bTryConnected = MemoryReceiver::ms_bTryConnected = false;
  if (ms_eConnectTarget == eConnectTarget::MMOGame) VoxelReceiver::current().OnDisconnect();
  DisableRealTimeNetwork(false);
  // Once the player has confirmed the dialog during an arrival, further breaks are retried without
  // asking, until he has arrived or GoHomeUnless gives up.
  IsArriving() && ms_bTold ? RetryConnect() : ShowPopup();
}

// It is the only way on, so it waits until no other dialog is open.
void AsyncUpdate::ShowPopup() {
  const bool shown =
      ClientFront::current().OpenDialogPopup(StringManager::GetString(string_id::ConnectionLost), {}, [] {
        ms_bTold = IsArriving();
        if (AsyncUpdate* pump = Instance()) pump->RetryConnect();
      });
  ms_eLink = shown ? eLink::Off : eLink::Asking;
}

void AsyncUpdate::KeepPlace(bool bResetPos) {
  if (ms_eConnectTarget == eConnectTarget::Village) {
    VillageReceiver& village = VillageReceiver::current();
    VillageActor* player = village.GetLocalPlayer();
    if (player != nullptr) player->LeaveSeat();
    // A place on a deck moves along with the boat, so no fixed position is kept for it;
    // SendVillageReconnection reads the pose anew.
    m_bHasNoPlace = player != nullptr && !bResetPos && player->IsOnDeck();
    m_kLastPlace = player == nullptr || bResetPos ? village.GetSpawnPos() : player->GetRenderPose();
  } else if (ms_eConnectTarget == eConnectTarget::MMOGame) {
    const VoxelActor* player = VoxelReceiver::current().GetPlayer();
    m_bHasNoPlace = player == nullptr;
    m_kLastPlace = player ? player->GetPose() : message::Pose{};
  }
}

void AsyncUpdate::RestorePlace() {
  if (ms_eConnectTarget == eConnectTarget::Village) {
    VillageReceiver& village = VillageReceiver::current();
    if (VillageActor* player = village.GetLocalPlayer()) {
      EndWay(*player);
      // A player on the deck stays where he is now; others go back to where the connection broke,
      // or to the spawn place after a fall.
      if (!m_bHasNoPlace) {
        player->SetPosImm3(m_kLastPlace.position);
        player->SetRotImm3(m_kLastPlace.rotation);
      }
      player->SetJumpClear();
    } else {
      // Without an actor the kept place serves as the spawn position for the one to come.
      village.SetSpawnPos(m_kLastPlace);
    }
    village.DeleteAll();
  } else if (ms_eConnectTarget == eConnectTarget::MMOGame) {
    VoxelReceiver& game = VoxelReceiver::current();
    if (VoxelActor* player = game.GetPlayer()) {
      // There was no actor at the break but there is one now, so its present pose is taken instead
      // of the empty one.
      if (m_bHasNoPlace) m_kLastPlace = player->GetPose();
      player->SetCameraRotateYaw(engine::toEuler(m_kLastPlace.rotation).y);
      player->SetPose(m_kLastPlace);
    }
    game.DeleteAllActor();
  }
}

void AsyncUpdate::RetryConnect() {
  if (ms_eConnectTarget == eConnectTarget::None) return;
  RestorePlace();
  EnableRealTimeNetwork(ms_eConnectTarget);
  ResetTimer();
  Connect();
  // Has to come last: EnableRealTimeNetwork sets Connecting, and with that PreUpdate would go to
  // Open and the reconnection request would never be sent.
  ms_eLink = eLink::Returning;
}

// Who has no room or opponent yet has nothing to come back to: his game asks for one on each new connection.
void AsyncUpdate::SendReconnection() {
  switch (ms_eConnectTarget) {
    case eConnectTarget::None:
      break;
    case eConnectTarget::Village:
      SendVillageReconnection();
      break;
    case eConnectTarget::Memory:
      if (PacketProcess::g_iPVPRoomID == -1) break;
      MemoryReceiver::ms_bReturning = true;
      TcpPacketSend::Send_PVP_RECONNECT_REQ();
      break;
    case eConnectTarget::MMOGame:
      if (PacketProcess::g_iMMOGameRoomID == -1) break;
      TcpPacketSend::Send_MMOGAME_CONNECTION_CHECK_REQ(m_kLastPlace.position, m_kLastPlace.rotation,
                                                       PacketProcess::g_iMMOGameRoomID);
      break;
  }
}

void AsyncUpdate::SendVillageReconnection() {
  const VillageActor* player = VillageReceiver::current().GetLocalPlayer();
  if (m_bHasNoPlace && player != nullptr) m_kLastPlace = player->GetRenderPose();  // the boat has moved on meanwhile
  using P = PacketProcess;
  using TcpPacketSend::Send_CLIENT_CONNECTION_CHECK_REQ;
  const auto& [position, rotation] = m_kLastPlace;
  // Three cases: outside a tent the present stage goes out with -1 for the tent, in a tent the
  // next scene with the tent's number, and if that number equals the player's own m_lIdx also the
  // tent's id, place, title and password.
  if (!P::ms_bInTent) {
    Send_CLIENT_CONNECTION_CHECK_REQ(position, rotation, VillageReceiver::ms_iNowStage, P::g_iChannel, -1);
  } else if (P::ms_lTentSeq != RecvGlobalData::Instance().m_lIdx) {
    Send_CLIENT_CONNECTION_CHECK_REQ(position, rotation, P::g_iNextScene, P::g_iChannel, P::ms_lTentSeq);
  } else {
    Send_CLIENT_CONNECTION_CHECK_REQ(position, rotation, P::g_iNextScene, P::g_iChannel, P::ms_lTentSeq,
                                     P::ms_iMyTentID, P::ms_vMyTentPos, P::ms_strMyTentTitle, P::ms_strMyTentPW);
  }
}

// --- the web beside it ---

void AsyncUpdate::CallWhenWebIsFree(CommonCallBack func) {
  // Without an instance the function is dropped and not called.
  if (AsyncUpdate* pump = Instance()) pump->run(pump->WaitForWeb(std::move(func)));
}

// The function is taken by value, so that it lives in the routine for as long as the wait lasts.
engine::Routine AsyncUpdate::WaitForWeb(CommonCallBack func) {
  co_await engine::waitUntil(WebIsFree);
  func();
}

}  // namespace client
