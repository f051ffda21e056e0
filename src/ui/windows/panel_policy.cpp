/*
 * Shows the policy page with an unticked box and goes on once the box is ticked. Ticking stores
 * the agreement at once and starts a routine that, a second later, runs the caller's function and
 * then closes the page and the window.
 */
#include "ui/windows/panel_policy.h"

#include <utility>

#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "foundation/game_util.h"
#include "foundation/kept.h"
#include "ui/windows/label_text.h"
#include "ui/windows/string_ids.h"

namespace client {

void Panel_Policy::describe(engine::Description& d) {
  WebPagePopup::describe(d);
  d.child("WebViewBG/Label", &Panel_Policy::m_labelPolicy);
  d.operation("OnChangeToggle", &Panel_Policy::OnChangeToggle);
}

void Panel_Policy::SetUIPolicy(const std::string& strURL, CommonCallBack funcAgreeNext) {
  SetLabelText(m_labelPolicy, string_id::PolicyRead);
  SetLabelText(m_labelToggle, string_id::Agree);
  // Silent, so that the reset isn't taken for a change by the player, which would store 0.
  if (m_toggle) m_toggle->setValue(false, engine::Notice::Silent);
  m_funcAgreeNext = std::move(funcAgreeNext);
  OpenURL(strURL);
}

void Panel_Policy::OnChangeToggle() {
  const bool bAgreed = m_toggle && m_toggle->value();
  kept::Policy.Set(bAgreed ? 1 : 0);
  if (bAgreed) run(GoNext());
}

engine::Routine Panel_Policy::GoNext() {
  co_await engine::waitSeconds(1);
  // Emptied before the call: ticking, unticking and ticking again within the second starts two
  // routines, and the later one finds nothing to run.
  const CommonCallBack func = std::exchange(m_funcAgreeNext, {});
  Call(func);
  CloseWebview();
  CloseWindow(false);
}

}  // namespace client
