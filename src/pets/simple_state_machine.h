#pragma once

#include <map>
#include <memory>
#include <utility>

#include "engine/core/callbacks.h"
#include "engine/core/find.h"

namespace client {

// What one is and does from being entered to being left. An object serves for one stay.
template <class State>
class SimpleState {
 public:
  virtual ~SimpleState() = default;

  virtual bool CanStart() { return true; }
  virtual void Start() {}
  virtual bool CanEnd() { return true; }
  virtual void End() {}
  virtual bool Update(float /*fDelta*/) { return false; }  // false: it has finished
  virtual State GetState() const = 0;
};

// Goes from state to state by a table of events. The zero of both enumerations means none; a state that finishes raises
// the event none, and without an entry for that the initial state follows. Param is what an event brings along.
template <class State, class Event, class Param>
class SimpleStateMachine {
 public:
  using StateObject = SimpleState<State>;
  using Transitions = std::map<State, std::map<Event, State>>;
  using ParamPtr = std::shared_ptr<const Param>;  // none for all events that bring nothing

  engine::CallbackList<State, State, Event> onStateChanged;  // new, previous, by which event

  virtual ~SimpleStateMachine() = default;

  void SetStateTransition(const Transitions& dicTransition) { m_dicStateTransition = &dicTransition; }  // which stays
  void SetInitialState(State eState) { m_eInitialState = eState; }
  StateObject* GetCurrentState() const { return m_kCurrentState.get(); }

  bool Start() { return ChangeState(m_eInitialState, Event(), nullptr); }

  void Update(float fDelta) {
    if (m_kCurrentState == nullptr && !Start()) return;
    // It may be left while it runs.
    const std::shared_ptr<StateObject> state = m_kCurrentState;
    if (!state->Update(fDelta) && state == m_kCurrentState) Fire(Event(), nullptr);
  }

  // False where nothing changes.
  bool Fire(Event eEvent, const ParamPtr& kParam) {
    if (m_kCurrentState == nullptr) return false;
    if (const State* next = FindNext(eEvent)) return ChangeState(*next, eEvent, kParam);
    return eEvent == Event() && ChangeState(m_eInitialState, eEvent, kParam);
  }

  // Doesn't ask the table. The same state is entered again only with a new parameter.
  bool ChangeState(State eState, Event eEvent, const ParamPtr& kParam) {
    const State previous = m_kCurrentState != nullptr ? m_kCurrentState->GetState() : State();
    if (m_kCurrentState != nullptr && previous == eState && kParam == m_kCurrentParam) return false;
    std::shared_ptr<StateObject> next = CreateState(eState, kParam);
    if (next == nullptr || !next->CanStart()) return false;
    if (m_kCurrentState != nullptr) {
      if (!m_kCurrentState->CanEnd()) return false;
      std::exchange(m_kCurrentState, nullptr)->End();
    }
    m_kCurrentState = next;
    m_kCurrentParam = kParam;
    next->Start();
    onStateChanged.run(eState, previous, eEvent);
    return true;
  }

 protected:
  virtual std::unique_ptr<StateObject> CreateState(State eState, const ParamPtr& kParam) = 0;  // none: there is none

 private:
  const State* FindNext(Event eEvent) const {
    if (m_dicStateTransition == nullptr) return nullptr;
    const auto* row = engine::findKey(*m_dicStateTransition, m_kCurrentState->GetState());
    return row ? engine::findKey(*row, eEvent) : nullptr;
  }

  const Transitions* m_dicStateTransition = nullptr;
  State m_eInitialState{};
  std::shared_ptr<StateObject> m_kCurrentState;
  ParamPtr m_kCurrentParam;
};

}  // namespace client
