#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/ref.h"

namespace engine {

class SceneObject;
class World;

// The world's templates by name, read from their text when first asked for.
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

 private:
  World& world_;
  Source source_;
  Maker maker_;
  std::map<std::string, Ref<SceneObject>, std::less<>> templates_;
};

}  // namespace engine
