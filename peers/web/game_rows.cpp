/*
 * Finds the mini-game that a request names, gives the player his row for it and decides by the
 * season whether it can be played.
 */
#include "peers/web/game_rows.h"

#include "peers/web/call.h"

namespace peers {

const client::GameInfo& gameOf(Call& call) {
  const client::GameInfo* game = call.store.tables.findGame(call.number("game_num"));
  require(game != nullptr);
  // An existing row is kept with its score.
  call.db.run("INSERT OR IGNORE INTO game (owner, game_num) VALUES (?, ?)", call.me.idx(), gameNumber(*game));
  return *game;
}

// Numbers start at 1: index 5 is game 6.
std::int64_t gameNumber(const client::GameInfo& game) { return game.m_iIndex + 1; }

bool seasonRuns(const Call& call, const client::GameInfo& game) {
  const engine::DateTime now = call.store.now().addHours(client::GameInfo::kTableUtcOffset);
  // The start belongs to the season, the end no longer does.
  return game.m_bIsSeason && now >= game.m_dateSeasonStart && now < game.m_dateSeasonEnd;
}

bool canPlay(const Call& call, const client::GameInfo& game) { return !game.m_bIsSeason || seasonRuns(call, game); }

}  // namespace peers
