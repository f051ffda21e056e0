/*
 * Turns clicks in the creation menu into calls on one event handler and holds no history or avatar
 * state itself. Initialize must give the handler before a click arrives, since the click methods
 * use it directly. The button references are bound through describe.
 */
#pragma once

#include "avatar/creation/creation_events.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class Description;
class Label;
}  // namespace engine

namespace client {

// History and create buttons.
class MMOCharacterCreationMainMenuPanel : public engine::Component {
 public:
  void Initialize(IMMOCharacterCreationUIEventHandler* kEventHandler) { m_kEventHandler = kEventHandler; }
  // The flags start with reset, unlike the member list, so mind their order when calling: five
  // bools swap unnoticed.
  void EnableButtons(bool bReset, bool bUndo, bool bRedo, bool bSave, bool bLoad);

  void OnClickUndo() { m_kEventHandler->OnCustomUndo(); }
  void OnClickRedo() { m_kEventHandler->OnCustomRedo(); }
  void OnClickReset() { m_kEventHandler->OnCustomReset(); }
  void OnClickSave() { m_kEventHandler->OnCustomSave(); }
  void OnClickLoad() { m_kEventHandler->OnCustomLoad(); }
  void OnClickCreate() { m_kEventHandler->OnCreate(); }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  IMMOCharacterCreationUIEventHandler* m_kEventHandler = nullptr;  // the scene's controller, which lives as long
  engine::Ref<engine::Button> m_buttonUndo, m_buttonRedo, m_buttonReset, m_buttonSave, m_buttonLoad;
  engine::Ref<engine::Label> m_kCreateText;
};

}  // namespace client
