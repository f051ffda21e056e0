#include "peers/entry/room_game_entry.h"

#include <algorithm>
#include <chrono>
#include <iterator>
#include <string_view>
#include <thread>
#include <utility>

#include "engine/core/text.h"
#include "engine/net/http.h"
#include "engine/scene/world.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/voxel_receiver.h"

namespace peers {
namespace {

struct RoomGame {
  std::string_view scene;
  const char* number;  // as the order names it
};
constexpr RoomGame kRoomGames[] = {{"Sandbox", "0"}, {"HideSeek", "1"}};

// Whether the game asks for a room in this frame: it does so first of all on each new connection.
bool asksForRoom() {
  return !client::VoxelReceiver::ms_bTryConnected && client::PacketProcess::g_iMMOGameRoomID == -1 &&
         client::Client::IsConnected();
}

// Waits for the answer, or the request for a room would overtake it.
void order(const std::string& address, std::string words) {
  engine::HttpRequest request;
  request.url = address;
  request.method = "POST";
  request.body = std::move(words);
  request.connectTimeout = 1;
  request.timeout = 3;
  const engine::HttpTransferPtr sent = engine::HttpClient::current().send(std::move(request));
  for (; !sent->done(); engine::HttpClient::deliver()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

}  // namespace

void tellRoomGames(engine::World& world, const std::string& serverInfo) {
  const std::string address = engine::replaceAll(serverInfo, "/cdn/", "/control");
  world.addPhase(engine::Phase::Deliveries, [&world, address, told = false]() mutable {
    const auto game = std::ranges::find(kRoomGames, world.activeScene(), &RoomGame::scene);
    const bool asks = game != std::end(kRoomGames) && asksForRoom();
    if (std::exchange(told, asks) || !asks) return;
    order(address, "game " + std::to_string(client::PacketProcess::g_lIdx) + " " + game->number);
  });
}

}  // namespace peers
