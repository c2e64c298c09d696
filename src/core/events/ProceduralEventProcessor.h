#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "core/events/ProceduralEventData.h"

class ProceduralEventProcessor;

// Who acts on procedural events. May restart, change or clear the processor while it is told.
class IProceduralEventProcessor {
 public:
  virtual void OnProceduralEvent(ProceduralEventProcessor& processor, const ProceduralEventData::EventInfo& event) = 0;

 protected:
  ~IProceduralEventProcessor() = default;
};

// Tells who calls others in the middle of something whether these have meanwhile changed what it is at work on:
//   if (!calls.Call([&] { listener->OnChange(); })) return;
class ReflexiveCalls {
 public:
  // Whoever changes that says so: all calls under way then answer false.
  void SuspendReflexive();

  // A failure in the call is logged.
  template <class Action>
  bool Call(Action action) {
    BeginCheckSuspendedReflexive();
    try {
      action();
    } catch (...) {
      engine::ReportFailure("procedural event");
    }
    return !EndCheckSuspendedReflexive();
  }
  // The same in two steps, each for the last one that began.
  void BeginCheckSuspendedReflexive() { suspendReflexiveFlags_.push_back(false); }
  bool EndCheckSuspendedReflexive();

 private:
  std::vector<uint8_t> suspendReflexiveFlags_;
};

// Fires the events of its data at their times. Belongs to its owner, who calls OnUpdate.
class ProceduralEventProcessor : public engine::Tracked, public ReflexiveCalls {
 public:
  engine::Ref<IProceduralEventProcessor> owner; // no events fire without

  // What it is at work on; null while there is none.
  virtual ProceduralEventData* eventData() const { return nullptr; }
  virtual void OnUpdate() {}
  // For the owner to call when its object is active again.
  virtual void OnObjectEnabled() {}
  virtual void Clear() {}
  virtual engine::Object* GetObject(std::string_view /*name*/) const { return nullptr; }

 protected:
  // Tells the owner of an event, as one of these calls.
  bool Fire(const ProceduralEventData::EventInfo& event, ReflexiveCalls& calls);
};
