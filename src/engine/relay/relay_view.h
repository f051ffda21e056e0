#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/relay/relay_arguments.h"
#include "engine/scene/component.h"

namespace engine {

class RelayClient;

// Makes its object the same one on all devices of a room: calls go from one copy to the others. Known before the first
// creation callback: whose object it is.
class RelayView : public Component {
 public:
  enum class Keep : bool { No, Yes };  // for members who come later

  int id() const { return id_; }
  int owner() const { return owner_; }  // number of the member who made it
  bool mine() const { return mine_; }

  // The sender runs a call to all at once, inside the call.
  template <class... A>
  void callAll(Keep keep, std::string_view method, const A&... arguments) {
    send(kAll, keep, method, packRelayArguments(arguments...));
  }
  template <class... A>
  void callOthers(Keep keep, std::string_view method, const A&... arguments) {
    send(kOthers, keep, method, packRelayArguments(arguments...));
  }
  template <class... A>
  void callMember(int member, std::string_view method, const A&... arguments) {
    send(member, Keep::No, method, packRelayArguments(arguments...));
  }

  // A component on this object says in its creation callback what it answers to.
  template <class T, class... A>
  void answer(std::string method, T* receiver, void (T::*function)(A...)) {
    answers_.push_back({std::move(method), [receiver, function](std::string_view packed) {
                          return callWithRelayArguments<A...>(
                              packed, [=](const auto&... values) { (receiver->*function)(values...); });
                        }});
  }

 private:
  friend class RelayClient;
  static constexpr int kAll = -1;
  static constexpr int kOthers = 0;
  struct Answer {
    std::string method;
    std::function<bool(std::string_view packed)> call;
  };

  void send(int receiver, Keep keep, std::string_view method, std::string arguments);
  void receive(std::string_view method, std::string_view arguments);

  int id_ = 0;
  int owner_ = 0;
  bool mine_ = false;
  std::vector<Answer> answers_;
};

}  // namespace engine
