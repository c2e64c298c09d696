#pragma once

#include "core/objects/ComponentSingleton.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "stage/rig/CharaModelLookAtIK.h"

// The pictures behind the people of a story: two layers, one of which fades in over the other.
class AdventureBackground : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Renderer>> renderers;
  std::vector<engine::Ref<engine::Material>> materials, samplingMaterials; // for each group of effects

  COMPONENT(AdventureBackground, engine::Component, renderers, materials, samplingMaterials)
};

// The stage on which stories are played. So far only that there is one, and that it knows where its points are.
class AdventureFacade : public ComponentSingleton<AdventureFacade>, public CharaModelLookAtIK::IListener {
 public:
  struct AutoAdjustHumanHeight {
    float standardHeadHeight = 1.48f, adjustCoef = 0.3f;
    bool distanceInterpolation = false;
    DESCRIBE(AutoAdjustHumanHeight, standardHeadHeight, adjustCoef, distanceInterpolation)
  };
  struct ActorSpike {
    int32_t id = 0;
    engine::Ref<engine::SceneObject> point;
    DESCRIBE(ActorSpike, id, point)
  };
  engine::Ref<engine::SceneObject> go_charModelTop;
  engine::Ref<engine::Camera> adventureCamera;
  engine::Ref<AdventureBackground> background;
  AutoAdjustHumanHeight autoAdjustHumanHeight;
  std::vector<ActorSpike> actorSpikes;
  engine::Vector3 GetLookAtPos(int) override { return engine::Vector3(0); }
  engine::Vector3 GetLookAtPos(const std::string&) override { return engine::Vector3(0); }

  COMPONENT(AdventureFacade, ComponentSingleton<AdventureFacade>, go_charModelTop, adventureCamera, background,
            autoAdjustHumanHeight, actorSpikes)
};
