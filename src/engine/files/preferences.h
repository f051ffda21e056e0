#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "engine/core/current.h"

namespace engine {

// Small values that stay from run to run. The default is given at each call.
class Preferences : public Current<Preferences> {
 public:
  Preferences() = default;  // in memory only
  // Reads the file when there is one. Changes are written by save(), and when the object goes.
  explicit Preferences(std::string path);
  ~Preferences();

  int getInt(std::string_view key, int fallback = 0) const;
  float getFloat(std::string_view key, float fallback = 0) const;
  std::string getText(std::string_view key, std::string_view fallback = {}) const;

  void setInt(std::string_view key, int value) { set(key, value); }
  void setFloat(std::string_view key, float value) { set(key, value); }
  void setText(std::string_view key, std::string_view value) { set(key, std::string(value)); }

  bool has(std::string_view key) const { return values_.find(key) != values_.end(); }
  void remove(std::string_view key);
  void removeAll(std::string_view start = {}, std::string_view end = {});  // whose keys begin and end so
  bool save();

 private:
  using Value = std::variant<int, float, std::string>;

  void load();
  void set(std::string_view key, Value value);
  const Value* find(std::string_view key) const;

  std::string path_;
  std::map<std::string, Value, std::less<>> values_;
  bool changed_ = false;
};

}  // namespace engine
