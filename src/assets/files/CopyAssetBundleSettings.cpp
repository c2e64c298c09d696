#include "assets/files/CopyAssetBundleSettings.h"

#include "core/objects/SettingsClass.h"

static const SettingsClass<CopyAssetBundleSettings> registeredCopyAssetBundleSettings;
