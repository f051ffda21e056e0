/*
 * Lets users pitch tents, enter them and be told when one is gone. A tent is stored under its
 * owner's idx and remembers the place outside, which is where its state and its count of users are
 * announced. Whoever goes in keeps the stage and channel of that place and gets the owner as
 * at.tent. Two places in the same tent are equal whatever their stage and channel, so {0, 0,
 * owner} is enough to address the people inside.
 */
#include "peers/game/village.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

TentState Village::stateOf(std::int64_t owner, const Tent& tent) const {
  const auto places = static_cast<std::uint8_t>(context_.rules.tentPlaces);
  return {owner, tent.position, tent.item, static_cast<std::uint8_t>(usersAt({0, 0, owner})), places, tent.title};
}

void Village::pitch(User& user, const TentPitch& tent) {
  Tent& pitched = tents_[user.idx];
  // The user must still stand outside here, for at becomes the tent's outside. An earlier tent of
  // the same owner is overwritten.
  pitched = {user.at, tent.position, tent.itemID, std::string(tent.title), std::string(tent.password)};
  user.at.tent = user.idx;
  tellAll(pitched.outside, CLIENT_TENT_ADD_ACK, stateOf(user.idx, pitched));
}

void Village::useTent(User& user, const TentUse& use) {
  if (user.at.tent != 0) return;
  // Copied before leave(), since pitch() needs the place outside in at.
  const Place outside = user.at;
  leave(user);
  user.at = outside;
  pitch(user, {use.itemID, use.position, use.title, use.password});
  user.line->send(CLIENT_TENT_USE_ACK, Single<std::int32_t>{use.itemID});
}

void Village::clickTent(User& user, const TentClick& click) {
  const auto found = tents_.find(click.tent);
  const auto answer = [&user](eTentResult result, std::int32_t item = 0, std::int64_t tent = 0) {
    user.line->send(CLIENT_TENT_CLICK_ACK, TentClickResult{static_cast<std::uint8_t>(result), item, tent});
  };
  if (found == tents_.end() || user.at.tent != 0) return answer(eTentResult::Refused);
  const Tent& tent = found->second;
  // The owner needs no password.
  if (click.tent != user.idx && click.password != tent.password) return answer(eTentResult::Refused);
  if (usersAt({0, 0, click.tent}) >= context_.rules.tentPlaces) return answer(eTentResult::Full);
  leave(user);
  user.at = tent.outside;
  user.at.tent = click.tent;
  answer(eTentResult::Entered, tent.item, click.tent);
  tellTentCount(click.tent);
}

// The guests ask for the way out themselves.
void Village::strikeTent(std::int64_t owner) {
  const auto found = tents_.find(owner);
  if (found == tents_.end()) return;
  const Place outside = found->second.outside;
  // The place was copied before, because erasing destroys the tent that found leads to.
  tents_.erase(found);
  tellAll(outside, CLIENT_TENT_DEL_ACK, UserIdx{owner});
  tellAll({0, 0, owner}, CLIENT_TENT_OUT_ACK, Nothing{});
}

void Village::tellTentCount(std::int64_t owner) {
  const auto found = tents_.find(owner);
  if (found == tents_.end()) return;
  const auto users = static_cast<std::uint8_t>(usersAt({0, 0, owner}));
  tellAll(found->second.outside, CLIENT_TENT_USERCOUNT_ACK, TentUserCount{owner, users});
}

}  // namespace peers
