#pragma once

#include "engine/effects/ParticleSystem.h"
#include "stage/model/CharaModelTypes.h"

// Lets the particles of its object begin on the skin of the character model above it.
class CharaModelSkinLinker : public engine::Component {
 public:
  CharaModelRendererType linkRendererType{};

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

  COMPONENT(CharaModelSkinLinker, Component, linkRendererType)
};

// Stands beside a CharaModel: each model gets a copy of that template on one of its bones.
class CharaModelTemplateLinker : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> template_;
  CharaModelTransformType attachTarget{};

  COMPONENT(CharaModelTemplateLinker, Component, template_, attachTarget)
};
