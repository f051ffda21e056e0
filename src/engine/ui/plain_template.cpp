/*
 * Writes a working JSON template for a class that has none, from its description alone. write()
 * first collects a tree of nodes from the fields that refer to components and from the operations,
 * then counts the places this tree needs, and lastly writes a frame and the nodes in a grid. Names
 * serve as captions and join operations to buttons. withPlainTemplates() puts this behind another
 * source as a fallback. A PlainTemplate is good for one write(), since its tree, text and place
 * counter are not reset.
 */
#include "engine/ui/plain_template.h"

#include <algorithm>
#include <cctype>
#include <memory>
#include <vector>

#include "engine/core/text.h"
#include "engine/scene/class_info.h"

namespace engine {
namespace {

constexpr int kListItems = 4;  // for fields that hold a list of widgets
constexpr float kColumnWidth = 300;
constexpr float kRowHeight = 62;
constexpr int kMostColumns = 4;

// An object of the template, and what stands on it.
struct Node {
  std::string name;
  const Node* parent = nullptr;
  const ClassInfo* component = nullptr;
  std::string operation;  // called by a click
  // Held by pointer so that nodes keep their address when the list grows; parent and the
  // references handed out by child() rely on it.
  std::vector<std::unique_ptr<Node>> children;

  Node& child(std::string_view childName) {
    for (const auto& present : children) {
      if (present->name == childName) return *present;
    }
    children.push_back(std::make_unique<Node>());
    children.back()->name = childName;
    children.back()->parent = this;
    return *children.back();
  }
  Node& at(std::string_view path) {
    Node* node = this;
    for (const std::string_view part : split(path, '/')) {
      if (!part.empty()) node = &node->child(part);
    }
    return *node;
  }
};

// "m_labelMainDesc", "Label_MainDesc" and "OnButtonMainDesc" all name the "Main Desc".
std::string readable(std::string_view name) {
  constexpr std::string_view kStarts[] = {"m_",     "_",       "On",    "Click",  "Button", "Btn",   "Label",
                                          "Sprite", "Texture", "Group", "Toggle", "Input",  "Panel", "label",
                                          "sprite", "button",  "obj",   "list",   "k"};
  // Repeats until a whole pass cuts nothing, as starts can follow one another: "m_labelMainDesc"
  // loses "m_", then "label". A start counts only if something follows it that isn't a small
  // letter, so "Onion" and a bare "Label" stay whole. After an underscore a small letter is fine:
  // "m_title" becomes "title".
  for (bool cut = true; cut;) {
    cut = false;
    for (const std::string_view start : kStarts) {
      const std::string_view rest = name.substr(std::min(start.size(), name.size()));
      const bool whole = !rest.empty() && (start.ends_with('_') || !std::islower(static_cast<unsigned char>(rest[0])));
      if (!name.starts_with(start) || !whole) continue;
      name = rest;
      cut = true;
    }
  }
  return replaceAll(splitAtCapitals(name), "_", " ");
}

// What a person would call it: a nameless "Label" is named by what it belongs to.
std::string captionOf(const Node& node) {
  if (!node.operation.empty()) return readable(node.operation);
  // A label at "Button_Buy/Label" thus reads "Buy". The climb ends below the root, whose name is
  // empty.
  const bool nameless = node.name == "Label" || node.name == "Price" || node.name == "Label_Name";
  return nameless && node.parent && !node.parent->name.empty() ? captionOf(*node.parent) : readable(node.name);
}

struct StandIn {
  std::string_view component;
  std::string_view include;
  std::string_view fields;  // of the component, where nothing is included
};

constexpr StandIn kStandIns[] = {
    {"Button", "ui/button", ""},
    {"Toggle", "ui/check", ""},
    {"Slider", "ui/slider", ""},
    {"ProgressBar", "ui/progress_bar", ""},
    {"InputField", "ui/input_field", ""},
    {"PopupList", "ui/popup_list", ""},
    {"ScrollBar", "ui/scroll_bar", ""},
    {"SpriteWidget", "", R"({"shape": "picture", "size": [56, 52]})"},
    {"TextureWidget", "", R"({"size": [56, 52]})"},
    {"Widget", "", R"({"size": [260, 52]})"},
};

const StandIn* standInFor(const ClassInfo* component) {
  if (component == nullptr) return nullptr;
  const auto found = std::find_if(std::begin(kStandIns), std::end(kStandIns),
                                  [component](const StandIn& s) { return s.component == component->name; });
  return found == std::end(kStandIns) ? nullptr : found;
}

class PlainTemplate {
 public:
  std::string write(const ClassInfo& info) {
    // The tree must be complete before places are counted, and close_ and lists_ must be known
    // before the frame and the component are written.
    collect(info, root_, 0);
    // At least 1, because rows_ is a divisor below and in writePlace().
    const int count = std::max(countPlaces(root_), 1);
    // Eight places a column, up to the limit: 9 places make 2 columns of 5 rows. 40 places would
    // need 5 columns, get 4 of 10 rows, and shrink to 560 / 620, about 0.9.
    columns_ = std::clamp((count + 7) / 8, 1, kMostColumns);
    rows_ = (count + columns_ - 1) / columns_;
    // More than fits is shown smaller.
    const float scale = std::min(1.0f, 560 / (static_cast<float>(rows_) * kRowHeight));

    out_.beginObject();
    if (scale < 1) out_.member("size", scale);
    out_.key("Panel").raw(R"({"depth": 10})");
    if (info.make) out_.key(info.name).raw(lists_.empty() ? "{}" : "{" + lists_ + "}");
    out_.key("children").beginArray();
    writeFrame(info);
    for (const auto& child : root_.children) writeNode(*child, true);
    out_.endArray().endObject();
    return out_.take();
  }

