// Posts, likes, comments and reports.
#include "net/web/recv_feed_data.h"
#include "net/web/reply_reader.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"

namespace peers {
namespace {

namespace packet = client::packet;

constexpr int kPageSize = 10;
// Bounds the offset: the last page allowed is 999,999, which starts at row 9,999,990.
constexpr int kMostPages = 1'000'000;

// What the feeds differ in. ?1 is the reader.
struct Feed {
  client::eFeedType type;
  // Both texts are pasted into the SQL of tellPage(), so they have to be constants and never come
  // from a request. They may use its aliases, such as p and "like".
  const char* condition;
  const char* order;
};
// Stands apart from the list because tellUserFeed() needs it too.
constexpr Feed kNew{client::eFeedType::New, "1", "p.idx DESC"};
constexpr Feed kFeeds[] = {
    kNew,
    {client::eFeedType::Like, "1", "\"like\" DESC, p.idx DESC"},
    {client::eFeedType::Mine, "p.owner = ?1", "p.idx DESC"},
    {client::eFeedType::MyComments, "EXISTS (SELECT 1 FROM comment WHERE post = p.idx AND owner = ?1)", "p.idx DESC"},
    {client::eFeedType::Friend, "p.owner IN (SELECT other FROM friend WHERE owner = ?1)", "p.idx DESC"},
    {client::eFeedType::Honer, "(SELECT count(*) FROM post_like WHERE post = p.idx) >= 3", "p.idx DESC"},
};

// The author's look goes with what he wrote.
WriteMore withLook(Call& c, int userColumn) {
  // Runs once for each row, while that row's object is still open. It holds the call by reference,
  // so it mustn't outlive it. userColumn is the place of the author's idx in the SELECT, counted
  // from 0, and has to follow any change of the columns.
  return [&c, userColumn](const Statement& row) {
    const auto user = row.number(userColumn);
    c.reply.key("body").beginObject();
    c.tellLook(user);
    const auto pet = c.db.find<int>("SELECT pet_id FROM pet WHERE owner = ? AND equip", user);
    c.reply.key("pet").beginObject().member("pet_id", pet.value_or(0)).endObject();
    c.reply.endObject();
  };
}

// Pages after the first show the feed as it was at the time that the reader names. Of one author, or of all (0).
void tellPage(Call& c, const Feed& feed, std::int64_t author) {
  const std::int64_t page = c.number("page");
  require(page >= 0 && page < kMostPages);
  const std::string time = c.text("t");
  // Asks for one row more than a page holds, which tells whether another page follows. Page 2
  // reads with LIMIT 11 OFFSET 20. The fixed time keeps newer posts out; otherwise each new one
  // would push rows on to the next page and show them twice.
  Statement posts =
      c.db.query(std::string("SELECT p.idx, p.owner AS user_idx, account.name, p.content, p.reg_date, "
                             "(SELECT count(*) FROM post_like WHERE post = p.idx) AS \"like\", "
                             "EXISTS (SELECT 1 FROM post_like WHERE post = p.idx AND owner = ?1) AS isLike, "
                             "(SELECT count(*) FROM comment WHERE post = p.idx) AS comment, "
                             "(SELECT count(*) FROM post_report WHERE post = p.idx) AS report_count "
                             "FROM post p JOIN account ON account.idx = p.owner "
                             "WHERE p.reg_date <= ?2 AND ?3 IN (0, p.owner) AND ") +
                     feed.condition + " ORDER BY " + feed.order + " LIMIT ?4 OFFSET ?5",
                 c.me.idx(), time.empty() ? c.store.today() : time, author, kPageSize + 1, page * kPageSize);
  const bool more = writeRows(c.reply, "data", std::move(posts), withLook(c, 1), kPageSize);
  // The number of the next page, or 0 when this was the last: page 2 with an eleventh row gives 3.
  c.reply.member("next", more ? page + 1 : 0);
}

void tellFeed(Call& c) {
  for (const Feed& feed : kFeeds) {
    if (static_cast<int>(feed.type) == c.number("type")) return tellPage(c, feed, 0);
  }
  // Reached when no feed has the type asked for.
  require(false);
}

void tellUserFeed(Call& c) { tellPage(c, kNew, c.number("user_idx")); }

// Refuses texts longer than clients show.
std::string content(Call& c) {
  require(!c.text("content").empty() && client::IsMessageWhole(c.asked("content")));
  return c.text("content");
}

void writePost(Call& c) {
  // content() throws before the insert runs, so a refused text leaves no row.
  c.db.run("INSERT INTO post (owner, content, reg_date) VALUES (?, ?, ?)", c.me.idx(), content(c), c.store.today());
}

void deletePost(Call& c) {
  // The owner is part of the condition: somebody else's post, like one that doesn't exist, deletes
  // no row and is refused.
  require(c.db.run("DELETE FROM post WHERE idx = ? AND owner = ?", c.number("feed_idx"), c.me.idx()) == 1);
}

// Makes sure that the post exists before something is attached to it.
std::int64_t postOf(Call& c) {
  const auto post = c.db.find<std::int64_t>("SELECT idx FROM post WHERE idx = ?", c.number("feed_idx"));
  require(post.has_value());
  return *post;
}

void likePost(Call& c) {
  const std::int64_t post = postOf(c);
  // One request both likes and unlikes. When the delete finds no row, the player hadn't liked the
  // post, so a like is added and 1 is told; when it removes one, that was the unlike and 0 is
  // told.
  const bool liked = c.db.run("DELETE FROM post_like WHERE post = ? AND owner = ?", post, c.me.idx()) == 0;
  if (liked) c.db.run("INSERT INTO post_like VALUES (?, ?)", post, c.me.idx());
  c.reply.member("like", liked ? 1 : 0);
}

void reportPost(Call& c) {
  const std::int64_t post = postOf(c);
  // A report that clashes with a stored one is ignored without an error, and the reply still tells
  // the count.
  c.db.run("INSERT OR IGNORE INTO post_report VALUES (?, ?)", post, c.me.idx());
  // count(*) gives a row even when it counts nothing, so there is a value to read.
  c.reply.member("report_count", *c.db.find<int>("SELECT count(*) FROM post_report WHERE post = ?", post));
}

void writeComment(Call& c) {
  c.db.run("INSERT INTO comment (post, owner, content, reg_date) VALUES (?, ?, ?, ?)", postOf(c), c.me.idx(),
           content(c), c.store.today());
}

void deleteComment(Call& c) {
  // The writer of the comment can delete it, the author of the post can't unless he wrote it
  // himself.
  require(c.db.run("DELETE FROM comment WHERE idx = ? AND owner = ?", c.number("comment_idx"), c.me.idx()) == 1);
}

// Sends the whole list at once, oldest first. An unknown post isn't refused but gives an empty
// list. The author is column 2 here, not 1 as in the feeds.
void tellComments(Call& c) {
  writeRows(c.reply, "data",
            c.db.query("SELECT comment.idx, post AS feed_idx, owner AS user_idx, name, content, reg_date FROM comment "
                       "JOIN account ON account.idx = owner WHERE post = ? ORDER BY comment.idx",
                       c.number("feed_idx")),
            withLook(c, 2));
}

}  // namespace

std::span<const Operation> feedOperations() {
  // Static, because the returned span points into it.
  static constexpr Operation kAll[] = {
      {packet::Feed, writePost},
      {packet::Feed_Delete, deletePost},
      {packet::FeedList, tellFeed},
      {packet::UserFeedList, tellUserFeed},
      {packet::Feed_Like, likePost},
      {packet::Feed_Report, reportPost},
      {packet::Feed_Comment, writeComment},
      {packet::Feed_Comment_Delete, deleteComment},
      {packet::Feed_CommentList, tellComments},
  };
  return kAll;
}

}  // namespace peers
