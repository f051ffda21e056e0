#pragma once

#include <string>

#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace client {

// Keeps a greeting on the player's profile and says it to those who stand near.
class GreetingWindow : public WindowBase {
 public:
  void OnButtonSay();

  static void describe(engine::Description& d);
  void onStart() override;

 private:
  void Say(const std::string& strText);

  engine::Ref<engine::Label> m_labelGreeting;
  engine::Ref<engine::InputField> m_kInput;
  ServerTalk m_kServer;
};

}  // namespace client
