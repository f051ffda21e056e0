#pragma once

#include <epoxy/gl.h>

#include <cstdint>
#include <utility>

// The drawing device from the inside. Only this folder's sources and those that draw in
// their own way include it.
namespace engine::gl {

bool ready();
// A new number for each window: what belonged to an older one is gone with it.
int generation();
void open();
void close();

// Frees a device object unless its window has gone.
template <auto Free>
class Name {
 public:
  Name() = default;
  explicit Name(GLuint id) : id_(id), generation_(gl::generation()) {}
  Name(Name&& other) noexcept : id_(std::exchange(other.id_, 0)), generation_(other.generation_) {}
  Name& operator=(Name&& other) noexcept {
    std::swap(id_, other.id_);
    std::swap(generation_, other.generation_);
    return *this;
  }
  ~Name() {
    if (id_ != 0 && generation_ == gl::generation() && gl::ready()) Free(id_);
  }

  GLuint id() const { return id_; }
  bool valid() const { return id_ != 0 && generation_ == gl::generation(); }

 private:
  GLuint id_ = 0;
  int generation_ = 0;
};

void freeBuffer(GLuint id);
void freeTexture(GLuint id);
void freeVertexArray(GLuint id);
void freeFramebuffer(GLuint id);
void freeRenderbuffer(GLuint id);
void freeProgram(GLuint id);

using Buffer = Name<freeBuffer>;
using TextureName = Name<freeTexture>;
using VertexArray = Name<freeVertexArray>;
using Framebuffer = Name<freeFramebuffer>;
using Renderbuffer = Name<freeRenderbuffer>;
using Program = Name<freeProgram>;

Buffer makeBuffer();
TextureName makeTexture();
VertexArray makeVertexArray();
Framebuffer makeFramebuffer();
Renderbuffer makeRenderbuffer();

// Binds a texture to be filled, without disturbing those that a drawing has bound already.
void bindForUpload(GLuint texture);
// Makes the window the place where drawing goes.
void bindWindow();

}  // namespace engine::gl
