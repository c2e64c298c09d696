#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"

// How well edges are smoothed. The preset of the post effect is one less.
enum class AAQuality : int32_t { None, ExtremePerformance, Performance, Default, Quality, ExtremeQuality };
ENUM_NAMES(AAQuality, None, ExtremePerformance, Performance, Default, Quality, ExtremeQuality)

enum class InGameShadowType : int32_t { None = -1, Circle, RealTime };
ENUM_NAMES(InGameShadowType, None, Circle, RealTime)

// How well the 3D scene is drawn: the player picks a level, each screen that shows the scene applies it. Start-up makes
// it from a template.
class InGameQualitySettings : public ComponentSingleton<InGameQualitySettings> {
 public:
  struct InGameOption {
    using AAQuality = ::AAQuality;
    using ShadowType = InGameShadowType;

    int32_t screenSize = 1280; // the width of the picture
    bool overrideFXAA = false; // the level, not the stage, says how edges are smoothed
    bool enableFXAA = true;
    AAQuality FXAAQuality = AAQuality::None;
    bool disableDof = false;
    float bloomRadius = 4; // 0 for none
    ShadowType shadowType = ShadowType::RealTime;
    int32_t shadowResolution = 1024;          // pixels to a side
    int32_t planarReflectionResolution = 512; // 0 for no reflections
    bool defaultEnableOutline = true;
    bool defaultEnableZShift = true;
    bool ChangeableOutline = true; // a battle may switch them
    bool ChangeableZShift = true;
    bool enableQualityLowKeyword = false; // shaders leave out what costs much

    void ApplyFXAA() const;
    void ApplyBloom() const;

    DESCRIBE(InGameOption, screenSize, overrideFXAA, enableFXAA, FXAAQuality, disableDof, bloomRadius, shadowType,
             shadowResolution, planarReflectionResolution, defaultEnableOutline, defaultEnableZShift, ChangeableOutline,
             ChangeableZShift, enableQualityLowKeyword)
  };
  // Frames a second.
  struct FPSValues {
    int32_t fps3DHigh = 60;
    int32_t fps3DMiddle = 45;
    int32_t fps3DLow = 30;
    int32_t fps2D = 60;

    DESCRIBE(FPSValues, fps3DHigh, fps3DMiddle, fps3DLow, fps2D)
  };
  // The names of the shaders that take turns on models.
  struct ReplaceModelShader {
    std::string normal;
    std::string noOutline;
    std::string noZshift;
    std::string noOutlineNoZshift;

    DESCRIBE(ReplaceModelShader, normal, noOutline, noZshift, noOutlineNoZshift)
  };

  static constexpr const char* shaderKeyword_QualityLow = "QUALITY_LOW";

  InGameOption high;
  InGameOption middle;
  InGameOption low;
  InGameOption lowest;
  FPSValues fpsValues;
  std::vector<ReplaceModelShader> replaceModelShaders;
  engine::Ref<engine::SceneObject> shadowTemplate;    // a round shadow, for levels that have no real ones
  engine::Ref<engine::SceneObject> shadowCasterPanel; // on which the characters' shadows fall

  const InGameOption& setting() const; // of the level in force
  // 2 is high, 0 low, -1 lowest, all others are middle.
  const InGameOption& GetSettings(int32_t quality) const;

  // Below 0: the level in force.
  void ApplySetting(int32_t quality = -1);
  void ApplyPostProcess(int32_t quality = -1);
  void ApplyFPS();
  void ApplySceneSettings();
  // When a screen with a 3D scene ends.
  void ResetSetting();

  static bool isQualityLow();
  static void SetIsQualityLow(bool is_low);

 private:
  const InGameOption& LevelOf(int32_t quality) const; // below 0: that in force

  COMPONENT(InGameQualitySettings, ComponentSingleton<InGameQualitySettings>, high, middle, low, lowest, fpsValues,
            replaceModelShaders, shadowTemplate, shadowCasterPanel)
};
