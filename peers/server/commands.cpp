// What tests and developers may order. What isn't found here goes to the game sockets.
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/text.h"
#include "peers/server/servers.h"
#include "peers/store/account.h"

namespace peers {
namespace {

// The words behind a command's name. What is left out, or isn't a number where one is wanted, stops the command.
class Words {
 public:
  // The words are views into the line, so its text must outlive this object.
  explicit Words(std::string_view line) : words_(engine::split(engine::trim(line), ' ')) {}

  std::string_view name() const { return words_[0]; }
  // Place 0 is the command's name, so what follows it is counted from 1: in "coins 1 500" place 2
  // is "500".
  std::string text(std::size_t place) const {
    if (place >= words_.size()) throw Fault{"a word is missing"};
    return std::string(words_[place]);
  }
  // A number that can't be read throws with the word itself, so the answer shows which one was
  // meant.
  double number(std::size_t place) const {
    const auto value = engine::parseDouble(text(place));
    if (!value) throw Fault{"not a number: " + text(place)};
    return *value;
  }
  // The way goes through a double: a fraction is cut off toward zero, so "2.9" gives 2, and whole
  // numbers stay exact up to 2^53.
  std::int64_t whole(std::size_t place) const { return static_cast<std::int64_t>(number(place)); }
  bool has(std::size_t place) const { return place < words_.size(); }
  // At least one word must stand at the place, or text() throws. The others are joined to it with
  // one space each.
  std::string rest(std::size_t place) const {
    std::string words = text(place);
    while (has(++place)) words += " " + text(place);
    return words;
  }

  // Thrown while a command reads its words and caught in command(), where its text becomes the
  // answer.
  struct Fault {
    std::string text;
  };

