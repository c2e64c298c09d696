/*
 * Builds a small world in which a StageObject, or a class derived from it, can be loaded, stepped
 * and inspected. A test first describes animator states and events, then calls Load, which makes
 * the object with its model and takes it through loading, and then Pass, which moves clock and
 * world on together. The states and events gather in one machine and one event data that each
 * loaded object points to, so states have to be added before the Load that needs them.
 */
#pragma once

#include <functional>

#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/objects/CharacterObject.h"
#include "stage/objects/ObjectLoader.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "stage/objects/StageObjectManager.h"
#include "tests/LogCapture.h"

// A stage on which an object can stand, with a model whose motions are states of clips without contents.
class ObjectStage : public testing::Test {
 protected:
  using Id = ProceduralEventFormat::ID;
  using EventInfo = ProceduralEventData::EventInfo;
  using SceneObject = engine::SceneObject;
  using Vector3 = engine::Vector3;

  ObjectStage() {
    ProceduralEventFormat::InitializeID();
    StageObjectManager::Create();
    machine.layers = {{"Base Layer", 1, {}}};
  }
  // The test fails if anything was captured in the log while it ran, even where its own checks
  // passed.
  ~ObjectStage() override { EXPECT_EQ(errors.entries, ""); }

  void AddState(const std::string& name, float length, std::vector<engine::AnimatorTransition> ways,
                bool loops = false) {
    // The clip is held by pointer because the state keeps its address, which must stay the same
    // when the vector grows.
    engine::AnimationClip& clip = *clips.emplace_back(std::make_unique<engine::AnimationClip>());
    clip.length = length;
    clip.loops = loops;
    engine::AnimatorState state;
    state.name = name;
    state.clip = &clip;
    state.transitions = std::move(ways);
    machine.layers[0].states.push_back(state);
  }

  static EventInfo Event(Id id, std::vector<int32_t> ints = {}, std::vector<float> floats = {},
                         std::vector<std::string> texts = {}, float time = 0) {
    EventInfo event;
    event.name = engine::EnumName(id);
    event.time = time;
    event.intParams = std::move(ints);
    event.floatParams = std::move(floats);
    event.stringParams = std::move(texts);
    event.Initialize();
    return event;
  }
  void AddEvents(const std::string& state, std::vector<EventInfo> events) {
    AnimEventData::StateInfo& info = data.stateInfos.emplace_back();
    info.name = state;
    info.eventInfos = std::move(events);
  }

  // With the nodes of its model, each of which has a renderer.
  template <class T>
  T& Load(const std::vector<std::string>& nodes = {}, const std::function<void(T&)>& beforeItIsThere = {}) {
    SceneObject& object = SceneObject::Create("object");
    T& made = object.Add<T>();
    auto& loader = object.Add<ObjectLoader>();
    SceneObject& model = SceneObject::Create("model", &object);
    for (const std::string& node : nodes) SceneObject::Create(node, &model).Add<engine::MeshRenderer>();
    // Without states the loader is left without an animator, so tests that don't animate need no
    // setup.
    if (!machine.layers[0].states.empty()) {
      machine.OnCreated();
      loader.animator = &model.Add<engine::Animator>();
      loader.animator->SetController(&machine);
    }
    loader.model = &model;
    loader.animEventData = &data;
    made.SetLoader(&loader);
    made.OnLoadStart();
    EXPECT_TRUE(StageObjectManager::instance()->IsLoading());
    // Runs between the start and the end of loading, for tests of what is called on an object too
    // early.
    if (beforeItIsThere) beforeItIsThere(made);
    made.OnLoadCompleteBase();
    EXPECT_FALSE(StageObjectManager::instance()->IsLoading());
    world.Frame();
    return made;
  }

  void Pass(double seconds, double frame = 0.02) {
    // The limit is a millionth, not zero, so that rounding left by the subtractions adds no extra
    // frame. Pass(0.05) makes steps of 0.02, 0.02 and 0.01.
    for (double left = seconds; left > 1e-6; left -= frame) {
      clock.Pass(std::min(left, frame));
      world.Frame();
    }
  }

  engine::LogCapture errors;
  engine::ManualClock clock;
  engine::World world;
  std::vector<std::unique_ptr<engine::AnimationClip>> clips;
  engine::StateMachine machine;
  AnimEventData data;
  AnimEventProcessor other; // an event may come from anywhere
};

inline void ExpectNear(const engine::Vector3& value, const engine::Vector3& expected) {
  // Indexing the text "xyz" names the axis that is off in the message.
  for (int i = 0; i < 3; i++) EXPECT_NEAR(value[i], expected[i], 1e-3f) << "xyz"[i];
}
