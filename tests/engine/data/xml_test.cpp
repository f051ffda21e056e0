/*
 * Checks the XML reader: XmlDocument parses a text, and Xml nodes are walked from top() or
 * dataRoot() through children, siblings and attributes. Missing nodes and values read as empty or
 * 0, so calls can be chained without checks. The mutation test also walks every node of whatever
 * still parses.
 */
#include "engine/data/xml.h"

#include <gtest/gtest.h>

#include "mutations.h"

namespace engine {
namespace {

constexpr const char* kTable = R"(<?xml version="1.0" encoding="utf-8"?>
<Any open="1" ratio="0.5" name="a&amp;b" bad="x" empty="">
  <!-- not a row -->
  <Row id=" 12 " far="99999999999"/>text<Row id="7">inner<b/></Row>
</Any>)";

// The data root is the second node at the top, behind a declaration, a comment or even an element.
// With a single node there is none.
TEST(Xml, DataRootFollowsTheFirstNodeWhateverItIs) {
  XmlDocument document;
  ASSERT_TRUE(document.parse(kTable)) << document.error();
  EXPECT_EQ(document.dataRoot().name(), "Any");
  ASSERT_TRUE(document.parse("<!-- c --><A/><B/>"));
  EXPECT_EQ(document.dataRoot().name(), "A");
  ASSERT_TRUE(document.parse("<A/>"));
  EXPECT_FALSE(document.dataRoot().exists());
  EXPECT_EQ(document.dataRoot().number("open"), 0);
  EXPECT_FALSE(document.dataRoot().first().next().exists());
}

TEST(Xml, NodesStayInOrderAndMissingValuesAreNothing) {
  XmlDocument document;
  ASSERT_TRUE(document.parse(kTable));
  const Xml root = document.dataRoot();
  std::string kinds;
  // Comments are nodes too, told from text by having none of their own. White space between the
  // rows makes no node.
  for (Xml node : root) kinds += node.isElement() ? 'e' : node.text().empty() ? 'c' : 't';
  EXPECT_EQ(kinds, "cete");
  EXPECT_EQ(root.first().attributeCount(), 0u);
  // Spaces around a number are ignored.
  EXPECT_EQ(root.first().next().number("id"), 12);
  EXPECT_EQ(root.attributeCount(), 5u);
  EXPECT_EQ(root.decimal("ratio"), 0.5f);
  EXPECT_EQ(root.text("name"), "a&b");
  EXPECT_EQ(root.number("bad"), 0);
  EXPECT_EQ(root.text("missing"), "");
  EXPECT_TRUE(root.attribute("empty"));
  EXPECT_FALSE(root.attribute("missing"));
}

TEST(Xml, RefusesBrokenTextsWithTheirPlace) {
  XmlDocument document;
  for (const char* text : {"", "no xml", "<a><b></a>", "<a b=1/>", "<a", "<a b='1/>"}) {
    EXPECT_FALSE(document.parse(text)) << text;
    EXPECT_NE(document.error().find("line 1"), std::string::npos) << document.error();
    // After a failure nothing remains, although the same document is used again each time.
    EXPECT_FALSE(document.top().exists());
  }
  EXPECT_FALSE(document.parse("<a>\n</b>"));
  EXPECT_NE(document.error().find("line 2"), std::string::npos) << document.error();
}

std::size_t countNodes(Xml node) {
  std::size_t count = 1;
  // Adding the text sizes makes the walk touch each node's text as well as its links.
  for (Xml child : node) count += countNodes(child) + child.text().size();
  return count;
}

TEST(Xml, SurvivesMutations) {
  forMutations(kTable, 20000, [](const std::string& text) {
    XmlDocument document;
    if (!document.parse(text)) return;
    EXPECT_GT(countNodes(document.top()), 1u);
  });
}

// Reading 200,000 levels must not exhaust the stack, nor may destroying the document at the end of
// the test.
TEST(Xml, DeepNestingIsHarmless) {
  std::string text;
  for (int i = 0; i < 200'000; ++i) text += "<a>";
  for (int i = 0; i < 200'000; ++i) text += "</a>";
  XmlDocument document;
  EXPECT_TRUE(document.parse(text));
}

}  // namespace
}  // namespace engine
