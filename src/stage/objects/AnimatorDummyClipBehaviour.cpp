/*
 * Registers the behaviour by name during static initialization, without any call.
 */
#include "stage/objects/AnimatorDummyClipBehaviour.h"

static const engine::StateBehaviourClass<AnimatorDummyClipBehaviour> registered("AnimatorDummyClipBehaviour");
