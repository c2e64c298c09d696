/*
 * Small services around a CharaModel: sorting animation states by name hash, handing battle
 * settings to the model, hanging linked objects on its bones, mirroring paired nodes and ending
 * effects on the head. Nothing is kept between calls; what changes is the model and its nodes.
 * Bones are reached through GetTransform, whose result is tested for null before use, so a model
 * that lacks one is skipped quietly.
 */
#include "stage/model/CharaModelUtil.h"

#include <algorithm>

#include "stage/effect/EffectCtrl.h"
#include "stage/effect/EffectSettings.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelLinkers.h"
#include "stage/settings/InGameSettings.h"

using engine::MotionHash;
using engine::SceneObject;

namespace {

const int32_t dth[] = {MotionHash("dth_01"), MotionHash("dth_02")};
const int32_t dmg[] = {MotionHash("dmg_01"), MotionHash("dmg_02")};
const int32_t rcv[] = {MotionHash("rcv_01"), MotionHash("rcv_02"), MotionHash("rcv_03")};
const int32_t freeHanded[] = {MotionHash("win_01"), MotionHash("win_02"), MotionHash("ent_01")};
const int32_t freeHandedTags[] = {MotionHash("sp"), MotionHash("buf")};

bool IsAmong(int32_t hash, std::span<const int32_t> hashes) {
  return std::ranges::find(hashes, hash) != hashes.end();
}

// As seen in a mirror that stands in the parent's x and y.
void PlaceMirrored(SceneObject& node, const engine::Vector3& position, const engine::Quaternion& rotation) {
  node.SetLocalPosition({position.x, position.y, -position.z});
  node.SetLocalRotation(engine::MakeQuaternion(rotation.x, rotation.y, -rotation.z, -rotation.w));
}

} // namespace

namespace CharaModelUtil {

bool IsDmg(int32_t state) {
  return IsAmong(state, dmg);
}

bool IsRcv(int32_t state) {
  return IsAmong(state, rcv);
}

bool IsDth(int32_t state) {
  return IsAmong(state, dth);
}

// Either 0 or 1, nothing between. One match is enough to let go: the tag, the state's own name, or
// one of the three groups above.
float GetWeaponAttachIKWeight(int32_t state, int32_t tag) {
  const bool isFree = IsAmong(tag, freeHandedTags) || IsAmong(state, freeHanded);
  return isFree || IsDmg(state) || IsRcv(state) || IsDth(state) ? 0 : 1;
}

void ApplyInGameRenderingSettings(CharaModel& model, InGameSection section) {
  using Settings = InGameSettings::Rendering::Settings;
  const std::vector<Settings>& settings = InGameSettings::Current().model.rendering.settings;
  const auto found = std::ranges::find(settings, section, &Settings::section);
  // A section without an entry leaves the model's rates as they were.
  if (found == settings.end()) return;
  model.SetOutlineWidthRate(found->outlineWidthRate);
  model.SetHairShadowOffsetRate(found->hairShadowOffsetRate);
}

// Each call clones the linked templates again, so a second call on the same model would double
// them.
void ApplyTemplateLinker(CharaModel& model) {
  for (const auto* linker : model.Object().GetAll<CharaModelTemplateLinker>()) {
    SceneObject* bone = model.GetTransform(linker->attachTarget);
    if (!linker->template_ || !bone) continue;
    SceneObject& linked = SceneObject::Clone(*linker->template_, bone);
    engine::Destroy(linked.Get<EffectCtrl>()); // it belongs to the body and never ends
    // The clone's renderers join the model's own list, so that what goes through allRenderers
    // reaches them too.
    for (engine::Renderer* renderer : linked.GetAllBelow<engine::Renderer>()) model.allRenderers.push_back(renderer);
  }
}

void FlipPosRot(SceneObject& lt, SceneObject& rt) {
  // Taken before the first placing, which overwrites lt. With lt at z 0.2 and rt at z -0.3, lt
  // ends at 0.3 and rt at -0.2.
  const engine::Vector3 position = lt.LocalPosition();
  const engine::Quaternion rotation = lt.LocalRotation();
  PlaceMirrored(lt, rt.LocalPosition(), rt.LocalRotation());
  PlaceMirrored(rt, position, rotation);
}

void FlipPosRot(const CharaModel& model, CharaModelTransformType l, CharaModelTransformType r) {
  SceneObject *left = model.GetTransform(l), *right = model.GetTransform(r);
  if (left && right) FlipPosRot(*left, *right);
}

void DeleteEmotionEffect(const CharaModel* model, std::span<const std::string> contains_names) {
  const SceneObject* head = model ? model->GetTransform(CharaModelTransformType::Head) : nullptr;
  if (!head) return;
  for (const EffectSettings* settings : head->GetAllBelow<EffectSettings>()) {
    auto* effect = settings->Get<EffectCtrl>();
    // Looping effects stay even when their name matches.
    if (effect && !effect->isLoop() && Check(*effect, contains_names)) effect->Delete();
  }
}

bool Check(const EffectCtrl& effect, std::span<const std::string> contains_names) {
  const auto isContained = [&](const std::string& text) {
    // An empty text would be found in every name, so it counts as no match: a list holding only
    // empty texts selects nothing, while an empty list selects all.
    return !text.empty() && effect.Name().find(text) != std::string::npos;
  };
  return contains_names.empty() || std::ranges::any_of(contains_names, isContained);
}

} // namespace CharaModelUtil
