#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Toggle;
}  // namespace engine

namespace client {

// One page of the mode select. Where it offers choices, each has a cursor mark; a tap on the marked one takes it.
class ModeSelectBase : public engine::Component {
 public:
  virtual void InitAwake() {}
  virtual void OpenStep();
  virtual void CloseStep();
  virtual void JoystickAngle(float fAngle);
  virtual void OnButtonA() {}
  virtual void OnButtonB() {}
  virtual void SetUIString() {}

 protected:
  bool SetCursorFunc(std::int32_t iCursor);
  virtual void SetCursor(std::int32_t iCursor);
  void OnClickChoice(std::int32_t iChoice);
  std::int32_t GetPreviewCursorID() const;
  std::int32_t GetNextCursorID() const;

  std::vector<engine::Ref<engine::Toggle>> m_listToggleCursor;
  std::int32_t m_iCursorIndex = 0;
};

}  // namespace client
