#include <array>
#include <string>

#include "peers/store/seed_accounts.h"
#include "peers/store/store.h"

namespace peers {

// Sums are read in all languages. The last one of a set is a picture, whose balls are to be counted.
// The last grade has no questions, for the case of an empty set.
void addSeedQuestions(Store& store) {
  constexpr int kGrades = 5;
  constexpr int kQuestions = 5;
  for (int grade = 1; grade <= kGrades; ++grade) {
    for (int i = 0; i < kQuestions; ++i) {
      const int a = grade * 7 + i * 3, b = grade * 4 + i * 2 - 3;
      const int right = (grade + i) % 4;  // the place of the right answer
      const bool counts = i == kQuestions - 1;
      const int sum = counts ? grade * 3 + 2 : a + b;
      std::array<std::string, 4> answers;
      for (int k = 0; k < 4; ++k) answers[static_cast<std::size_t>(k)] = std::to_string(sum + (k - right) * grade);
      store.database.run(
          "INSERT INTO question (grade, lang, type, title, answer1, answer2, answer3, answer4, result, imgfileurl) "
          "VALUES (?, 0, 0, ?, ?, ?, ?, ?, ?, ?)",
          grade, counts ? "... = ?" : std::to_string(a) + " + " + std::to_string(b) + " = ?", answers[0], answers[1],
          answers[2], answers[3], right + 1, counts ? std::to_string(sum) + ".png" : "");
    }
  }
}

}  // namespace peers
