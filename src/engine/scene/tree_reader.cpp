/*
 * Builds templates and scenes from JSON text. The text is parsed, then one walk creates objects
 * and components and queues the components with their JSON; after it the queue is run twice, for
 * the fields and for the child bindings. Both kinds are read below a root from createStored(), so
 * nothing becomes active meanwhile. A template keeps that root, while a scene hands the root's
 * children to the world and drops it. Mistakes inside readable JSON are logged and reading goes
 * on; text that can't be parsed makes the whole read fail.
 */
#include "engine/scene/tree_reader.h"

#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/scene/binding.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_cloner.h"
#include "engine/scene/world.h"

namespace engine {

class TreeReader {
 public:
  TreeReader(World& world, std::string_view file) : world_(world), file_(file) {}

  // First the whole tree, then the fields, because these may refer to any place in it.
  void read(SceneObject& root, Json json) {
    readObject(root, json);
    // Both loops below dereference the component, so entries whose component is gone have to leave
    // first.
    std::erase_if(pending_, [](const Pending& pending) { return !pending.component; });
    for (const Pending& pending : pending_) readFields(pending);
    for (const Pending& pending : pending_) bind(pending);
  }

  // Works in three rounds: all objects become roots, then all get their activity flags, then the
  // callbacks run. A callback in the first object can thus already find the last one active.
  static void moveChildrenToScene(World& world, SceneObject& holder) {
    std::vector<SceneObject*> moved;
    for (auto& child : holder.children_) {
      child->parent_ = nullptr;
      moved.push_back(child.get());
      world.roots_.push_back(std::move(child));
    }
    // The moves left null pointers in the list; they must not be there when the holder is
    // destroyed.
    holder.children_.clear();
    for (SceneObject* object : moved) object->updateActive();
    for (SceneObject* object : moved) object->runActivity(true);
  }

 private:
  struct Pending {
    Ref<Component> component;  // none where a later include replaced it
    Json fields;
    bool isIncluded;  // its own template has told what it lacks
  };

  void problem(const SceneObject& object, std::string_view what) const {
    logWarning(file_ + ": " + object.path() + ": " + std::string(what));
  }

  void readObject(SceneObject& object, Json json) {
    if (!json.isObject()) return problem(object, "an object is expected");
    if (json["name"].isText()) object.setName(std::string(json["name"].asText()));
    // The include comes before the other keys wherever it stands in the text, because it replaces
    // components and children and sets size, activity and layer. The object's own keys then
    // override the template.
    if (json["include"].exists()) include(object, json["include"].asText());
    // Built after the name and the include, so that messages show the final path.
    const BindContext context{&object, file_ + ": " + object.path()};
    for (std::size_t i = 0; i < json.size(); ++i) {
      const std::string_view key = json.key(i);
      if (key.empty()) continue;
      // A capital first letter marks a component class; other keys belong to the object itself.
      if (key[0] >= 'A' && key[0] <= 'Z') {
        readComponents(object, key, json.member(i));
      } else if (!readOwn(object, key, json.member(i), context)) {
        problem(object, "\"" + std::string(key) + "\" is no key of an object");
      }
    }
  }

  // Writes pose and activity straight into the fields, without callbacks. Keys take effect in the
  // order of the text: a layer after the children also overwrites theirs, one before them is
  // inherited by new children and can be overridden there.
  bool readOwn(SceneObject& object, std::string_view key, Json value, const BindContext& context) {
    if (key == "name" || key == "include") return true;
    if (key == "at") {
      detail::readVector(object.localPosition_, value, context);
    } else if (key == "turn") {
      detail::readVector(object.localRotation_, value, context);
    } else if (key == "size") {
      if (value.isNumber()) {
        // A single number scales evenly: 2 becomes (2, 2, 2).
        object.localScale_ = Vec3(value.asFloat());
      } else {
        detail::readVector(object.localScale_, value, context);
      }
    } else if (key == "active") {
      object.activeSelf_ = value.asBool();
    } else if (key == "layer") {
      const int layer = value.asInt();
      if (layer >= 0 && layer <= 31) {
        object.setLayerBelow(layer);
      } else {
        context.problem("a layer is a number from 0 to 31");
      }
    } else if (key == "children") {
      readChildren(object, value);
    } else {
      return false;
    }
    return true;
  }

  // Only children that came with an included template are changed in place.
  void readChildren(SceneObject& object, Json list) {
    // Counted before anything is added. With two included children, indices 0 and 1 may be changed
    // in place, while new ones start at 2; so two new children of the same name remain two
    // objects.
    const int included = object.childCount();
    for (std::size_t i = 0; i < list.size(); ++i) {
      const Json json = list[i];
      SceneObject* child = object.find(json["name"].asText());
      if (child == nullptr || child == &object || child->siblingIndex() >= included) {
        object.children_.push_back(std::make_unique<SceneObject>(world_, "Object"));
        child = object.children_.back().get();
        // Parent and layer are set before the child is read, since its messages need the path and
        // its own layer key must win.
        child->parent_ = &object;
        child->layer_ = object.layer_;
      }
      readObject(*child, json);
    }
  }

