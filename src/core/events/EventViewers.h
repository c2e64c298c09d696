#pragma once

#include "core/events/ProceduralEventProcessor.h"
#include "engine/motion/Animator.h"

// For designers who look at events: what stands in for the object that would act on them, and leaves everything as it
// is.
class ProceduralEventViewer : public engine::Component, public IProceduralEventProcessor {
 public:
  void OnProceduralEvent(ProceduralEventProcessor& /*processor*/,
                         const ProceduralEventData::EventInfo& /*event*/) override {}

  COMPONENT(ProceduralEventViewer, Component)
};

class TimeEventViewer : public ProceduralEventViewer {
  COMPONENT(TimeEventViewer, ProceduralEventViewer)
};

// Its motions don't move it from its place.
class AnimEventViewer : public ProceduralEventViewer, public engine::IRootMotionHandler {
 public:
  void OnRootMotion(engine::Animator& /*animator*/) override {}

  COMPONENT(AnimEventViewer, ProceduralEventViewer)
};
