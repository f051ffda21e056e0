/*
 * Looks for listed words in a line and covers them with stars, even where letters are repeated or
 * set apart. Add puts each word into one tree of letters that serves two readings: Written keeps
 * all characters and marks where runs of letters begin and end, Apart sees only the runs. Finds
 * and Mask turn a text into such letters and let FindWords walk the tree; Mask then has MaskWord
 * locate each word found. FindWords changes working state of the filter although it is const, so
 * calls on one filter must not overlap.
 */
#include "tables/slang_filter.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <utility>

#include "engine/core/text.h"

namespace client {
namespace {

constexpr char32_t kEdge = 0x110000;  // where letters begin or end; no character has this number
constexpr char32_t kAnyGap = U' ';    // in a listed phrase

// Digits, spaces and punctuation are all gaps.
bool IsGap(char32_t cLetter) { return !u_isUAlphabetic(static_cast<UChar32>(cLetter)); }

}  // namespace

bool SlangFilter::Letter::Is(char32_t cListed) const { return cLetter == cListed || (bGap && cListed == kAnyGap); }

// Each letter keeps the range that it covers. In Apart, "b-aa-d" gives b, a and d, with the a
// covering two characters, while "bad" gives a single kEdge, which no word listed for Apart
// contains. Mask uses the ranges on the text before lower-casing, so that step must keep the
// number of characters.
SlangFilter::Letters SlangFilter::Read(const std::u32string& strText, Reading eReading) {
  const std::u32string text = engine::toLower(strText);
  Letters letters;
  letters.reserve(text.size() * 2);
  for (std::size_t begin = 0, end = 0; begin < text.size(); begin = end) {
    const bool gap = IsGap(text[begin]);
    while (end < text.size() && IsGap(text[end]) == gap) ++end;
    if (eReading == Written) {
      // Edges cover nothing, so a find that begins or ends with one masks no neighbour.
      if (!gap) letters.push_back({kEdge, begin, begin});
      for (std::size_t i = begin; i < end; ++i) letters.push_back({text[i], i, i + 1, gap});
      if (!gap) letters.push_back({kEdge, end, end});
    } else if (!gap) {
      const bool alone = text.find_first_not_of(text[begin], begin) >= end;
      letters.push_back({alone ? text[begin] : kEdge, begin, end});
    }
  }
  return letters;
}

void SlangFilter::Add(std::string_view strWords) {
  for (std::string_view word : engine::split(strWords, '|')) {
    // A leading = keeps the outer edges: "=bad" isn't found in "badge", plain "bad" is.
    const bool whole = engine::startsWith(word, "=");
    if (whole) word.remove_prefix(1);
    std::u32string written, apart;
    for (const Letter& letter : Read(engine::toUtf32(word), Written)) {
      written += letter.cLetter;
      if (letter.cLetter != kEdge && letter.cLetter != kAnyGap) apart += letter.cLetter;
    }
    if (!whole && written.starts_with(kEdge)) written.erase(0, 1);
    if (!whole && written.ends_with(kEdge)) written.pop_back();
    AddWord(written, Written);
    AddWord(apart, Apart);
  }
}

void SlangFilter::AddWord(const std::u32string& strWord, Reading eReading) {
  if (strWord.empty()) return;
  // Node 0 is the root and nobody's child, so 0 can stand for no child.
  std::int32_t node = 0;
  for (const char32_t letter : strWord) {
    std::int32_t child = Child(node, letter);
    if (child == 0) {
      child = static_cast<std::int32_t>(m_listNode.size());
      // The parent must be changed before push_back, which may move the nodes and leave this
      // reference dangling.
      Node& parent = m_listNode[static_cast<std::size_t>(node)];
      const std::int32_t sibling = std::exchange(parent.iFirstChild, child);
      m_listNode.push_back({.cLetter = letter, .iNextSibling = sibling});
      if (node == 0) m_dicFirstLetter.emplace(letter, child);
    }
    node = child;
  }
  // Each reading has its own slot, because plain "bad" ends at the same node in both. A word
  // listed twice keeps its first number.
  std::int32_t& word = m_listNode[static_cast<std::size_t>(node)].iWord[eReading];
  if (word >= 0) return;
  word = static_cast<std::int32_t>(m_listWord.size());
  m_listWord.push_back(strWord);
}

std::int32_t SlangFilter::Child(std::int32_t iNode, char32_t cLetter) const {
  // The root is asked at every letter of a text, so its children have a map; other nodes walk
  // their siblings.
  if (iNode == 0) {
    const auto child = m_dicFirstLetter.find(cLetter);
    return child != m_dicFirstLetter.end() ? child->second : 0;
  }
  std::int32_t child = m_listNode[static_cast<std::size_t>(iNode)].iFirstChild;
  while (child != 0 && m_listNode[static_cast<std::size_t>(child)].cLetter != cLetter) {
    child = m_listNode[static_cast<std::size_t>(child)].iNextSibling;
  }
  return child;
}

// Reads the line once and follows every word that may have begun. What two beginnings have in
// common is followed only once, so no line can make this slow.
std::vector<std::int32_t> SlangFilter::FindWords(const Letters& listLetter, Reading eReading, bool bFirstOnly) const {
  std::vector<std::int32_t> found;
  m_listNow.clear();
  for (const Letter& letter : listLetter) {
    // A new number for each letter marks the nodes reached with it, so uSeen needs no clearing,
    // not even between calls.
    ++m_uStep;
    m_listNext.clear();
    const auto reach = [&](std::int32_t iNode) {
      if (std::exchange(m_listNode[static_cast<std::size_t>(iNode)].uSeen, m_uStep) != m_uStep) {
        m_listNext.push_back(iNode);
      }
    };
    const auto enterChild = [&](std::int32_t iNode, char32_t cListed) {
      const std::int32_t child = Child(iNode, cListed);
      if (child == 0) return;
      reach(child);
      const std::int32_t word = m_listNode[static_cast<std::size_t>(child)].iWord[eReading];
      if (word >= 0) found.push_back(word);
    };
    const auto enterChildren = [&](std::int32_t iNode) {
      enterChild(iNode, letter.cLetter);
      if (letter.bGap && letter.cLetter != kAnyGap) enterChild(iNode, kAnyGap);
    };
    enterChildren(0);
    for (const std::int32_t node : m_listNow) {
      // Staying on a node accepts a repeated letter: in "baaad" the further a's stay at "ba" until
      // the d enters "bad".
      if (letter.Is(m_listNode[static_cast<std::size_t>(node)].cLetter)) reach(node);
      enterChildren(node);
    }
    std::swap(m_listNow, m_listNext);
    if (bFirstOnly && !found.empty()) break;
  }
  // A word may turn up at several places, but MaskWord covers them all in one call.
  std::sort(found.begin(), found.end());
  found.erase(std::unique(found.begin(), found.end()), found.end());
  return found;
}

bool SlangFilter::Finds(std::string_view strText) const {
  const std::u32string text = engine::toUtf32(strText);
  return !FindWords(Read(text, Written), Written, true).empty() || !FindWords(Read(text, Apart), Apart, true).empty();
}

std::string SlangFilter::Mask(std::string_view strText) const {
  const std::u32string text = engine::toUtf32(strText);
  std::u32string masked = text;
  for (const Reading reading : {Written, Apart}) {
    // Read from the unmasked text, so that one word's stars can't hide another that overlaps it.
    const Letters letters = Read(text, reading);
    for (const std::int32_t word : FindWords(letters, reading, false)) {
      MaskWord(m_listWord[static_cast<std::size_t>(word)], letters, masked);
    }
  }
  // An unchanged line goes back as it came, without being encoded anew.
  return masked == text ? std::string(strText) : engine::toUtf8(masked);
}

// Finds stand one behind the other, each as long as repeated letters allow. Reading from the end
// tells at each letter where a find that begins there would end, in one pass.
void SlangFilter::MaskWord(const std::u32string& strWord, const Letters& listLetter, std::u32string& strMasked) {
  constexpr std::size_t kNone = 0;
  const std::size_t count = strWord.size();
  const std::size_t length = listLetter.size();
  // The end of a find of which so many letters were read.
  std::vector<std::size_t> after(count, kNone), here(count);
  // strWord has at least one letter, as AddWord drops empty words. With all letters read, the find
  // ends where reading stands, here at the end of the line. An end is 1 or more, so 0 is free to
  // mean none.
  after[count - 1] = length;
  std::vector<std::size_t> endFrom(length, kNone);

  for (std::size_t i = length; i-- > 0;) {
    const Letter& letter = listLetter[i];
    if (letter.Is(strWord[0])) endFrom[i] = after[0];
    for (std::size_t k = 0; k + 1 < count; ++k) {
      const std::size_t repeated = letter.Is(strWord[k]) ? after[k] : kNone;
      const std::size_t next = letter.Is(strWord[k + 1]) ? after[k + 1] : kNone;
      // Staying goes before moving on, which makes the find longer. For "bad" in "baaad", whose
      // edges are letters 0 and 6, endFrom[1] becomes 6 and all five characters are masked.
      here[k] = repeated != kNone ? repeated : next;
    }
    here[count - 1] = i;
    std::swap(after, here);
  }

  for (std::size_t i = 0; i < length;) {
    const std::size_t end = endFrom[i];
    if (end != kNone) {
      // Gaps between the letters are covered too: "b-a-d" becomes five stars.
      std::fill(strMasked.begin() + static_cast<std::ptrdiff_t>(listLetter[i].iBegin),
                strMasked.begin() + static_cast<std::ptrdiff_t>(listLetter[end - 1].iEnd), U'*');
    }
    // Goes on behind a find, so that finds don't overlap; without one it moves by a single letter.
    i = std::max(end, i + 1);
  }
}

}  // namespace client
