/*
 * Reads a line of notes into a list with start and length in beats, in one pass from left to
 * right. The reader takes words off the front of the remaining text, and the part's length serves
 * as the current time, at which the next note starts. Brackets call the same loop again, so they
 * may be nested. The first fault ends the reading and is handed back in the part, beside the notes
 * read so far.
 */
#include "tools/sound_maker/score.h"

#include <cmath>
#include <optional>

#include "engine/core/text.h"

namespace content {
namespace {

// "c#5" in Hz.
std::optional<float> pitchOf(std::string_view name) {
  constexpr std::string_view kLetters = "c d ef g a b";  // by semitone
  // The index of a letter is its semitone, "a" being 9. A space would be found as well, at 1, so
  // it is ruled out first.
  const std::size_t letter = name.empty() || name[0] == ' ' ? std::string_view::npos : kLetters.find(name[0]);
  if (letter == std::string_view::npos) return std::nullopt;
  name.remove_prefix(1);
  float semitone = static_cast<float>(letter);
  if (name.starts_with('#')) {
    ++semitone;
    name.remove_prefix(1);
  }
  const auto octave = engine::parseInt(name);
  if (!octave || *octave < 0 || *octave > 9) return std::nullopt;
  // a4 is 440 Hz, and 12 semitones double it: c5 is 2^(-9/12 + 1) times that, about 523 Hz.
  return 440 * std::exp2((semitone - 9) / 12 + static_cast<float>(*octave) - 4);
}

class PartReader {
 public:
  explicit PartReader(std::string_view text) : rest_(text) {}

  // Call it once only, as it moves the part out.
  Part read() {
    const std::string_view first = word();
    const std::size_t at = first.find('@');
    part_.instrument = first.substr(0, at);
    if (at != std::string_view::npos) {
      const auto loudness = engine::parseFloat(first.substr(at + 1));
      if (!loudness) refuse(first);
      part_.loudness = loudness.value_or(1);
    }
    notes();
    // What is left here is a closing bracket that none opened, or the text after an earlier fault,
    // which refuse keeps.
    if (!rest_.empty()) refuse(rest_);
    return std::move(part_);
  }

 private:
  // Up to a closing bracket or the end.
  void notes() {
    for (skipSpace(); !rest_.empty() && rest_[0] != ')' && part_.fault.empty(); skipSpace()) {
      rest_[0] == '(' ? repeated() : note(word());
    }
  }

  void repeated() {
    rest_.remove_prefix(1);
    const std::size_t first = part_.notes.size();
    const float start = part_.length;
    notes();
    if (!rest_.starts_with(')')) return refuse("(");
    rest_.remove_prefix(1);
    const std::string_view count = word();
    const auto times = engine::parseInt(count);
    if (!times || *times < 1 || *times > 64) return refuse(count);
    const float length = part_.length - start;
    // A copy, since adding to the notes may move them in memory. For "(d5 e5)3" at beat 5 the
    // pattern starts at 5 and 6, its copies at 7, 8, 9 and 10, and the part goes on at 11.
    const std::vector<Note> pattern(part_.notes.begin() + static_cast<std::ptrdiff_t>(first), part_.notes.end());
    for (int i = 1; i < *times; ++i) {
      for (Note note : pattern) {
        note.start += length * static_cast<float>(i);
        part_.notes.push_back(note);
      }
    }
    part_.length = start + length * static_cast<float>(*times);
  }

  void note(std::string_view word) {
    const std::size_t colon = word.find(':');
    const auto length = colon == std::string_view::npos ? 1.0f : engine::parseFloat(word.substr(colon + 1));
    if (!length || *length <= 0) return refuse(word);
    const std::string_view names = word.substr(0, colon);
    for (const std::string_view name : engine::split(names, '+')) {
      if (names == ".") break;
      const auto pitch = pitchOf(name);
      if (!pitch) return refuse(word);
      part_.notes.push_back({part_.length, *length, *pitch});
    }
    // Only after all names, so that those joined by "+" start together.
    part_.length += *length;
  }

  void refuse(std::string_view what) {
    if (part_.fault.empty()) part_.fault = "\"" + std::string(what) + "\" is no note";
  }
  // With nothing but spaces left the search gives npos, which the minimum turns into the whole
  // rest.
  void skipSpace() { rest_.remove_prefix(std::min(rest_.find_first_not_of(' '), rest_.size())); }
  std::string_view word() {
    skipSpace();
    const std::string_view found = rest_.substr(0, rest_.find_first_of(" ()"));
    rest_.remove_prefix(found.size());
    return found;
  }

  std::string_view rest_;
  Part part_;
};

}  // namespace

Part readPart(std::string_view text) { return PartReader(text).read(); }

}  // namespace content
