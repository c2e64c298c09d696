#pragma once

#include "engine/base/Callback.h"
#include "engine/draw/Texture.h"
#include "engine/objects/Component.h"
#include "settings/ShaderSettings.h"

// What a stage or a room wants of the shaders: fog, colours, the shadows of clouds. Stands in its scene, holds from the
// first frame on and is taken back with it. The first one counts; those beside it only set their values.
class StageShaderSettings : public engine::Component {
 public:
  // Each part brings its values to the shaders, or what holds without a stage.
  struct LUT {
    engine::Ref<engine::Texture> tex; // colours looked up in a row of squares; null: as they are

    void Apply() const;
    static void Cleanup();

    DESCRIBE(LUT, tex)
  };
  struct CloudShadow {
    engine::Ref<engine::Texture> tex;
    engine::Vector2 tiling{0.001f, 0.001f};
    engine::Vector2 scrollSpeed{0.002f, 0.002f};

    void Apply() const;
    static void Cleanup();

    DESCRIBE(CloudShadow, tex, tiling, scrollSpeed)
  };
  struct RealtimeShadow {
    static constexpr float defauntDistance = 17;

    engine::Callback<void(const RealtimeShadow& shadow)> applyFunc; // in place of setting the distance
    float distance = defauntDistance;                               // metres from the camera up to which shadows fall

    void Apply() const;
    static void Cleanup();

    DESCRIBE(RealtimeShadow, distance)
  };
  struct Chara {
    engine::Color ambientColor = engine::Color::White;

    void Apply() const;
    static void Cleanup();

    DESCRIBE(Chara, ambientColor)
  };
  struct Effect {
    engine::Color ambientColor = engine::Color::White;

    void Apply() const;
    static void Cleanup();

    DESCRIBE(Effect, ambientColor)
  };

  Kavik::ShaderSettings::Fog fog;
  LUT lut;
  CloudShadow cloudShadow;
  RealtimeShadow realtimeShadow;
  Chara chara;
  Effect effect;

  static engine::Ref<StageShaderSettings> instance() { return instance_; }
  static bool isValid() { return bool(instance_); }

  void Apply();
  void Cleanup();

  void OnFirstFrame() override { Apply(); }
  void OnTeardown() override;

 private:
  static inline engine::Ref<StageShaderSettings> instance_;

  COMPONENT(StageShaderSettings, Component, fog, lut, cloudShadow, realtimeShadow, chara, effect)
};
