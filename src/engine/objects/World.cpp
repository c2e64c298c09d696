/*
 * Runs the frame in fixed phases and keeps the list of scenes. While a `RunningGuard` stands,
 * loading and unloading only queue their wish, and doomed objects stay in a list; the end of the
 * frame destroys these first and then changes the scenes. Outside of a frame a change happens at
 * once. The kept scene is always the first in the list and is closed only with the world.
 */
#include "engine/objects/World.h"

#include <algorithm>

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/physics/ObjectCollider.h"
#include "engine/tasks/TaskScheduler.h"

namespace engine {
namespace {

// A static inside the function exists as soon as it is first asked for, so static objects of other
// .cpp files can register in whatever order they are initialized.
std::vector<void (*)()>& AtFirst(AtFirstScene::When when) {
  static std::vector<void (*)()> run[2];
  return run[when];
}

void RunOnce(AtFirstScene::When when) {
  static bool done[2] = {};
  // Marked before the functions run, so a nested call does nothing. One that fails is reported and
  // the others still run.
  if (std::exchange(done[when], true)) return;
  for (auto run : AtFirst(when)) {
    try {
      run();
    } catch (...) {
      ReportFailure("start");
    }
  }
}

} // namespace

AtFirstScene::AtFirstScene(When when, void (*run)()) {
  AtFirst(when).push_back(run);
}

World* World::current_ = nullptr;

World::World() : physics_(std::make_unique<PhysicsWorld>()) {
  if (current_) throw std::logic_error("there is a world already");
  current_ = this;
  keptScene_ = scenes_.emplace_back(std::make_unique<Scene>("")).get();
  activeScene_ = keptScene_;
}

World::~World() {
  {
    // Objects being torn down may ask for scenes; under the guard that only queues. `current_`
    // stays set meanwhile, so they can still reach the world. The kept scene, as the first, goes
    // last.
    RunningGuard running;
    while (!scenes_.empty()) Close(*scenes_.back());
  }
  current_ = nullptr;
}

World& World::Current() {
  if (!current_) throw NullReference(TypeName<World>());
  return *current_;
}

void World::Frame() {
  RunningGuard running;
  Clock::Current().BeginFrame();
  TaskScheduler& tasks = TaskScheduler::instance();
  tasks.BeginFrame();

  onInput.Emit();
  onNetwork.Emit();
  PhysicsSteps();
  FirstFrames();
  hooks_[size_t(FrameHook::Frame)].Call<&Component::OnFrame>();
  tasks.Step(Wait::Phase::Tasks);
  onAnimation.Emit();
  hooks_[size_t(FrameHook::LateFrame)].Call<&Component::OnLateFrame>();
  onLayout.Emit();
  onDraw.Emit();
  tasks.Step(Wait::Phase::EndOfFrame);
  DestroyDoomed();
  ChangeScenes();
}

void World::PhysicsSteps() {
  // The clock may ask for no step or for several in one frame.
  for (int step = Clock::Current().PhysicsSteps(); step > 0; step--) {
    hooks_[size_t(FrameHook::PhysicsStep)].Call<&Component::OnPhysicsStep>();
    onSimulation.Emit();
    // `Physics()` lets the colliders follow their objects again, so each step sees what the hook
    // and the simulation have just moved.
    ObjectCollider::Step(Physics());
  }
}

PhysicsWorld& World::Physics() {
  ObjectCollider::FollowObjects(*physics_);
  return *physics_;
}

void World::FirstFrames() {
  // Those that join while others have their first frame have theirs in this frame too.
  while (!awaitingFirstFrame_.empty()) {
    // Taken out first, since a first frame may add to the list. If A makes C in its own, C has to
    // wait until all of this round are through, even if its order is lower.
    std::vector<Ref<Component>> waiting = std::exchange(awaitingFirstFrame_, {});
    // The comparison below looks into each component, so the null ones must be gone by then.
    std::erase(waiting, nullptr);
    std::sort(waiting.begin(), waiting.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
      return FrameHooks::OrderOf(*a) < FrameHooks::OrderOf(*b);
    });
    for (const Ref<Component>& waits : waiting) {
      Component* component = waits.Get();
      // Asked only now, because the first frame of an earlier one may have destroyed or stopped
      // this one.
      if (!component || !component->running_ || component->started_) continue;
      component->started_ = true;
      component->Run(&Component::OnFirstFrame);
    }
  }
}

void World::DestroyDoomed() {
  // By index, as destroying may doom more and move the list; those are destroyed in the same run.
  for (size_t i = 0; i < doomed_.size(); i++) DestroyNow(doomed_[i].Get());
  doomed_.clear();
}

// Scenes

void World::Load(std::string_view name, LoadScene how) {
  scenesAsked_++;
  pendingScenes_.push_back({std::string(name), how});
  if (!RunningGuard::Any()) ChangeScenes();
}

Task<> World::LoadAndWait(std::string name, LoadScene how) {
  Load(name, how);
  // Scenes open in the order they were asked for, so a count is enough: with 2 asked before and
  // this the third, it waits until 3 have been opened.
  uint64_t asked = scenesAsked_;
  co_await Until([this, asked] { return scenesOpened_ >= asked; });
}

