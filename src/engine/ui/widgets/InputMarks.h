#pragma once

#include <vector>

#include "engine/math/Rect.h"
#include "engine/ui/graphics/MeshGraphic.h"

namespace engine {

// Shows the caret or the selection of an input field, which makes it as a child of its text.
class InputMarks final : public MeshGraphic {
 public:
  void Show(std::vector<Rect> marks);

 protected:
  void OnPopulateMesh(UiMesh& mesh) override;

 private:
  std::vector<Rect> marks_;

  COMPONENT(InputMarks, MeshGraphic)
};

} // namespace engine
