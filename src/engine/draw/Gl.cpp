/*
 * Keeps a copy of what the driver was last told and calls OpenGL where a request differs from it.
 * Begin empties the copy and brings a new context in line; after that the setters compare, record
 * and then tell. The copy holds only as long as these states are changed here, and the Delete
 * functions clean it too, because OpenGL may give a deleted name to a new object.
 */
#include "engine/draw/Gl.h"

#include <utility>

#include "engine/draw/Mesh.h"

namespace engine::gl {
namespace {

struct Told {
  GLuint program = 0;
  GLuint vertexArray = 0;
  GLuint framebuffer = 0;
  GLuint textures[TextureUnits] = {};
  int unit = 0;
  Rect viewport;
  Rect scissor;
  RenderState state;
  bool isMirrored = false;
} told;

// Indexed by the number of the blend factor, so the order must be that of its enum.
constexpr GLenum blendFactors[] = {GL_ZERO,      GL_ONE,
                                   GL_SRC_COLOR, GL_ONE_MINUS_SRC_COLOR,
                                   GL_DST_COLOR, GL_ONE_MINUS_DST_COLOR,
                                   GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA,
                                   GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA};

// Records the value as well as comparing it: whoever gets true must make the OpenGL call, or the
// copy no longer fits.
bool Changes(GLuint& slot, GLuint value) {
  return std::exchange(slot, value) != value;
}

void Switch(GLenum feature, bool on) {
  on ? glEnable(feature) : glDisable(feature);
}

void TellBlend(const Blend& blend) {
  Switch(GL_BLEND, blend != Blend());
  glBlendFuncSeparate(blendFactors[int(blend.source)], blendFactors[int(blend.target)],
                      blendFactors[int(blend.sourceAlpha)], blendFactors[int(blend.targetAlpha)]);
}

void TellDepth(const RenderState& state) {
  // OpenGL writes depth only while the test is on, so Always with writing still needs it enabled.
  Switch(GL_DEPTH_TEST, state.depthTest != DepthTest::Always || state.writesDepth);
  glDepthFunc(GL_NEVER + GLenum(state.depthTest)); // both count in the same order
  glDepthMask(state.writesDepth);
}

void TellCull(Cull cull) {
  Switch(GL_CULL_FACE, cull != Cull::Off);
  glCullFace(cull == Cull::Front ? GL_FRONT : GL_BACK);
}

} // namespace

void Begin() {
  // An empty copy fits a new context for programs, vertex arrays, framebuffers, textures and the
  // scissor test. Blending, depth and culling are told outright, as the defaults of RenderState
  // need not be those of OpenGL.
  told = {};
  TellBlend(told.state.blend);
  TellDepth(told.state);
  TellCull(told.state.cull);
  glFrontFace(GL_CW);
  glVertexAttrib4f(GLuint(VertexPart::Color), 1, 1, 1, 1); // for vertices without colour
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

void UseProgram(GLuint program) {
  if (Changes(told.program, program)) glUseProgram(program);
}

void BindVertexArray(GLuint vertexArray) {
  if (Changes(told.vertexArray, vertexArray)) glBindVertexArray(vertexArray);
}

void BindFramebuffer(GLuint framebuffer) {
  if (Changes(told.framebuffer, framebuffer)) glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
}

void BindTexture(int unit, GLuint texture) {
  // Returns before the unit is switched, so afterwards another unit may still be the active one.
  // Drawing doesn't mind, but EditTexture does.
  if (!Changes(told.textures[unit], texture)) return;
  if (std::exchange(told.unit, unit) != unit) glActiveTexture(GL_TEXTURE0 + GLenum(unit));
  glBindTexture(GL_TEXTURE_2D, texture);
}

void EditTexture(GLuint texture) {
  // Edits use the last unit, 15, and leave the textures on the others alone. The unit is activated
  // here first because BindTexture skips that when the texture is already bound there.
  constexpr int unit = TextureUnits - 1;
  if (std::exchange(told.unit, unit) != unit) glActiveTexture(GL_TEXTURE0 + unit);
  BindTexture(unit, texture);
}

void SetViewport(const Rect& pixels) {
  if (told.viewport == pixels) return;
  told.viewport = pixels;
  glViewport(GLint(pixels.x), GLint(pixels.y), GLsizei(pixels.width), GLsizei(pixels.height));
}

void SetScissor(const Rect& pixels) {
  if (told.scissor == pixels) return;
  // The test is switched only when the width goes between nothing and something: 0 to 200 enables
  // it, 200 to 100 just moves the rectangle, 100 to 0 disables it.
  if ((told.scissor.width > 0) != (pixels.width > 0)) Switch(GL_SCISSOR_TEST, pixels.width > 0);
  told.scissor = pixels;
  if (pixels.width > 0) glScissor(GLint(pixels.x), GLint(pixels.y), GLsizei(pixels.width), GLsizei(pixels.height));
}

void Apply(const RenderState& state, bool isMirrored) {
  // The winding is no part of RenderState, so it must be handled before equal states return early.
  if (std::exchange(told.isMirrored, isMirrored) != isMirrored) glFrontFace(isMirrored ? GL_CCW : GL_CW);
  if (state == told.state) return;
  if (state.blend != told.state.blend) TellBlend(state.blend);
  if (state.depthTest != told.state.depthTest || state.writesDepth != told.state.writesDepth) TellDepth(state);
  if (state.cull != told.state.cull) TellCull(state.cull);
  if (state.writesColor != told.state.writesColor) {
    GLboolean writes = state.writesColor;
    glColorMask(writes, writes, writes, writes);
  }
  told.state = state;
}

void Clear(const std::optional<Color>& color, bool depth) {
  Apply({}); // cleared is only what may be written
  if (color) glClearColor(color->r, color->g, color->b, color->a);
  glClear((color ? GL_COLOR_BUFFER_BIT : 0) | (depth ? GL_DEPTH_BUFFER_BIT : 0));
}

// A blit is clipped by the scissor, which is therefore turned off and stays off. Only the drawing
// side is bound elsewhere, so that reading still comes from the bound framebuffer; the last line
// makes both sides agree with the copy again.
void CopyBoundTo(GLuint framebuffer, int width, int height) {
  SetScissor({});
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, told.framebuffer);
}

void DeleteProgram(GLuint program) {
  // OpenGL keeps a deleted program alive while it is in use, so it is let go first. The other
  // kinds are unbound by their deletion, and there only the copy has to follow.
  if (told.program == program) UseProgram(0);
  glDeleteProgram(program);
}

void DeleteVertexArray(GLuint vertexArray) {
  if (told.vertexArray == vertexArray) told.vertexArray = 0;
  glDeleteVertexArrays(1, &vertexArray);
}

void DeleteFramebuffer(GLuint framebuffer) {
  if (told.framebuffer == framebuffer) told.framebuffer = 0;
  glDeleteFramebuffers(1, &framebuffer);
}

void DeleteTexture(GLuint texture) {
  // One texture may be bound to several units. A name left behind would make BindTexture skip a
  // new texture that got the same one.
  for (GLuint& bound : told.textures) {
    if (bound == texture) bound = 0;
  }
  glDeleteTextures(1, &texture);
}

} // namespace engine::gl