 private:
  void collect(const ClassInfo& info, Node& node, int depth) {
    // Fields go before operations, so that addOperation() finds the buttons which the fields have
    // named. Lists and operations count at depth 0 alone, for the class itself.
    for (const Field& field : info.description->fields()) {
      const std::string& path = field.path.empty() ? field.name : field.path;
      if (field.type->refer) {
        add(node.at(path), field.type->componentClass ? field.type->componentClass() : nullptr, depth);
      } else if (field.type->element && field.type->element()->refer && depth == 0) {
        addList(field, *field.type->element());
      }
    }
    for (const Operation& operation : info.description->operations()) {
      if (depth == 0) addOperation(operation.name);
    }
  }

  void add(Node& node, const ClassInfo* component, int depth) {
    // The node stays without a component, yet its path exists in the template. A component that
    // another field has put there is kept.
    if (component == nullptr || findClass(component->name) != component) return;
    node.component = component;
    const bool window = component->description->operations().empty() && !standInFor(component) && depth < 2;
    if (window) collect(*component, node, depth + 1);
  }

  void addList(const Field& field, const ValueType& element) {
    // A field "slots" yields the nodes slots1 to slots4 and the text "slots": ["slots1", "slots2",
    // "slots3", "slots4"], which write() puts into the component. Passing depth 1 lets the items'
    // own fields be collected one level down.
    std::string paths;
    for (int i = 1; i <= kListItems; ++i) {
      const std::string name = field.name + std::to_string(i);
      add(root_.at(name), element.componentClass ? element.componentClass() : nullptr, 1);
      paths += (i > 1 ? ", \"" : "\"") + name + "\"";
    }
    lists_ += (lists_.empty() ? "\"" : ", \"") + field.name + "\": [" + paths + "]";
  }

  // A button that the class knows by its path gets the operation of the same meaning.
  void addOperation(const std::string& operation) {
    const std::string meaning = readable(operation);
    // "OnClickClose" reads "Close" and goes to the frame's own button instead of taking a place in
    // the grid.
    if (meaning == "Close") {
      close_ = operation;
      return;
    }
    Node* present = findButton(root_, meaning);
    Node& node = present ? *present : root_.at("Button_" + operation);
    node.operation = operation;
  }

  static Node* findButton(Node& node, const std::string& meaning) {
    const bool button = node.name.starts_with("Button") || (node.component && node.component->name == "Button");
    // A button that has an operation is passed over, so a second operation of the same meaning
    // gets another button.
    if (button && node.operation.empty() && readable(node.name) == meaning) return &node;
    for (const auto& child : node.children) {
      if (Node* found = findButton(*child, meaning)) return found;
    }
    return nullptr;
  }

  static bool shows(const Node& node) { return node.component || !node.operation.empty(); }

  static int countPlaces(const Node& node) {
    int count = 0;
    // Doesn't look below a node that shows, as its children lie on top of it. writeNode() follows
    // the same rule; were they to differ, places would run past the grid.
    for (const auto& child : node.children) count += shows(*child) ? 1 : countPlaces(*child);
    return count;
  }

