#pragma once

#include "engine/math/Vectors.h"
#include "stage/effect/EffectManager.h"

struct CanvasItem;
namespace engine {
class RectTransform;
}

// A part of an effect that needs others.
class IEffectLoadComplete {
 public:
  virtual void OnLoadComplete() = 0; // the effect's template is there

 protected:
  ~IEffectLoadComplete() = default;
};

// The effect manager of the game: also shows effects on pages.
class EffectManagerEx : public EffectManager {
 public:
  // Null before start-up has made it.
  static engine::Ref<EffectManagerEx> instance() { return EffectManager::instance().As<EffectManagerEx>(); }
  static bool isValid() { return bool(instance()); }

  using EffectManager::LoadAhead;
  // One that is there already; its own name counts.
  void LoadAhead(const std::string& name, engine::SceneObject* effect);
  void LoadAhead(const std::string& name, AssetLoadFlag load_flag);
  void LoadAheadBattle(const std::string& name); // of those that only battles have

  // At a point of the screen, in front of what the canvas shows; below the parent or the canvas itself.
  engine::Ref<EffectCtrl> PlayOneShot2D(const engine::Vector2& screen_point, const std::string& name,
                                        const CanvasItem& canvas, engine::RectTransform* parent = nullptr,
                                        int layer = -1, int sorting_layer_id = -1, int sorting_order = -1,
                                        bool is_update_physics = false);
  // Where a point in the world of the canvases is seen.
  engine::Ref<EffectCtrl> PlayOneShot2D(const engine::Vector3& position, const std::string& name,
                                        const CanvasItem& canvas, engine::RectTransform* parent = nullptr,
                                        int layer = -1, int sorting_layer_id = -1, int sorting_order = -1,
                                        bool is_update_physics = false);

  void PreInstantiate(const std::string& name); // so that the first one needn't be made when it is wanted
  void DestroyInstances();                      // of those that wait; templates stay

 protected:
  void OnLoadComplate() override;

 private:
  static void TellLoaded(engine::SceneObject& effect);

  COMPONENT_CLASS(EffectManagerEx, EffectManager)
};
