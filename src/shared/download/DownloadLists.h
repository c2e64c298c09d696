#pragma once

#include <string_view>

#include "assets/files/AssetBundleFiles.h"
#include "engine/tasks/Task.h"

class AssetLoader;
class CopyAssetBundleSettings;

// What each occasion needs of the game's data. All of it adds to a set of bundles, without those that are there.
// is_first takes along what the designers want at the first download of a device.
namespace DownloadLists {

inline constexpr std::string_view storyVoices = "xor/dir/voice_story"; // what their bundles begin with

engine::Task<> AddTutorialData(AssetLoader& loader, AssetBundleFiles files, bool is_first);
engine::Task<> AddBasicSettingsData(AssetLoader& loader, AssetBundleFiles files, bool is_first);
// Everything but what stories and battles fetch themselves.
engine::Task<> AddNeedDownloadBasicData(AssetLoader& loader, AssetBundleFiles files);
// Everything, the voices of stories apart.
engine::Task<> AddNeedDownloadAll(AssetLoader& loader, AssetBundleFiles files, AssetBundleFiles story_voices);

void AddCopyAssetBundleSettings(const CopyAssetBundleSettings& settings, AssetBundleFiles& files,
                                bool ignore_story_voice);

} // namespace DownloadLists
