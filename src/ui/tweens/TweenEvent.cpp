/*
 * Fires events at set times on a clock of their own. TweenEvents passes each frame on to its
 * events; an event that is active and playing adds the frame time, scaled by its speed, to nowTime
 * and calls ExecuteEvent once eventTime is reached. That tells the event's own handler or else the
 * shared one, which Initialize makes. An event that runs once then stops, while a looping one is
 * due again in each pass.
 */
#include "ui/tweens/TweenEvent.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/objects/World.h"
#include "engine/text/Numbers.h"
#include "sound/SoundManagerBase.h"
#include "ui/tweens/TweenTargets.h"

namespace {

const engine::AtFirstScene firstScene(engine::AtFirstScene::After, &TweenEvent::Initialize);

} // namespace

// Data

int TweenEvent::Data::GetInt(int index, int otherwise) const {
  // Numbers start at index 1, because the first string is the name of the event.
  if (index < 1 || static_cast<size_t>(index) >= strings.size()) return otherwise;
  return engine::ParseInt<int>(strings[index]).value_or(otherwise);
}

engine::Object* TweenEvent::Data::GetObject(int index) const {
  return index >= 0 && static_cast<size_t>(index) < objects.size() ? objects[index].Get() : nullptr;
}

// Handlers

void TweenEvent::Initialize() {
  // A handler that is already set stays.
  if (!handler) handler = std::make_unique<BasicHandler>();
}

void TweenEvent::BasicHandler::OnTweenEvent(TweenEvent& event) {
  if (event.name() != "OneShotSE" || !SoundManagerBase::isValid()) return;
  engine::Object* clip = GetSoundClip(event.data.GetObject(0));
  // The number is a volume in percent: "80" plays at 0.8.
  if (clip) SoundManagerBase::instance()->OneShot(clip, static_cast<float>(event.data.GetInt(1)) / 100);
}

engine::SceneObject* TweenEvent::BasicHandler::GetTransform(engine::Object* owner) {
  return TweenTargets::ObjectOf(owner);
}

// The event

TweenEvent::TweenEvent(bool active, bool play, engine::Object* owner, float eventTime, float speed)
    : isActive(active), eventTime(eventTime), speed(speed), isPlaying(active && play) {
  data.data = owner;
}

const std::string& TweenEvent::name() const {
  // Static, because the result is a reference and must outlive the call.
  static const std::string none;
  return data.strings.empty() ? none : data.strings.front();
}

void TweenEvent::Reset() {
  nowTime = 0;
  isPlaying = isExecuted = isTurnback = false;
}

void TweenEvent::Update() {
  const engine::Clock& clock = engine::Clock::Current();
  Update(realTime ? clock.UnscaledFrameTime() : clock.FrameTime());
}

void TweenEvent::Update(float dt) {
  if (isPlaying && isActive) DoUpdate(dt);
}

void TweenEvent::ExecuteEvent() {
  isExecuted = true; // first: the handler may play it anew
  // The event's own handler comes before the shared one; with neither, the event still counts as
  // executed.
  IHandler* told = data.handler ? data.handler.Get() : handler.get();
  if (told) told->OnTweenEvent(*this);
}

// A pass without length would never end.
bool TweenEvent::HasPasses() const {
  // PingPong turns between loopTime and totalTime, Loop starts again from 0, so the length of a
  // pass is measured from there. An eventTime after totalTime would never come up within a pass,
  // so such an event is run as a single one.
  const float start = animType == AnimType::PingPong ? loopTime : 0;
  return animType != AnimType::Once && totalTime > std::max(start, 0.0f) && eventTime <= totalTime;
}

void TweenEvent::DoUpdate(float dt) {
  float step = speed * dt;
  if (HasPasses()) {
    // Bounds the work of one long frame: with passes of 0.001 and a step of 0.5, 100 passes use up
    // 0.1 and the other 0.4 is dropped.
    constexpr int mostPasses = 100; // in one step
    for (int passes = 0; passes < mostPasses && isPlaying; passes++) {
      step = RunPass(step);
      if (step <= 0) break;
    }
    return;
  }
  if (isExecuted) return;
  nowTime += step;
  if (nowTime < eventTime) return;
  // Cleared before the handler runs, so that a handler that plays the event again isn't undone.
  isPlaying = false;
  ExecuteEvent();
}

// Gives what is left of the step after the end of the pass.
float TweenEvent::RunPass(float step) {
  nowTime += isTurnback ? -step : step;
  const bool isDue = isTurnback ? nowTime <= eventTime : nowTime >= eventTime;
  if (isDue && !isExecuted) ExecuteEvent();

  // How far the time went past the end of the pass. For a PingPong from 1 to 3 at 2.5, a step of 1
  // gives 3.5 and a rest of 0.5; the time is set to 3, the direction turns, and the next pass goes
  // back to 2.5.
  const float rest = isTurnback ? loopTime - nowTime : nowTime - totalTime;
  if (rest < 0) return 0;
  if (animType == AnimType::Loop) {
    nowTime = 0;
  } else {
    nowTime = isTurnback ? loopTime : totalTime;
    isTurnback = !isTurnback;
  }
  // Makes the event due again in the next pass.
  isExecuted = false;
  return rest;
}

// All events

bool TweenEvents::isPlaying() const {
  return std::ranges::any_of(events, &TweenEvent::isPlaying);
}

void TweenEvents::Play() {
  for (TweenEvent& event : events) event.Play();
}

void TweenEvents::Stop() {
  for (TweenEvent& event : events) event.Stop();
}

void TweenEvents::Reset() {
  for (TweenEvent& event : events) event.Reset();
}

void TweenEvents::Update() {
  for (size_t i = 0; i < events.size(); i++) events[i].Update(); // a handler may take them away
}

void TweenEvents::FinishImmediate() {
  for (size_t i = 0; i < events.size(); i++) events[i].Update(events[i].eventTime);
}

void TweenEvents::SetSpeed(float speed) {
  for (TweenEvent& event : events) event.speed = speed;
}

void TweenEvents::SetData(engine::Object* owner) {
  for (TweenEvent& event : events) event.data.data = owner;
}

void TweenEvents::SetHandler(TweenEvent::IHandler* handler, bool force) {
  for (TweenEvent& event : events) {
    // Without `force` only events that have no handler of their own get this one.
    if (force || !event.data.handler) event.data.handler = handler;
  }
}
