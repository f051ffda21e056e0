/*
 * Keeps the table from class names to class infos and derives those names from C++ types. The
 * table stores views of the names and pointers to the infos, so a registered info must outlive it
 * and keep its name unchanged.
 */
#include "engine/scene/class_info.h"

#include <cxxabi.h>

#include <cstdlib>
#include <map>

#include "engine/core/log.h"

namespace engine {
namespace {

struct Registered {
  const ClassInfo* info;
  std::source_location place;
};

// Made at the first call, so classes can register during static initialization in whatever order
// that runs.
std::map<std::string_view, Registered>& registry() {
  static std::map<std::string_view, Registered> classes;
  return classes;
}

std::string fullTypeName(const std::type_info& type) {
  int status = 0;
  // The demangler allocates its result with malloc, hence free as the deleter.
  const std::unique_ptr<char, decltype(&std::free)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                         &std::free);
  return full ? full.get() : type.name();
}

std::string nameAndPlace(const Registered& one) {
  return fullTypeName(*one.info->type) + " (" + one.place.file_name() + ":" + std::to_string(one.place.line()) + ")";
}

}  // namespace

std::string plainTypeName(const std::type_info& type) {
  const std::string name = fullTypeName(type);
  // Looks for the scope only before the template arguments: "engine::Pool<game::Shot>" becomes
  // "Pool<game::Shot>", not "Shot>".
  const std::size_t scope = name.substr(0, name.find('<')).rfind("::");
  return scope == std::string::npos ? name : name.substr(scope + 2);
}

void registerClass(const ClassInfo& info, const std::source_location& place) {
  const Registered added{&info, place};
  const auto [known, isNew] = registry().emplace(info.name, added);
  if (isNew || *known->second.info->type == *info.type) return;
  logError("Two components are called \"" + info.name + "\": " + nameAndPlace(known->second) + " and " +
           nameAndPlace(added));
  std::abort();
}

const ClassInfo* findClass(std::string_view name) {
  const auto found = registry().find(name);
  return found != registry().end() ? found->second.info : nullptr;
}

}  // namespace engine
