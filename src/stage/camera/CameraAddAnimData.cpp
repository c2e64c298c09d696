/*
 * Registers CameraAddAnimData as a settings class while static objects are set up.
 */
#include "stage/camera/CameraAddAnimData.h"

#include "core/objects/SettingsClass.h"

static const SettingsClass<CameraAddAnimData> registeredCameraAddAnimData;
