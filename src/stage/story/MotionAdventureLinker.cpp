#include "stage/story/MotionAdventureLinker.h"

#include "assets/files/SettingsAssets.h"

static const SettingsClass<MotionAdventureLinker> registered;
