#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/singleton.h"

namespace engine {
class Description;
class Label;
class Table;
class Widget;
}  // namespace engine

namespace client {

// The title of the current screen, the chosen game's name, the home button and the end of a running game.
class TopTitle : public SingletonMono<TopTitle> {
 public:
  static void SetTitleText(std::int64_t lID);
  static void SetTitleText(const std::string& strText);
  // For screens that show their own title for a while.
  static void KeepTitleString();
  static void RestoreTitleString();

  void RefreshGameName();
  static void ShowGameName(bool bShow);
  static void KeepShowGameName();
  bool IsShowGameName() const;
  static void RestoreShowGameName();

  static void ShowButtonHome(bool bShow);
  void OnButtonHome();
  static void ShowGameOver(bool bShow);

  // The tabs of the community's pages.
  static void ShowWebviewMenu(bool bShow);
  void OnClick_Menu1();
  void OnClick_Menu2();
  void OnClick_Menu3();
  static void MenuChoise(std::int32_t iTab, bool bSelected);

  // Ends the running game, with a question and without.
  void OnEndGame();
  void SendEndGame();

  static void describe(engine::Description& d);
  void onStart() override;

 private:
  void LayOutNames();

  engine::Ref<engine::SceneObject> gameNameRoot;
  engine::Ref<engine::SceneObject> gameOverRoot;
  engine::Ref<engine::Label> labelUITitle;
  engine::Ref<engine::Table> m_tableGroupName;
  engine::Ref<engine::Label> labelNowGame;
  engine::Ref<engine::SceneObject> objSeasonRoot;
  engine::Ref<engine::Label> labelSeason;
  engine::Ref<engine::Label> labelSeasonCount;
  engine::Ref<engine::SceneObject> m_objButtonHome;
  engine::Ref<engine::Label> m_labelButtonHome;
  std::vector<engine::Ref<engine::Widget>> m_widgetNameRootAnchorTarget;  // stand beside the names
  engine::Ref<engine::Label> labelGameOver;
  engine::Ref<engine::SceneObject> objWebViewMenu;
  std::vector<engine::Ref<engine::Label>> labelMenus;
  std::vector<engine::Ref<engine::SceneObject>> objChoises;  // marks of the chosen tab

  std::string m_strKeepTitle;
  bool m_bKeepShowGameName = false;
};

}  // namespace client
