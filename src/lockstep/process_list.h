#pragma once

#include <memory>
#include <vector>

#include "lockstep/process_base.h"

namespace client {

// The processes that a game or an actor runs at the same time.
class ProcessList {
 public:
  void Start(std::unique_ptr<ProcessBase> kProcess);
  void Process();  // once a game frame; the newest first
  void Clear();    // what runs is cut short
  bool IsEmpty() const { return m_listProcess.empty(); }

 private:
  std::vector<std::unique_ptr<ProcessBase>> m_listProcess;
};

}  // namespace client
