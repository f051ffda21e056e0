#pragma once

#include <cstddef>
#include <functional>
#include <iterator>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

// A look at one node of a parsed text; valid while its XmlDocument lives. Declarations, comments
// and texts are nodes, too, in their order, only without attributes.
class Xml {
 public:
  class Iterator;

  Xml() = default;
  explicit Xml(void* node) : node_(node) {}

  bool exists() const { return node_ != nullptr; }
  bool isElement() const;
  std::string_view name() const;
  std::string_view text() const;  // of a text node, or of an element's first text

  Xml first() const;
  Xml next() const;
  Iterator begin() const;
  Iterator end() const;

  std::size_t attributeCount() const;
  // All of them in one walk, for elements that have thousands.
  void eachAttribute(const std::function<void(std::string_view name, std::string_view value)>& visit) const;
  // What is missing reads as none, an empty text or 0.
  std::optional<std::string_view> attribute(std::string_view name) const;
  std::string_view text(std::string_view name) const { return attribute(name).value_or(std::string_view()); }
  int number(std::string_view name) const;
  float decimal(std::string_view name) const;

  friend bool operator==(const Xml&, const Xml&) = default;

 private:
  void* node_ = nullptr;
};

class Xml::Iterator {
 public:
  using value_type = Xml;
  using difference_type = std::ptrdiff_t;

  Iterator() = default;
  explicit Iterator(Xml node) : node_(node) {}
  Xml operator*() const { return node_; }
  Iterator& operator++() {
    node_ = node_.next();
    return *this;
  }
  Iterator operator++(int) { return std::exchange(*this, Iterator(node_.next())); }
  friend bool operator==(const Iterator&, const Iterator&) = default;

 private:
  Xml node_;
};

class XmlDocument {
 public:
  XmlDocument();
  ~XmlDocument();
  XmlDocument(XmlDocument&&) noexcept;
  XmlDocument& operator=(XmlDocument&&) noexcept;

  // False with the reason and place in error() where the text isn't XML.
  bool parse(std::string_view text);
  Xml top() const;  // holds the topmost nodes
  // The node behind the first one: tables begin with their declaration.
  Xml dataRoot() const { return top().first().next(); }
  const std::string& error() const { return error_; }

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
  std::string error_;
};

}  // namespace engine
