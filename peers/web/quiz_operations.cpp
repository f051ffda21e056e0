// The quiz.
#include <array>

#include "engine/core/text.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"
#include "tables/language.h"

namespace peers {
namespace {

namespace packet = client::packet;

// It also caps how many right answers markAnswers pays for, so a longer list of answers earns no
// more than one full set.
constexpr int kQuestions = 5;  // of a set
constexpr int kPause = 600;    // seconds between two sets

// Relies on the player's account row being there, as the result is dereferenced at once. Both
// callers compare the time with today() as text, so the two must be written such that the order of
// the strings is the order of the times.
std::string nextSet(Call& c) {
  return *c.db.find<std::string>("SELECT workbook_time FROM account WHERE idx = ?", c.me.idx());
}

void tellQuestions(Call& c) {
  // Written as an ordinary reply instead of being refused through require: a thrown refusal is
  // answered with the result alone, and the client also needs the time.
  if (const std::string next = nextSet(c); next > c.store.today()) {
    c.result = result::TooEarly;
    c.reply.member("workbook_time", next);
    return;
  }
  // Only questions without a writer are drawn, which keeps those stored by writeQuestion out of
  // the sets. Rows with grade 0 or lang 0 fit every choice. Grade 3 with lang -1 and type -1, for
  // example, draws up to five at random from grades 0 and 3, in English or lang 0, of any type.
  const std::int64_t grade = c.number("grade"), lang = c.number("lang"), type = c.number("type");
  c.reply.member("grade", grade).member("lang", lang).member("type", type);
  // Below 0 is what the client didn't let the player choose.
  writeRows(c.reply, "data",
            c.db.query("SELECT idx, title, answer1, answer2, answer3, answer4, imgfileurl FROM question "
                       "WHERE writer IS NULL AND (?1 < 0 OR grade IN (0, ?1)) AND lang IN (0, ?2) "
                       "AND (?3 < 0 OR type = ?3) ORDER BY random() LIMIT ?4",
                       grade, lang < 0 ? client::kEnglishLanguage : lang, type, kQuestions));
}

// Whoever asks again, or too early, gets the marks but no second reward.
void markAnswers(Call& c) {
  const engine::Json answers = c.asked("answers");
  int right = 0;
  c.reply.key("answer_result").beginArray();
  for (std::size_t i = 0; i < answers.size(); ++i) {
    // An unknown question counts as 0. The test for answer > 0 below then keeps a player's 0 from
    // matching it and scoring.
    const int answer =
        c.db.find<int>("SELECT result FROM question WHERE idx = ?", answers[i]["idx"].asInt64()).value_or(0);
    right += answer > 0 && answers[i]["answer"].asInt() == answer ? 1 : 0;
    c.reply.value(answer);
  }
  c.reply.endArray();

  // Must be read before the update below, which moves the time forward and would make every set
  // look early.
  const bool early = nextSet(c) > c.store.today();
  // Seven right answers at school pay min(7, 5) * 20 = 100 coins, and elsewhere 50.
  const int reward = early ? 0 : std::min(right, kQuestions) * (c.number("place") == packet::PlaceSchool ? 20 : 10);
  c.me.add(Money::Coin, reward);
  // An early request leaves the stored time alone, so asking again doesn't lengthen the wait.
  if (!early) {
    c.db.run("UPDATE account SET workbook_time = ? WHERE idx = ?", c.store.now().addSeconds(kPause).format(),
             c.me.idx());
  }
  // The count of right answers is told uncapped. The time is read again, to tell the new one after
  // a reward and the old one after an early request.
  c.reply.member("answer_count", right).member("reward", reward).member("workbook_time", nextSet(c));
}

void writeQuestion(Call& c) {
  // Quotes come with a backslash in front.
  const auto text = [&c](const std::string& key) { return engine::replaceAll(c.text(key), "\\\"", "\""); };
  require(!text("title").empty(), result::TitleMissing);
  std::array<std::string, 4> answers;
  for (int i = 0; i < 4; ++i) {
    answers[static_cast<std::size_t>(i)] = text("answer" + std::to_string(i + 1));
    // Each answer has its own result code, so the four codes from AnswerMissing on must stay in a
    // row: a missing third answer gives AnswerMissing + 2.
    require(!answers[static_cast<std::size_t>(i)].empty(), result::AnswerMissing + i);
  }
  c.db.run(
      "INSERT INTO question (grade, lang, type, title, answer1, answer2, answer3, answer4, result, writer) "
      "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
      c.number("grade"), c.number("lang"), c.number("type"), text("title"), answers[0], answers[1], answers[2],
      answers[3], c.number("result"), c.me.idx());
}

}  // namespace

std::span<const Operation> quizOperations() {
  static constexpr Operation kAll[] = {
      {packet::Workbook_List, tellQuestions},
      {packet::Workbook_Answer, markAnswers},
      {packet::Workbook_Add, writeQuestion},
  };
  return kAll;
}

}  // namespace peers
