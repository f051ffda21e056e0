/*
 * Pins down the order in which a ProcessSlot calls the state it holds, even when that state
 * replaces or drops itself in the middle of a call. Each State adds its name and a sign per event
 * to one shared string, which steps() returns and empties.
 */
#include "lockstep/process_slot.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <utility>

namespace client {
namespace {

// Tells what happens to it, and may do something to its own slot meanwhile.
struct State : ProcessBase {
  State(char name, std::string& heard) : name(name), heard(heard) {}
  ~State() override { note('~'); }
  void OnStart() override { note('+', during == '+'); }
  bool OnProcess() override {
    note('.', during == '.');
    // Read after note(), which may have replaced this state, so the slot has to keep it alive
    // until the call returns.
    return goesOn;
  }
  void OnEnd() override {
    m_bEnd = true;
    note('-', during == '-');
  }
  void Discard() override { note('x'); }
  void note(char event, bool acts = false) {
    heard += {name, event};
    if (acts) act();
  }

  char name;
  std::string& heard;
  bool goesOn = true;
  char during = 0;
  std::function<void()> act;
};

struct ProcessSlotTest : testing::Test {
  State& start(char name, bool goesOn, char during = 0, char next = 0) {
    auto state = std::make_unique<State>(name, heard);
    State& made = *state;
    made.goesOn = goesOn;
    made.during = during;
    made.act = [this, next] { next ? static_cast<void>(start(next, true)) : slot.Drop(); };
    // Start calls OnStart at once, so the settings above must be in place by now.
    slot.Start(std::move(state));
    return made;
  }
  std::string steps(int count) {
    for (int i = 0; i < count; ++i) slot.Step();
    return std::exchange(heard, {});
  }

  // Declared before slot, so it is still there when a state left in the slot notes its own
  // destruction.
  std::string heard;
  ProcessSlot slot;
};

TEST_F(ProcessSlotTest, AStateMayReplaceItselfInAnyOfItsCalls) {
  start('a', true);
  start('b', true);  // a is cut short
  EXPECT_EQ(steps(2), "a+axb+a~b.b.");
  start('c', false);
  EXPECT_EQ(steps(3), "bxc+b~c.c-c~");

  start('d', true, '+', 'e');
  EXPECT_EQ(steps(1), "d+dxe+d~e.");
  start('f', false, '.', 'g');  // ending f must not end g, which f starts at its end
  EXPECT_EQ(steps(2), "exf+e~f.fxg+f~g.");
  // h has already ended when i replaces it, so no x is noted for it.
  start('h', false, '-', 'i');
  EXPECT_EQ(steps(2), "gxh+g~h.h-i+h~i.");
  start('j', true, '.');
  EXPECT_EQ(steps(3), "ixj+i~j.jxj~");
}

}  // namespace
}  // namespace client
