/*
 * Builds a Shader from its text, line by line. A line that starts with "@" is a command and ends
 * the code before it, except for @include, which adds to that code; other lines are appended to
 * the code that is open. Commands fill the properties, keywords and passes of the shader, so their
 * order matters: what follows @like changes the copy, and what stood before it is replaced. The
 * first error stops the reading, and its text names the line.
 */
#include "engine/graphics/shader_reader.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/core/text.h"

namespace engine {
namespace {

template <class T>
using WordTable = std::initializer_list<std::pair<std::string_view, T>>;

// Looks a word up and sets the value; an unknown word leaves the value as it was and gives false.
template <class T>
bool choose(std::string_view word, T& value, WordTable<T> table) {
  for (const auto& [name, meaning] : table) {
    if (name == word) {
      value = meaning;
      return true;
    }
  }
  return false;
}

// Several spaces in a row leave empty parts, which are dropped. The words are views into the line,
// which copying by @like relies on.
std::vector<std::string_view> wordsOf(std::string_view line) {
  std::vector<std::string_view> words;
  for (const std::string_view word : split(line, ' ')) {
    if (!trim(word).empty()) words.push_back(trim(word));
  }
  return words;
}

std::optional<Vec4> textureColor(std::string_view word) {
  Vec4 value(1);
  const bool known = choose<Vec4>(
      word, value,
      {{"white", Vec4(1)}, {"black", Vec4(0, 0, 0, 1)}, {"clear", Vec4(0)}, {"gray", Vec4(0.5f, 0.5f, 0.5f, 1)}});
  return known ? std::optional(value) : std::nullopt;
}

}  // namespace

// Gives null after an error, with the reason in error(). A shader may consist of @like alone, as
// the passes it took over count as its code.
std::shared_ptr<Shader> ShaderReader::read() {
  shader_ = Shader::make();
  shader_->name_ = name_;
  for (const std::string_view line : split(text_, '\n')) {
    ++line_;
    readLine(line);
    if (!error_.empty()) return nullptr;
  }
  if (shader_->passes_.empty()) fail("no code");
  return error_.empty() ? shader_ : nullptr;
}

void ShaderReader::readLine(std::string_view line) {
  constexpr std::string_view kInclude = "@include ";
  if (code_ != nullptr && startsWith(line, kInclude)) return include(trim(line.substr(kInclude.size())));
  if (!startsWith(line, "@")) {
    // Lines outside of code are skipped, so free text may stand between the commands.
    if (code_ != nullptr) code_->append(line).append("\n");
    return;
  }
  // The commands below may add, replace or clear passes, which would leave this pointer aimed at a
  // text that is gone.
  code_ = nullptr;
  readCommand(wordsOf(line));
}

// @vertex, @fragment and @pass are handled first because they need no value; for the others a
// missing value is an error.
void ShaderReader::readCommand(const std::vector<std::string_view>& words) {
  const std::string_view command = words[0];
  const std::string_view value = words.size() > 1 ? words[1] : std::string_view();

  if (command == "@vertex" || command == "@fragment") {
    code_ = command == "@vertex" ? &pass().vertex : &pass().fragment;
    // Messages of the compiler then name the line of the whole text.
    *code_ = "#line " + std::to_string(line_ + 1) + "\n";
  } else if (command == "@pass") {
    // The first pass of its own that a shader has replaces those that it took over with @like.
    if (std::exchange(passInherited_, false)) shader_->passes_.clear();
    shader_->passes_.emplace_back();
  } else if (value.empty()) {
    fail("a line that isn't understood");
  } else if (command == "@like") {
    // Names may hold spaces, as in "Toon(Widget Clipping)".
    copyFrom({value.data(), words.back().data() + words.back().size()});
  } else if (command == "@queue") {
    const auto queue = parseInt(value);
    if (queue) shader_->renderQueue_ = static_cast<int>(*queue);
    if (!queue) fail("no number");
  } else if (command == "@property") {
    readProperty(words);
  } else if (command == "@keywords") {
    for (std::size_t i = 1; i < words.size(); ++i) shader_->keywords_.emplace_back(words[i]);
    // GpuProgram variants are told apart by a number with 16 bits for keywords, the next bit being
    // the skinning. Keywords taken over count, too.
    if (shader_->keywords_.size() > 16) fail("more than 16 keywords");
  } else if (!readState(words)) {
    fail("a line that isn't understood");
  }
}

// Reads a line such as "_Tint color 1 0.5 0 1" into a value of x 1, y 0.5, z 0, w 1. At most four
// numbers are read, and those left out stay 0.
void ShaderReader::readProperty(const std::vector<std::string_view>& words) {
  ShaderProperty property;
  property.id = PropertyId(words[1]);
  const std::string_view kind = words.size() > 2 ? words[2] : std::string_view();
  const bool known = choose<PropertyType>(kind, property.type,
                                          {{"float", PropertyType::Float},
                                           {"color", PropertyType::Color},
                                           {"vector", PropertyType::Vector},
                                           {"texture", PropertyType::Texture},
                                           {"floats", PropertyType::FloatArray},
                                           {"vectors", PropertyType::VectorArray}});
  if (!known) return fail("an unknown kind of property");

  if (property.type == PropertyType::Texture) {
    // For a texture the value holds the color that its word stands for; without a word it is
    // white.
    const auto color = textureColor(words.size() > 3 ? words[3] : "white");
    if (!color) return fail("an unknown texture");
    property.value = *color;
  } else {
    for (std::size_t i = 3; i < std::min<std::size_t>(words.size(), 7); ++i) {
      const auto number = parseFloat(words[i]);
      if (!number) return fail("no number");
      property.value[static_cast<int>(i - 3)] = *number;
    }
  }
  if (property.type == PropertyType::FloatArray || property.type == PropertyType::VectorArray) {
    // For arrays the first number is the length, not a value: "floats 8" gives a count of 8 with
    // zeros, "floats 100" is cut to 64, and no number gives 1.
    property.count = std::clamp(static_cast<int>(property.value.x), 1, 64);
    property.value = Vec4(0);
  }
  // A later line for the same property wins, which lets a shader change a default that it took
  // over.
  std::erase_if(shader_->properties_, [&](const ShaderProperty& p) { return p.id == property.id; });
  shader_->properties_.push_back(property);
}

// Sets one state on the passes it applies to; false for an unknown command or word. Being the last
// to be asked, it also decides whether a command exists at all.
bool ShaderReader::readState(const std::vector<std::string_view>& words) {
  const std::string_view command = words[0], value = words[1];
  // A state line before any @pass of a shader that is like another changes all it took over.
  if (shader_->passes_.empty()) shader_->passes_.emplace_back();
  // After @like, with three passes taken over, a line changes passes 0 to 2; once a @pass has
  // begun, only the newest one.
  const std::size_t first = passInherited_ ? 0 : shader_->passes_.size() - 1;
  bool understood = true;
  for (std::size_t i = first; i < shader_->passes_.size(); ++i) {
    RenderState& state = shader_->passes_[i].state;
    const WordTable<bool> kSwitch = {{"on", true}, {"off", false}};
    if (command == "@blend") {
      understood &= choose<Blend>(value, state.blend,
                                  {{"off", Blend::Off},
                                   {"alpha", Blend::Alpha},
                                   {"add", Blend::Add},
                                   {"multiply", Blend::Multiply},
                                   {"premultiplied", Blend::Premultiplied}});
    } else if (command == "@cull") {
      understood &= choose<Cull>(value, state.cull, {{"off", Cull::Off}, {"front", Cull::Front}, {"back", Cull::Back}});
    } else if (command == "@depth") {
      understood &= choose<Compare>(value, state.depthTest,
                                    {{"off", Compare::Off},
                                     {"less", Compare::Less},
                                     {"less-equal", Compare::LessEqual},
                                     {"equal", Compare::Equal},
                                     {"greater-equal", Compare::GreaterEqual},
                                     {"always", Compare::Always}});
    } else if (command == "@depth-write") {
      understood &= choose<bool>(value, state.depthWrite, kSwitch);
    } else if (command == "@color-write") {
      understood &= choose<bool>(value, state.colorWrite, kSwitch);
    } else if (command == "@in-front") {
      understood &= choose<bool>(value, state.inFront, kSwitch);
    } else if (command == "@stencil") {
      understood &= choose<StencilUse>(
          value, state.stencil,
          {{"off", StencilUse::Off}, {"write", StencilUse::Write}, {"equal", StencilUse::DrawWhereEqual}});
      // A missing number counts as 0.
      const auto number = parseInt(words.size() > 2 ? words[2] : "0");
      state.stencilRef = static_cast<std::uint16_t>(number.value_or(0));
    } else {
      return false;
    }
  }
  return understood;
}

// Replaces queue, properties, keywords and passes as a whole, but keeps the shader's own name.
// Keywords that are added later come after the copied ones, so the copied ones keep their bits.
void ShaderReader::copyFrom(std::string_view name) {
  const std::shared_ptr<const Shader> other = findShader(name);
  if (!other) return fail("an unknown shader to be like");
  shader_->renderQueue_ = other->renderQueue_;
  shader_->properties_ = other->properties_;
  shader_->keywords_ = other->keywords_;
  shader_->passes_ = other->passes_;
  passInherited_ = true;
}

void ShaderReader::include(std::string_view name) {
  const std::optional<std::string> text = shaderFile(std::string(name) + ".inc.glsl");
  if (!text) return fail("an unknown file to include");
  code_->append("#line 1\n").append(*text).append("\n#line " + std::to_string(line_ + 1) + "\n");
}

// Gives the newest pass and makes one if there is none, so a shader with a single pass needs no
// @pass line.
ShaderPass& ShaderReader::pass() {
  if (shader_->passes_.empty()) shader_->passes_.emplace_back();
  return shader_->passes_.back();
}

void ShaderReader::fail(std::string_view reason) {
  // The first reason is kept, as later ones may only follow from it.
  if (error_.empty()) error_ = "line " + std::to_string(line_) + ": " + std::string(reason);
}

}  // namespace engine
