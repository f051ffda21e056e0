#pragma once

namespace client {

// Something that a game does over several of its frames, on the game clock. The owner calls OnStart, keeps the process
// unless it has ended there, calls OnProcess once a game frame until that gives false, and then OnEnd, which discards.
// A process that is cut short is only discarded.
class ProcessBase {
 public:
  virtual ~ProcessBase() = default;

  virtual void OnStart() = 0;
  virtual bool OnProcess() = 0;
  virtual void OnEnd() {
    m_bEnd = true;
    Discard();
  }
  virtual void Discard() {}  // lets go of what it holds
  virtual void Reset() { m_bEnd = false; }
  bool IsEnd() const { return m_bEnd; }
  // A game frame, for owners that keep a process when it has ended.
  void Step() {
    if (!m_bEnd && !OnProcess()) OnEnd();
  }

 protected:
  bool m_bEnd = false;
};

}  // namespace client
