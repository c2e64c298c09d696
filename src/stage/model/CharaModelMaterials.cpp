/*
 * Changes the looks of a model on material copies that belong to its renderers. Initialize builds
 * a table of originals, copies and shader names, which the other methods walk; the originals are
 * only read, as the source of values to restore. Alpha takes another way, through the properties
 * of the renderers. Before Initialize the table is empty and calls change no material.
 */
#include "stage/model/CharaModelMaterials.h"

#include <algorithm>

#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/math/Scalars.h"
#include "engine/motion/Animator.h"
#include "stage/render/InGameQualitySettings.h"

using engine::PropertyId;

namespace {

const int baseTex = PropertyId("_MainTex");
const int matcap1Tex = PropertyId("_Matcap1Tex"), matcap2Tex = PropertyId("_Matcap2Tex");
const int applyVertexR = PropertyId("_ApplyVertexR");
const int matcapHighlight = PropertyId("_MATCAP_HIGHLIGHT"), matcapHighlightUv2 = PropertyId("_MATCAP_HIGHLIGHT_UV2");
const int alphaId = PropertyId("_Alpha"), baseAlphaId = PropertyId("_BaseAlpha");
const int eyebrowsZShiftRate = PropertyId("_EyebrowsZShiftRate");

bool IsWeaponFace(const engine::Material& material) {
  return material.Name().starts_with("wep") && material.Name().find("face_tx") != std::string::npos;
}

} // namespace

void CharaModelMaterials::Initialize(const std::vector<engine::Ref<engine::Renderer>>& renderers) {
  infos_.clear();
  renderers_ = renderers;
  txUV2Material_ = nullptr;
  for (const auto& renderer : renderers) {
    if (!renderer) continue;
    renderer->receivesShadow = false;
    for (size_t i = 0; i < renderer->materials.size(); i++) {
      engine::Material* material = renderer->OwnMaterial(i);
      if (!material) continue;
      // The shader's name is noted before any switch, since SwitchShader looks up replacements by
      // it.
      infos_.push_back({renderer, renderer->materials[i], material, material->GetShader().Name()});
      // Only the first weapon face found is kept.
      if (!txUV2Material_ && IsWeaponFace(*material)) txUV2Material_ = material;
    }
  }
  // Only the remembered value is set, nothing is written to the renderers; a SetAlpha(1) straight
  // after this returns early.
  alpha_ = 1;
}

void CharaModelMaterials::Clear() {
  *this = {};
}

void CharaModelMaterials::SetAlpha(float value) {
  if (value == alpha_) return;
  alpha_ = value;
  for (const auto& renderer : renderers_) {
    if (!renderer) continue;
    // Only the shown value is clamped: after SetAlpha(1.5) the renderers get 1 and GetAlpha
    // answers 1.5.
    renderer->properties.SetFloat(alphaId, engine::Clamp01(value));
    renderer->properties.SetFloat(baseAlphaId, engine::Clamp01(value));
  }
}

void CharaModelMaterials::SetTxUV2(engine::Animator& animator) {
  // Moves the texture on the copy, so other models with the same template keep their face.
  if (txUV2Material_) txUV2Material_->SetTextureOffset(baseTex, {animator.GetFloat("TxU2"), animator.GetFloat("TxV2")});
}

void CharaModelMaterials::SetEyebrowsZShiftActivity(const engine::Renderer* target, bool is_active) {
  for (const Info& info : infos_) {
    if (!target || info.renderer.Get() != target || !info.material || !info.material->Has(eyebrowsZShiftRate)) continue;
    const bool isOn = is_active && info.sharedMaterial;
    // The rate comes from the original, because the copy may hold the 0 of an earlier call.
    info.material->SetFloat(eyebrowsZShiftRate, isOn ? info.sharedMaterial->GetFloat(eyebrowsZShiftRate) : 0);
  }
}

void CharaModelMaterials::ReplaceMatcapTex(engine::Texture* texture) {
  if (replacedMatcapTex_ == texture) return;
  replacedMatcapTex_ = texture;
  for (const Info& info : infos_) {
    if (!info.material || !info.sharedMaterial || !info.material->Has(matcap1Tex)) continue;
    // Read from the originals, as the copies may still hold an earlier replacement.
    engine::Texture* own1 = info.sharedMaterial->GetTexture(matcap1Tex);
    engine::Texture* own2 = info.sharedMaterial->GetTexture(matcap2Tex);
    // The shine of hair is no light of the place.
    const bool isShine = info.material->HasKeyword(matcapHighlight) && info.material->HasKeyword(matcapHighlightUv2);
    // A slot that was empty stays empty, and a null texture brings back the own one. The second
    // slot also keeps its own when it is a shine.
    info.material->SetTexture(matcap1Tex, own1 && texture ? texture : own1);
    info.material->SetTexture(matcap2Tex, own2 && texture && !isShine ? texture : own2);
    info.material->SetFloat(applyVertexR, texture ? 0 : 1);
  }
}

void CharaModelMaterials::ApplyOption() {
  if (!InGameQualitySettings::isValid()) return;
  const auto& option = InGameQualitySettings::instance()->setting();
  SwitchShader(option.defaultEnableOutline, option.defaultEnableZShift);
}

void CharaModelMaterials::SwitchShader(bool outline, bool Zshift) {
  if (!InGameQualitySettings::isValid()) return;
  using Replacement = InGameQualitySettings::ReplaceModelShader;
  const std::vector<Replacement>& replacements = InGameQualitySettings::instance()->replaceModelShaders;
  for (const Info& info : infos_) {
    // Searched by the first shader's name, not the present one, so that outline and shift can be
    // switched back and forth. Shaders without an entry stay as they are.
    const auto found = std::ranges::find(replacements, info.defaultShader, &Replacement::normal);
    if (!info.material || found == replacements.end()) continue;
    // Without outline but with shift, for example, this gives noOutline; without either,
    // noOutlineNoZshift.
    const std::string& name =
        outline ? (Zshift ? found->normal : found->noZshift) : (Zshift ? found->noOutline : found->noOutlineNoZshift);
    // If no shader has that name, the copy keeps the one it has.
    if (engine::Shader* shader = engine::Shader::Find(name)) info.material->SetShader(shader);
  }
}
