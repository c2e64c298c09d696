#pragma once

#include "core/collections/List.h"
#include "core/math/Interpolators.h"
#include "core/objects/ObjectPool.h"
#include "core/objects/Singleton.h"
#include "engine/objects/SceneObject.h"

// Moves single numbers of objects for who needs no tween of their own:
//
//   SimpleTween::Play(&icon, 0, 0.3f); // fades the picture out
//   SimpleTween::DelayCall(this, 1, this);
//
// The one instance lives as long as the TweenPool, which steps it. Without it the requests do nothing.
class SimpleTween : public Singleton<SimpleTween> {
 public:
  using LoopType = InterpolatorTime::LoopType;

  enum class Type : int32_t {
    None,                    // writes nothing: for those who only want to be told
    GraphicAlphaWithEnabled, // enabled while it is seen
    CanvasGroupAlpha,
    TransformLocalScale, // the same along all axes
    SceneObjectActive,   // changes only at 0 and 1
    BehaviourEnabled,    // likewise
    GraphicAlpha,
    TransformLocalPositionX,
    TransformLocalPositionY,
    TransformLocalPositionZ,
    TransformLocalEulerAnglesX,
    TransformLocalEulerAnglesY,
    TransformLocalEulerAnglesZ,
    TransformLocalScaleX,
    TransformLocalScaleY,
    TransformLocalScaleZ,
    RectTransformAnchoredPositionX,
    RectTransformAnchoredPositionY,
    RectTransformSizeX, // keeps the anchors
    RectTransformSizeY,
    RectTransformSizeDeltaX,
    RectTransformSizeDeltaY,
    RawImageUVOffsetU,
    RawImageUVOffsetV,
    ImageFillAmount,
    MAX
  };

  // Told at the end.
  class IComplete {
   public:
    virtual void OnSimpleTweenComplete(Type type, engine::Object* target, int data) = 0;

   protected:
    ~IComplete() = default;
  };
  // Told each value.
  class IFloatProcess {
   public:
    virtual void OnSimpleTweenFloatProcess(Type type, engine::Object* target, int data, float value, bool isEnd) = 0;

   protected:
    ~IFloatProcess() = default;
  };

  struct FloatTask final : PoolableObject<FloatTask> {
    FloatInterpolator interp;
    Type type = Type::None;
    engine::Ref<engine::Object> target;
    int data = 0; // the caller's own
    engine::Ref<IComplete> onComplate;
    engine::Ref<IFloatProcess> onFloatProcess;
    int uniqID = 0; // 0 in the pool
    bool isRealTime = false;

    void OnPool() override;
  };

  // From where it is now, by what the target is: the alpha of a widget or a canvas group, the scale of a rectangle,
  // whether a scene object is active, whether another component is enabled.
  static void Play(engine::Object* target, float end, float time, IComplete* complete = nullptr, int data = 0,
                   IFloatProcess* process = nullptr);
  // One number of a target has one task: a second request takes the place of the first. The curve has to outlive it.
  static void Play(Type type, engine::Object* target, float start, float end, float time, IComplete* complete = nullptr,
                   int data = 0, IFloatProcess* process = nullptr, bool isRealTime = false,
                   LoopType loopType = LoopType::Once, float delay = 0, const engine::Curve* curve = nullptr);
  // Tells the progress from 0 to 1 and writes nothing.
  static void Play(engine::Object* target, IFloatProcess& process, float time, IComplete* complete = nullptr,
                   int data = 0);
  static void DelayCall(engine::Object* target, float time, IComplete* complete, int data = 0,
                        IFloatProcess* process = nullptr);
  static void Stop(Type type, engine::Object* target);

  virtual void OnUpdate();
  virtual void ApplyFloatTaskValue(const FloatTask& task, float value);

  void OnSDelete() override;

 private:
  void Start(FloatTask& task);
  void Step(FloatTask& task, float dt);
  void AddFloatTask(FloatTask& task);
  void RemoveFloatTask(int index);

  Kavik::Collections::List<FloatTask*> floatTasks_{8};
  int executingFloatTaskIndex_ = 0;
  bool isExecuting_ = false;
  int uniqID_ = 0;
};
