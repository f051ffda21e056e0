#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

// A list of handlers that run in the order they were added. It may change while it runs:
// removed handlers no longer run, new ones wait for the next time.
template <class... Args>
class CallbackList {
 public:
  using Function = std::function<void(Args...)>;
  using Id = int;

  Id add(Function function) {
    entries_.push_back(std::make_shared<Entry>(Entry{std::move(function), ++lastId_}));
    return lastId_;
  }

  void set(Function function) {
    clear();
    add(std::move(function));
  }

  void remove(Id id) {
    for (auto& entry : entries_) {
      if (entry && entry->id == id) drop(entry);
    }
    if (depth_ == 0) compact();
  }

  void clear() {
    for (auto& entry : entries_) {
      if (entry) drop(entry);
    }
    if (depth_ == 0) compact();
  }

  bool empty() const {
    for (const auto& entry : entries_) {
      if (entry) return false;
    }
    return true;
  }

  void run(Args... args) {
    ++depth_;
    const std::size_t count = entries_.size();
    for (std::size_t i = 0; i < count && i < entries_.size(); ++i) {
      // Held here, because the handler may remove itself.
      const std::shared_ptr<Entry> entry = entries_[i];
      if (entry && entry->function) entry->function(args...);
    }
    if (--depth_ == 0) compact();
  }

 private:
  struct Entry {
    Function function;
    Id id;
  };

  void drop(std::shared_ptr<Entry>& entry) {
    entry.reset();
    holes_ = true;
  }

  void compact() {
    if (!holes_) return;
    std::erase(entries_, nullptr);
    holes_ = false;
  }

  std::vector<std::shared_ptr<Entry>> entries_;
  Id lastId_ = 0;
  int depth_ = 0;
  bool holes_ = false;
};

}  // namespace engine
