/*
 * Holds two SQL scripts: one creates the store's tables, indexes and trigger, the other moves the
 * param columns of an existing game table into ready_item. Both consist of several statements
 * without values, so they need Database::runScript; run would compile just the first statement.
 * The second script writes to ready_item, so that table has to be there before it runs. Most
 * tables point to account, and SQLite enforces these references because Database switches foreign
 * keys on. An account can't be deleted while such rows remain, whereas deleting a post takes its
 * likes, reports and comments along.
 */
#include "peers/store/schema.h"

namespace peers {

// IF NOT EXISTS lets this run on a filled database without harm to its rows, but it also means
// that a column changed here doesn't reach a table that exists; that takes a script of its own.
// AUTOINCREMENT keeps the number of a deleted row, such as a used-up stack, from being given to a
// new one. UNIQUE allows many null names, so accounts can wait for their characters side by side.
// The unique pairs in fashion and friend are what INSERT OR IGNORE in Account relies on. Setting
// session_seq fires new_session, which clears that owner's stored replies.
const char* const kSchema = R"sql(
CREATE TABLE IF NOT EXISTS account (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  id TEXT UNIQUE NOT NULL,
  site_type INTEGER NOT NULL,
  session_seq INTEGER NOT NULL DEFAULT 0,
  push_on INTEGER NOT NULL DEFAULT 1,
  name TEXT UNIQUE,  -- none before the character is made
  message TEXT NOT NULL DEFAULT '',
  body JSON NOT NULL DEFAULT '[]',
  coin INTEGER NOT NULL DEFAULT 0,
  jewel INTEGER NOT NULL DEFAULT 0,
  heart INTEGER NOT NULL DEFAULT 0,
  last_heart_upd_date TEXT NOT NULL DEFAULT '',
  max_inven_count INTEGER NOT NULL DEFAULT 0,
  warehouse_supply_limit INTEGER NOT NULL DEFAULT 0,
  complete_date TEXT NOT NULL DEFAULT '2000-01-01 00:00:00',
  workbook_time TEXT NOT NULL DEFAULT '2000-01-01 00:00:00');

-- Orders of the running session that changed something, and what was answered
CREATE TABLE IF NOT EXISTS answered_order (
  owner INTEGER NOT NULL REFERENCES account,
  number INTEGER NOT NULL,
  reply JSON NOT NULL,
  PRIMARY KEY (owner, number)) WITHOUT ROWID;
CREATE TRIGGER IF NOT EXISTS new_session AFTER UPDATE OF session_seq ON account BEGIN
  DELETE FROM answered_order WHERE owner = NEW.idx;
END;

-- Guests whose account went over to the game service
CREATE TABLE IF NOT EXISTS moved_guest (id TEXT PRIMARY KEY);

CREATE TABLE IF NOT EXISTS item (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  owner INTEGER NOT NULL REFERENCES account,
  id INTEGER NOT NULL,
  overlap INTEGER NOT NULL,
  equip INTEGER NOT NULL DEFAULT 0);
CREATE INDEX IF NOT EXISTS item_owner ON item (owner);

CREATE TABLE IF NOT EXISTS fashion (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  owner INTEGER NOT NULL REFERENCES account,
  id INTEGER NOT NULL,
  equip INTEGER NOT NULL DEFAULT 0,
  overlap INTEGER NOT NULL DEFAULT 1,
  color JSON,
  UNIQUE (owner, id));

CREATE TABLE IF NOT EXISTS pet (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  owner INTEGER NOT NULL REFERENCES account,
  pet_id INTEGER NOT NULL,
  equip BOOLEAN NOT NULL DEFAULT 0,
  grow_value INTEGER NOT NULL DEFAULT 0,
  feed_value INTEGER NOT NULL DEFAULT 100,
  friendship_value INTEGER NOT NULL DEFAULT 0,
  name TEXT NOT NULL,
  reward_flag BOOLEAN NOT NULL DEFAULT 0,
  reg_date TEXT NOT NULL,
  feed_date TEXT NOT NULL,
  grow_date TEXT NOT NULL,
  friendship_date TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS pet_owner ON pet (owner);

-- What lives in the water tanks
CREATE TABLE IF NOT EXISTS fish (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  owner INTEGER NOT NULL REFERENCES account,
  item_id INTEGER NOT NULL,
  reg_date TEXT NOT NULL,
  upd_date TEXT NOT NULL,
  feed_count INTEGER NOT NULL DEFAULT 0);
CREATE INDEX IF NOT EXISTS fish_owner ON fish (owner);

-- The fish at a player's hook
CREATE TABLE IF NOT EXISTS hooked (
  owner INTEGER PRIMARY KEY REFERENCES account,
  skill_id INTEGER NOT NULL,
  item_id INTEGER NOT NULL);

CREATE TABLE IF NOT EXISTS game (
  owner INTEGER NOT NULL REFERENCES account,
  game_num INTEGER NOT NULL,
  score INTEGER NOT NULL DEFAULT 0,
  char_num INTEGER NOT NULL DEFAULT 0,
  difficulty INTEGER NOT NULL DEFAULT 0,
  open BOOLEAN NOT NULL DEFAULT 0,  -- a play runs whose score may be reported
  restarts INTEGER NOT NULL DEFAULT 0,
  last_reply TEXT NOT NULL DEFAULT '',  -- to the last score, for those who ask again
  PRIMARY KEY (owner, game_num));

-- What is taken into mini-games: each item's level, or how many there are
CREATE TABLE IF NOT EXISTS ready_item (
  owner INTEGER NOT NULL REFERENCES account,
  game_num INTEGER NOT NULL,
  number INTEGER NOT NULL,
  param INTEGER NOT NULL,
  PRIMARY KEY (owner, game_num, number)) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS friend (
  owner INTEGER NOT NULL REFERENCES account,
  other INTEGER NOT NULL REFERENCES account,
  PRIMARY KEY (owner, other));

CREATE TABLE IF NOT EXISTS mail (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  owner INTEGER NOT NULL REFERENCES account,
  str_type INTEGER NOT NULL,
  type INTEGER NOT NULL,
  value INTEGER NOT NULL,
  name TEXT,
  item_id INTEGER);
CREATE INDEX IF NOT EXISTS mail_owner ON mail (owner);

-- Store purchases that were credited
CREATE TABLE IF NOT EXISTS store_order (
  order_id TEXT PRIMARY KEY,
  owner INTEGER NOT NULL REFERENCES account);

CREATE TABLE IF NOT EXISTS post (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  owner INTEGER NOT NULL REFERENCES account,
  content TEXT NOT NULL,
  reg_date TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS post_like (
  post INTEGER NOT NULL REFERENCES post ON DELETE CASCADE,
  owner INTEGER NOT NULL REFERENCES account,
  PRIMARY KEY (post, owner));
CREATE TABLE IF NOT EXISTS post_report (
  post INTEGER NOT NULL REFERENCES post ON DELETE CASCADE,
  owner INTEGER NOT NULL REFERENCES account,
  PRIMARY KEY (post, owner));
CREATE TABLE IF NOT EXISTS comment (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  post INTEGER NOT NULL REFERENCES post ON DELETE CASCADE,
  owner INTEGER NOT NULL REFERENCES account,
  content TEXT NOT NULL,
  reg_date TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS comment_post ON comment (post);

-- A language or category of 0 fits all
CREATE TABLE IF NOT EXISTS question (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  grade INTEGER NOT NULL,
  lang INTEGER NOT NULL,
  type INTEGER NOT NULL,
  title TEXT NOT NULL,
  answer1 TEXT NOT NULL,
  answer2 TEXT NOT NULL,
  answer3 TEXT NOT NULL,
  answer4 TEXT NOT NULL,
  result INTEGER NOT NULL,
  imgfileurl TEXT NOT NULL DEFAULT '',
  writer INTEGER REFERENCES account);  -- players' own wait for a review: they are never asked

-- Push messages go nowhere from here
CREATE TABLE IF NOT EXISTS push (
  idx INTEGER PRIMARY KEY AUTOINCREMENT,
  owner INTEGER NOT NULL REFERENCES account,
  name TEXT NOT NULL,
  title TEXT NOT NULL,
  body TEXT NOT NULL);

CREATE TABLE IF NOT EXISTS upload (
  name TEXT PRIMARY KEY,
  bytes BLOB NOT NULL);
)sql";

// Fits a database whose game table still has param1 to param6, and works once: afterwards, or on a
// game table made by kSchema, the first INSERT fails for lack of the column. The copying has to
// come before the drops. A game row of owner 7, game 5, with param1 = 2, param2 = 0 and param3 = 1
// becomes (7, 5, 1, 2) and (7, 5, 3, 1); a 0 gets no row. An error stops the script with its
// earlier statements done, so it needs a Transaction around it to be undone as a whole.
const char* const kFromFormBefore = R"sql(
INSERT INTO ready_item SELECT owner, game_num, 1, param1 FROM game WHERE param1 > 0;
INSERT INTO ready_item SELECT owner, game_num, 2, param2 FROM game WHERE param2 > 0;
INSERT INTO ready_item SELECT owner, game_num, 3, param3 FROM game WHERE param3 > 0;
INSERT INTO ready_item SELECT owner, game_num, 4, param4 FROM game WHERE param4 > 0;
INSERT INTO ready_item SELECT owner, game_num, 5, param5 FROM game WHERE param5 > 0;
INSERT INTO ready_item SELECT owner, game_num, 6, param6 FROM game WHERE param6 > 0;
ALTER TABLE game DROP COLUMN param1;
ALTER TABLE game DROP COLUMN param2;
ALTER TABLE game DROP COLUMN param3;
ALTER TABLE game DROP COLUMN param4;
ALTER TABLE game DROP COLUMN param5;
ALTER TABLE game DROP COLUMN param6;
)sql";

}  // namespace peers
