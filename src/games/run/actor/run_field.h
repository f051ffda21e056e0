#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/current.h"
#include "fixed/imath.h"
#include "fixed/ivector3.h"
#include "games/run/data/run_types.h"
#include "lockstep/process_invoke.h"

namespace client {

class RunActorBase;
class RunBlock;
class RunUserData;
class RunnerBase;
struct RunRaycastHit;

// The match as its runners and blocks see it. This base class is an empty field without blocks.
class RunField : public engine::Current<RunField> {
 public:
  using Blocks = std::vector<RunBlock*>;

  static inline bool g_bTestPlay = false;  // items cost nothing, and no server is asked

  virtual ~RunField() = default;

  virtual bool HasStarted() const { return true; }  // runners may run
  virtual const RunUserData* GetUserData(std::int32_t /*iPlayerID*/) const { return nullptr; }
  virtual void AddProcess(std::unique_ptr<ProcessBase> /*kProcess*/) {}
  void After(IFloat fDelay, std::function<void()> func) {
    AddProcess(std::make_unique<ProcessInvoke>(fDelay, std::move(func)));
  }
  // Actors join and leave the field at the end of the game frame.
  virtual void OnSpawnActor(RunActorBase& /*kActor*/) {}
  virtual void OnDespawnActor(RunActorBase& /*kActor*/) {}

  // Questions about a runner's own track. Of several answers the block that came first counts; with bIgnoreLeft those
  // that the runner has behind him don't.

  // The nearest hit of a ray.
  virtual RunBlock* Raycast(IVector2 /*vOrigin*/, IVector2 /*vDirection*/, IFloat /*fMaxDistance*/,
                            eRunCollisionLayerMask /*eLayerMask*/, RunRaycastHit& /*kHitInfo*/,
                            const RunnerBase* /*kPlayer*/, bool /*bIgnoreLeft*/) const {
    return nullptr;
  }
  // Above that height, and no farther from the base than the range.
  virtual RunBlock* OverlapPolygon(IMath::Polygon /*arrPoints*/, eRunCollisionLayerMask /*eLayerMask*/,
                                   const RunnerBase* /*kPlayer*/, IFloat /*fMinY*/, const IVector3& /*vBase*/,
                                   IFloat /*fMaxRange*/, bool /*bIgnoreLeft*/) const {
    return nullptr;
  }
  // Adds them to the list.
  virtual void FindBlocksInRange(eRunBlockType /*eType*/, IVector2 /*vCenter*/, IFloat /*fRange*/, bool /*bIgnoreLeft*/,
                                 const RunnerBase* /*kPlayer*/, bool /*bOnlyCheckX*/, Blocks& /*listFound*/) const {}
};

}  // namespace client
