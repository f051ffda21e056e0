/*
 * Runs the start-up scene as a chain of routines. Start initializes the bundles and plays the
 * first tween; CoGoNextScene then brings content and tables up to date behind the first picture,
 * shows the second and changes to "Title". onFrame runs beside the chain and reads m_ePhase, which
 * the chain sets, to know which fade a tap may shorten.
 */
#include "shell/logo.h"

#include "engine/input/input.h"
#include "engine/net/http.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/tweens.h"
#include "foundation/callbacks.h"
#include "foundation/sound/sound_manager.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/bundles/content_fetch.h"
#include "shell/common_bar.h"
#include "shell/open_shell.h"
#include "shell/patch_logic.h"
#include "shell/scene_changer.h"
#include "shell/server_info/server_info.h"
#include "shell/word_list.h"
#include "tables/data_manager.h"
#include "tables/game_table_data_loader.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"

namespace client {
namespace {

void Hide(engine::TweenAlpha& kTween) {
  kTween.setEnabled(false);
  kTween.sample(0);
}

void HalveDuration(engine::TweenAlpha& kTween) { kTween.setDuration(kTween.duration() / 2); }

}  // namespace

// The tweens and GlobalPatch are used unchecked later, so the scene must set them; only
// m_kTableGauge may be missing.
void Logo::describe(engine::Description& d) {
  d.field("StartTween", &Logo::StartTween).field("StartTween2", &Logo::StartTween2);
  d.field("GlobalPatch", &Logo::GlobalPatch).field("m_kTableGauge", &Logo::m_kTableGauge);
}

void Logo::onCreate() {
  WindowManager::ResetDisableEscape();  // the scene before may have ended with it disabled
  Hide(*StartTween);
  Hide(*StartTween2);
}

void Logo::onStart() { run(Start()); }

// Each tap during a fade-in halves the duration again, and Leave halves what is left: from 1
// second, one tap gives 0.5 and the fade-out then takes 0.25.
void Logo::onFrame() {
  if (!engine::Input::current().tapped()) return;
  if (m_ePhase == Phase::FirstComes) HalveDuration(*StartTween);
  if (m_ePhase == Phase::SecondComes) HalveDuration(*StartTween2);
}

engine::Routine Logo::Start() {
  co_await BundleManager::Initialize();
  co_await engine::endOfFrame();
  SoundManager::PlayBGM("LocalBGM1", true, false);
  StartTween->play();
  run(CoGoNextScene());
}

engine::Routine Logo::CoGoNextScene() {
  while (StartTween->factor() < 1) co_await engine::nextFrame();
  m_ePhase = Phase::First;
  co_await PrepareContent();
  co_await Leave(*StartTween);

  m_ePhase = Phase::SecondComes;
  StartTween2->play();
  while (StartTween2->factor() < 1) co_await engine::nextFrame();
  m_ePhase = Phase::Second;
  LoadSLang();
  co_await engine::waitSeconds(0.5f);
  co_await Leave(*StartTween2);
  GoNextScene();
}

engine::Routine Logo::PrepareContent() {
  // This only starts the patch, so its end is polled once a frame. The tables are asked for after
  // that.
  GlobalPatch->StartPatchReal();
  while (!GlobalPatch->GetIsDone()) co_await engine::nextFrame();
  GameTableDataLoader& tables = GameTableDataLoader::Instance();
  // The loader is a singleton and can outlive this scene, hence IfAlive around the callback.
  tables.RealStart(IfAlive(this, &Logo::ShowProgress));
  while (!GameTableDataLoader::ms_bDone) {
    if (tables.IsOutdated()) startAnew();  // ends this scene
    co_await engine::nextFrame();
  }
  MMOResourceTableManager::Instance().Initialize();
}

engine::Routine Logo::Leave(engine::TweenAlpha& kTween) {
  HalveDuration(kTween);
  // Plays backwards, from factor 1 down to 0.
  kTween.play(false);
  while (kTween.factor() > 0) co_await engine::nextFrame();
}

void Logo::ShowProgress(float fShare, std::string_view strLabel) {
  if (!m_kTableGauge) return;
  m_kTableGauge->object().setActive(true);
  m_kTableGauge->SetPercent(fShare);
  m_kTableGauge->SetLabel(strLabel);
}

// Nobody has to wait for it: an older list is always in force.
void Logo::LoadSLang() {
  if (StringManager::ms_bLoadedSLangData) return;
  // WordList gets the body only after a successful transfer, so the text of an error answer can't
  // become the list.
  FetchContent(ServerInfo::ms_strSLangDataURL, Awaited::ByNobody,
               [](engine::HttpTransfer& t) { return t.succeeded() && WordList::Take(t.takeBody()); });
}

void Logo::GoNextScene() {
  DataManager::Instance().LoadGameData();
  if (LanguageSwitches::ms_bUseBundleString) StringManager::LoadStrings(StringManager::g_eCurrLanguage, false);
  SceneChanger::ChangeScene("Title");
}

}  // namespace client
