#pragma once

#include "core/events/EventViewers.h"

// For looking at the events of a character's motions.
class CharacterAnimEventViewer : public AnimEventViewer {
  COMPONENT(CharacterAnimEventViewer, AnimEventViewer)
};

// Editors know by this name who splits the events of a motion.
class SplitAnimEventDataCreator {};
