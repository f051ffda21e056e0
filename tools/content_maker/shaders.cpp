#include <map>

#include "engine/graphics/shader.h"
#include "engine/graphics/standard_shaders.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr std::string_view kShader = ".glsl", kPartOfOthers = ".inc.glsl";
constexpr const char* kBuiltIn = "shaders/";
constexpr const char* kBundled = "bundles/shaders/";  // for content that is newer than the client

}  // namespace

// Shaders are used as they are written. Whether the device takes their code only shows where there is one.
void makeShaders(Workshop& workshop) {
  std::map<std::string, std::string> files;
  for (const std::string folder : {kBuiltIn, kBundled}) {
    for (const std::string& file : workshop.listBelow(folder)) {
      const std::string text = workshop.read(folder + file).value_or("");
      if (!files.emplace(file, text).second) workshop.fault(folder + file, "a built-in shader has this name");
      if (folder == kBuiltIn) workshop.writeBuiltIn(folder + file, text);
    }
  }
  engine::setShaderSource([files](const std::string& file) {
    const auto found = files.find(file);
    return found != files.end() ? std::optional(found->second) : std::nullopt;
  });
  for (const auto& [file, text] : files) {
    if (!file.ends_with(kShader) || file.ends_with(kPartOfOthers)) continue;
    const std::string name = file.substr(0, file.size() - kShader.size());
    if (!engine::standardShader(name).empty()) workshop.fault("shaders/" + file, "the name belongs to the engine");
    engine::Shader::parse(name, text);  // tells what is wrong with it
  }
}

}  // namespace content
