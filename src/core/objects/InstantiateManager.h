#pragma once

#include "core/collections/List.h"
#include "core/objects/ComponentSingleton.h"
#include "core/objects/ObjectPool.h"
#include "engine/base/Callback.h"

// Makes copies of object templates, a few in each frame: every request has a weight, and what a frame makes must not
// weigh more than 1. A heavier one has a frame for itself. Without a manager, every request is served at once.
class InstantiateManager : public ComponentSingleton<InstantiateManager> {
 public:
  struct RequestData : PoolableObject<RequestData> {
    engine::Ref<engine::Tracked> master; // who asks; without it the request is dropped
    engine::Ref<engine::SceneObject> originalObject;
    engine::Ref<engine::SceneObject> instantiatedSceneObject;
    int instantiatedLayer = -1; // for the copy and all below it; -1 leaves them as they are
    engine::Ref<engine::SceneObject> instantiatedParent;
    engine::Callback<void()> onComplete;
    float weight = -1; // below 0 for the default one

    void OnPool() override;
  };

  static inline float defaultWeight = 0.5f;
  static inline float weightCoef = 1;
  // The request whose completion action runs.
  static inline engine::Ref<RequestData> current;

  engine::Ref<engine::SceneObject> inavtiveRoot; // for copies without a parent; by default that of InactiveObject

  // The copy is there when on_complete runs, in `current`. Below no parent it sleeps until it is moved.
  static void Request(engine::Ref<engine::Tracked> master, engine::Ref<engine::SceneObject> original,
                      engine::Callback<void()> on_complete, engine::Ref<engine::SceneObject> parent = nullptr,
                      int layer = -1, float weight = -1, bool is_immediate = false);
  // Drops what a master still waits for, all of it or the copies of one template; answers how many.
  int Cancel(engine::Ref<engine::Tracked> master, engine::Ref<engine::SceneObject> original = nullptr);
  bool isRequesting() const { return requestList_.Count() > 0; }

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(InstantiateManager, ComponentSingleton<InstantiateManager>)

 private:
  static void DoInstantiate(RequestData* request);
  static float CostOf(const RequestData& request);

  Kavik::Collections::List<RequestData*> requestList_;
};
