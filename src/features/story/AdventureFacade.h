#pragma once

#include "core/objects/ComponentSingleton.h"
#include "stage/rig/CharaModelLookAtIK.h"

// The stage on which stories are played. So far only that there is one, and that it knows where its points are.
class AdventureFacade : public ComponentSingleton<AdventureFacade>, public CharaModelLookAtIK::IListener {
  COMPONENT(AdventureFacade, ComponentSingleton<AdventureFacade>)
};
