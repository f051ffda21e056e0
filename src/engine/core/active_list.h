#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

namespace engine {

// Things that want a turn each frame. Members may join and leave while it runs: who leaves gets no
// turn any more, who joins gets one in the same run.
template <class Member>
class ActiveList {
 public:
  void join(Member& member) { members_.push_back(&member); }

  void leave(Member& member) {
    const auto place = std::find(members_.begin(), members_.end(), &member);
    if (place == members_.end()) return;
    if (running_ > 0) {
      *place = nullptr;
    } else {
      members_.erase(place);
    }
  }

  template <class Turn>
  void run(Turn turn) {
    ++running_;
    for (std::size_t i = 0; i < members_.size(); ++i) {
      if (members_[i] != nullptr) turn(*members_[i]);
    }
    if (--running_ == 0) std::erase(members_, nullptr);
  }

 private:
  std::vector<Member*> members_;
  int running_ = 0;
};

}  // namespace engine
