/*
 * Borrows the inventory window for choosing a gift: Open puts it below the caller's place with a
 * friend as its target, and GiveBack undoes that once the bag reports its closing. m_kPlace
 * doubles as the open flag, so it is set only after OpenInventory has succeeded.
 */
#include "screens/common/gift_picker.h"

#include <utility>

#include "engine/scene/scene_object.h"
#include "screens/common/bag_window.h"
#include "screens/common/string_ids.h"
#include "ui/window_manager.h"

namespace client {
namespace {

engine::SceneObject* FindBag() { return WindowManager::GetWindow(eWindow::Inventory); }

void MakeGiftBag(const std::string& strFriend, std::int64_t lTitleID) {
  auto* bag = FindBag() ? FindBag()->get<BagWindow>() : nullptr;
  if (bag == nullptr) return;
  bag->SetGiftTarget(strFriend);
  bag->SetTitle(lTitleID);
}

void MoveBag(engine::SceneObject* kParent) {
  engine::SceneObject* bag = FindBag();
  if (bag && kParent) bag->setParent(kParent, engine::Keep::Local);
}

}  // namespace

void GiftPicker::Open(engine::SceneObject& kPlace, const std::string& strFriend, CommonCallBack funcClosed) {
  Close();
  // The picker's owner may be destroyed together with the bag, so the bag looks whether the place is still there.
  const auto close = [this, place = engine::Ref(&kPlace)] {
    if (place && place == m_kPlace.get()) GiveBack();
  };
  if (!WindowManager::OpenInventory(0, nullptr, close)) return Call(funcClosed);
  m_kPlace = &kPlace;
  m_funcClosed = std::move(funcClosed);
  MakeGiftBag(strFriend, string_id::Give);
  MoveBag(&kPlace);
  kPlace.setActive(true);
}

void GiftPicker::GiveBack() {
  MakeGiftBag({}, 0);
  WindowManager* windows = WindowManager::Instance();
  // The bag leaves the place before that hides, or it would be hidden along with it.
  MoveBag(windows ? windows->GetContentsRoot() : nullptr);
  m_kPlace->setActive(false);
  m_kPlace.reset();
  // Taken out before the call, so that the callback may Open the picker again without the new
  // callback being lost.
  const CommonCallBack func = std::exchange(m_funcClosed, {});
  Call(func);
}

void GiftPicker::OnButtonClose() {
  auto* bag = IsOpen() && FindBag() ? FindBag()->get<WindowBase>() : nullptr;
  if (bag) bag->OnButtonClose();
}

void GiftPicker::Close() {
  if (IsOpen()) WindowManager::CloseInventory(false);
}

}  // namespace client
