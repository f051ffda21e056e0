#pragma once

#include <cstdint>

namespace client {
struct GameInfo;
}

namespace peers {

class Call;
class Store;

// The mini-game that the request names. From then on the player has a row for it in the store.
const client::GameInfo& gameOf(Call& call);
std::int64_t gameNumber(const client::GameInfo& game);
bool seasonRuns(const Call& call, const client::GameInfo& game);
// What a user has of all ready items, as "param1", "param2" and so on.
void tellReadyItems(Call& call, const client::GameInfo& game, std::int64_t user);
// For one whose device never tells how his card battle ended. Nothing when it has told.
void endCardBattleInDefeat(Store& store, std::int64_t user);
// Games without seasons can always be played.
bool canPlay(const Call& call, const client::GameInfo& game);

inline constexpr int kRestarts = 3;  // in a play; both devices of a match count them

}  // namespace peers
