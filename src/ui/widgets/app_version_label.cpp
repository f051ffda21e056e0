/*
 * At its start it joins the device's version, the bundle version in brackets and, in dev mode, an
 * ending: "1.2.0" and "112" become "1.2.0 (112)_Dev".
 */
#include "ui/widgets/app_version_label.h"

#include "engine/device/device.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "net/web/recv_global_data.h"
#include "net/web/url_define.h"

namespace client {

void AppVersionLabel::onStart() {
  auto* label = object().get<engine::Label>();
  if (label == nullptr) return;
  // Read once, so a later change of the flag does not reach the label.
  const char* end = RecvGlobalData::Instance().m_bIsDev ? ")_Dev" : ")";
  label->setText(engine::Device::current().version() + " (" + BundleVersion::g_strBundleVersion + end);
}

}  // namespace client
