#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/tweens/Tween.h"

// Something that happens at a time of a tween group or of an event sender: a sound, or whatever its handler makes of
// its name and parameters. A looping one happens once in each pass, one that runs back and forth once each way.
struct TweenEvent {
  using AnimType = TweenAnimType;

  // Told when an event happens.
  class IHandler {
   public:
    virtual ~IHandler() = default;
    virtual void OnTweenEvent(TweenEvent& event) = 0;
  };
  class BasicHandler;

  struct Data {
    std::vector<std::string> strings; // its name, then whole numbers
    std::vector<engine::Ref<engine::Object>> objects;
    engine::Ref<engine::Object> data; // whose event it is
    engine::Ref<IHandler> handler;    // in place of the default one

    // A number, counted from 1.
    int GetInt(int index, int otherwise = 0) const;
    engine::Object* GetObject(int index) const;

    DESCRIBE(Data, strings, objects)
  };

  // For events without a handler of their own.
  static inline std::unique_ptr<IHandler> handler;
  static void Initialize(); // when the first scene has been loaded

  bool isActive = true;
  float eventTime = 0;
  float loopTime = 0;  // where a PingPong turns forward again
  float totalTime = 0; // where a pass ends
  AnimType animType = AnimType::Once;
  bool realTime = false;
  Data data;
  float nowTime = 0;
  float speed = 1;
  bool isPlaying = false;
  bool isExecuted = false; // in this pass
  bool isTurnback = false;

  TweenEvent() = default;
  explicit TweenEvent(bool active, bool play = false, engine::Object* owner = nullptr, float eventTime = 0,
                      float speed = 1);

  const std::string& name() const;
  void Play() { isPlaying = isActive; }
  void Stop() { isPlaying = false; }
  void Reset();
  void Update(); // by the time of this frame
  void Update(float dt);
  void ExecuteEvent();
  bool HasPasses() const; // whether it happens again and again

  DESCRIBE(TweenEvent, isActive, eventTime, loopTime, totalTime, animType, realTime, data)

 private:
  void DoUpdate(float dt);
  float RunPass(float step);
};

// Plays "OneShotSE": the sound of its first object, as loud as its number says in percent.
class TweenEvent::BasicHandler : public IHandler {
 public:
  void OnTweenEvent(TweenEvent& event) override;
  virtual engine::Object* GetSoundClip(engine::Object* object) { return object; }
  // Where the events of that owner happen; null for one that is nowhere.
  virtual engine::SceneObject* GetTransform(engine::Object* owner);
};

// All events of a group or sender.
struct TweenEvents {
  std::vector<TweenEvent> events;

  bool isPlaying() const;
  void Play();
  void Stop();
  void Reset();
  void Update();
  // Lets those that run once and haven't happened yet happen now.
  void FinishImmediate();
  void SetSpeed(float speed);
  void SetData(engine::Object* owner);
  // For those that have none, or for all.
  void SetHandler(TweenEvent::IHandler* handler, bool force);

  DESCRIBE(TweenEvents, events)
};
