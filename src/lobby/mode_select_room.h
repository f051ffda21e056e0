/*
 * Declares the three pages that lead two players into a common room: the choice of role, the entry
 * of the host's name, and the wait for the other player. They override the base page's steps and
 * buttons, and the results of relay requests come back to their private handlers.
 */
#pragma once

#include <array>
#include <string>

#include "lobby/mode_select_base.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace client {

// To make a room, or to enter a friend's.
class ModeSelect_MultiMode : public ModeSelectBase {
 public:
  void InitAwake() override;
  void OpenStep() override;
  void OnButtonA() override;
  void OnButtonB() override;
  void SetUIString() override;
  // These numbers are places in the cursor list that InitAwake fills, host first.
  void OnClickMaster() { OnClickChoice(0); }
  void OnClickGuest() { OnClickChoice(1); }

  static void describe(engine::Description& d);

 private:
  void CreateRoom();
  void Success_CreateRoom();
  // Static, as it needs nothing of the page.
  static void Fail_CreateRoom(std::int16_t iCode);

  engine::Ref<engine::Toggle> m_kCursorMaster, m_kCursorMember;
  engine::Ref<engine::Label> m_labelMaster, m_labelMember;
};

// The friend's name.
class ModeSelect_Join : public ModeSelectBase {
 public:
  void InitAwake() override;
  void OpenStep() override;
  // There are no cursor marks here to step between.
  void JoystickAngle(float) override {}
  void OnButtonA() override;
  void OnButtonB() override;
  void SetUIString() override;
  void SetInputString(const std::string& strText);

  static void describe(engine::Description& d);

 private:
  void Success_JoinRoom();
  static void Fail_JoinRoom();

  engine::Ref<engine::InputField> m_kInput;
  engine::Ref<engine::Label> m_labelJoinInfo;
};

// Who is in the room. Once both are, the host's device takes both on.
class ModeSelect_WaitingRoom : public ModeSelectBase {
 public:
  void InitAwake() override { SetUIString(); }
  void OpenStep() override;
  void JoystickAngle(float) override {}
  void OnButtonA() override;
  void OnButtonB() override;
  void SetUIString() override;
  // An empty strText stands for an empty slot; without strName, an occupied one is named by its
  // number.
  void SetJoin(std::int32_t iSlot, const std::string& strText, std::string strName = {});

  static void describe(engine::Description& d);

 private:
  // Presses the button for the host after a short pause.
  engine::Routine AutoNext();

  engine::Ref<engine::Label> m_labelIPMaster, m_labelNameMaster, m_labelTitleMaster;
  engine::Ref<engine::Label> m_labelIPMember, m_labelNameMember, m_labelTitleMember;
  engine::Ref<engine::Label> m_labelInfo;
};

}  // namespace client
