#include "stage/camera/CameraAddAnimData.h"

#include "assets/files/SettingsAssets.h"

static const SettingsClass<CameraAddAnimData> registered;
