/*
 * Runs one shared busy sign, cloned from the window manager's template and counted up and down by
 * those who wait. The first request prepares its text, picture and layer, later ones add to the
 * count, and at zero it hides. Until Init has made the sign, requests do nothing.
 */
#include "ui/data_loading_popup.h"

#include <algorithm>

#include "engine/scene/world.h"
#include "engine/ui/anchor.h"
#include "engine/ui/label.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"

namespace client {

engine::Ref<DataLoadingPopup> DataLoadingPopup::ms_instance;
std::int32_t DataLoadingPopup::s_iShowCount = 0;

void DataLoadingPopup::describe(engine::Description& d) {
  d.field("m_labelMessage", &DataLoadingPopup::m_labelMessage).field("m_tweenAlpha", &DataLoadingPopup::m_tweenAlpha);
  d.field("m_kAnchor", &DataLoadingPopup::m_kAnchor).field("m_objGroupUI", &DataLoadingPopup::m_objGroupUI);
}

void DataLoadingPopup::Init() {
  // A sign that exists already leaves manager null, so a second Init ends at the check below.
  const WindowManager* manager = ms_instance ? nullptr : WindowManager::Instance();
  const engine::SceneObject* resource = manager ? manager->GetDataLoadingPopupResource() : nullptr;
  if (resource == nullptr) return;
  ms_instance = manager->world().clone(*resource)->get<DataLoadingPopup>();
  if (!ms_instance) return;
  ms_instance->TakeRoot();
  ms_instance->object().setActive(false);
}

void DataLoadingPopup::onCreate() {
  s_iShowCount = 0;
  world().keepAcrossScenes(object());
}

void DataLoadingPopup::TakeRoot() {
  const engine::UiRoot* root = engine::UiRoot::first();
  if (root) object().setLayerBelow(root->object().layer());
  // Without a root the scale is 2 / kHeight, which makes a height of kHeight span 2 units.
  object().setLocalScale(root ? root->object().localScale() : engine::Vec3(2 / engine::UiRoot::kHeight));
}

bool DataLoadingPopup::GetIsShowLoadingIcon() { return ms_instance && s_iShowCount > 0; }

void DataLoadingPopup::ShowLoadingIcon(bool bShow, bool bShowUI) {
  if (!ms_instance) return;
  if (bShow) return ms_instance->Begin(bShowUI);
  // A surplus hide stops at 0. At -1 the next show wouldn't count as the first and would skip the
  // preparation in Begin.
  s_iShowCount = std::max(0, s_iShowCount - 1);
  if (s_iShowCount == 0) ms_instance->object().setActive(false);
}

void DataLoadingPopup::Begin(bool bShowUI) {
  // Fetched at each request, since the sign outlives scenes and the camera may be another one by
  // now.
  if (m_kAnchor) m_kAnchor->setCamera(engine::UiCamera::first());
  const bool bFirst = s_iShowCount++ == 0;
  if (bFirst) {
    TakeRoot();
    SetLabelText(m_labelMessage, StringManager::GetString(string_id::Loading) + "\n" +
                                     StringManager::GetString(string_id::CheckNetwork));
    // The first request decides about the picture; later ones don't change it while the sign is
    // up.
    if (m_objGroupUI) m_objGroupUI->setActive(bShowUI);
  }
  object().setActive(true);
  if (bFirst && m_tweenAlpha) m_tweenAlpha->restart();
}

}  // namespace client
