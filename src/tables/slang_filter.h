#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace client {

// Finds listed words also where a writer repeats letters or sets each one apart: "ab" is found in "cab", "aab", "a b"
// and "a-1-b", but not in "a bit". "=ab" counts only as a whole word. A blank in a phrase stands for any gap. The time
// taken grows with the line's length, whatever the line holds. Main thread only.
class SlangFilter {
 public:
  void Add(std::string_view strWords);  // separated by "|"

  bool Finds(std::string_view strText) const;
  std::string Mask(std::string_view strText) const;  // every character of every find becomes "*"

 private:
  // A line is read twice: as it is written, and only for the letters that stand apart.
  enum Reading : std::size_t { Written, Apart, ReadingCount };
  // The listed words as a tree of letters: words with the same beginning share its nodes.
  struct Node {
    char32_t cLetter = 0;
    std::array<std::int32_t, ReadingCount> iWord = {-1, -1};  // the word that ends here
    std::int32_t iFirstChild = 0, iNextSibling = 0;
    std::uint64_t uSeen = 0;
  };
  struct Letter {
    char32_t cLetter;
    std::size_t iBegin, iEnd;  // the characters that it stands for
    bool bGap = false;

    bool Is(char32_t cListed) const;
  };
  using Letters = std::vector<Letter>;

  static Letters Read(const std::u32string& strText, Reading eReading);
  void AddWord(const std::u32string& strWord, Reading eReading);
  std::int32_t Child(std::int32_t iNode, char32_t cLetter) const;
  std::vector<std::int32_t> FindWords(const Letters& listLetter, Reading eReading, bool bFirstOnly) const;
  static void MaskWord(const std::u32string& strWord, const Letters& listLetter, std::u32string& strMasked);

  std::vector<std::u32string> m_listWord;
  mutable std::vector<Node> m_listNode{Node{}};                 // the first is the root
  std::unordered_map<char32_t, std::int32_t> m_dicFirstLetter;  // the root has too many children to walk
  // The nodes up to which words were read. Kept between calls, so that a chat line costs no memory.
  mutable std::vector<std::int32_t> m_listNow, m_listNext;
  mutable std::uint64_t m_uStep = 0;
};

}  // namespace client
