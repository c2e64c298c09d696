#pragma once

#include <string>

#include "core/utility/Flags.h"
#include "engine/draw/Texture.h"
#include "stage/effect/EffectAttachSettings.h"
#include "stage/model/CharaModelOffsets.h"

class CharaModel;
class EffectCtrl;
namespace engine {
class Renderer;
}

enum class EffectTarget : int32_t {
  Root = -1,
  Head,
  L_Hand,
  R_Hand,
  H_Acc01,
  R_Weapon,
  L_Weapon,
};
ENUM_NAMES(EffectTarget, Root, Head, L_Hand, R_Hand, H_Acc01, R_Weapon, L_Weapon)

enum class EffectProcessMode : int32_t {
  None,
  HideEye = 1,
  HideFace = 2,
  HideFaceEye = 4,
  HideFaceMouth = 8,
  HideEyeBrow = 16,
};
ENUM_NAMES(EffectProcessMode, None, HideEye, HideFace, HideFaceEye, HideFaceMouth, HideEyeBrow)
template <>
inline constexpr bool IsFlags<EffectProcessMode> = true;

// Where on a character an effect sits, and what of the face it hides.
struct EffectSettingsData {
  using Target = EffectTarget;
  using ProcessMode = EffectProcessMode;

  // Who shows effects on a character.
  class IListener {
   public:
    virtual engine::SceneObject* GetEffectTarget(Target target) = 0; // Root is the model itself
    virtual engine::Ref<EffectCtrl> CreateEffect(const std::string& name) = 0;
    // The build of the character, and whether its pose is mirrored.
    virtual void GetAttachInfo(std::string& key, bool& is_mirror) = 0;

   protected:
    ~IListener() = default;
  };

  Target target = Target::Head;
  bool noAttach = false; // it starts at the bone, but doesn't follow it
  ProcessMode processMode = ProcessMode::None;
  engine::Ref<engine::Texture> texture; // of the face meanwhile
  std::vector<EffectAttachSettings::Data> attachDatas;
  bool overrideOffsetEnabled = false;
  CharaModelOffsets overrideOffset;

  // Puts an effect that was just created to its place, and starts it anew.
  void Setup(EffectCtrl& effect, IListener* listener, CharaModel* model = nullptr) const;
  // Hides and shows what belongs to the face, when the effect begins and when it has ended.
  void Apply(CharaModel& model, bool is_active) const;
  static void SetVisible(engine::Renderer* renderer, bool is_visible);

  DESCRIBE(EffectSettingsData, target, noAttach, processMode, texture, attachDatas, overrideOffsetEnabled,
           overrideOffset)
};

// The same, as a template of an effect carries it. Placements beside it go before its own.
class EffectSettings : public engine::Component {
 public:
  EffectSettingsData data;

  void OnCreated() override;

  COMPONENT(EffectSettings, Component, data)
};
