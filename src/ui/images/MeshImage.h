/*
 * Lets two kinds of image share one way of drawing a mesh of their own: the template takes the
 * base class as its parameter and replaces its mesh building. The setters ask for a rebuild only
 * if the pointer changes.
 */
#pragma once

#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/images/UIMeshDataBase.h"

// An image that fills a mesh in place of its rectangle.
template <class ImageClass>
class MeshImageOf : public ImageClass {
 public:
  UIMeshDataBase* Mesh() const { return meshData.Get(); }
  void SetMesh(UIMeshDataBase* mesh) { Change(meshData, mesh); }
  // Goes before the mesh.
  IMeshDrawer* Drawer() const { return drawer_.Get(); }
  void SetDrawer(IMeshDrawer* drawer) { Change(drawer_, drawer); }
  // To be called when the mesh or drawer changes inside, as setting the same pointer again does
  // nothing.
  void UpdateMesh() { this->SetVerticesDirty(); }

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;

  // Protected, so that the COMPONENT lines of the derived classes can name it.
  engine::Ref<UIMeshDataBase> meshData;

 private:
  template <class T>
  void Change(engine::Ref<T>& field, T* value) {
    if (field.Get() == value) return;
    field = value;
    UpdateMesh();
  }

  // Not named in those lines, unlike meshData.
  engine::Ref<IMeshDrawer> drawer_;
};

class MeshImage : public MeshImageOf<SplitAlphaImage> {
  COMPONENT(MeshImage, SplitAlphaImage, meshData)
};
class MeshRawImage : public MeshImageOf<SplitAlphaRawImage> {
  COMPONENT(MeshRawImage, SplitAlphaRawImage, meshData)
};
