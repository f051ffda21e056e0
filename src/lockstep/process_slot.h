#pragma once

#include <memory>
#include <vector>

#include "lockstep/process_base.h"

namespace client {

// The state of an owner: one process, which another one replaces, perhaps from within its own calls.
class ProcessSlot {
 public:
  ProcessSlot() { m_listGone.reserve(2); }  // a game frame in play needs no memory
  void End();                               // in its own way; what it has put in its place stays
  void Drop();                              // cuts it short
  void Start(std::unique_ptr<ProcessBase> kNext);
  void Step();  // once a game frame

 private:
  std::unique_ptr<ProcessBase> m_kNow;
  std::vector<std::unique_ptr<ProcessBase>> m_listGone;  // until the next frame: one may be running
};

}  // namespace client
