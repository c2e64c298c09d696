#include "engine/ui/widgets/InputMarks.h"

#include "engine/ui/graphics/UiMesh.h"

namespace engine {

void InputMarks::Show(std::vector<Rect> marks) {
  if (marks == marks_) return;
  marks_ = std::move(marks);
  SetVerticesDirty();
}

void InputMarks::OnPopulateMesh(UiMesh& mesh) {
  for (const Rect& mark : marks_) mesh.AddQuad(mark, {0, 0, 1, 1}, Color32(GetColor()));
}

} // namespace engine
