#pragma once

#include <algorithm>
#include <cassert>
#include <cstddef>
#include <vector>

namespace engine {

// The components of one kind that are switched on, in the order in which they came. They may join and leave while
// somebody goes through the list: who leaves gets no turn any more, who joins gets one in the same round.
template <class Member>
class ActiveList {
 public:
  void join(Member& member) {
    close();
    members_.push_back(&member);
  }

  // Those who came last mostly leave first.
  void leave(Member& member) {
    const auto place = std::find(members_.rbegin(), members_.rend(), &member);
    if (place == members_.rend()) return;
    *place = nullptr;
    gaps_ = true;
  }

  Member* first() const {
    return first([](const Member&) { return true; });
  }
  template <class Wanted>
  Member* first(Wanted wanted) const {
    for (Member& member : *this) {
      if (wanted(member)) return &member;
    }
    return nullptr;
  }
  Member* last() const {
    const auto place = std::find_if(members_.rbegin(), members_.rend(), [](Member* member) { return member; });
    return place == members_.rend() ? nullptr : *place;
  }

  // Equal ones keep their order. Not while somebody goes through the list.
  template <class Before>
  void sort(Before before) {
    assert(rounds_ == 0);
    close();
    const auto inOrder = [&before](const Member* a, const Member* b) { return before(*a, *b); };
    if (std::is_sorted(members_.begin(), members_.end(), inOrder)) return;
    std::stable_sort(members_.begin(), members_.end(), inOrder);
  }

  struct End {};
  class Round {
   public:
    explicit Round(const ActiveList& list) : list_(list) {
      ++list_.rounds_;
      skipGaps();
    }
    ~Round() {
      --list_.rounds_;
      list_.close();
    }
    Round(const Round&) = delete;
    Round& operator=(const Round&) = delete;

    Member& operator*() const { return *list_.members_[at_]; }
    void operator++() {
      ++at_;
      skipGaps();
    }
    bool operator!=(End) const { return at_ < list_.members_.size(); }

   private:
    void skipGaps() {
      while (at_ < list_.members_.size() && list_.members_[at_] == nullptr) ++at_;
    }

    const ActiveList& list_;
    std::size_t at_ = 0;
  };
  Round begin() const { return Round(*this); }
  End end() const { return {}; }

 private:
  void close() const {
    if (!gaps_ || rounds_ > 0) return;
    std::erase(members_, nullptr);
    gaps_ = false;
  }

  // Gaps aren't seen from outside, so they may be closed at any time.
  mutable std::vector<Member*> members_;
  mutable bool gaps_ = false;
  mutable int rounds_ = 0;
};

}  // namespace engine
