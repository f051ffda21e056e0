#include "engine/relay/relay_view.h"

#include "engine/core/log.h"
#include "engine/relay/relay_client.h"
#include "engine/scene/scene_object.h"

namespace engine {

void RelayView::send(int receiver, Keep keep, std::string_view method, std::string arguments) {
  RelayClient& client = RelayClient::of(world());
  const bool toMyself = receiver == kAll || (receiver != kOthers && receiver == client.myNumber());
  if (receiver <= 0 || !toMyself) {
    client.call({RelayMessage::Kind::Call, receiver == kAll ? kOthers : receiver, id_, 0, keep == Keep::Yes,
                 std::string(method), arguments});
  }
  if (toMyself) receive(method, arguments);
}

void RelayView::receive(std::string_view method, std::string_view arguments) {
  for (const Answer& answer : answers_) {
    if (answer.method != method) continue;
    // Copied, since the call may make the object go.
    const auto call = answer.call;
    if (!call(arguments)) logWarning("The call " + std::string(method) + " came with other arguments than it takes");
    return;
  }
  logWarning("Nothing on " + object().path() + " answers the call " + std::string(method));
}

}  // namespace engine
