#pragma once

#include <cstdint>

#include "ui/windows/window_base.h"

namespace engine {
class Label;
class Typewriter;
}  // namespace engine

namespace client {

// What a play has brought, as all results show it.
struct PlayResult {
  static PlayResult Get();
  void SaveIfBest() const;

  std::int64_t lScore = 0;
  std::int64_t lBestBefore = 0;
  std::int64_t lCoin = 0;
  std::int64_t lPlayed = 0;  // without the server's bonus
  bool bRecord = false;
};

// The end of a game. Its OK leads back to the lobby.
class ResultPopup : public WindowBase {
 public:
  inline static std::int32_t ms_iResultCallCount = 0;  // results since the last advert over the whole screen

  void OpenWindow(const WindowArguments& kArguments) override;
  void OnOKButton();
  void OnButtonClose() override { OnOKButton(); }

  static void GoLobby();  // out of any result

  static void describe(engine::Description& d);

 private:
  void SetUIString();
  engine::Routine Open();

  engine::Ref<engine::SceneObject> newRecordMark;
  engine::Ref<engine::Label> label_nowScore, label_bestScore, label_getCoin, label_bonusScore, label_gameDesc;
  engine::Ref<engine::Label> caption_bestScore, caption_Label1, caption_Label2, caption_Label3, m_labelOK;
  engine::Ref<engine::Typewriter> m_kDescEffect;
};

// Counts the coins up behind a plus.
void ShowCoins(const engine::Ref<engine::Label>& label, std::int64_t lCoin);
std::string Signed(std::int64_t lValue);

}  // namespace client
