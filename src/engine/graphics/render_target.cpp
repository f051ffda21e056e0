/*
 * Lets cameras draw into a texture, with or without several samples a pixel, and keeps a pool of
 * targets for passing use. Nothing is made on the device until gpu() is called, which also
 * rebuilds after a change of size and merges the samples that were drawn. bind() goes through
 * gpu() and then marks the target as drawn into, so drawing that goes on after a merge needs
 * another bind() to reach the texture.
 */
#include "engine/graphics/render_target.h"

#include <algorithm>
#include <vector>

#include "engine/core/find.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/gpu_texture.h"

namespace engine {

struct RenderTarget::Impl {
  int samples = 0;
  Depth kind = Depth::Yes;
  gl::Framebuffer frame;  // what is drawn into
  gl::Renderbuffer depth;
  gl::Renderbuffer smooth;  // several samples a pixel, until they are merged into the texture
  // Holds the texture when there are several samples; otherwise the texture is attached to `frame`
  // itself.
  gl::Framebuffer merged;
  bool unmerged = false;

  void build(GpuTexture& texture);
  void merge(const GpuTexture& texture);
};

// Leaves `frame` bound, which gpu() relies on for its first clear.
void RenderTarget::Impl::build(GpuTexture& texture) {
  const auto storage = [&](GLuint buffer, GLenum format) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, texture.width(), texture.height());
  };
  const auto attachTexture = [&] {
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.id(), 0);
  };
  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  // The limit is kept: 8 samples on a device that has at most 4 become 4, also for later rebuilds.
  samples = std::min(samples, static_cast<int>(most));

  if (samples > 0) {
    merged = gl::makeFramebuffer();
    glBindFramebuffer(GL_FRAMEBUFFER, merged.id());
    attachTexture();
  }
  frame = gl::makeFramebuffer();
  glBindFramebuffer(GL_FRAMEBUFFER, frame.id());
  if (samples > 0) {
    smooth = gl::makeRenderbuffer();
    storage(smooth.id(), GL_RGBA8);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, smooth.id());
  } else {
    attachTexture();
  }
  unmerged = false;
  if (kind == Depth::No) return;
  depth = gl::makeRenderbuffer();
  // Depth gets the same number of samples as the color, without which the framebuffer would not be
  // complete.
  storage(depth.id(), GL_DEPTH24_STENCIL8);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth.id());
}

// Blends the samples of each pixel into the texture, at most once after each bind().
void RenderTarget::Impl::merge(const GpuTexture& texture) {
  if (!unmerged) return;
  unmerged = false;
  GLint before = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
  // A blit is cut off by the scissor, so a leftover one would merge only part of the picture.
  glDisable(GL_SCISSOR_TEST);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame.id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, merged.id());
  glBlitFramebuffer(0, 0, texture.width(), texture.height(), 0, 0, texture.width(), texture.height(),
                    GL_COLOR_BUFFER_BIT, GL_NEAREST);
  // Sets both the reading and the drawing side to what was drawn into before, so a merge in the
  // middle of other drawing doesn't redirect it.
  glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
}

RenderTarget::RenderTarget(int width, int height, int samples, Depth depth)
    : Texture(std::max(width, 1), std::max(height, 1), TextureFilter::Linear, TextureWrap::Clamp),
      impl_(std::make_unique<Impl>()) {
  impl_->samples = samples;
  impl_->kind = depth;
}

RenderTarget::~RenderTarget() = default;

Depth RenderTarget::depth() const { return impl_->kind; }

// Only notes the size. The next gpu() sees the difference and builds a new, cleared texture, so
// the old picture is lost.
void RenderTarget::resize(int width, int height) {
  width_ = std::max(width, 1);
  height_ = std::max(height, 1);
}

GpuTexture* RenderTarget::gpu() {
  if (!gl::ready()) return nullptr;
  if (!gpu_ || !gpu_->valid() || gpu_->width() != width_ || gpu_->height() != height_) {
    gpu_ = std::make_unique<GpuTexture>(width_, height_);
    GLint before = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    impl_->build(*gpu_);
    glClearColor(0, 0, 0, 0);
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
  }
  impl_->merge(*gpu_);
  return gpu_.get();
}

bool RenderTarget::bind() {
  if (gpu() == nullptr) return false;
  glBindFramebuffer(GL_FRAMEBUFFER, impl_->frame.id());
  // Must come after gpu(), which merges what was drawn earlier and takes the mark away.
  impl_->unmerged = impl_->samples > 0;
  return true;
}

void RenderTarget::clear(const Color& color) {
  if (!bind()) return;
  glDisable(GL_SCISSOR_TEST);
  // A clear obeys the masks and the scissor; a pass that left depth writing off would otherwise
  // keep the old depth.
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glDepthMask(GL_TRUE);
  glClearColor(color.r, color.g, color.b, color.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void RenderTarget::makeMipmaps() {
  if (GpuTexture* texture = gpu()) texture->makeMipmaps();
  setFilter(TextureFilter::Mipmaps);
}

Image RenderTarget::read() const {
  // Only what is already on the device is merged and read.
  auto& self = const_cast<RenderTarget&>(*this);
  if (self.gpu() == nullptr) return Image(width_, height_);
  // Pixels can't be read from a framebuffer with several samples, so the merged one is read then.
  glBindFramebuffer(GL_FRAMEBUFFER, impl_->samples > 0 ? impl_->merged.id() : impl_->frame.id());
  return readFrame(width_, height_);
}

namespace {

std::vector<std::shared_ptr<RenderTarget>>& idleTargets() {
  static std::vector<std::shared_ptr<RenderTarget>> targets;
  return targets;
}

}  // namespace

// A pooled target still holds what was last drawn into it. The sizes are raised to 1 as in the
// constructor, so a request for 0 by 0 finds a target of 1 by 1.
std::shared_ptr<RenderTarget> takeTarget(int width, int height, Depth depth) {
  auto& idle = idleTargets();
  const auto found = std::find_if(idle.begin(), idle.end(), [&](const auto& target) {
    return target->width() == std::max(width, 1) && target->height() == std::max(height, 1) && target->depth() == depth;
  });
  if (found == idle.end()) return std::make_shared<RenderTarget>(width, height, 0, depth);
  std::shared_ptr<RenderTarget> target = std::move(*found);
  idle.erase(found);
  return target;
}

void giveBack(std::shared_ptr<RenderTarget> target) {
  constexpr std::size_t kMostIdle = 16;
  if (!target) return;
  auto& idle = idleTargets();
  // A target that stood in the list twice would be handed to two users at once.
  if (contains(idle, target)) return;
  // The next user expects the settings of a new target, and makeMipmaps() for one changes the
  // filter.
  target->setFilter(TextureFilter::Linear);
  target->setWrap(TextureWrap::Clamp);
  // The one that has been idle longest goes first.
  if (idle.size() == kMostIdle) idle.erase(idle.begin());
  idle.push_back(std::move(target));
}

void dropIdleTargets() { idleTargets().clear(); }

}  // namespace engine
