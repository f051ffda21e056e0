/*
 * Draws depth alone into a texture that can be bound for reading afterwards. The first begin()
 * makes the texture and its framebuffer; each one binds, sets the viewport and clears. It leaves
 * all that in place, so the caller has to set its own framebuffer and viewport again after
 * drawing.
 */
#include "engine/graphics/shadow_map.h"

#include "engine/graphics/gl.h"

namespace engine {

struct ShadowMap::Impl {
  gl::TextureName depth;
  gl::Framebuffer frame;
};

ShadowMap::ShadowMap(Use use, int size) : use_(use), size_(size), impl_(std::make_unique<Impl>()) {}
ShadowMap::~ShadowMap() = default;

bool ShadowMap::begin() {
  if (!gl::ready()) return false;
  if (!impl_->frame.valid()) {
    impl_->depth = gl::makeTexture();
    gl::bindForUpload(impl_->depth.id());
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, size_, size_);
    // Without the compare mode a shader reads the plain depth, and blending neighbours would
    // invent distances between near and far things.
    const bool shadows = use_ == Use::Shadows;
    // For shadows the device compares and blends four neighbours by itself.
    if (shadows) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, shadows ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, shadows ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    impl_->frame = gl::makeFramebuffer();
    glBindFramebuffer(GL_FRAMEBUFFER, impl_->frame.id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, impl_->depth.id(), 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, impl_->frame.id());
  glViewport(0, 0, size_, size_);
  // Scissor and depth mask limit a clear as well, and leftovers of earlier drawing would let old
  // depth stand.
  glDisable(GL_SCISSOR_TEST);
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT);
  return true;
}

// With empty names frame.valid() is false, which makes the next begin() build both anew.
void ShadowMap::release() { *impl_ = {}; }

void ShadowMap::bind(int textureUnit) const {
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(textureUnit));
  glBindTexture(GL_TEXTURE_2D, impl_->depth.id());
}

}  // namespace engine