void World::Unload(Scene& scene) {
  if (&scene == keptScene_) return; // it ends with the world
  closingScenes_.push_back(&scene);
  if (!RunningGuard::Any()) ChangeScenes();
}

void World::ChangeScenes() {
  if (pendingScenes_.empty() && closingScenes_.empty()) return;
  RunningGuard running;
  // Both lists are emptied before they are worked through, so what is asked for meanwhile waits
  // for the next change. A scene that was unloaded twice is no longer found the second time and is
  // skipped.
  for (const Ref<Scene>& closing : std::exchange(closingScenes_, {})) {
    auto scene = std::find_if(scenes_.begin(), scenes_.end(), [&](auto& own) { return own.get() == closing.Get(); });
    if (scene != scenes_.end()) Close(**scene);
  }
  for (const PendingScene& pending : std::exchange(pendingScenes_, {})) Open(pending);
}

void World::Open(const PendingScene& pending) {
  RunOnce(AtFirstScene::Before);
  // Closes from the back until only the kept scene is left. An added scene becomes the active one
  // only if no other than the kept scene was active.
  if (pending.how == LoadScene::Replace) {
    while (scenes_.size() > 1) Close(*scenes_.back());
  }
  Scene& scene = *scenes_.emplace_back(std::make_unique<Scene>(pending.name));
  if (pending.how == LoadScene::Replace || activeScene_ == keptScene_) activeScene_ = &scene;
  Build(scene);
  // Counted also when building failed, since `Build` reports that and returns; otherwise
  // `LoadAndWait` would wait forever.
  scenesOpened_++;
  RunOnce(AtFirstScene::After);
  onSceneLoaded.Emit(scene);
}

// What it makes belongs to it, also where another scene stays the active one.
void World::Build(Scene& scene) {
  ScopedValue building(activeScene_, &scene);
  try {
    scene.Build();
  } catch (...) {
    ReportFailure(scene.Name().c_str());
  }
}

void World::Close(Scene& scene) {
  // Torn down while still in the list and, if it was, still active. The last line deletes the
  // scene, so the reference must not be used after it.
  scene.TearDown();
  if (activeScene_ == &scene) activeScene_ = keptScene_;
  std::erase_if(scenes_, [&](const auto& own) { return own.get() == &scene; });
}

Scene* World::FindScene(std::string_view name) const {
  for (const auto& scene : scenes_) {
    if (scene->Name() == name) return scene.get();
  }
  return nullptr;
}

// Search

namespace {

SceneObject* FindActive(const SceneObject& object, std::string_view name) {
  // An inactive or doomed object hides everything below it.
  if (object.IsDoomed() || !object.IsActive()) return nullptr;
  if (object.Name() == name) return const_cast<SceneObject*>(&object);
  for (size_t i = 0; i < object.ChildCount(); i++) {
    if (SceneObject* found = FindActive(object.Child(i), name)) return found;
  }
  return nullptr;
}

SceneObject* FollowActive(const SceneObject& object, std::string_view path) {
  size_t end = path.find('/');
  if (object.IsDoomed() || !object.IsActive() || object.Name() != path.substr(0, end)) return nullptr;
  if (end == path.npos) return const_cast<SceneObject*>(&object);
  for (size_t i = 0; i < object.ChildCount(); i++) {
    // Of siblings with the same name the next is tried when the path ends below the first.
    if (SceneObject* found = FollowActive(object.Child(i), path.substr(end + 1))) return found;
  }
  return nullptr;
}

} // namespace

SceneObject* World::Find(std::string_view nameOrPath) const {
  // Chosen before the leading slash is cut off: "/a" finds only an object "a" without a parent,
  // while "a" finds one at any depth.
  auto find = nameOrPath.find('/') == nameOrPath.npos ? FindActive : FollowActive;
  if (nameOrPath.starts_with('/')) nameOrPath.remove_prefix(1);
  for (const auto& scene : scenes_) {
    for (const auto& root : scene->Roots()) {
      if (SceneObject* found = find(*root, nameOrPath)) return found;
    }
  }
  return nullptr;
}

// Notices

template <class Tell>
void World::TellAll(Tell tell) {
  RunningGuard running;
  // The objects are gathered before anyone is told, so the walk through the scenes is over when
  // components begin to act.
  std::vector<SceneObject*> objects;
  for (const auto& scene : scenes_) {
    for (const auto& root : scene->Roots()) root->ListBelow(objects);
  }
  for (Component* component : SceneObject::ComponentsOf(objects)) {
    if (!component->created_) continue;
    try {
      tell(*component);
    } catch (...) {
      ReportFailure(component->MyClass().name.data());
    }
  }
}

void World::TellPaused(bool paused) {
  TellAll([paused](Component& component) { component.OnAppPaused(paused); });
}

void World::TellFocused(bool focused) {
  TellAll([focused](Component& component) { component.OnAppFocused(focused); });
}

} // namespace engine