  // Clones the template and moves the contents of the copy's root into the object, which keeps its
  // own name, position and rotation. The emptied root goes at the end. A template that includes
  // itself gets no tree from find() and is reported as missing.
  void include(SceneObject& object, std::string_view name) {
    const SceneObject* original = world_.templates().find(name);
    if (original == nullptr) return problem(object, "includes the missing \"" + std::string(name) + "\"");
    std::unique_ptr<SceneObject> copy = TreeCloner(world_).clone(*original);
    object.components_ = std::move(copy->components_);
    for (auto& component : object.components_) {
      // The component still points to the copy's root, which is about to go.
      component->object_ = &object;
      pending_.push_back({component.get(), {}, true});  // may find its children only among those that are added here
    }
    object.children_ = std::move(copy->children_);
    for (auto& child : object.children_) child->parent_ = &object;
    object.localScale_ = copy->localScale_;
    object.activeSelf_ = copy->activeSelf_;
    // Layer 0 counts as not named: an object on layer 2 stays there if the template's root has 0.
    // With 5 in the object, included children on 0 and 3 end on 5 and 3.
    if (copy->layer_ != 0) object.layer_ = copy->layer_;
    for (auto& child : object.children_) giveLayer(*child, object.layer_);
  }

  // What names no layer belongs to that of its surroundings.
  static void giveLayer(SceneObject& object, int layer) {
    if (object.layer_ == 0) object.layer_ = static_cast<std::uint8_t>(layer);
    for (auto& child : object.children_) giveLayer(*child, layer);
  }

  void readComponents(SceneObject& object, std::string_view className, Json json) {
    const ClassInfo* info = findClass(className);
    if (info == nullptr) return problem(object, "there is no component \"" + std::string(className) + "\"");
    if (json.isArray()) {
      // An array adds a component for each element, even if one is present. With one there
      // already, an array of two makes three, whereas a plain object changes the first.
      for (std::size_t i = 0; i < json.size(); ++i) readComponent(object, *info, json[i], nullptr);
    } else {
      readComponent(object, *info, json, object.get(*info));
    }
  }

  void readComponent(SceneObject& object, const ClassInfo& info, Json json, Component* present) {
    Component* component = present ? present : object.attachComponent(info);
    if (component == nullptr) return problem(object, info.name + " can't stand in a scene");
    // Fields wait in the queue. A component that was there before is marked as included, so bind()
    // stays silent about it; its earlier entry, if it has one, remains.
    pending_.push_back({component, json, component == present});
  }

  void readFields(const Pending& pending) {
    Component& component = *pending.component;
    const ClassInfo& info = component.classInfo();
    const BindContext context{&component.object(), file_ + ": " + component.object().path() + ": " + info.name};
    for (std::size_t i = 0; i < pending.fields.size(); ++i) {
      const std::string_view key = pending.fields.key(i);
      if (key == "enabled") {
        // Handled apart from the described fields, since the flag belongs to the component itself.
        component.enabled_ = pending.fields.member(i).asBool();
      } else if (const Field* field = info.description->findField(key)) {
        const BindContext place{context.owner, context.place + "." + field->name};
        field->type->read(field->in(static_cast<void*>(&component)), pending.fields.member(i), place);
      } else {
        context.problem("there is no field \"" + std::string(key) + "\"");
      }
    }
  }

  void bind(const Pending& pending) {
    const Component& component = *pending.component;
    // The call does the binding and answers the fields that found nothing. It must run for
    // included components too, so the check for them stands inside the loop and silences only the
    // messages.
    for (const Field* child : bindChildren(*pending.component)) {
      if (pending.isIncluded) break;
      const ClassInfo* part = child->type->componentClass ? child->type->componentClass() : nullptr;
      problem(component.object(), component.classInfo().name + " finds no " + (part ? part->name : "object") +
                                      " at \"" + child->path + "\"");
    }
  }

  World& world_;
  std::string file_;
  std::vector<Pending> pending_;
};

namespace {

bool readTree(World& world, SceneObject& root, std::string_view text, std::string_view name) {
  JsonDocument document;
  if (!document.parse(text)) {
    logWarning(std::string(name) + ": " + document.error());
    return false;
  }
  // The reader ends with this statement, while the document that its queued JSON comes from still
  // exists.
  TreeReader(world, name).read(root, document.root());
  return true;
}

}  // namespace

SceneObject* readTemplate(World& world, std::string_view text, std::string_view name) {
  // The root is named after the last part of the name: for "props/lamp" the slash is at 5, so the
  // text from 6 on gives "lamp".
  const std::size_t slash = name.rfind('/');
  SceneObject* root = world.createStored(std::string(name.substr(slash == std::string_view::npos ? 0 : slash + 1)));
  if (readTree(world, *root, text, name)) return root;
  root->destroyNow();
  return nullptr;
}

bool readScene(World& world, std::string_view text, std::string_view name) {
  SceneObject* holder = world.createStored(std::string(name));
  const bool readable = readTree(world, *holder, text, name);
  if (readable) TreeReader::moveChildrenToScene(world, *holder);
  // Destroyed in either case. After success the children have already left, but components named
  // at the top of a scene's text go with the holder.
  holder->destroyNow();
  return readable;
}

}  // namespace engine
