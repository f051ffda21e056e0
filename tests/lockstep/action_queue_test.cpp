/*
 * Checks how the queue joins the inputs of one turn into fewer actions. Each case writes the
 * inputs as words, queued() passes them to the queue one by one, and text() gives back the kinds
 * left, with the angle where a kind carries one.
 */
#include "lockstep/action_queue.h"

#include <gtest/gtest.h>

#include <string>

namespace client {
namespace {

// Kinds and angles, in order.
struct Queue : ActionQueue {
  bool running = true;
  bool TakesActions() const override { return running; }
  std::string text() const {
    std::string all;
    for (const LockStepAction& action : m_listActionsToSend) {
      all += std::to_string(static_cast<int>(action.id));
      if (action.CarriesAngle()) all += ":" + action.m_iAngle.ToString();
      all += " ";
    }
    return all;
  }
};

// "s30" and "s60" turn the stick, "s" lets go of it; a, A, -a tap, hold and release a button.
std::string queued(const std::string& input) {
  Queue queue;
  for (std::size_t i = 0, end = 0; i < input.size(); i = end + 1) {
    // After the last word there is no space, so the end is the length of the input, and the next
    // start lies beyond it and ends the loop.
    end = std::min(input.find(' ', i), input.size());
    const std::string word = input.substr(i, end - i);
    if (word == "s") queue.AddAngleStop();
    if (word[0] == 's' && word.size() > 1) queue.AddAngleAction(IFloat::Create(std::stoi(word.substr(1))));
    if (word == "a") queue.AddAButtonAction();
    if (word == "A") queue.AddAButtonPressAction();
    if (word == "-a") queue.AddAButtonReleaseAction();
    if (word == "b") queue.AddBButtonAction();
    if (word == "B") queue.AddBButtonPressAction();
    if (word == "-b") queue.AddBButtonReleaseAction();
    if (word == "c") queue.AddCButtonAction();
  }
  return queue.text();
}

TEST(ActionQueue, MergesWhatATurnBrings) {
  // In "s30 a A" the stick is 1:30, the tap makes it 5:30 and the hold 16:30. In "a -a" nothing is
  // joined, since a release after a tap is an action of its own. A later angle replaces the
  // earlier one, as 45 does 30.
  const std::pair<const char*, const char*> kCases[] = {
      {"s30 s45", "1:45 "},    {"s30 a s60", "5:60 "}, {"s s10 s", "2 "},         {"a A A", "15 "},
      {"A A", "7 "},           {"a -a", "3 8 "},       {"-a -a", "8 8 "},         {"s", "2 "},
      {"s30 A s", "9:30 2 "},  {"s30 A a", "9:30 3 "}, {"a A s20", "15 1:20 "},   {"s30 a A", "16:30 "},
      {"s30 -a", "10:30 "},    {"-a s20", "10:20 "},   {"b s20 B", "18:20 "},     {"b B", "17 "},
      {"B s5 -b", "11:5 14 "}, {"s5 -b b", "12:5 4 "}, {"-b B s7", "12:7 11:7 "}, {"c a c", "21 3 21 "},
      {"a b s9", "5:9 6:9 "},
  };
  for (const auto& [input, expected] : kCases) EXPECT_EQ(queued(input), expected) << input;
}

TEST(ActionQueue, TakesNothingOutsideAMatch) {
  Queue queue;
  queue.running = false;
  queue.AddAngleAction(IFloat::iTen);
  queue.AddAButtonAction();
  queue.AddUseReadyItemAction(1, true);
  EXPECT_EQ(queue.text(), "");
}

}  // namespace
}  // namespace client
