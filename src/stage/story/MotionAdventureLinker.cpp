#include "stage/story/MotionAdventureLinker.h"

#include "core/objects/SettingsClass.h"

static const SettingsClass<MotionAdventureLinker> registeredMotionAdventureLinker;
