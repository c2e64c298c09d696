#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/math/MoveFloat.h"
#include "engine/draw/Material.h"
#include "engine/ui/RectTransform.h"
#include "ui/WidgetClasses.h"
#include "ui/tweens/Tween.h"

// The town behind the map of the recapture battle: three pictures, for day, evening and night, over which lamplight
// moves. It looks at the whole town or at a district, which it can light up.
class RecaptureBattleBG : public engine::Component {
 public:
  enum LayerIndex : int32_t { Normal, Hard, Endless };
  static constexpr LayerIndex GetLayerIndex(int32_t difficulty) {
    return difficulty == 3 ? Endless : difficulty == 2 ? Hard : Normal;
  }

  // x and y count from 0 to 1 across the town; with scale 0 all of it fills the screen.
  using View = engine::Vector3;
  struct Area {
    View viewPrms{0};
    engine::Ref<engine::Graphic> image; // its light
    DESCRIBED_IN_SOURCE(Area)
  };
  struct Layer {
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::SceneObject> sceneObject;
    engine::Ref<engine::RectTransform> rootTransform;
    engine::Ref<engine::RectTransform> posTransform;
    engine::Ref<RawImageEx> mapImage;
    DESCRIBED_IN_SOURCE(Layer)
  };

  std::vector<Area> areas; // by FavoritePlace; the first one is the whole town
  std::vector<Layer> layers;
  float gridAlphaAnimTime = 6;
  float gridOffsetAnimTime = 4;
  float gridUVOffset = 0.003f;
  engine::Vector2 viewOffsetScale{15, 15};
  engine::Ref<engine::RectTransform> rt_ScreenSizeModel;
  engine::Ref<engine::RectTransform> rt_MapMaxSizeModel;
  engine::Ref<engine::RectTransform> rt_MapMinSizeModel;
  engine::Ref<engine::RectTransform> rt_PosCommon;
  engine::Ref<engine::RectTransform> rt_EffectRoot;

  // Over so many seconds; the first view is there at once.
  void SetView(const View& prms, int32_t layer_idx, float time, bool clamp);
  void SetAreaView(int32_t index, bool need_highlight, int32_t layer_idx, float move_time);
  void SetLayer(int32_t idx, float time);
  void SetViewOffset(const engine::Vector2& offset); // from -1 to 1; moves the whole town a little
  bool isMoving() const { return viewMoveTween_.isPlaying(); }

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT_CLASS(RecaptureBattleBG, Component)

 private:
  engine::Vector3 ConvPos(const View& pos, bool clamp, bool whole_view) const;
  void SetPos();
  void UpdateLayers(float dt);
  void UpdateLights(float dt);
  void UpdateShaderProperties();

  std::unique_ptr<engine::Material> mapMaterial_, highlightMaterial_;
  int32_t activeLayerIndex_ = -1;
  int32_t litArea_ = 0; // 0 for none
  bool hasView_ = false;
  bool wholeView_ = false;
  Tween viewMoveTween_{Tween::ValueType::Vector3};
  Tween viewOffsetTween_{Tween::ValueType::Vector3};
  engine::Vector2 viewOffset_{0};
  float layerChangeSpeed_ = 0; // of the fade that runs
};
