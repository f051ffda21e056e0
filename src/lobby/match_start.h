#pragma once

#include <vector>

#include "engine/scene/routine.h"
#include "foundation/effects/cache_manager.h"

namespace engine {
class SceneObject;
}

namespace client {

class LockStepSimulator;

// The way of a game that runs in step from its new scene into the match: alone, or with the friend of the lobby's room.
// Its manager runs it and says what only the game knows. Where the friend or the line is lost on the way, nothing
// begins, and the player is led back to the lobby.
class MatchStart {
 public:
  virtual ~MatchStart() = default;

 protected:
  // With what covers the game while it loads, and with what shows its score. Each may be missing.
  engine::Routine StartMatch(LockStepSimulator& kGame, engine::SceneObject* kCover, engine::SceneObject* kScreen);

  virtual std::vector<CacheData> LoadMatch() { return {}; }  // gives what the pools must hold
  virtual void AddPlayers() = 0;                             // all who play, also to the input control

 private:
  engine::Routine Prepare();
  engine::Routine WaitForFriend();
};

}  // namespace client
