#pragma once

#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/tasks/Task.h"
#include "settings/ShaderSettings.h"
#include "stage/scene/StageGroundSettings.h"

class Blocker;

// Gives the stage of the room a look for each time of day, by the server's clock. Stands in the stage's scene.
class RoomStageTimeZone : public ComponentSingleton<RoomStageTimeZone> {
 public:
  struct MaterialReplacements {
    engine::Ref<engine::Renderer> renderer;
    int32_t subMeshIndex = 0;
    engine::Ref<engine::Material> material;

    DESCRIBE(MaterialReplacements, renderer, subMeshIndex, material)
  };
  struct SceneObjectActivity {
    engine::Ref<engine::SceneObject> sceneObject;
    bool isActive = false;

    DESCRIBE(SceneObjectActivity, sceneObject, isActive)
  };
  // One material for each time: a renderer of the stage that has any of them gets the one whose time it is.
  struct MaterialReplacements2 {
    std::vector<engine::Ref<engine::Material>> timezoneMaterials;

    DESCRIBE(MaterialReplacements2, timezoneMaterials)
  };
  // One time of day.
  struct Data {
    engine::Color fadeColor;   // covers the screen while it begins
    std::vector<int32_t> hour; // from the first up to the second, also past midnight; the same twice: always
    engine::Ref<engine::Texture> lut;
    engine::Color charaColor{0, 0, 0, 0}; // on characters; all 0: white
    engine::Ref<engine::Texture> charaMatcapTex;
    Kavik::ShaderSettings::Fog fog;
    std::vector<MaterialReplacements> materialReplacements;
    std::vector<SceneObjectActivity> sceneObjectActivities;

    DESCRIBE(Data, fadeColor, hour, lut, charaColor, charaMatcapTex, fog, materialReplacements, sceneObjectActivities)
  };
  struct Settings {
    float fadeOutTime = 0; // seconds
    float fadeInTime = 0;
    std::vector<Data> datas;
    engine::Ref<StageGroundSettings> stageSettings; // whose renderers materialReplacements2 are for
    std::vector<MaterialReplacements2> materialReplacements2;

    int HourToIndex() const; // of the server's clock; -1 for none
    int HourToIndex(int hour) const;

    DESCRIBE(Settings, fadeOutTime, fadeInTime, datas, stageSettings, materialReplacements2)
  };
  Settings settings;
  int nowTimeZoneIndex = 0;

  engine::Texture* GetNowMatcapTex() const;
  void Apply(int index);
  // Behind a cover of the time's colour.
  engine::Task<> DoChange(int index);

  void OnFirstFrame() override { Apply(settings.HourToIndex()); }
  void OnFrame() override;
  void OnObjectDisabled() override { Apply(0); }
  void OnTeardown() override;

 private:
  void ReplaceMaterials(size_t index);
  engine::Task<> Fade(float from, float to, float seconds);

  double checkTime_ = 0;
  engine::TaskHandle coChange_;
  engine::Ref<Blocker> fader_;

  COMPONENT_CLASS(RoomStageTimeZone, ComponentSingleton<RoomStageTimeZone>)
};
