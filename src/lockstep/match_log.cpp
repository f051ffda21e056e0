/*
 * Writes a match as lines of text and reads them back, to compare two logs or to play one. A line
 * begins with its kind: tick with the raw frame tick, bundle with bytes in hex, left with 0 or 1,
 * frame with a number and a hash. The order matters, because a replay executes bundles as they
 * come and then simulates at the frame line. A replay also overwrites the shared FrameTimer.
 */
#include "lockstep/match_log.h"

#include <array>
#include <charconv>
#include <istream>
#include <ostream>
#include <sstream>
#include <string>
#include <string_view>

#include "fixed/frame_timer.h"
#include "lockstep/action_generator.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/player_base.h"
#include "lockstep/state_hash.h"

namespace client {
namespace {

constexpr std::string_view kTick = "tick", kBundle = "bundle", kLeft = "left", kFrame = "frame";

// No streams' formatting and no texts of its own: a line is written in every frame.
template <class T>
void WriteNumber(std::ostream& out, T number, int base = 10) {
  // A 64-bit number takes at most 20 characters in decimal, sign included.
  std::array<char, 24> digits;
  out.write(digits.data(),
            std::to_chars(digits.data(), digits.data() + digits.size(), number, base).ptr - digits.data());
}

struct FrameLine {
  std::int32_t iFrame = 0;
  std::uint64_t lHash = 0;
  friend bool operator==(const FrameLine&, const FrameLine&) = default;
};

// Line after line. A last one without its end was cut off when the client was killed, and says nothing.
class LineReader {
 public:
  explicit LineReader(std::istream& log) : m_log(log) {}

  // Its first word; empty at the end.
  std::string_view Next() {
    std::string text;
    if (!std::getline(m_log, text) || m_log.eof()) return {};
    m_line = std::istringstream(text);
    m_line >> m_word;
    // The view points into m_word and holds only until the next call.
    return m_word;
  }
  template <class T>
  T Read() {
    // A missing word leaves zero or an empty string.
    T value{};
    m_line >> value;
    return value;
  }
  FrameLine ReadFrame() {
    const auto frame = Read<std::int32_t>();
    // Only the hash is hexadecimal, so the base changes after the frame number: "10 1f" gives
    // frame 10 and hash 31.
    m_line >> std::hex;
    return {frame, Read<std::uint64_t>()};
  }

 private:
  std::istream& m_log;
  std::istringstream m_line;
  std::string m_word;
};

std::optional<FrameLine> FindNextCommonFrame(LineReader& log) {
  // Other lines are skipped, but a player's leaving ends the search just as the end of the log
  // does.
  for (std::string_view word = log.Next(); !word.empty() && word != kLeft; word = log.Next()) {
    if (word == kFrame) return log.ReadFrame();
  }
  return std::nullopt;
}

}  // namespace

std::vector<std::uint8_t> ReadLoggedBundle(std::string_view strHex) {
  // Two digits make a byte, "0aff" giving 10 and 255; an odd last digit is dropped.
  std::vector<std::uint8_t> bytes(strHex.size() / 2);
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    std::from_chars(strHex.data() + 2 * i, strHex.data() + 2 * i + 2, bytes[i], 16);
  }
  return bytes;
}

MatchLog::MatchLog(std::ostream& out, IFloat fOneFrameTick) : m_out(out) {
  out << kTick << ' ' << fOneFrameTick.Value << '\n';
}

void MatchLog::AddBundle(std::span<const std::uint8_t> bytes) {
  constexpr std::string_view kDigits = "0123456789abcdef";
  m_out << kBundle << ' ';
  for (const std::uint8_t byte : bytes) m_out.put(kDigits[byte >> 4]).put(kDigits[byte & 15]);
  m_out.put('\n');
}

void MatchLog::AddPlayerLeft(bool bMovedUp) { m_out << kLeft << ' ' << bMovedUp << '\n'; }

void MatchLog::AddFrame(std::int32_t iFrame, std::uint64_t lHash) {
  m_out << kFrame << ' ';
  WriteNumber(m_out, iFrame);
  m_out.put(' ');
  WriteNumber(m_out, lHash, 16);
  m_out.put('\n');
}

std::optional<std::int32_t> FindFirstDifference(std::istream& first, std::istream& second) {
  LineReader firstLines(first), secondLines(second);
  while (const auto one = FindNextCommonFrame(firstLines)) {
    const auto other = FindNextCommonFrame(secondLines);
    // Where one log is shorter, only the part that both have is compared.
    if (!other) break;
    if (*one != *other) return one->iFrame;
  }
  return std::nullopt;
}

MatchReplay ReplayMatch(std::istream& log, LockStepSimulator& kSimulator,
                        const std::function<PlayerBase*(int iPlayerID)>& funcGetPlayer) {
  MatchReplay replay;
  ActionGenerator generator;
  int movedUp = 0;  // the heroes' first places that nobody has any more
  FrameTimer::InitFrame();
  LineReader lines(log);
  for (std::string_view word = lines.Next(); !word.empty(); word = lines.Next()) {
    if (word == kTick) {
      FrameTimer::ms_fOneFrameTick.Value = lines.Read<decltype(IFloat::Value)>();
    } else if (word == kBundle) {
      const auto bundle = generator.GenActions(ReadLoggedBundle(lines.Read<std::string>()));
      // Bundles carry the ID of their time, while heroes are looked up by their first place: after
      // a move up, player 0 is found at place 1.
      if (bundle) bundle->ProcessAction(funcGetPlayer(bundle->PlayerID + movedUp), &kSimulator);
    } else if (word == kLeft) {
      const bool movesUp = lines.Read<bool>();
      // The same order as in RemoveUser: first the new ID, then the deletion.
      if (PlayerBase* hero = movesUp ? funcGetPlayer(++movedUp) : nullptr) hero->SetPlayerID(0);
      kSimulator.DeletePlayer(movesUp ? 0 : 1);
    } else if (word == kFrame) {
      FrameTimer::UpdateFrame();
      kSimulator.Simulate();
      const FrameLine expected = lines.ReadFrame();
      // The frame that differs is counted, too. Playing stops there, because later frames would
      // build on a different state.
      ++replay.iFrames;
      if (HashState(kSimulator) == expected.lHash) continue;
      replay.firstDifference = expected.iFrame;
      break;
    }
  }
  return replay;
}

}  // namespace client
