#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/find.h"
#include "engine/scene/component.h"
#include "fixed/ifloat.h"

namespace client {

// What an event of a clip hands over.
struct AnimationEventData {
  IFloat time;
  std::int32_t intParameter = 0;
  IFloat floatParameter;
  std::string stringParameter;
};

// Hears the events of its model's clips in the game frame in which they happen. Subclasses say in their constructor
// what they answer to: the event's function with an underscore before it.
class AnimationEventCallback : public engine::Component {
 public:
  using Handler = std::function<void(const AnimationEventData& kData)>;

  const Handler* Find(std::string_view strHandler) const { return engine::findKey(m_mapHandler, strHandler); }

 protected:
  template <class T>
  void Answer(std::string strHandler, void (T::*function)(const AnimationEventData& kData)) {
    m_mapHandler[std::move(strHandler)] = [this, function](const AnimationEventData& kData) {
      (static_cast<T*>(this)->*function)(kData);
    };
  }

 private:
  std::map<std::string, Handler, std::less<>> m_mapHandler;
};

}  // namespace client
