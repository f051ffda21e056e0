#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>

namespace engine {

// Where a tracked thing's life is noted. Slots are reused but never freed, so that a
// reference may look at its slot for ever.
struct LifeSlot {
  std::uint32_t generation = 0;
};

// Base of everything that a Ref may point at.
class Tracked {
 public:
  Tracked();
  virtual ~Tracked();
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

  // From here on every reference reads as none, though the memory may live on for a while.
  void endLife();
  bool alive() const { return slot_->generation == generation_; }

 private:
  template <class T>
  friend class Ref;

  LifeSlot* slot_;
  std::uint32_t generation_;
};

// A weak reference: reads as none from the moment its target is destroyed.
// Main thread only. Costs one comparison more than a raw pointer.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) { assign(target); }

  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) { assign(other.get()); }

  T* get() const { return slot_ != nullptr && slot_->generation == generation_ ? target_ : nullptr; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return get() != nullptr; }
  void reset() { *this = Ref(); }

  friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.get() == nullptr; }

 private:
  void assign(T* target) {
    if (target == nullptr) return;
    // An interface needn't derive from Tracked: the object behind it does.
    const Tracked* tracked = nullptr;
    if constexpr (std::is_convertible_v<T*, const Tracked*>) {
      tracked = target;
    } else {
      tracked = dynamic_cast<const Tracked*>(target);
    }
    if (tracked == nullptr || !tracked->alive()) return;
    target_ = target;
    slot_ = tracked->slot_;
    generation_ = tracked->generation_;
  }

  T* target_ = nullptr;
  const LifeSlot* slot_ = nullptr;
  std::uint32_t generation_ = 0;
};

}  // namespace engine
