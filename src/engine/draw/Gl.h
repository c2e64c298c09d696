#pragma once

#include <optional>

#include <epoxy/gl.h>

#include "engine/draw/RenderState.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"

// What the driver was last told, so that it is told nothing twice and no draw call inherits the state of another.
// Only .cpp files include this; all drawing code changes these states through here alone.
namespace engine::gl {

constexpr int TextureUnits = 16;

// Tells a new context everything once.
void Begin();

void UseProgram(GLuint program);
void BindVertexArray(GLuint vertexArray);
void BindFramebuffer(GLuint framebuffer);
void BindTexture(int unit, GLuint texture);
// For uploads and settings: binds the texture somewhere and leaves its unit active.
void EditTexture(GLuint texture);
void SetViewport(const Rect& pixels);
// Draws and clears only there; a rectangle without width stands for the whole target.
void SetScissor(const Rect& pixels);
// Mirrored triangles show their front where their corners go the other way round.
void Apply(const RenderState& state, bool isMirrored = false);

// Clears the scissor's part of the bound target.
void Clear(const std::optional<Color>& color, bool depth);

// Copies the colours of the bound framebuffer into another one of the same size.
void CopyBoundTo(GLuint framebuffer, int width, int height);

// A deleted name may be given out again.
void DeleteProgram(GLuint program);
void DeleteVertexArray(GLuint vertexArray);
void DeleteFramebuffer(GLuint framebuffer);
void DeleteTexture(GLuint texture);

} // namespace engine::gl
