#include "pets/simple_state_machine.h"

#include <gtest/gtest.h>

#include <string>

namespace client {
namespace {

enum class State { None, Rest, Run, Sleep };
enum class Event { None, Go, Tire };

// Tells in one line what happens to its states.
struct Machine : SimpleStateMachine<State, Event, int> {
  struct Stay : SimpleState<State> {
    Stay(Machine& owner, State state) : owner(owner), state(state) {}
    bool CanStart() override { return !owner.shut; }
    void Start() override { owner.log += "+" + std::to_string(static_cast<int>(state)); }
    bool CanEnd() override { return !owner.stuck; }
    void End() override { owner.log += "-" + std::to_string(static_cast<int>(state)); }
    bool Update(float) override {
      if (owner.fireInUpdate) owner.Fire(Event::Go, nullptr);
      return owner.stays;
    }
    State GetState() const override { return state; }
    Machine& owner;
    State state;
  };

  Machine() {
    static const Transitions kTable{{State::Rest, {{Event::Go, State::Run}, {Event::Tire, State::Rest}}},
                                    {State::Run, {{Event::Tire, State::Sleep}}}};
    SetStateTransition(kTable);
    SetInitialState(State::Rest);
    onStateChanged.add([this](State now, State last, Event) {
      log += "(" + std::to_string(static_cast<int>(last)) + ">" + std::to_string(static_cast<int>(now)) + ")";
    });
  }
  std::unique_ptr<StateObject> CreateState(State state, const ParamPtr&) override {
    if (state == State::Sleep) return nullptr;  // nobody has built it
    return std::make_unique<Stay>(*this, state);
  }
  State now() const { return GetCurrentState() ? GetCurrentState()->GetState() : State::None; }

  std::string log;
  bool shut = false, stuck = false, stays = true, fireInUpdate = false;
};

TEST(SimpleStateMachineTest, FollowsItsTable) {
  Machine m;
  EXPECT_FALSE(m.Fire(Event::Go, nullptr));  // not begun
  m.shut = true;
  m.Update(0.1f);
  EXPECT_EQ(m.now(), State::None);
  m.shut = false;
  m.Update(0.1f);
  EXPECT_TRUE(m.Fire(Event::Go, nullptr));
  EXPECT_FALSE(m.Fire(Event::Go, nullptr));    // no entry
  EXPECT_FALSE(m.Fire(Event::Tire, nullptr));  // there is no such state
  EXPECT_EQ(m.log, "+1(0>1)-1+2(1>2)");

  m.log.clear();
  m.stays = false;
  m.Update(0.1f);  // runs out, and back to the initial one
  EXPECT_EQ(m.log, "-2+1(2>1)");
  m.Update(0.1f);  // which can't be left for itself
  EXPECT_EQ(m.log, "-2+1(2>1)");
}

TEST(SimpleStateMachineTest, EntersAgainOnlyWithANewParameter) {
  Machine m;
  m.Start();
  m.log.clear();
  const auto once = std::make_shared<const int>(1);
  EXPECT_FALSE(m.Fire(Event::Tire, nullptr));
  EXPECT_TRUE(m.Fire(Event::Tire, once));
  EXPECT_FALSE(m.Fire(Event::Tire, once));
  m.stuck = true;
  EXPECT_FALSE(m.Fire(Event::Tire, std::make_shared<const int>(1)));
  EXPECT_FALSE(m.Fire(Event::Tire, once));  // still the parameter of the stay
  EXPECT_EQ(m.log, "-1+1(1>1)");
}

// Its object lives until its step is over, and its end isn't taken for the next one's.
TEST(SimpleStateMachineTest, AStateMayBeLeftWhileItRuns) {
  Machine m;
  m.Start();
  m.fireInUpdate = true;
  m.stays = false;
  m.Update(0.1f);
  EXPECT_EQ(m.now(), State::Run);
}

}  // namespace
}  // namespace client
