/*
 * Answers JSON requests in place of the native connector. execute() notes the request, takes the
 * action out of it and builds an answer that repeats the action beside a result or an error.
 * reply() then sends this text through the stage to the "ServiceManager" object of the current
 * world, whole or in pieces.
 */
#include "engine/device/local_connector.h"

#include <cstddef>
#include <utility>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/device/stand_ins.h"
#include "engine/files/folders.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Texts longer than this are sent in pieces.
constexpr std::size_t kPiece = 1000;

}  // namespace

bool LocalConnector::present() const { return stage_.script.connector.present; }

void LocalConnector::execute(const std::string& request) {
  stage_.note("connector " + request);
  JsonDocument document;
  // An unreadable request is logged and gets no answer at all.
  if (!document.parse(request)) return logWarning("The device can't read the request: " + document.error());
  const std::string action(document.root()["action"].asText());

  const bool refused = action.starts_with("PermissionRequest") && !stage_.script.connector.grantsPermissions;
  JsonWriter answer;
  answer.beginObject().member("action", action).key(refused ? "error" : "result").beginObject();
  if (action == "NativeInit") answer.member("param1", Folders::current().data() + "/Pictures");
  answer.endObject().endObject();
  reply(refused ? "onResonseError" : "onResonseComplete", answer.take());
}

void LocalConnector::reply(std::string_view operation, std::string text) {
  // The receiver's name and the operations' spelling are the connector's.
  const auto send = [this](std::string_view name, std::string piece) {
    // The name is captured as a view, so reply() needs operations that outlive the delay, as
    // string literals do. The world is looked up on delivery; without one the message is lost.
    stage_.answer(0, [name, piece = std::move(piece)] {
      if (World* world = World::currentOrNone()) world->sendMessage("ServiceManager", name, piece);
    });
  };
  // Errors go out whole at any length.
  if (text.size() < kPiece || operation == "onResonseError") return send(operation, std::move(text));
  for (std::size_t at = 0; at < text.size(); at += kPiece) send("onResonseComplete2", text.substr(at, kPiece));
  // A piece below 1000 bytes marks the end: 2500 bytes go as 1000, 1000 and 500. With 2000 both
  // pieces are full, so an empty one follows.
  if (text.size() % kPiece == 0) send("onResonseComplete3", {});
}

}  // namespace engine
