#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/objects/FrameHooks.h"
#include "engine/objects/Scene.h"
#include "engine/tasks/Task.h"

namespace engine {

class PhysicsWorld;

enum class LoadScene { Replace, Add };

// Names a function that runs once in the process, before or after the first scene is loaded. Stands as a static
// object in the .cpp file of what must be ready by then.
class AtFirstScene {
 public:
  enum When { Before, After };
  AtFirstScene(When when, void (*run)());
};

// Everything that lives in scenes, and the frame that moves it. One at a time; whoever makes it ends it,
// and with it all its objects.
class World : public Tracked {
 public:
  World();
  ~World() override;
  static World& Current();
  static bool Exists() { return current_ != nullptr; }

  // One frame, phase by phase. What draws, moves or talks connects to the phase that is its own.
  void Frame();
  Signal<void()> onInput;      // after the clock
  Signal<void()> onNetwork;    // web requests and sockets
  Signal<void()> onSimulation; // once a physics step, after its hook
  Signal<void()> onAnimation;  // after the tasks, before the late hook
  Signal<void()> onLayout;     // canvases: layout, clipping, then meshes
  Signal<void()> onDraw;       // cameras by depth

  // All colliders, where their objects are now. After `onSimulation` triggers tell what has met and parted.
  PhysicsWorld& Physics();

  // Scenes by name. Asked for during a frame, the change is made when it ends, and the new scene is there in the next.
  // The old scene's objects are torn down before the new scene's are made.
  void Load(std::string_view name, LoadScene how = LoadScene::Replace);
  // The same, over when the scene is there.
  Task<> LoadAndWait(std::string name, LoadScene how = LoadScene::Replace);
  void Unload(Scene& scene);

  Scene& ActiveScene() { return *activeScene_; }
  void SetActiveScene(Scene& scene) { activeScene_ = &scene; }
  Scene* FindScene(std::string_view name) const;
  const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes_; }
  // Where objects live that survive the loading of scenes.
  Scene& KeptScene() { return *keptScene_; }
  Signal<void(Scene&)> onSceneLoaded;

  // Search in all scenes, for who holds nothing nearer to search from. An active object, null when there is none: of a
  // name anywhere, or "a/b/c", a path from an object without a parent.
  SceneObject* Find(std::string_view nameOrPath) const;
  // Components by class or interface.
  template <class T>
  std::vector<T*> GetAll(bool inactiveToo = false) const;

  // Tells every component; for notices of the device.
  void TellPaused(bool paused);
  void TellFocused(bool focused);

 private:
  friend class SceneObject;
  friend class Component;
  friend void Destroy(Object*);

  struct PendingScene {
    std::string name;
    LoadScene how;
  };

  void FirstFrames();
  void PhysicsSteps();
  void DestroyDoomed();
  void ChangeScenes();
  void Open(const PendingScene& pending);
  void Build(Scene& scene);
  void Close(Scene& scene);
  template <class Tell>
  void TellAll(Tell tell);

  static World* current_;

  std::unique_ptr<PhysicsWorld> physics_;
  std::vector<std::unique_ptr<Scene>> scenes_;
  Scene* keptScene_ = nullptr;
  Scene* activeScene_ = nullptr;
  std::vector<PendingScene> pendingScenes_;
  std::vector<Ref<Scene>> closingScenes_;
  uint64_t scenesAsked_ = 0;
  uint64_t scenesOpened_ = 0;

  FrameHooks hooks_[size_t(FrameHook::Count)];
  std::vector<Ref<Component>> awaitingFirstFrame_;
  std::vector<Ref<engine::Object>> doomed_;
};

template <class T>
std::vector<T*> World::GetAll(bool inactiveToo) const {
  std::vector<T*> found;
  for (const auto& scene : scenes_) {
    for (const auto& root : scene->Roots()) {
      if (!root->IsDoomed() && (inactiveToo || root->IsActiveSelf())) root->GetAllBelow(found, inactiveToo);
    }
  }
  return found;
}

} // namespace engine
