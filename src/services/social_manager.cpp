/*
 * Signs the player in and runs one of two callbacks, which wait in statics meanwhile. Either
 * outcome takes its callback out and clears both before the call, so the callback can start
 * another login without losing what that one stores.
 */
#include "services/social_manager.h"

#include <utility>

#include "engine/device/game_account.h"
#include "services/string_ids.h"
#include "tables/tell_player.h"

namespace client {

void SocialManager::SocialLogin(CommonCallBack funcSuccess, CommonCallBack funcFail) {
  engine::GameAccount& account = engine::GameAccount::current();
  account.activate();
  s_funcLoginSuccess = std::move(funcSuccess);
  s_funcLoginFail = std::move(funcFail);
  // Here the success callback runs before SocialLogin returns.
  if (account.signedIn()) return OnAuthenticated(true, {});
  account.signIn(OnAuthenticated);
}

void SocialManager::OnAuthenticated(bool bOk, const std::string& strMessage) {
  // The fail callback stays stored until TellPlayer runs AuthFailPopupCloseFunc.
  if (!bOk) return TellPlayer(string_id::GameLoginFailed, AuthFailPopupCloseFunc, strMessage);
  const CommonCallBack success = std::exchange(s_funcLoginSuccess, nullptr);
  ClearAuthCallBack();
  Call(success);
}

void SocialManager::AuthFailPopupCloseFunc() {
  const CommonCallBack fail = std::exchange(s_funcLoginFail, nullptr);
  ClearAuthCallBack();
  Call(fail);
}

void SocialManager::SocialLogOut(const CommonCallBack& funcNext) {
  ClearAuthCallBack();
  Call(funcNext);
}

void SocialManager::ClearAuthCallBack() {
  s_funcLoginSuccess = nullptr;
  s_funcLoginFail = nullptr;
}

}  // namespace client
