#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/ref.h"
#include "engine/scene/component.h"
#include "net/web/recv_mmo_item_data.h"
#include "net/web/recv_mmo_pet_data.h"
#include "ui/windows/window_callbacks.h"
#include "ui/windows/window_kind.h"

namespace engine {
class Description;
class SceneObject;
}  // namespace engine

namespace client {

// What a window is opened with. Which of it a window gets stands beside its open operation.
struct WindowArguments {
  std::int64_t lID = 0;    // of a user, an item or a reward
  std::int32_t iType = 0;  // category, tab, area or grade
  std::int32_t iCount = 0;
  bool bFlag = false;
  bool bNewOpen = false;  // it was hidden until now
  float fScale = 1;
  std::string strText{};  // nickname or web address
  std::vector<std::int64_t> listID{};
  engine::Ref<engine::Component> kSubject{};     // the pet, avatar or box that it is about
  engine::Ref<engine::SceneObject> transRoot{};  // the screen that it becomes a part of
  MMOItemObjectPtr kItem{};
  MMOPetObjectPtr kPet{};
  CommonCallBack funcSuccess{};
  CommonCallBack funcClose{};
  CommonCallBackInt funcCloseResult{};
};

class WindowBase;

class WindowOwner {
 public:
  // False where it isn't the open one of its kind any more.
  virtual bool CloseOpen(const WindowBase& kWindow, eWindow eKind, bool bPlaySound) = 0;

 protected:
  ~WindowOwner() = default;
};

// The main component of a window: the window manager opens, closes and hides it through this.
class WindowBase : public engine::Component {
 public:
  virtual void OpenWindow(const WindowArguments& /*kArguments*/) {}
  virtual void OnCloseWindow() {}                        // right before it is hidden or destroyed
  virtual void OnButtonClose() { CloseWindow(); }        // also the back key
  virtual bool TakesBackKey() const { return true; }     // false as a part of another screen
  virtual bool LeavesByItself() const { return false; }  // after its own closing animation
  virtual bool IsClosing() const { return false; }       // that animation runs

  void SetOwner(WindowOwner& kOwner, eWindow eKind) { m_kOwner = &kOwner, m_eKind = eKind; }

  static void describe(engine::Description& d);

 protected:
  bool CloseWindow(bool bPlaySound = true);

 private:
  engine::Ref<WindowOwner> m_kOwner;
  eWindow m_eKind = eWindow::End;
};

}  // namespace client
