#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace client {

// Finds listed words also where a writer repeats letters or puts blanks, digits or marks between
// them: "ab" is found in "aab", "a b" and "a-1-b". The time taken grows with the line's length,
// whatever the line holds. Main thread only.
class SlangFilter {
 public:
  void Add(std::string_view strWords);  // separated by "|"

  bool Finds(std::string_view strText) const;
  std::string Mask(std::string_view strText) const;  // every character of every find becomes "*"

 private:
  // The listed words as a tree of letters: words with the same beginning share its nodes.
  struct Node {
    char32_t cLetter = 0;
    std::int32_t iWord = -1;  // the word that ends here
    std::int32_t iFirstChild = 0, iNextSibling = 0;
    std::uint64_t uSeen[2] = {0, 0};
  };
  // How far a word was read: up to this node's letter, and perhaps some way into a gap behind it.
  struct Place {
    std::int32_t iNode;
    bool bInGap;
  };
  struct Letter {
    char32_t cLetter;
    bool bGap;  // may stand between the letters of a word
  };

  static std::vector<Letter> LettersOf(const std::u32string& strText);
  void AddWord(const std::u32string& strWord);
  std::int32_t Child(std::int32_t iNode, char32_t cLetter) const;
  void Reach(std::int32_t iNode, bool bInGap) const;
  std::vector<std::int32_t> FindWords(const std::vector<Letter>& listLetter, bool bFirstOnly) const;
  static void MaskWord(const std::u32string& strWord, const std::vector<Letter>& listLetter, std::u32string& strMasked);

  std::vector<std::u32string> m_listWord;
  mutable std::vector<Node> m_listNode{Node{}};                 // the first is the root
  std::unordered_map<char32_t, std::int32_t> m_dicFirstLetter;  // the root has too many children to walk
  // Kept between calls, so that a chat line costs no memory.
  mutable std::vector<Place> m_listNow, m_listNext;
  mutable std::uint64_t m_uStep = 0;
};

}  // namespace client