 private:
  std::vector<std::string_view> words_;
};

std::string setMoney(Store& store, Money kind, const Words& w) {
  Account account(store, w.whole(1));
  // The account is changed by a difference, so the amount asked for is what it ends with: with 200
  // coins, "coins 1 500" adds 300; with 800 it adds -300.
  account.add(kind, w.whole(2) - account.money(kind));
  return "ok";
}

// addItem() tells success as a bool, so one answer has to cover both reasons for a failure.
std::string giveItem(Store& store, const Words& w) {
  return Account(store, w.whole(1)).addItem(w.whole(2), w.whole(3)) ? "ok" : "no such item, or no room";
}

std::string setDuellist(Store& store, const Words& w) {
  // A player without a row for this game gets one with char_num 1. Where there is a row, only its
  // score changes and its char_num stays.
  store.database.run(
      "INSERT INTO game (owner, game_num, score, char_num) VALUES (?1, ?2, ?3, 1) ON CONFLICT DO UPDATE SET score = ?3",
      w.whole(1), kCardBattle, w.whole(2));
  // One statement writes five rows: the first three take LEVELS, the last two ITEMS. After
  // "duellist 7 1200 5 2" they hold 5, 5, 5, 2, 2. SQLite itself gives the column of VALUES the
  // name column1.
  store.database.run(
      "INSERT OR REPLACE INTO ready_item SELECT ?1, ?2, column1, iif(column1 <= 3, ?3, ?4) "
      "FROM (VALUES (1), (2), (3), (4), (5))",
      w.whole(1), kCardBattle, w.whole(3), w.whole(4));
  return "ok";
}

// One line for each push, in the order of idx. Without pushes the answer is empty, not "ok".
std::string tellPushes(Store& store) {
  std::string lines;
  for (const auto& [name, title, body] :
       store.database.all<std::string, std::string, std::string>("SELECT name, title, body FROM push ORDER BY idx")) {
    lines += (name.empty() ? "all" : name) + ": " + title + ": " + body + "\n";
  }
  return lines;
}

std::string tellAskedAgain(const ContentServer& content, const Words& w) {
  std::string again;
  // BUT may be left out, so has() is asked first; text() would throw for a missing word.
  for (const std::string& file : content.askedAgain(w.text(1), w.has(2) ? w.text(2) : "")) again += file + "\n";
  return again.empty() ? "ok" : "asked for again:\n" + again;
}

// "Packet_Name#3" is the third such request from now.
std::string order(HttpMishaps& mishaps, HttpMishap::Kind kind, const Words& w) {
  using enum HttpMishap::Kind;
  HttpMishap mishap{kind, w.text(1)};
  // "Packet_Name#3" becomes the path "Packet_Name" with 2 spared: take() lets two such requests
  // pass and hits the third. Without a mark spared stays 0 and the next one is hit.
  if (const std::size_t mark = mishap.path.find('#'); mark != std::string::npos) {
    // The number is read before the path is cut, since it stands behind the mark. One that can't
    // be read counts as 1, which spares none.
    mishap.spared = static_cast<int>(engine::parseInt(mishap.path.substr(mark + 1)).value_or(1)) - 1;
    mishap.path.resize(mark);
  }
  // What the number means depends on the kind: a status, seconds or bytes. The other kinds don't
  // ask for one.
  if (kind == Status || kind == Late || kind == Cut) mishap.value = w.number(2);
  if (kind == Misread) mishap.text = w.rest(2);
  // A missing or wrong word has thrown before this, so a faulty order leaves nothing waiting.
  mishaps.add(std::move(mishap));
  return "ok";
}

}  // namespace

// One row of the table. It is nested in Servers so that the functions in the table reach the
// private servers, and defined here because Words is known to this file alone.
struct LocalServers::Servers::Command {
  std::string_view name;
  // Shown in the help. Nothing checks a command against it; the function finds out for itself what
  // is missing.
  std::string_view words;
  // A plain function pointer, so a lambda put here can't capture anything and gets the servers as
  // an argument.
  std::string (*run)(Servers& servers, const Words& w);
};

// command() compares whole names from top to bottom, and the help keeps this order. Many of the
// lambdas use the comma operator: the deed on its left is done first, and the "ok" on its right is
// what they return.
const LocalServers::Servers::Command LocalServers::Servers::kCommands[] = {
    {"coins", "IDX NUMBER", [](Servers& s, const Words& w) { return setMoney(s.store, Money::Coin, w); }},
    {"jewels", "IDX NUMBER", [](Servers& s, const Words& w) { return setMoney(s.store, Money::Jewel, w); }},
    {"hearts", "IDX NUMBER", [](Servers& s, const Words& w) { return setMoney(s.store, Money::Heart, w); }},
    {"item", "IDX ITEM COUNT", [](Servers& s, const Words& w) { return giveItem(s.store, w); }},
    {"duellist", "IDX RATING LEVELS ITEMS  (what a player has in the card battle)",
     [](Servers& s, const Words& w) { return setDuellist(s.store, w); }},
    {"catch", "ITEM  (what the next one who fishes gets)",
     [](Servers& s, const Words& w) {
       return s.store.nextCatch = static_cast<std::int32_t>(w.whole(1)), std::string("ok");
     }},
    {"unpriced", "ON  (the shop offers jewels that the phone's store doesn't know)",
     [](Servers& s, const Words& w) { return s.store.sellsUnknownJewels = w.whole(1) != 0, std::string("ok"); }},
    {"wait", "SECONDS  (the servers' clock moves on)",
     [](Servers& s, const Words& w) { return s.store.moveClock(w.number(1)), std::string("ok"); }},
    {"pushes", "", [](Servers& s, const Words&) { return tellPushes(s.store); }},

    {"refuse", "OPERATION [RESULT]  (the next one; a reply without a result if none is named)",
     [](Servers& s, const Words& w) {
       // A RESULT that is left out becomes nullopt and not 0, so that a named result of 0 stays
       // something else.
       s.web_.refuseNext(w.text(1), w.has(2) ? std::optional(static_cast<int>(w.whole(2))) : std::nullopt);
       return std::string("ok");
     }},
    {"status", "PATH STATUS  (the next request with that in its path, here and below; not carried out)",
     [](Servers& s, const Words& w) { return order(s.mishaps_, HttpMishap::Kind::Status, w); }},
    {"late", "PATH SECONDS", [](Servers& s, const Words& w) { return order(s.mishaps_, HttpMishap::Kind::Late, w); }},
    {"never", "PATH", [](Servers& s, const Words& w) { return order(s.mishaps_, HttpMishap::Kind::Never, w); }},
    {"breakoff", "PATH BYTES", [](Servers& s, const Words& w) { return order(s.mishaps_, HttpMishap::Kind::Cut, w); }},
    {"misread", "PATH TEXT  (carried out, but the answer is that text; \"PATH#3\" means the third one, here and above)",
     [](Servers& s, const Words& w) { return order(s.mishaps_, HttpMishap::Kind::Misread, w); }},
    {"garble", "PATH", [](Servers& s, const Words& w) { return order(s.mishaps_, HttpMishap::Kind::Garbled, w); }},

    {"sound", "  (nothing more goes wrong of what was ordered)",
     [](Servers& s, const Words&) { return s.mishaps_ = {}, s.web_.refuseNothing(), std::string("ok"); }},
    {"paidtwice", "  (because an answer was lost)",
     [](Servers& s, const Words&) { return s.orders_.paidTwice().empty() ? "ok" : s.orders_.paidTwice(); }},

    {"once", "PATH [BUT]  (fine where no file with PATH in its place, and without BUT, was asked for twice)",
     [](Servers& s, const Words& w) { return tellAskedAgain(s.content_, w); }},
    {"info", "NAME VALUE  (of the server information, such as \"open 0\")",
     [](Servers& s, const Words& w) { return s.content_.setServerInfo(w.text(1), w.text(2)), std::string("ok"); }},
    {"hide", "PLAYERS HIDETIME SEEKTIME  (hide-and-seek, for clients that start from now on)",
     [](Servers& s, const Words& w) {
       // The same values go to the running games and into the information that clients read when
       // they start, so both sides play by one set of rules. All three are read as numbers before
       // anything is set, so a wrong word changes nothing.
       s.games_.setHideAndSeek(static_cast<int>(w.whole(1)), w.number(2), w.number(3));
       s.content_.setServerInfo("hsplayercount", w.text(1));
       s.content_.setServerInfo("hshidetime", w.text(2));
       s.content_.setServerInfo("hsseektime", w.text(3));
       return std::string("ok");
     }},
    {"emptyinfo", "ON  (its archive comes without the file)",
     [](Servers& s, const Words& w) { return s.content_.emptyServerInfo(w.whole(1) != 0), std::string("ok"); }},
    {"relay", "COMMAND  (\"relay help\" lists them)",
     [](Servers& s, const Words& w) { return s.relay_.command(w.rest(1)); }},
};

// Looks for the name in the table and runs its function. The help is gathered on the way from the
// entries that don't fit; a match drops it, and when none fits it holds the whole table.
std::string LocalServers::Servers::command(std::string_view line) {
  const Words words(line);
  std::string help;
  for (const Command& command : kCommands) {
    if (command.name != words.name()) {
      help += std::string(command.name) + " " + std::string(command.words) + "\n";
      continue;
    }
    // Only faults in the words are answered here. A DatabaseError passes on to whoever called:
    // runThere() or carryOut() logs it.
    try {
      return command.run(*this, words);
    } catch (const Words::Fault& fault) {
      return fault.text;
    }
  }
  // No entry had this name, so the game sockets get the whole line. Their "ok" or complaint about
  // a number shows that they knew the command and is passed on as it is; before any other answer
  // comes the help, which is how "help" works without an entry.
  const std::string answer = games_.command(line);
  return answer == "ok" || answer.starts_with("not a number") ? answer : help + answer;
}

}  // namespace peers
