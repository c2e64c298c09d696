#pragma once

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/images/IMeshDrawer.h"

// A form that designers made, for widgets to show their picture in. Several may share one.
class UIMeshDataBase : public engine::Asset, public IMeshDrawer {
 public:
  virtual bool IsValid() const = 0; // otherwise it draws nothing
  void Dirty() { isDirty_ = true; } // its data changed

 protected:
  // Adds what was built, moved and in that colour.
  void AddBuilt(engine::UiMesh& mesh, const engine::Color& color, const engine::Vector2& offset) const;

  bool isDirty_ = true;
  engine::UiMesh built_;
};
