#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ref.h"

namespace engine {

class SceneObject;
class World;

// The world's templates by name, read from their text when first asked for. They stay for the scene that asked for
// them, with those that they are made of: what lives across scenes keeps no template, but asks anew.
class Templates {
 public:
  // Gives the text of a template, or nothing where there is none.
  using Source = std::function<std::optional<std::string>(const std::string& name)>;

  explicit Templates(World& world) : world_(world) {}
  void setSource(Source source) { source_ = std::move(source); }
  // Asked first: makes templates that aren't text, as models are; none for the others.
  using Maker = std::function<SceneObject*(World&, const std::string& name)>;
  void setMaker(Maker maker) { maker_ = std::move(maker); }

  SceneObject* find(std::string_view name);  // none where it is missing or broken, with one log line
  // Enters a tree made by code; it must have been made by World::createStored.
  void add(std::string name, SceneObject& stored);
  void forget(std::string_view name);
  void forgetMissing();  // so that they are looked for again

  void startScene() { ++scene_; }
  // Destroys what nobody has asked for since the scene began. What code has added stays.
  void dropUnused();

 private:
  struct Entry {
    Ref<SceneObject> tree;
    std::vector<std::string> parts;  // templates that it includes or refers to
    int scene = 0;                   // that asked for it last
  };
  static constexpr int kAlways = -1;

  void read(Entry& entry, const std::string& name);
  void keepParts(const Entry& entry);

  World& world_;
  Source source_;
  Maker maker_;
  std::map<std::string, Entry, std::less<>> templates_;
  Entry* reading_ = nullptr;
  int scene_ = 0;
};

}  // namespace engine
