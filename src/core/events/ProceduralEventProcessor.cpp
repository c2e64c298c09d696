/*
 * Keeps one flag per call under way, innermost last, so nested calls each learn of a change.
 */
#include "core/events/ProceduralEventProcessor.h"

#include <algorithm>

void ReflexiveCalls::SuspendReflexive() {
  std::ranges::fill(suspendReflexiveFlags_, true);
}

bool ReflexiveCalls::EndCheckSuspendedReflexive() {
  const bool isSuspended = suspendReflexiveFlags_.back();
  suspendReflexiveFlags_.pop_back();
  return isSuspended;
}

bool ProceduralEventProcessor::Fire(const ProceduralEventData::EventInfo& event, ReflexiveCalls& calls) {
  return calls.Call([&] {
    // Without an owner nothing is told, yet Fire still answers true.
    if (IProceduralEventProcessor* receiver = owner.Get()) receiver->OnProceduralEvent(*this, event);
  });
}
