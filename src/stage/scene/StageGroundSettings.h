#pragma once

#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/objects/Component.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/ScreenPostProcessDefaultParams.h"
#include "stage/scene/CharaLightLimitSettings.h"

namespace engine {
class Light;
} // namespace engine

// What designers set for a stage: its light on characters, their shadows, colours and the look of the picture. Stands
// in the stage's scene and comes into force with it.
class StageGroundSettings : public engine::Component {
 public:
  struct CharaLight {
    engine::Vector3 angles;                            // in degrees
    engine::Ref<engine::Texture> replacementMatcapTex; // for all characters; null: their own

    DESCRIBE(CharaLight, angles, replacementMatcapTex)
  };
  struct ShadowLight {
    engine::Vector3 angles;
    float strength = 0.3f;
    engine::Color color = engine::Color::Black; // of the panel on which the shadows fall

    DESCRIBE(ShadowLight, angles, strength, color)
  };
  struct Dof {
    bool enabled = true;
    float focusDistance = 0.3f;
    float linearMaxRate = 1;
    float linearMaxExp = 4;
    float exponential = 1;
    float backBlurRate = 10;

    DESCRIBE(Dof, enabled, focusDistance, linearMaxRate, linearMaxExp, exponential, backBlurRate)
  };
  using Bloom = ScreenPostProcessDefaultParams::Bloom;
  using CharaLightLimitSettings = ::CharaLightLimitSettings;

  CharaLight charaLight;
  ShadowLight shadowLight;
  bool overwriteCharaAmbient = false;
  engine::Color charaAmbient{1, 1, 1, 0};
  bool overwriteDof = false;
  Dof dof;
  bool overwriteBloom = false;
  Bloom bloom;
  int32_t winRotateOffset = 0;

  engine::Ref<engine::Light> charaLightComponent; // casts the characters' shadows
  engine::Color nowColor = engine::Color::White;
  engine::Color nowCharaAmbient;
  engine::Color defaultCharaLightColor = engine::Color::White;
  float defaultCharaLightIntensity = 0.1f;
  engine::Vector3 defaultCharaLightRotate;
  bool charaLightForceEnable = false; // the light comes from where it is told, whatever the limit

  void StartScene();
  void EndScene();

  void SetColor(const engine::Color& color);
  void SetCharaAmbient(const engine::Color& color, bool force_emissive = true);
  void EnableFog(bool enable);

  // Null: as the quality level in force says.
  void ApplyShadowLight(const InGameQualitySettings::InGameOption* setting = nullptr);
  void ApplyPostProcess();
  void UpdateDOF();
  void UpdateBloom(float time = 0);

  // Where those look who have won.
  engine::Quaternion GetStageWinRotate() const;

  // Where the light comes from that shades characters.
  void SetCharaLightDir(const engine::Vector3& angles);
  void EnableCharaLightLimitAngleY(float target_chara_dir, const CharaLightLimitSettings& limit_settings);
  void DisableCharaLightLimitAngleY();

  void OnCreated() override { StartScene(); }

 private:
  struct CharaLightLimitInfo {
    std::vector<float> dirY;
    bool enable = false;
    float targetCharaDirY = 0;
  };

  void _SetCharaLightDir(engine::Vector3 angles) const;
  float LimitYaw(float yaw) const;

  CharaLightLimitInfo charaLightLimitInfo_;

  COMPONENT(StageGroundSettings, Component, charaLight, shadowLight, overwriteCharaAmbient, charaAmbient, overwriteDof,
            dof, overwriteBloom, bloom, winRotateOffset)
};