  void writePlace() {
    // Fills column by column, centred around the middle. With 2 columns of 5 rows, place 6 is
    // column 1, row 1: x is 0.5 * 300 = 150 and y is 62 - 10 = 52. The whole-number division must
    // come before the cast.
    const float column = static_cast<float>(next_ / rows_) - static_cast<float>(columns_ - 1) / 2;
    const float row = static_cast<float>(next_ % rows_) - static_cast<float>(rows_ - 1) / 2;
    ++next_;
    out_.key("at").beginArray().value(column * kColumnWidth).value(-row * kRowHeight - 10).value(0).endArray();
  }

  void writeFrame(const ClassInfo& info) {
    // One column would give 360, so the lower bound of 480 applies; two give 660.
    const int width = std::max(static_cast<int>(kColumnWidth) * columns_ + 60, 480);
    const int height = static_cast<int>(kRowHeight) * rows_ + 110;
    out_.beginObject().member("name", "PlainFrame").member("include", "ui/window");
    out_.key("SpriteWidget").raw("{\"size\": [" + std::to_string(width) + ", " + std::to_string(height) + "]}");
    out_.key("children").beginArray();
    out_.beginObject().member("name", "Header").key("children").beginArray();
    out_.beginObject().member("name", "Title").key("Label").beginObject().member("text", readable(info.name));
    out_.endObject().endObject().endArray().endObject();
    out_.beginObject().member("name", "Close");
    // Without an operation to call, the close button is switched off.
    if (close_.empty()) {
      out_.member("active", false);
    } else {
      out_.key("Button").beginObject().member("onClick", close_).endObject();
    }
    out_.endObject().endArray().endObject();
  }

  void writeNode(const Node& node, bool placed) {
    out_.beginObject().member("name", node.name);
    const bool shown = shows(node);
    if (placed && shown) writePlace();
    writeComponent(node, placed);
    // A caption is added only where no direct child is a label, so a button that the class labels
    // itself doesn't get two.
    if (!node.children.empty() || hasCaption(node)) {
      out_.key("children").beginArray();
      if (hasCaption(node) && !std::any_of(node.children.begin(), node.children.end(), isLabel)) writeCaption(node);
      // What stands on something shown lies on top of it; else it has a place of its own.
      for (const auto& child : node.children) writeNode(*child, placed && !shown);
      out_.endArray();
    }
    out_.endObject();
  }

  static bool isLabel(const std::unique_ptr<Node>& node) { return node->component && node->component->name == "Label"; }

  static bool hasCaption(const Node& node) {
    return !node.operation.empty() ||
           (node.component && (node.component->name == "Button" || node.component->name == "Toggle"));
  }

  void writeCaption(const Node& node) {
    out_.beginObject().member("name", "Label").key("Label").beginObject().member("text", captionOf(node));
    out_.endObject().endObject();
  }

  void writeComponent(const Node& node, bool placed) {
    if (!node.operation.empty()) {
      out_.member("include", "ui/button").key("SpriteWidget").raw(R"({"size": [260, 54]})");
      out_.key("Button").beginObject().member("onClick", node.operation).endObject();
      return;
    }
    if (node.component == nullptr) return;
    if (node.component->name == "Label") {
      out_.key("Label").beginObject().member("text", captionOf(node));
      // A label without a place of its own lies on something shown, hence the other style.
      if (!placed) out_.member("style", "button");
      out_.key("size").raw("[260, 44]").endObject();
    } else if (const StandIn* standIn = standInFor(node.component)) {
      if (standIn->include.empty()) {
        out_.key(node.component->name).raw(standIn->fields);
      } else {
        out_.member("include", standIn->include);
      }
    } else {
      out_.key(node.component->name).raw("{}");
    }
  }

  Node root_;
  std::string lists_;
  std::string close_;
  JsonWriter out_;
  int columns_ = 1;
  int rows_ = 1;
  int next_ = 0;
};

}  // namespace

std::string plainTemplate(const ClassInfo& info) { return PlainTemplate().write(info); }

Templates::Source withPlainTemplates(Templates::Source source) {
  return [source = std::move(source)](const std::string& name) -> std::optional<std::string> {
    // An empty source is allowed and leads straight to the class search, as does a source that
    // doesn't know the name.
    if (source) {
      if (auto text = source(name)) return text;
    }
    // Takes what follows the last slash: "windows/Shop" looks for the class "Shop". Without a
    // slash rfind() gives npos, and npos + 1 wraps to 0, which takes the whole name.
    const ClassInfo* info = findClass(std::string_view(name).substr(name.rfind('/') + 1));
    return info ? std::optional(plainTemplate(*info)) : std::nullopt;
  };
}

}  // namespace engine
