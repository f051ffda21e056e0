#include "tables/slang_filter.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <array>
#include <utility>

#include "engine/core/text.h"

namespace client {

void SlangFilter::Add(std::string_view strWords) {
  for (const std::string_view word : engine::split(strWords, '|')) {
    if (!word.empty()) AddWord(engine::toLower(engine::toUtf32(word)));
  }
}

void SlangFilter::AddWord(const std::u32string& strWord) {
  std::int32_t node = 0;
  for (const char32_t letter : strWord) {
    std::int32_t child = Child(node, letter);
    if (child == 0) {
      child = static_cast<std::int32_t>(m_listNode.size());
      Node& parent = m_listNode[static_cast<std::size_t>(node)];
      const std::int32_t sibling = std::exchange(parent.iFirstChild, child);
      m_listNode.push_back({.cLetter = letter, .iNextSibling = sibling});
      if (node == 0) m_dicFirstLetter.emplace(letter, child);
    }
    node = child;
  }
  if (m_listNode[static_cast<std::size_t>(node)].iWord >= 0) return;
  m_listNode[static_cast<std::size_t>(node)].iWord = static_cast<std::int32_t>(m_listWord.size());
  m_listWord.push_back(strWord);
}

std::vector<SlangFilter::Letter> SlangFilter::LettersOf(const std::u32string& strText) {
  std::vector<Letter> letters;
  letters.reserve(strText.size());
  for (const char32_t letter : engine::toLower(strText)) {
    const bool gap = !engine::isWordCharacter(letter) || u_isdigit(static_cast<UChar32>(letter));
    letters.push_back({letter, gap});
  }
  return letters;
}

std::int32_t SlangFilter::Child(std::int32_t iNode, char32_t cLetter) const {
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

void SlangFilter::Reach(std::int32_t iNode, bool bInGap) const {
  std::uint64_t& seen = m_listNode[static_cast<std::size_t>(iNode)].uSeen[bInGap];
  if (std::exchange(seen, m_uStep) != m_uStep) m_listNext.push_back({iNode, bInGap});
}

// Reads the line once and follows every word that may have begun. What two beginnings have in
// common is followed only once, so no line can make this slow.
std::vector<std::int32_t> SlangFilter::FindWords(const std::vector<Letter>& listLetter, bool bFirstOnly) const {
  std::vector<std::int32_t> found;
  m_listNow.clear();
  for (const Letter& letter : listLetter) {
    ++m_uStep;
    m_listNext.clear();
    const auto enterChild = [&](std::int32_t iNode) {
      const std::int32_t child = Child(iNode, letter.cLetter);
      if (child == 0) return;
      Reach(child, false);
      const std::int32_t word = m_listNode[static_cast<std::size_t>(child)].iWord;
      if (word >= 0) found.push_back(word);
    };
    enterChild(0);
    for (const Place& place : m_listNow) {
      if (!place.bInGap && letter.cLetter == m_listNode[static_cast<std::size_t>(place.iNode)].cLetter) {
        Reach(place.iNode, false);
      }
      if (letter.bGap) Reach(place.iNode, true);
      enterChild(place.iNode);
    }
    std::swap(m_listNow, m_listNext);
    if (bFirstOnly && !found.empty()) break;
  }
  std::sort(found.begin(), found.end());
  found.erase(std::unique(found.begin(), found.end()), found.end());
  return found;
}

bool SlangFilter::Finds(std::string_view strText) const {
  return !FindWords(LettersOf(engine::toUtf32(strText)), true).empty();
}

std::string SlangFilter::Mask(std::string_view strText) const {
  std::u32string text = engine::toUtf32(strText);
  const std::vector<Letter> letters = LettersOf(text);
  const std::vector<std::int32_t> words = FindWords(letters, false);
  if (words.empty()) return std::string(strText);
  for (const std::int32_t word : words) MaskWord(m_listWord[static_cast<std::size_t>(word)], letters, text);
  return engine::toUtf8(text);
}

// Finds stand one behind the other, each as long as repeated letters and gaps allow. Reading from
// the end tells at each letter where a find that begins there would end, in one pass.
void SlangFilter::MaskWord(const std::u32string& strWord, const std::vector<Letter>& listLetter,
                           std::u32string& strMasked) {
  constexpr std::int32_t kNone = -1;
  const std::size_t count = strWord.size();
  const std::size_t length = listLetter.size();
  // The end of a find of which so many letters were read: [0] right behind the letter, [1] in the gap after it.
  using Ends = std::array<std::int32_t, 2>;
  std::vector<Ends> after(count, Ends{kNone, kNone}), here(count);
  after[count - 1][0] = static_cast<std::int32_t>(length);
  std::vector<std::int32_t> endFrom(length, kNone);

  for (std::size_t i = length; i-- > 0;) {
    const auto [letter, gap] = listLetter[i];
    if (letter == strWord[0]) endFrom[i] = after[0][0];
    for (std::size_t k = 0; k + 1 < count; ++k) {
      const std::int32_t next = letter == strWord[k + 1] ? after[k + 1][0] : kNone;
      const std::int32_t inGap = gap && after[k][1] != kNone ? after[k][1] : next;
      const std::int32_t repeated = letter == strWord[k] ? after[k][0] : kNone;
      here[k] = {repeated != kNone ? repeated : inGap, inGap};
    }
    here[count - 1] = {static_cast<std::int32_t>(i), kNone};
    std::swap(after, here);
  }

  for (std::size_t i = 0; i < length;) {
    const auto end = endFrom[i] != kNone ? static_cast<std::size_t>(endFrom[i]) : i;
    std::fill(strMasked.begin() + static_cast<std::ptrdiff_t>(i), strMasked.begin() + static_cast<std::ptrdiff_t>(end),
              U'*');
    i = std::max(end, i + 1);
  }
}

}  // namespace client
