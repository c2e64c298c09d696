/*
 * Runs numeric tweens from a list of pooled tasks. Play fills a task, and Start writes its first
 * value at once or, where there is nothing to wait for, completes it on the spot. OnUpdate then
 * steps the listed tasks, writes their values through the table entry of their type and tells the
 * callbacks. Callbacks may start and stop tasks meanwhile, so adding and removing also correct the
 * running index, and a task's id shows whether it is still the same one.
 */
#include "ui/tweens/SimpleTween.h"

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "ui/tweens/TweenTargets.h"

using engine::RectTransform;

namespace {

using namespace TweenTargets;

void SetAlphaWithEnabled(engine::Graphic& graphic, float alpha) {
  SetAlpha(graphic, alpha);
  graphic.SetEnabled(alpha > 0);
}
void SetWholeScale(engine::SceneObject& object, float scale) {
  object.SetLocalScale(engine::Vector3(scale));
}
void SetActive(engine::SceneObject& object, float value) {
  // From 1 to 0 the object stays active until the end is reached; 0.5 leaves the state as it is.
  if (value <= 0 || value >= 1) object.SetActive(value >= 1);
}
void SetEnabled(engine::Component& component, float value) {
  if (value <= 0 || value >= 1) component.SetEnabled(value >= 1);
}
template <engine::Axis axis>
void SetSizeDelta(RectTransform& rectangle, float size) {
  engine::Vector2 delta = rectangle.SizeDelta();
  delta[axis] = size;
  rectangle.SetSizeDelta(delta);
}
template <float engine::Rect::*part>
void SetUvRect(engine::RawImage& image, float value) {
  engine::Rect rect = image.UvRect();
  rect.*part = value;
  image.SetUvRect(rect);
}

// By type.
constexpr Writer<float> funcs[] = {
    {},
    writerOf<SetAlphaWithEnabled>,
    writerOf<SetGroupAlpha>,
    writerOf<SetWholeScale>,
    writerOf<SetActive>,
    writerOf<SetEnabled>,
    writerOf<SetAlpha>,
    writerOf<SetPosition<0>>,
    writerOf<SetPosition<1>>,
    writerOf<SetPosition<2>>,
    writerOf<SetAngle<0>>,
    writerOf<SetAngle<1>>,
    writerOf<SetAngle<2>>,
    writerOf<SetScale<0>>,
    writerOf<SetScale<1>>,
    writerOf<SetScale<2>>,
    writerOf<SetAnchoredPosition<0>>,
    writerOf<SetAnchoredPosition<1>>,
    writerOf<SetSize<engine::AxisX>>,
    writerOf<SetSize<engine::AxisY>>,
    writerOf<SetSizeDelta<engine::AxisX>>,
    writerOf<SetSizeDelta<engine::AxisY>>,
    writerOf<SetUvRect<&engine::Rect::x>>,
    writerOf<SetUvRect<&engine::Rect::y>>,
    writerOf<SetFillAmount>,
};
// The type is the index, so entries must keep the order of the enum; this checks only their
// number.
static_assert(std::size(funcs) == size_t(SimpleTween::Type::MAX));

} // namespace

// The id of 0 tells Step that a callback has released its task; the references are dropped so that
// a pooled task names nothing.
void SimpleTween::FloatTask::OnPool() {
  uniqID = 0;
  target = nullptr;
  onComplate = nullptr;
  onFloatProcess = nullptr;
}

// Requests

void SimpleTween::Play(engine::Object* target, float end, float time, IComplete* complete, int data,
                       IFloatProcess* process) {
  const auto play = [&](Type type, float start) { Play(type, target, start, end, time, complete, data, process); };
  if (auto* graphic = dynamic_cast<engine::Graphic*>(target)) {
    play(Type::GraphicAlphaWithEnabled, graphic->GetColor().a);
  } else if (auto* group = dynamic_cast<engine::CanvasGroup*>(target)) {
    play(Type::CanvasGroupAlpha, group->Alpha());
  } else if (auto* rectangle = dynamic_cast<RectTransform*>(target)) {
    play(Type::TransformLocalScale, rectangle->Object().LocalScale().x);
  } else if (auto* object = dynamic_cast<engine::SceneObject*>(target)) {
    play(Type::SceneObjectActive, object->IsActiveSelf());
  } else if (auto* component = dynamic_cast<engine::Component*>(target)) {
    // Tested last, since the more special components above would match it too.
    play(Type::BehaviourEnabled, component->IsEnabled());
  }
}

void SimpleTween::Play(Type type, engine::Object* target, float start, float end, float time, IComplete* complete,
                       int data, IFloatProcess* process, bool isRealTime, LoopType loopType, float delay,
                       const engine::Curve* curve) {
  if (!isValid() || !target) return;
  // Two tasks would fight over one number. Type None writes none, so several delays can run on one
  // target.
  if (type != Type::None) Stop(type, target);
  FloatTask* task = FloatTask::Get();
  task->interp.Initialize(start, end, time, curve, loopType, delay);
  task->type = type;
  task->target = target;
  task->data = data;
  task->onComplate = complete;
  task->onFloatProcess = process;
  task->isRealTime = isRealTime;
  instance()->Start(*task);
}

