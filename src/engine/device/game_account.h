#pragma once

#include <functional>
#include <string>

#include "engine/core/current.h"

namespace engine {

// The player's account with the game service of the device's maker.
class GameAccount : public Current<GameAccount> {
 public:
  using SignedIn = std::function<void(bool ok, const std::string& message)>;

  virtual ~GameAccount() = default;
  virtual void activate() {}
  virtual bool signedIn() const { return false; }
  virtual std::string userId() const { return {}; }
  virtual void signIn(SignedIn done) { done(false, "This device has no game service."); }
};

}  // namespace engine
