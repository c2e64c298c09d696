/*
 * A base class that owns one shared material, and three subclasses that only say how a colour, a
 * float or a vector is written to it. The base decides when: UpdateMaterial is called from
 * OnLateFrame, and only while the copy exists.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/math/Curve.h"

// Gives several renderers one material, a copy of its own, and changes one property of it all the time.
class MaterialSharerBase : public engine::Component {
 public:
  // Only read: the changes go to the copy, so other users of this material don't see them.
  engine::Ref<engine::Material> baseMaterial;
  // Turned into an id once, on the first frame; a later change of the name has no effect.
  std::string propertyName;
  // Empty entries are skipped, but an empty list turns the component off.
  std::vector<engine::Ref<engine::Renderer>> targetRenderers;

  ~MaterialSharerBase() override;

  void OnFirstFrame() override;
  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT(MaterialSharerBase, Component, baseMaterial, propertyName, targetRenderers)

 protected:
  virtual void UpdateMaterial(engine::Material& material, int property) = 0;

 private:
  // Owned here and shared by all targets, so one write per frame changes them all.
  std::unique_ptr<engine::Material> material_;
  int propertyID_ = 0;
};

// By curves over the seconds since the game began.
class TweenMaterialColorSharer : public MaterialSharerBase {
 public:
  engine::Curve curveR, curveG, curveB, curveA;

  COMPONENT(TweenMaterialColorSharer, MaterialSharerBase, curveR, curveG, curveB, curveA)

 protected:
  void UpdateMaterial(engine::Material& material, int property) override;
};

class TweenMaterialFloatSharer : public MaterialSharerBase {
 public:
  engine::Curve curve;

  COMPONENT(TweenMaterialFloatSharer, MaterialSharerBase, curve)

 protected:
  void UpdateMaterial(engine::Material& material, int property) override;
};

class TweenMaterialVectorSharer : public MaterialSharerBase {
 public:
  engine::Curve curveX, curveY, curveZ, curveW;

  COMPONENT(TweenMaterialVectorSharer, MaterialSharerBase, curveX, curveY, curveZ, curveW)

 protected:
  void UpdateMaterial(engine::Material& material, int property) override;
};
