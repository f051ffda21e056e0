#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/core/current.h"

namespace engine {

enum class AdvertKind : std::uint8_t { Banner, FullScreen, Rewarded };
// A reward is earned before its advert closes, or never.
enum class AdvertEvent : std::uint8_t { Loaded, LoadFailed, Opened, Earned, Closed };

// One place for adverts; nothing of it is left when the object goes.
class Advert {
 public:
  virtual ~Advert() = default;
  virtual void load() {}
  virtual bool loaded() const { return false; }
  virtual void show() {}
  virtual void hide() {}
};

class Adverts : public Current<Adverts> {
 public:
  using Listener = std::function<void(AdvertEvent)>;

  virtual ~Adverts() = default;
  virtual void start(const std::string& /*application*/, std::function<void()> /*ready*/) {}
  virtual std::unique_ptr<Advert> make(AdvertKind, const std::string& /*unit*/, Listener) {
    return std::make_unique<Advert>();
  }
};

}  // namespace engine
