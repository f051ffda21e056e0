/*
 * Holds the state of one walk through a shader text. The fields aren't reset, so a reader serves a
 * single read(), and name and text must outlive it.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/shader.h"

namespace engine {

// Reads the "@" lines of a shader text.
class ShaderReader {
 public:
  ShaderReader(std::string_view name, std::string_view text) : name_(name), text_(text) {}

  std::shared_ptr<Shader> read();
  const std::string& error() const { return error_; }

 private:
  void readLine(std::string_view line);
  void readCommand(const std::vector<std::string_view>& words);
  void readProperty(const std::vector<std::string_view>& words);
  bool readState(const std::vector<std::string_view>& words);
  void copyFrom(std::string_view name);
  void include(std::string_view name);
  ShaderPass& pass();
  void fail(std::string_view reason);

  std::string_view name_;
  std::string_view text_;
  std::shared_ptr<Shader> shader_;
  // Where lines of code go, inside the newest pass; null outside of code.
  std::string* code_ = nullptr;
  int line_ = 0;
  // True after @like until a @pass begins the shader's own passes.
  bool passInherited_ = false;
  std::string error_;
};

}  // namespace engine
