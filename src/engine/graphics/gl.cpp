/*
 * Keeps whether OpenGL can be used and creates and deletes its objects, handing out each new name
 * inside an owning type.
 */
#include "engine/graphics/gl.h"

namespace engine::gl {
namespace {

bool g_ready = false;
// Moves on opening and on closing: 1 after the first open, 2 after close, 3 after the next open. A
// stored number thus shows whether either has happened since.
int g_generation = 0;

template <class Make>
GLuint make(Make function) {
  GLuint id = 0;
  function(1, &id);
  return id;
}

}  // namespace

bool ready() { return g_ready; }
int generation() { return g_generation; }

void open() {
  g_ready = true;
  ++g_generation;
}

void close() {
  g_ready = false;
  ++g_generation;
}

void freeBuffer(GLuint id) { glDeleteBuffers(1, &id); }
void freeTexture(GLuint id) { glDeleteTextures(1, &id); }
void freeVertexArray(GLuint id) { glDeleteVertexArrays(1, &id); }
void freeFramebuffer(GLuint id) { glDeleteFramebuffers(1, &id); }
void freeRenderbuffer(GLuint id) { glDeleteRenderbuffers(1, &id); }
void freeProgram(GLuint id) { glDeleteProgram(id); }

// Uses a unit of its own so that textures bound to other units stay in place. Unit 15 remains
// active afterwards.
void bindForUpload(GLuint texture) {
  constexpr GLenum kSpareUnit = GL_TEXTURE15;
  glActiveTexture(kSpareUnit);
  glBindTexture(GL_TEXTURE_2D, texture);
}

Buffer makeBuffer() { return Buffer(make(glGenBuffers)); }
TextureName makeTexture() { return TextureName(make(glGenTextures)); }
VertexArray makeVertexArray() { return VertexArray(make(glGenVertexArrays)); }
Framebuffer makeFramebuffer() { return Framebuffer(make(glGenFramebuffers)); }
Renderbuffer makeRenderbuffer() { return Renderbuffer(make(glGenRenderbuffers)); }

}  // namespace engine::gl
