#include "engine/scene/class_info.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>

namespace engine {
namespace {

std::vector<const ClassInfo*>& registry() {
  static std::vector<const ClassInfo*> classes;
  return classes;
}

auto placeOf(std::string_view name) {
  return std::lower_bound(registry().begin(), registry().end(), name,
                          [](const ClassInfo* info, std::string_view wanted) { return info->name < wanted; });
}

}  // namespace

std::string plainTypeName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                         &std::free);
  std::string name = full ? full.get() : type.name();
  const std::size_t scope = name.substr(0, name.find('<')).rfind("::");
  return scope == std::string::npos ? name : name.substr(scope + 2);
}

void registerClass(const ClassInfo& info) {
  const auto place = placeOf(info.name);
  if (place == registry().end() || (*place)->name != info.name) registry().insert(place, &info);
}

const ClassInfo* findClass(std::string_view name) {
  const auto place = placeOf(name);
  return place != registry().end() && (*place)->name == name ? *place : nullptr;
}

const std::vector<const ClassInfo*>& registeredClasses() { return registry(); }

}  // namespace engine
