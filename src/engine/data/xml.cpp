/*
 * Wraps pugixml so that callers see only the small Xml view and its owner XmlDocument. parse()
 * builds a tree on the heap, top() hands out a view of its root, and from there first(), next()
 * and the iterators walk it. A view is a bare node pointer, so it dangles once its document is
 * parsed anew or destroyed.
 */
#include "engine/data/xml.h"

#include <pugixml.hpp>

#include "engine/core/text.h"
#include "engine/data/place.h"

namespace engine {
namespace {

// parse_default skips declarations, comments, processing instructions and doctypes. dataRoot()
// takes the second topmost node, so without parse_declaration it would step past the real root.
constexpr unsigned kEveryNode =
    pugi::parse_default | pugi::parse_declaration | pugi::parse_comments | pugi::parse_pi | pugi::parse_doctype;

// A null pointer becomes pugixml's empty node, whose queries give empty results; thus calls on a
// missing node need no check here.
pugi::xml_node nodeOf(void* node) { return pugi::xml_node(static_cast<pugi::xml_node_struct*>(node)); }
Xml viewOf(pugi::xml_node node) { return Xml(node.internal_object()); }

int wholeNumber(std::string_view text) { return static_cast<int>(parseInt(text).value_or(0)); }

}  // namespace

bool Xml::isElement() const { return nodeOf(node_).type() == pugi::node_element; }
std::string_view Xml::name() const { return nodeOf(node_).name(); }
std::string_view Xml::text() const { return nodeOf(node_).text().get(); }

Xml Xml::first() const { return viewOf(nodeOf(node_).first_child()); }
Xml Xml::next() const { return viewOf(nodeOf(node_).next_sibling()); }

// The last sibling's next() is a null view, which equals the one in end(), so the loop stops
// there.
Xml::Iterator Xml::begin() const { return Iterator(first()); }
Xml::Iterator Xml::end() const { return Iterator(); }

std::size_t Xml::attributeCount() const {
  const auto attributes = nodeOf(node_).attributes();
  return static_cast<std::size_t>(std::distance(attributes.begin(), attributes.end()));
}

void Xml::eachAttribute(const std::function<void(std::string_view name, std::string_view value)>& visit) const {
  for (const pugi::xml_attribute attribute : nodeOf(node_).attributes()) visit(attribute.name(), attribute.value());
}

// Walks the attributes from the first on, so of duplicate names the first wins. An attribute that
// is there but empty gives an empty text, not none.
std::optional<std::string_view> Xml::attribute(std::string_view name) const {
  for (const pugi::xml_attribute attribute : nodeOf(node_).attributes()) {
    if (attribute.name() == name) return attribute.value();
  }
  return std::nullopt;
}

int Xml::number(std::string_view name) const { return wholeNumber(text(name)); }
float Xml::decimal(std::string_view name) const { return parseFloat(text(name)).value_or(0.0f); }

struct XmlDocument::Impl {
  pugi::xml_document document;
};

XmlDocument::XmlDocument() = default;
XmlDocument::~XmlDocument() = default;
XmlDocument::XmlDocument(XmlDocument&&) noexcept = default;
XmlDocument& XmlDocument::operator=(XmlDocument&&) noexcept = default;

// load_buffer copies the text, so the caller may drop it afterwards. A failed parse also discards
// the earlier tree, and top() then gives a null view.
bool XmlDocument::parse(std::string_view text) {
  auto read = std::make_unique<Impl>();
  const pugi::xml_parse_result result = read->document.load_buffer(text.data(), text.size(), kEveryNode);
  error_ = result ? "" : placeIn(text, static_cast<std::size_t>(result.offset)) + ": " + result.description();
  impl_ = result ? std::move(read) : nullptr;
  return impl_ != nullptr;
}

Xml XmlDocument::top() const { return impl_ ? viewOf(impl_->document) : Xml(); }

}  // namespace engine
