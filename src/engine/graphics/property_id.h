#pragma once

#include <string>
#include <string_view>

namespace engine {

// A material property's name as a small number. Keep it in a static where it is used every frame.
class PropertyId {
 public:
  PropertyId() = default;
  PropertyId(std::string_view name);
  PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
  PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}

  const std::string& name() const;
  friend bool operator==(PropertyId, PropertyId) = default;

 private:
  int index_ = -1;
};

}  // namespace engine
