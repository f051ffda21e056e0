/*
 * Registers the lobby's screens, panels, items and popups with the engine, all from one function.
 */
#include "lobby/classes.h"

#include "engine/scene/class_info.h"
#include "lobby/battle_result_popup.h"
#include "lobby/best_score.h"
#include "lobby/continue_popup.h"
#include "lobby/difficulty_item.h"
#include "lobby/game_list_item.h"
#include "lobby/loading_ui.h"
#include "lobby/lobby.h"
#include "lobby/lobby_view.h"
#include "lobby/mini_video_player.h"
#include "lobby/mode_select_play_mode.h"
#include "lobby/mode_select_room.h"
#include "lobby/panel_difficulty_select.h"
#include "lobby/panel_games_new.h"
#include "lobby/panel_mode_select.h"
#include "lobby/panel_player_select.h"
#include "lobby/panel_ranking.h"
#include "lobby/panel_ready.h"
#include "lobby/raking_popup.h"
#include "lobby/ready_item.h"
#include "lobby/result_popup.h"
#include "lobby/reward_video.h"
#include "lobby/season_popup.h"

namespace client {

// A new class of the lobby needs its header above and its name in one of these lists. The grouping
// is for readers: the calls are alike, and none uses a result of another.
void RegisterLobbyClasses() {
  engine::registerClasses<Lobby, LobbyView, LoadingUI, BestScore, RewardVideo, MiniVideoPlayer>();
  engine::registerClasses<Panel_GamesNew, GameListItem, SeasonPopup>();
  // Some names here have no header called after them, such as ModeSelect_Join; another of the
  // headers above brings them.
  engine::registerClasses<Panel_ModeSelect, ModeSelect_PlayMode, ModeSelectItem, ModeSelect_MultiMode, ModeSelect_Join,
                          ModeSelect_WaitingRoom, RakingPopup, Panel_Ranking>();
  engine::registerClasses<Panel_DifficultySelect, DifficultyItem, Panel_PlayerSelect>();
  engine::registerClasses<Panel_Ready, ReadyItem, ReadyItemAD>();
  engine::registerClasses<ContinuePopup, ResultPopup, BattleResultPopup>();
}

}  // namespace client
