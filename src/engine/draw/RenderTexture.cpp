/*
 * Makes textures that can be drawn into, and binds, reads and copies render targets. A framebuffer
 * is made when a pair of colour and depth textures is first bound, then found again by their
 * handles until one of the two is released or resized. Temporary textures travel between their
 * users and a pool: the deleter of their shared pointer puts them back, and TrimPool drops those
 * that lie there too long.
 */
#include "engine/draw/RenderTexture.h"

#include <algorithm>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/device/Screen.h"
#include "engine/draw/Gl.h"
#include "engine/draw/GraphicsContext.h"

namespace engine {
namespace {

struct Framebuffer {
  uint32_t color;
  uint32_t depth;
  uint32_t handle;
};
std::vector<Framebuffer> framebuffers;

// A handle of 0 leaves that attachment out. The new framebuffer stays bound afterwards, so callers
// that need another one must bind it after this.
uint32_t MakeFramebuffer(uint32_t color, uint32_t depth) {
  uint32_t handle;
  glGenFramebuffers(1, &handle);
  gl::BindFramebuffer(handle);
  if (color) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color, 0);
  if (depth) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
  GLenum colors = color ? GL_COLOR_ATTACHMENT0 : GL_NONE;
  glDrawBuffers(1, &colors);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
    // Only logged: the handle is returned and cached all the same, so the message comes once for a
    // pair and not with each bind.
    LogError("draw", "this device can't draw into such a render texture");
  }
  return handle;
}

uint32_t FramebufferOf(uint32_t color, uint32_t depth) {
  for (const Framebuffer& known : framebuffers) {
    if (known.color == color && known.depth == depth) return known.handle;
  }
  return framebuffers.emplace_back(color, depth, MakeFramebuffer(color, depth)).handle;
}

// Must run before a texture goes. GL may give its number to a new texture, and an old entry would
// then be taken for a match. One texture can be in several pairs, so all entries are searched.
void ForgetFramebuffers(uint32_t texture) {
  std::erase_if(framebuffers, [texture](const Framebuffer& known) {
    bool uses = known.color == texture || known.depth == texture;
    if (uses) gl::DeleteFramebuffer(known.handle);
    return uses;
  });
}

struct Unused {
  std::unique_ptr<RenderTexture> texture;
  int frames = 0; // since it was given back
};
// Left alone when the process ends: the driver may have ended before.
std::vector<Unused>& pool = *new std::vector<Unused>;
const ClearedOnReset poolCleared([] { pool.clear(); });

void GiveBack(RenderTexture* texture) {
  pool.push_back({std::unique_ptr<RenderTexture>(texture)});
}

} // namespace

RenderTexture::RenderTexture(int width, int height, TextureFormat format, DepthBuffer depth, Mipmaps mipmaps)
    : Texture(width, height, format, mipmaps, Unfilled()) {
  Begin(depth);
}

// Used by the constructor and by Resize, once the size is final. A texture of format Depth is its
// own depth and gets no second one. Fresh storage has undefined content, hence the clearing; this
// target stays bound.
void RenderTexture::Begin(DepthBuffer depth) {
  if (depth == DepthBuffer::Yes && Format() != TextureFormat::Depth) {
    glGenTextures(1, &depthHandle_);
    gl::EditTexture(depthHandle_);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, Width(), Height());
  }
  RenderTarget{this}.Bind();
  gl::Clear(Color::Clear, true);
}

RenderTexture::~RenderTexture() {
  ForgetFramebuffers(Handle());
  ReleaseDepth();
}

void RenderTexture::ReleaseDepth() {
  if (!depthHandle_) return;
  ForgetFramebuffers(depthHandle_);
  gl::DeleteTexture(std::exchange(depthHandle_, 0));
}

void RenderTexture::Resize(int width, int height) {
  // Noted first, because ReleaseDepth sets the handle to 0 and Begin has to know whether to make a
  // new one.
  const DepthBuffer depth{depthHandle_ != 0};
  ForgetFramebuffers(Handle());
  ReleaseDepth();
  Replace(width, height);
  Begin(depth);
}

