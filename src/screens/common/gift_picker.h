#pragma once

#include <string>

#include "engine/core/ref.h"
#include "foundation/callbacks.h"

namespace engine {
class SceneObject;
}

namespace client {

// The bag within another window, to choose a gift for a friend. The bag itself asks, sends and tells.
class GiftPicker {
 public:
  GiftPicker() = default;
  GiftPicker(const GiftPicker&) = delete;
  GiftPicker& operator=(const GiftPicker&) = delete;

  // The bag stands below kPlace, which shows as long. funcClosed runs however it closes.
  void Open(engine::SceneObject& kPlace, const std::string& strFriend, CommonCallBack funcClosed = {});
  bool IsOpen() const { return static_cast<bool>(m_kPlace); }
  void OnButtonClose();  // the bag's own: what is looked at closes first
  void Close();          // at once; the owner calls it before it hides, or the bag would stay open unseen

 private:
  void GiveBack();

  engine::Ref<engine::SceneObject> m_kPlace;
  CommonCallBack m_funcClosed;
};

}  // namespace client
