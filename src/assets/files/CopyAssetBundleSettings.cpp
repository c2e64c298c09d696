#include "assets/files/CopyAssetBundleSettings.h"

#include "assets/files/SettingsAssets.h"

static const SettingsClass<CopyAssetBundleSettings> registered;
