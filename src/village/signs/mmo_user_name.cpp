/*
 * Shows a name, a progress bar and an icon on a plate that turns with the camera. The setters for
 * name, size and progress go through Init first, so the plate is hidden once before its first use,
 * and SetUserName then plays it into view. From onStart to onDestroy it listens for the end of
 * camera moves and has its billboard turned anew.
 */
#include "village/signs/mmo_user_name.h"

#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "ui/widgets/ui_smooth_progress.h"
#include "ui/windows/label_text.h"
#include "village/common/fishing_front.h"
#include "village/signs/sign_tweens.h"

namespace client {

// Takes over the camera's viewing direction instead of aiming at its position, so plates side by
// side stay parallel. Without a main camera the rotation stays as it is.
void BillboardSettingOnce::Refresh() {
  if (const engine::Camera* camera = engine::Camera::main(world())) {
    object().setRotation(engine::lookRotation(camera->object().forward()));
  }
}

void MMOUserName::describe(engine::Description& d) {
  d.child("Group_Name", &MMOUserName::m_play).child("Group_Name/Label_Name", &MMOUserName::m_labelName);
  d.optionalChild("Group_Name/Progress Bar", &MMOUserName::m_progress);
  d.optionalChild("Group_Name/Icon", &MMOUserName::m_iconForegroundSprite);
  d.optionalChild("Group_Name/Icon/Icon", &MMOUserName::m_iconBackgroundSprite);
}

void MMOUserName::onStart() {
  m_iCameraEnd = FishingFront::current().onCameraEnd.add([this] {
    if (auto* billboard = object().get<BillboardSettingOnce>()) billboard->Refresh();
  });
}

// The handler captures this object, so it must be gone from the list before the object is.
void MMOUserName::onDestroy() { FishingFront::current().onCameraEnd.remove(m_iCameraEnd); }

// It stays hidden until it has a name.
void MMOUserName::Init() {
  // Hides the first time only; a later setter would otherwise make a visible plate vanish.
  if (std::exchange(m_bInit, true)) return;
  if (m_play) HideAtStart(*m_play);
}

void MMOUserName::SetUserName(std::string_view strName) {
  Init();
  SetLabelText(m_labelName, strName);
  Active(true);
}

std::string MMOUserName::GetUserName() const { return m_labelName ? m_labelName->text() : std::string(); }

void MMOUserName::SetSize(int iWidth, int iHeight) {
  Init();
  if (m_labelName) m_labelName->setSize({iWidth, iHeight});
}

void MMOUserName::Active(bool bActive) {
  if (m_play) m_play->play(bActive);
}

void MMOUserName::SetProgress(float fValue, bool bImmediate) {
  Init();
  if (m_progress) m_progress->SetValue(fValue, bImmediate);
}

void MMOUserName::SetProgressColor(const engine::Color& kColor) {
  Init();
  if (m_progress) m_progress->SetColor(kColor);
}

void MMOUserName::SetIcon(const std::string& strSprite) {
  // The foreground's sprite stands for both, so an unchanged name spares setting either.
  if (!m_iconForegroundSprite || m_iconForegroundSprite->sprite() == strSprite) return;
  m_iconForegroundSprite->setSprite(strSprite);
  if (m_iconBackgroundSprite) m_iconBackgroundSprite->setSprite(strSprite);
}

void MMOUserName::SetIconProgress(float fValue) {
  // The background keeps its full picture, so at 0.25 a quarter of the foreground lies over it.
  if (m_iconForegroundSprite) m_iconForegroundSprite->setFillAmount(fValue);
}

}  // namespace client
