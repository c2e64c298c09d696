#include "ui/images/ImageEx.h"

#include "ui/images/AwaitedPicture.h"

void ImageEx::OnPopulateMesh(engine::UiMesh& mesh) {
  const bool isSample = !isTold && Get<AwaitedPicture>(); // its own picture is on its way
  if (GetColor().a != 0 && !isSample) Image::OnPopulateMesh(mesh);
}