void SimpleTween::Play(engine::Object* target, IFloatProcess& process, float time, IComplete* complete, int data) {
  Play(Type::None, target, 0, 1, time, complete, data, &process);
}

void SimpleTween::DelayCall(engine::Object* target, float time, IComplete* complete, int data, IFloatProcess* process) {
  Play(Type::None, target, 0, 0, time, complete, data, process);
}

void SimpleTween::Stop(Type type, engine::Object* target) {
  if (!isValid() || !target) return;
  const auto& tasks = instance()->floatTasks_;
  for (int i = 0; i < tasks.Count(); i++) {
    if (tasks.datas[i]->type == type && tasks.datas[i]->target.Get() == target) {
      // Ends the task without telling its callbacks. Leaving at once is enough for a written
      // number, which has one task; of type None only the first found goes.
      return instance()->RemoveFloatTask(i);
    }
  }
}

void SimpleTween::Start(FloatTask& task) {
  task.uniqID = ++uniqID_;
  const InterpolatorTime& time = task.interp.t;
  if (task.onFloatProcess || time.endTime > 0 || time.delayTime > 0 || time.curve) {
    // Lets the first value written come from the curve, which needn't begin at the start value.
    if (time.curve) task.interp.Update(0);
    AddFloatTask(task);
    ApplyFloatTaskValue(task, task.interp.value());
    return;
  }
  // Never listed, this task can't be found by a Stop from the callback, and is released here.
  if (task.onComplate) task.onComplate->OnSimpleTweenComplete(task.type, task.target.Get(), task.data);
  task.interp.Update(0);
  ApplyFloatTaskValue(task, task.interp.value());
  FloatTask* done = &task;
  FloatTask::Release(done);
}

// Tasks. Callbacks add and remove some while they are stepped.

void SimpleTween::AddFloatTask(FloatTask& task) {
  if (!isExecuting_) return floatTasks_.Add(&task);
  floatTasks_.Insert(0, &task); // first stepped in the next frame
  // Tasks [A, B] with B running at 1 become [C, A, B]; the index follows B to 2.
  executingFloatTaskIndex_++;
}

void SimpleTween::RemoveFloatTask(int index) {
  // Removing B at 1 from [A, B, C] while it runs sets the index to 0, so the loop's increment
  // leads to C. Outside the loop this has no effect, as OnUpdate starts again at 0.
  if (executingFloatTaskIndex_ >= index) executingFloatTaskIndex_--;
  FloatTask* task = floatTasks_.PopAt(index);
  FloatTask::Release(task);
}

void SimpleTween::OnUpdate() {
  const engine::Clock& clock = engine::Clock::Current();
  const float scaled = clock.FrameTime(), unscaled = clock.UnscaledFrameTime();
  const engine::ScopedValue executing(isExecuting_, true);
  for (executingFloatTaskIndex_ = 0; executingFloatTaskIndex_ < floatTasks_.Count(); executingFloatTaskIndex_++) {
    FloatTask& task = *floatTasks_.datas[executingFloatTaskIndex_];
    Step(task, task.isRealTime ? unscaled : scaled);
  }
}

void SimpleTween::Step(FloatTask& task, float dt) {
  // A target that is gone takes its task along; no callback is told.
  if (!task.target) return RemoveFloatTask(executingFloatTaskIndex_);
  const int uniqID = task.uniqID; // another one when a callback has ended the task
  task.interp.Update(dt);
  const float value = task.interp.value();
  // Read before the callbacks, which may release the task.
  const bool isEnd = !task.interp.isInterpolating();
  ApplyFloatTaskValue(task, value);
  if (task.onFloatProcess) {
    task.onFloatProcess->OnSimpleTweenFloatProcess(task.type, task.target.Get(), task.data, value, isEnd);
  }
  if (task.uniqID != uniqID || !isEnd) return;
  if (task.onComplate) task.onComplate->OnSimpleTweenComplete(task.type, task.target.Get(), task.data);
  // The completion may have stopped this task or started another in its place; removing by index
  // would then hit a different one.
  if (task.uniqID == uniqID) RemoveFloatTask(executingFloatTaskIndex_);
}

void SimpleTween::ApplyFloatTaskValue(const FloatTask& task, float value) {
  const Writer<float>& func = funcs[size_t(task.type)];
  engine::Object* named = func.find ? task.target.Get() : nullptr;
  if (engine::Object* target = named ? func.find(*named) : nullptr) func.write(*target, value);
}

void SimpleTween::OnSDelete() {
  // Open tasks go back to the pool without completing.
  for (FloatTask* task : floatTasks_) FloatTask::Release(task);
  floatTasks_.Clear();
}
