// Logging in, signing up, and what belongs to the player's own person.
#include "engine/core/text.h"
#include "net/web/recv_global_data.h"
#include "net/web/url_define.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"

namespace peers {
namespace {

namespace packet = client::packet;

constexpr auto kGuest = static_cast<int>(client::eSiteType::Guest);

// Hearts are refilled first, so that the row read below already holds the new count and date. The
// time left is the full charge time less the seconds since that date, and not below 0: if a heart
// took 600 seconds and 250 had passed, it would be 350.
void tellHearts(Call& c) {
  c.me.refillHearts();
  c.reply.member("heart_max_count", Limits::kHearts).member("heart_charge_time", Limits::kHeartSeconds);
  writeColumns(c.reply, [&] {
    Statement row = c.db.query(
        "SELECT heart, last_heart_upd_date, max(0, ?1 - CAST(strftime('%s', ?2) - strftime('%s', last_heart_upd_date) "
        "AS INTEGER)) AS heart_remaining FROM account WHERE idx = ?3",
        Limits::kHeartSeconds, c.store.today(), c.me.idx());
    row.next();
    return row;
  }());
  // From the same clock as heart_remaining, including what moveClock has added.
  c.reply.member("now", std::string_view(c.store.today()));
}

// Everything that a client begins with.
void tellSession(Call& c) {
  // Goes before the query below, because it refills the hearts.
  tellHearts(c);
  Statement row = c.db.query(
      "SELECT idx, session_seq, base64(name) AS name, coin, jewel, workbook_time, complete_date, push_on, "
      "max_inven_count, warehouse_supply_limit, body, "
      "(SELECT count(*) FROM mail WHERE owner = account.idx) AS mail_total_count FROM account WHERE idx = ?",
      c.me.idx());
  row.next();
  writeColumns(c.reply, row);
  c.reply.member("limit_inven_count", Limits::kLargestBag)
      .member("max_store_count", 0)
      .member("mission_count", 0)
      .member("warehouse_supply", c.me.tankSupply());
  c.tellFashions(c.me.idx());
  writeRows(c.reply, "item",
            c.db.query("SELECT idx, id, overlap, equip FROM item WHERE owner = ? ORDER BY idx", c.me.idx()));
}

bool isFree(Call& c, const std::string& name) { return !c.db.find<int>("SELECT 1 FROM account WHERE name = ?", name); }

// Works on c.me, so login and signUp set that before they call it.
void storePush(Call& c) { c.db.run("UPDATE account SET push_on = ? WHERE idx = ?", c.number("push_on"), c.me.idx()); }

// Refusals come before an account is touched: an old client, an empty id, then a guest who has
// moved. If the newest version can't be read as a number, 0 takes its place.
void login(Call& c) {
  const auto newest = engine::parseInt(client::BundleVersion::g_strBundleVersion).value_or(0);
  require(c.number("ver") >= newest, result::ClientTooOld);
  const std::string id = c.text("id");
  require(!id.empty());
  const std::int64_t site = c.number("site_type");
  const bool moved = c.db.find<int>("SELECT 1 FROM moved_guest WHERE id = ?", id).has_value();
  // changeId has given the guest's account another id, so without this check the old id would be
  // unknown and get a fresh, empty account.
  require(site != kGuest || !moved, result::UseGameService);

  const auto known = c.db.find<std::int64_t>("SELECT idx FROM account WHERE id = ?", id);
  // The first login with an id is also what creates its account. What follows needs c.me.
  c.me = known ? Account(c.store, *known) : Account::create(c.store, id, site);
  // A new number ends the session that another device may have.
  const int session = c.store.random.range(1, 2'000'000'000);
  // The number starts at 1, as signUp refuses an account whose session_seq is 0.
  c.db.run("UPDATE account SET session_seq = ? WHERE idx = ?", session, c.me.idx());
  storePush(c);
  // The account exists but has no character yet. The client gets just enough to go on with signUp,
  // which then tells the session itself.
  if (c.db.find<int>("SELECT 1 FROM account WHERE idx = ? AND name IS NULL", c.me.idx())) {
    c.result = result::NeedsCharacter;
    c.reply.member("idx", c.me.idx()).member("session_seq", session);
    return;
  }
  tellSession(c);
  c.reply.member("warehouse_supply_max", Limits::kLargestTank);
  writeRows(c.reply, "pet", c.db.query("SELECT * FROM pet WHERE owner = ?", c.me.idx()));
}

// The account keeps its idx and changes just its id, so that whatever refers to the idx still
// belongs to it.
void changeId(Call& c) {
  const std::string oldId = c.text("old_id"), newId = c.text("new_id");
  require(!c.db.find<int>("SELECT 1 FROM moved_guest WHERE id = ?", oldId), result::MovedAlready);
  // Who signed in to the game service first, and then wants the guest's avatar after all, has none there yet.
  c.db.run("DELETE FROM account WHERE id = ? AND name IS NULL", newId);
  // Must come after the DELETE, or a nameless account under the new id would block the move.
  require(!newId.empty() && !c.db.find<int>("SELECT 1 FROM account WHERE id = ?", newId), result::AccountThere);
  const int moved =
      c.db.run("UPDATE account SET id = ?, site_type = ? WHERE id = ?", newId, c.number("site_type"), oldId);
  // No row changes if the old id has no account; then it isn't marked as moved either.
  require(moved == 1);
  c.db.run("INSERT INTO moved_guest VALUES (?)", oldId);
}

// Reserves nothing, so signUp checks the name again.
void checkName(Call& c) { require(isFree(c, c.nickname("name")), result::NameTaken); }

void signUp(Call& c) {
  const std::string name = c.nickname("name");
  // A NULL name is read as an empty string, which below means that there is no character yet.
  const auto account = c.db.find<std::int64_t, std::string>(
      "SELECT idx, coalesce(name, '') FROM account WHERE id = ? AND session_seq <> 0", c.text("id"));
  require(account.has_value());
  const auto& [idx, oldName] = *account;
  c.me = Account(c.store, idx);
  // Who asks again, because the answer was lost, has the character already.
  if (oldName != name) {
    // An account that has a character under another name is refused as well, even if the new name
    // is free.
    require(oldName.empty() && isFree(c, name), result::NameTaken);
    // Both are stored as JSON, so anything but lists is refused before the character is made.
    require(c.asked("body").isArray() && c.asked("fashion").isArray());
    c.me.makeCharacter(name, c.asked("body").write(), c.asked("fashion").write());
    storePush(c);
  }
  tellSession(c);
}

void characterInfo(Call& c) {
  const std::int64_t user = c.number("user_idx");
  Statement row = c.db.query("SELECT name, message FROM account WHERE idx = ? AND name IS NOT NULL", user);
  require(row.next());
  writeColumns(c.reply, row);
  writeRows(c.reply, "pet", c.db.query("SELECT pet_id FROM pet WHERE owner = ? AND equip", user));
  // The rank is one more than the number of higher scores in the same game, so equal scores share
  // it: 900, 700, 700 and 500 rank 1, 2, 2 and 4.
  writeRows(c.reply, "rank_info",
            c.db.query("SELECT game_num, score, char_num, difficulty, (SELECT count(*) + 1 FROM game better "
                       "WHERE better.game_num = game.game_num AND better.score > game.score) AS rank "
                       "FROM game WHERE owner = ? AND score > 0",
                       user));
  c.tellLook(user);
}

void setMessage(Call& c) { c.db.run("UPDATE account SET message = ? WHERE idx = ?", c.text("message"), c.me.idx()); }

void changeBody(Call& c) {
  const client::Data_Item* item = c.me.takeItem(c.number("item_idx"), 1);
  // LinkType counts the parts of the body from 1, but JSON lists count from 0: LinkType 3 replaces
  // '$[2]'. json() makes the new part a nested list instead of a quoted text.
  require(item != nullptr && item->LinkType > 0 && c.asked("body").isArray());
  c.db.run("UPDATE account SET body = json_set(body, '$[' || ? || ']', json(?)) WHERE idx = ?", item->LinkType - 1,
           c.asked("body").write(), c.me.idx());
}

void changeFashionColor(Call& c) {
  const client::Data_Item* item = c.me.takeItem(c.number("item_idx"), 1);
  // The reverse of changeBody's test: the item must be for fashion and not for a part of the body.
  require(item != nullptr && item->LinkType <= 0 && item->FashionType > 0 && c.asked("colors").isArray());
  const int dyed = c.db.run("UPDATE fashion SET color = ? WHERE idx = ? AND owner = ?", c.asked("colors").write(),
                            c.number("fashion_idx"), c.me.idx());
  // The UPDATE also asks for the owner, so a piece that is missing or belongs to somebody else
  // changes no row and is refused.
  require(dyed == 1);
}

void setPush(Call& c) {
  storePush(c);
  c.reply.member("push_on", c.number("push_on"));
}

}  // namespace

// The table is static because the span merely points to it and is used after the return.
std::span<const Operation> accountOperations() {
  static constexpr Operation kAll[] = {
      {packet::CheckHeart, tellHearts},
      {packet::Login, login},
      {packet::IDChange, changeId},
      {packet::Name, checkName},
      {packet::SignUp, signUp},
      {packet::CharacterInfo, characterInfo},
      {packet::MyMessage, setMessage},
      {packet::ChangeBaseBody, changeBody},
      {packet::ChangeFashionColor, changeFashionColor},
      {packet::PushOnOff, setPush},
  };
  return kAll;
}

}  // namespace peers
