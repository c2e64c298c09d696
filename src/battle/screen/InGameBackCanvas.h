#pragma once

#include <memory>
#include <vector>

#include "engine/draw/Material.h"
#include "engine/objects/SceneObject.h"
#include "ui/root/CanvasItem.h"

class InGamePartyStatus;

// A canvas behind that of the page, with the places for the gauges of enemies. What stands there can lie behind a
// character of the stage: it is drawn with materials that compare its depth with that of the picture.
class InGameBackCanvas : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> go_EnemyStatus;

  void Initialize(const CanvasItem& canvas);
  void Finish();
  // Only for a status in one of these places.
  bool SetDepthTestMaterialIf(InGamePartyStatus& status);
  // Where something of the world is seen on the canvas, as deep as it lies there.
  bool TryGetEnemyStatusLocalPosition(const engine::SceneObject& target, const engine::Vector3& offset,
                                      engine::Vector3& position) const;

  void OnFrame() override;

  COMPONENT(InGameBackCanvas, Component, go_EnemyStatus)

 private:
  engine::Vector3 WorldToCanvas(const engine::Vector3& point) const;
  float BackDistance() const; // from the canvas to the picture of the stage

  CanvasItem canvas_;
  std::unique_ptr<engine::Material> materialImage_, materialFont_; // null where the device can't draw them
};
