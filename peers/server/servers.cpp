/*
 * Sets up the servers around one store and leads each web request through them. answer() first
 * asks whether a mishap is due; carryOut() lets the order book watch and turns store errors into a
 * reply; route() chooses the server by the path. The constructor also writes the opened ports into
 * the server information, so that clients find the sockets.
 */
#include "peers/server/servers.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/net/io_thread.h"
#include "net/web/web_body.h"
#include "peers/server/scene_vehicles.h"

namespace peers {
namespace {

using engine::HttpServer;

// What the players' devices know from the server information, the servers go by, too.
GameRules rulesFrom(const GameTables& tables, const std::string& content) {
  // The tables are read once, at the start. Later changes by the "hide" command reach the games
  // through setHideAndSeek().
  GameRules rules;
  rules.vehicles = readSceneVehicles(content);
  rules.channels = static_cast<int>(tables.serverNumber("channelcount"));
  rules.hidePlayers = static_cast<int>(tables.serverNumber("hsplayercount"));
  rules.hideTime = static_cast<double>(tables.serverNumber("hshidetime"));
  rules.seekTime = static_cast<double>(tables.serverNumber("hsseektime"));
  return rules;
}

}  // namespace

// Members are built in the order of the header and not of this list: the store comes first because
// the others refer to it, and key_ comes before orders_, which takes it.
LocalServers::Servers::Servers(std::shared_ptr<engine::IoThread> thread, const Setup& setup)
    : store(setup.content, setup.file),
      thread_(std::move(thread)),
      key_(client::DecodeWebKey(setup.cipherKey)),
      web_(store, key_),
      content_(store, setup.content),
      games_(thread_, players_, rulesFrom(store.tables, setup.content),
             {setup.ports.village, setup.ports.cardBattle, setup.ports.roomGames}, setup.clock),
      relay_(thread_, setup.ports.relay),
      http_(
          setup.ports.web, [this](const auto& request, const auto& respond) { answer(request, respond); }, thread_) {
  // The store needs answers from the games, which are themselves built with the store's tables, so
  // the two are tied together only once both exist.
  store.hasWonBattle = [this](std::int64_t idx, bool told) { return games_.cardBattle().hasWon(idx, told); };
  store.beginsNextBattle = [this](std::int64_t idx) { games_.cardBattle().beginsAnew(idx); };
  // These are the ports really opened, which differ from the setup's where that has 0 for a free
  // one.
  const Ports open = ports();
  // The village's entry and its chat server are one.
  for (const char* name : {"realtimeport", "chatport1"}) content_.setServerInfo(name, std::to_string(open.village));
  content_.setServerInfo("pvpport1", std::to_string(open.cardBattle));
  content_.setServerInfo("mmogameport1", std::to_string(open.roomGames));
}

// The order must be that of the fields in Ports: web, village, card battle, room games, relay.
LocalServers::Ports LocalServers::Servers::ports() const {
  return {http_.port(), games_.villagePort(), games_.cardBattlePort(), games_.roomGamesPort(), relay_.port()};
}

void LocalServers::Servers::answer(const HttpServer::Request& request, const HttpServer::Respond& respond) {
  // Asked for each request, even if nothing is due, because take() also counts down the spared
  // ones.
  const auto mishap = mishaps_.take(request.path);
  if (!mishap) return respond(carryOut(request, true));
  engine::logInfo("As ordered, this request goes wrong: " + request.path);
  using enum HttpMishap::Kind;
  // Returns before carryOut(), so the store stays as it was and the client may simply try again.
  if (mishap->kind == Status) return respond({static_cast<int>(mishap->value), {}, {}, {}});
  // Only a late answer still counts as heard. For the other kinds the order book must take the
  // answer as lost, or it wouldn't notice a second payment.
  HttpServer::Reply reply = carryOut(request, mishap->kind == Late);
  // The deed is done, but respond is never called, so the client is left waiting.
  if (mishap->kind == Never) return;
  if (mishap->kind == Late) {
    // The reply is ready and only its sending is put off; the thread serves others meanwhile. The
    // lambda owns the reply, since this call is over by then.
    return thread_->after(mishap->value, [respond, reply = std::move(reply)] { respond(reply); });
  }
  if (mishap->kind == Cut) reply.cutAfter = static_cast<std::size_t>(mishap->value);
  if (mishap->kind == Garbled) reply.body = "nobody can read this";
  // Packed like a real answer, so that the client can unpack it and stumbles over what it says.
  if (mishap->kind == Misread) reply.body = packed(mishap->text, request);
  respond(std::move(reply));
}

// As the web server packs its answers; what is downloaded comes as it is.
std::string LocalServers::Servers::packed(const std::string& text, const HttpServer::Request& request) const {
  if (!request.path.starts_with("/api/")) return text;
  // The request's "enc" header decides whether the answer is enciphered, too. If packing fails,
  // the body is empty.
  return client::PackWebBody(text, {true, request.header("enc") == "1", key_}).value_or("");
}

HttpServer::Reply LocalServers::Servers::carryOut(const HttpServer::Request& request, bool isHeard) {
  try {
    // The order book calls route() itself, between its two looks at the money.
    return orders_.watch(request, isHeard, [this](const auto& asked) { return route(asked); });
  } catch (const DatabaseError& error) {
    engine::logError("The servers' store refuses " + request.path + ": " + error.what());
    // The client gets a plain 500 and the servers go on. Commands sent to "/control" end here,
    // too, when the store fails.
    return {500, {}, {}, {}};
  }
}

HttpServer::Reply LocalServers::Servers::route(const HttpServer::Request& request) {
  const std::string_view path = request.path;
  if (path.starts_with("/api/")) return web_.answer(request);
  if (path.starts_with("/cdn/")) return content_.answer(request);
  // Calls the command directly: requests are already on the servers' thread, where
  // LocalServers::command() would wait for itself.
  if (path == "/control" && request.method == "POST") return {200, command(request.body) + "\n", {}, {}};
  return {404, {}, {}, {}};
}

}  // namespace peers
