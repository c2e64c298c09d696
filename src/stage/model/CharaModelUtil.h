#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "records/enums/BattleViews.h"
#include "stage/model/CharaModelTypes.h"

class CharaModel;
class EffectCtrl;
namespace engine {
class SceneObject;
}

namespace CharaModelUtil {

// By the hash of a state's name: whether it shows damage, getting up again, or the end.
bool IsDmg(int32_t state);
bool IsRcv(int32_t state);
bool IsDth(int32_t state);
// How much the free hand holds the weapon during a state.
float GetWeaponAttachIKWeight(int32_t state, int32_t tag);

// Outlines and hair shadows as that kind of battle wants them.
void ApplyInGameRenderingSettings(CharaModel& model, InGameSection section);
// Makes what the linkers of the model's template name.
void ApplyTemplateLinker(CharaModel& model);

// Two nodes exchange their places, mirrored.
void FlipPosRot(engine::SceneObject& lt, engine::SceneObject& rt);
// Nothing unless the model has both.
void FlipPosRot(const CharaModel& model, CharaModelTransformType l, CharaModelTransformType r);

// Ends the effects on its head that don't loop; only those that hold one of the texts in their name, if there are any.
void DeleteEmotionEffect(const CharaModel* model, std::span<const std::string> contains_names = {});
bool Check(const EffectCtrl& effect, std::span<const std::string> contains_names);

} // namespace CharaModelUtil
