/*
 * Hands a particle system the skin of the model above it while its object is enabled.
 */
#include "stage/model/CharaModelLinkers.h"

#include "stage/model/CharaModel.h"

void CharaModelSkinLinker::OnObjectEnabled() {
  auto* particles = Get<engine::ParticleSystem>();
  if (!particles) return;
  const auto* model = Object().GetAbove<CharaModel>();
  particles->skin = model ? dynamic_cast<engine::SkinnedMeshRenderer*>(model->GetRenderer(linkRendererType)) : nullptr;
  // Without a skinned renderer the particles are switched off; the next enabling looks again.
  particles->SetEnabled(bool(particles->skin));
}

void CharaModelSkinLinker::OnObjectDisabled() {
  if (auto* particles = Get<engine::ParticleSystem>()) particles->skin = nullptr;
}
