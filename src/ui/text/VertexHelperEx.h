#pragma once

#include <optional>
#include <span>

#include "engine/math/Rect.h"
#include "engine/ui/graphics/UiMesh.h"

// Questions about the quads of a text: upper left, upper right, lower right, lower left.
namespace VertexHelperEx {

// Blanks, line feeds and tags have quads that show nothing.
bool IsSeen(std::span<const engine::UiVertex> vertices, size_t quad);
// Around those of the quads from one to before another that are seen; nothing when none is.
std::optional<engine::Rect> GetRect(std::span<const engine::UiVertex> vertices, size_t begin, size_t end);

void Move(std::span<engine::UiVertex> vertices, const engine::Vector2& way);

} // namespace VertexHelperEx