bool RenderTexture::IsSupported(TextureFormat format) {
  // The extensions can only be asked for with a current context. With just the half-float one,
  // RgbaHalf and RHalf are supported but RFloat isn't.
  GraphicsContext::Current();
  static const bool anyFloat = epoxy_has_gl_extension("GL_EXT_color_buffer_float");
  static const bool half = anyFloat || epoxy_has_gl_extension("GL_EXT_color_buffer_half_float");
  if (format == TextureFormat::RFloat) return anyFloat;
  return half || (format != TextureFormat::RgbaHalf && format != TextureFormat::RHalf);
}

std::shared_ptr<RenderTexture> RenderTexture::Temporary(int width, int height, TextureFormat format,
                                                        DepthBuffer depth) {
  // A Depth texture has depth even when none was asked for. Without the last condition, such a
  // request would never match one in the pool.
  auto fits = [&](const Unused& unused) {
    const RenderTexture& texture = *unused.texture;
    return texture.Width() == width && texture.Height() == height && texture.Format() == format &&
           texture.HasDepth() == (depth == DepthBuffer::Yes || format == TextureFormat::Depth);
  };
  auto found = std::ranges::find_if(pool, fits);
  if (found == pool.end()) return {new RenderTexture(width, height, format, depth), GiveBack};
  // Released before the entry is erased, which would otherwise delete the texture.
  RenderTexture* texture = found->texture.release();
  pool.erase(found);
  // The last user may have changed these. The pixels are left as they were.
  texture->SetFilter(TextureFilter::Bilinear);
  texture->SetWrap(TextureWrap::Clamp);
  return {texture, GiveBack};
}

void RenderTexture::TrimPool() {
  constexpr int patience = 60;
  // Counts before it compares: an entry outlasts 60 calls and goes in the 61st. One that is taken
  // and given back starts again from 0.
  std::erase_if(pool, [](Unused& unused) { return ++unused.frames > patience; });
}

Vector2 RenderTarget::Size() const {
  const RenderTexture* texture = color ? color : depth;
  return texture ? texture->Size() : Screen::Current().Size();
}

void RenderTarget::Bind() const {
  if (color || depth) {
    // A Depth texture given as `color` is attached as depth alone, through its DepthHandle.
    bool hasColor = color && color->Format() != TextureFormat::Depth;
    gl::BindFramebuffer(FramebufferOf(hasColor ? color->Handle() : 0, (depth ? depth : color)->DepthHandle()));
  } else if (RenderTexture* screen = GraphicsContext::Current().ScreenTexture()) {
    gl::BindFramebuffer(FramebufferOf(screen->Handle(), screen->DepthHandle()));
  } else {
    gl::BindFramebuffer(0);
  }
  // The viewport belongs to the context and not to the framebuffer, so it has to be set with each
  // bind.
  Vector2 size = Size();
  gl::SetScissor({});
  gl::SetViewport({0, 0, size.x, size.y});
}

Picture RenderTarget::Read() const {
  Bind();
  Vector2 size = Size();
  Picture picture{int(size.x), int(size.y), {}};
  // glReadPixels starts with the bottom row, as Picture does, so nothing is turned over.
  picture.pixels.resize(size_t(picture.width) * size_t(picture.height));
  TextureFormat format = color ? color->Format() : TextureFormat::Rgba8;
  if (format == TextureFormat::Rgba8 || format == TextureFormat::R8) {
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  } else {
    // Float formats are read as floats and then converted. This writes straight into Color, which
    // must therefore stay four floats in the order r, g, b, a.
    std::vector<Color> bright(picture.pixels.size());
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_FLOAT, bright.data());
    std::ranges::transform(bright, picture.pixels.begin(), [](const Color& pixel) { return Color32(pixel); });
  }
  return picture;
}

std::shared_ptr<RenderTexture> RenderTarget::Take() const {
  Vector2 size = Size();
  auto taken = RenderTexture::Temporary(int(size.x), int(size.y), color ? color->Format() : TextureFormat::Rgba8);
  taken->SetFilter(color ? color->Filter() : TextureFilter::Bilinear);
  uint32_t to = FramebufferOf(taken->Handle(), taken->DepthHandle());
  // Comes after the lines above, since making the copy or its framebuffer may bind something else;
  // the copying reads from what is bound.
  Bind();
  gl::CopyBoundTo(to, int(size.x), int(size.y));
  return taken;
}

} // namespace engine
