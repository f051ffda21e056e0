#pragma once

#include <cstdint>
#include <vector>

namespace client {

// Asks one after another, from the lowest priority on, until somebody says that the event is theirs.
class RunEventHandler {
 public:
  // Equal priorities are asked in the order in which they came. One to be removed by itself leaves once it has taken an
  // event.
  template <auto Handler, class Target>
  void Add(Target& kTarget, std::int32_t iPriority, bool bAutoRemove) {
    Add({&kTarget, CallOf<Handler, Target>, iPriority, bAutoRemove});
  }
  template <auto Handler, class Target>
  void Remove(Target& kTarget) {
    std::erase_if(m_listHandler,
                  [&kTarget](const HandlerInfo& info) { return info.Is(&kTarget, CallOf<Handler, Target>); });
  }

  // If a handler leaves in its own turn, the next one misses its turn and is asked at the next event.
  bool Handle();

 private:
  using Call = bool (*)(void* kTarget);
  struct HandlerInfo {
    bool Is(const void* kOther, Call callOther) const { return kTarget == kOther && call == callOther; }

    void* kTarget;
    Call call;
    std::int32_t iPriority;
    bool bAutoRemove;
  };

  template <auto Handler, class Target>
  static bool CallOf(void* kTarget) {
    return (static_cast<Target*>(kTarget)->*Handler)();
  }
  void Add(const HandlerInfo& kInfo);

  std::vector<HandlerInfo> m_listHandler;
};

}  // namespace client
