/*
 * Runs the screen on which a new player makes an avatar, from loading the tables to entering the
 * lobby. A confirmed name passes local checks, then the server's name check, then sign-up with the
 * current record. If sign-up fails, m_bMayStand sends the next confirmed name through a login
 * first, to learn whether the account exists after all. Replies arrive later, so callbacks are
 * tied to the life of this object.
 */
#include "avatar/creation/character_creation.h"

#include "avatar/creation/string_ids.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/core/random.h"
#include "engine/scene/world.h"
#include "foundation/callbacks.h"
#include "foundation/game_util.h"
#include "foundation/nickname.h"
#include "foundation/sound/sound_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/session_reply.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/fade_scene.h"
#include "shell/scene_changer.h"
#include "tables/game_table_data_loader.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/input_popup.h"

namespace client {
namespace {

int RandomPreset() {
  const auto& presets = MMOResourceTableManager::Instance().GetCharacterCreationTable().presetList;
  // An empty list has nothing to draw from, so the default preset stands in.
  if (presets.empty()) return CreationEditor::DEFAULT_USER_PRESET_ID;
  return presets[static_cast<std::size_t>(engine::Random::shared().range(0, static_cast<int>(presets.size())))];
}

}  // namespace

void CharacterCreation::describe(engine::Description& d) {
  // The base class's fields have to be described too, or the template could not set them.
  CreationEditor::describe(d);
  d.field("m_kFade", &CharacterCreation::m_kFade);
}

void CharacterCreation::onStart() { run(Load()); }

engine::Routine CharacterCreation::Load() {
  // Hidden before the first wait, so that the avatar is not seen while the tables load.
  if (m_kActor) m_kActor->object().setActive(false);
  co_await BundleManager::Initialize();
  SoundManager::PlayBGM_MMO("BGM00", true);
  GameTableDataLoader::Instance().RealStart();
  while (!GameTableDataLoader::ms_bDone) co_await engine::nextFrame();
  // This has to wait for the game tables and come before RandomPreset, which reads the creation
  // table.
  MMOResourceTableManager::Instance().Initialize();
  StartEditing(RandomPreset());
  co_await engine::waitSeconds(0.5f);
  if (m_kFade) m_kFade->SetFade(true);
}

// --- the name ---

void CharacterCreation::OnCreate() {
  // A second press while the popup is open does nothing.
  if (m_kNickInputPopup) return;
  m_kNickInputPopup = WindowManager::OpenInputPopup();
  if (!m_kNickInputPopup) return;
  m_kNickInputPopup->OpenPopup(string_id::AskNickname, string_id::NicknameEmpty, string_id::Create,
                               [this](const std::string& strName) { OnConfirmNickName(strName); });
  m_kNickInputPopup->SetLimit(kLongestNickname);
}

void CharacterCreation::OnConfirmNickName(const std::string& strNickName) {
  // The local checks run from cheap to costly, and the first that fails ends the attempt with its
  // own message before anything is sent.
  if (strNickName.empty()) return ShowMessage(string_id::NicknameEmpty);
  if (!GameUtil::IsStringOnlyWord(strNickName)) return ShowMessage(string_id::NicknameOnlyLetters);
  if (StringManager::HasSLangWords(strNickName)) return ShowMessage(string_id::UnfriendlyWord);
  m_bMayStand ? FindAccount(strNickName) : CheckName(strNickName);
}

void CharacterCreation::CheckName(const std::string& strNickName) {
  CommonWebPacketProcess::Instance()->Send_Packet_Name(
      strNickName, IfAlive(this, &CharacterCreation::OnNameChecked, strNickName),
      IfAlive(this, &CharacterCreation::ShowMessage, string_id::NicknameNotSent));
}

void CharacterCreation::OnNameChecked(const std::string& strNickName, bool bFree) {
  if (!bFree) return ShowMessage(string_id::NicknameTaken);
  if (!m_kNickInputPopup) return;  // closed meanwhile: the player thinks again
  WindowManager::CloseInputPopup(false);
  SignUp(strNickName);  // as it was checked, whatever stands in the field by now
}

void CharacterCreation::ShowMessage(std::int64_t lMessageID) {
  // The input field gets the focus back after the message, if its popup is still there.
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, lMessageID,
                                 IfAlive(m_kNickInputPopup.get(), &InputPopup::FocusInput, true));
}

// --- the account ---

void CharacterCreation::SignUp(const std::string& strNickName) {
  // There is no record before the first step in the history, and nothing to sign up with.
  if (GetUserCustomData() == nullptr) return;
  CommonWebPacketProcess::Instance()->Send_Packet_SignUp(strNickName, *GetUserCustomData(),
                                                         IfAlive(this, &CharacterCreation::OnSignedUp),
                                                         IfAlive(this, &CharacterCreation::OnSignUpFailed));
}

void CharacterCreation::OnSignUpFailed() {
  // A failure does not tell whether the server made the account before the reply was lost. The
  // flag makes the next attempt ask.
  m_bMayStand = true;
  ShowMessage(string_id::AvatarNotSaved);
}

// An account that stands already takes no other name, and its own counts as taken: it is asked for by logging in.
void CharacterCreation::FindAccount(const std::string& strNickName) {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // The login's callbacks may outlive this screen, so they test this reference before using it.
  const engine::Ref<CharacterCreation> self(this);
  CommonWebPacketProcess::Instance()->Send_Packet_Login(
      store.m_strID, store.m_eLoginSiteType,
      [self, strNickName](bool bNeedsCharacter) {
        // The account was found complete, which holds even if this screen is gone, so this comes
        // before the test of self.
        if (!bNeedsCharacter) BeginAccount();
        if (!self) return;
        // Either answer settles the question. If a character is still needed, the name takes the
        // usual way through CheckName.
        self->m_bMayStand = false;
        if (bNeedsCharacter) return self->CheckName(strNickName);
        WindowManager::CloseInputPopup(false);
        self->OnSignedUp();
      },
      [self](int) {
        // The flag stays set here, so the next confirmed name asks for the account again.
        if (self) self->ShowMessage(string_id::NicknameNotSent);
      });
}

void CharacterCreation::OnSignedUp() {
  // The start scene has to be set before leave runs, as leave reads it only then.
  SceneChanger::SetStartScene("Lobby");
  const auto leave = [] { SceneChanger::ChangeScene(SceneChanger::GetStartScene()); };
  if (m_kFade) {
    // The scene changes once the fade calls back; without a fade it changes at once.
    m_kFade->SetFade(false, leave);
  } else {
    leave();
  }
}

}  // namespace client
