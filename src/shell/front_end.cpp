/*
 * Passes what the web and socket layers ask of the shell on to AccountGlue, EntryPoint,
 * SceneChanger and the game account; LogOut hands over SceneChanger::GotoFirstScene as a function.
 */
#include "shell/front_end.h"

#include "engine/device/game_account.h"
#include "shell/entry_point.h"
#include "shell/options/account_glue.h"
#include "shell/scene_changer.h"

namespace client {

void ShellWebFrontEnd::LogOut() { AccountGlue::OnLogOut(SceneChanger::GotoFirstScene); }
void ShellWebFrontEnd::OpenUpdatePage() { EntryPoint::OpenUpdatePage(); }
bool ShellWebFrontEnd::IsGameServiceUser() { return engine::GameAccount::current().signedIn(); }
void ShellWebFrontEnd::SetPushOn(bool bOn) { AccountGlue::OnPushOnOffSuccess(bOn); }

void ShellSocketFrontEnd::ChangeScene(const std::string& strScene) { SceneChanger::ChangeScene(strScene); }

}  // namespace client
