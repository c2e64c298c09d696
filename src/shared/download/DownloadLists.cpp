/*
 * Gathers the bundles that an occasion needs, from two sources: lists of names that are themselves
 * loaded as assets, and the table of the manifest. The lists are loaded first and turned into
 * bundles, then the wider occasions walk the whole table and add what their rule lets through. The
 * loader is used by reference over several frames, so it must outlive the task.
 */
#include "shared/download/DownloadLists.h"

#include <array>

#include "assets/files/CopyAssetBundleSettings.h"
#include "assets/load/AssetLoader.h"
#include "shared/download/DownloadPatience.h"

using engine::Task;

namespace DownloadLists {

namespace {

// Fetched before the story or battle that needs them.
constexpr std::array<std::string_view, 12> onDemand{
    "xor/one/chara_model_base", "xor/one/chara_fbx",     "xor/one/chara_tex",          "off/one/chara_anim_battle",
    "off/dir/c_anim",           "off/dir/camera_battle", "off/one/chara_event_battle", "off/one/effect_battle",
    "xor/dir/voice_chara",      "xor/one/stage",         "xor/dir/story_img",          storyVoices,
};

bool IsOnDemand(std::string_view bundle) {
  // Entries are compared as beginnings, so "xor/one/stage" also takes in a bundle named
  // "xor/one/stage_01".
  return std::ranges::any_of(onDemand, [bundle](std::string_view start) { return bundle.starts_with(start); });
}

// Calls visit(name, file) for each bundle, in the order of the table.
template <class Visit>
void ForEachBundle(const AssetBundleData& table, Visit visit) {
  for (auto file = table.begin(); file.isValid(); file = file.next()) {
    AsciiString name;
    file.GetAssetBundleName(name);
    visit(name.ToString(), file);
  }
}

// A list of the designers, and with it that of the first download of a device.
Task<> AddLists(AssetLoader& loader, AssetBundleFiles files, std::string name, bool ignore_story_voice, bool is_first) {
  const auto load = [&loader](const std::string& list) {
    return loader.Load<CopyAssetBundleSettings>(AssetPath("xor/one/bundle_settings/" + list),
                                                AssetLoadFlag::ReferenceReserve);
  };
  // Both lists are requested before the loop, so that one wait serves for the two.
  const engine::Ref<AssetLoadObject> own = load(name);
  const engine::Ref<AssetLoadObject> first = is_first ? load("copyfirstloadassetbundlesettings") : nullptr;
  DownloadPatience patience;
  while (loader.isLoading()) {
    patience.Update(0);
    co_await engine::NextFrame();
  }
  const auto add = [&files](const engine::Ref<AssetLoadObject>& list, bool ignoresVoices) {
    // A list that wasn't asked for, or that came without its asset, adds nothing and the check
    // goes on.
    const auto* settings = list ? list->GetAsset<CopyAssetBundleSettings>() : nullptr;
    if (settings) AddCopyAssetBundleSettings(*settings, files, ignoresVoices);
  };
  add(own, ignore_story_voice);
  // The list of the first download keeps its story voices even where the other one drops them.
  add(first, false);
  loader.ReleaseAllAssetLoadObjects(); // the next manifest may have others
}

} // namespace

Task<> AddTutorialData(AssetLoader& loader, AssetBundleFiles files, bool is_first) {
  return AddLists(loader, files, "copytutorialassetbundlesettings", false, is_first);
}

Task<> AddBasicSettingsData(AssetLoader& loader, AssetBundleFiles files, bool is_first) {
  return AddLists(loader, files, "copybasicassetbundlesettings", true, is_first);
}

void AddCopyAssetBundleSettings(const CopyAssetBundleSettings& settings, AssetBundleFiles& files,
                                bool ignore_story_voice) {
  for (const std::string& name : settings.assetPathList) {
    if (name.empty() || (ignore_story_voice && name.starts_with(storyVoices))) continue;
    // A name that ends in a slash stands for a folder: "xor/dir/story_img/" takes each bundle of
    // the table that begins so. Any other name is added as a single bundle.
    if (!name.ends_with('/')) {
      files.Add(name);
      continue;
    }
    ForEachBundle(files.mainData, [&](const std::string& bundle, const AssetBundleData::File& file) {
      if (bundle.starts_with(name)) files.Add(file);
    });
  }
}

Task<> AddNeedDownloadBasicData(AssetLoader& loader, AssetBundleFiles files) {
  co_await AddBasicSettingsData(loader, files, true);
  ForEachBundle(files.mainData, [&files](const std::string& name, const AssetBundleData::File& file) {
    // The walk meets each bundle by itself. Taking dependencies along could bring in on-demand
    // bundles that the test has just kept out. Those that the lists name have already been added
    // above and stay.
    if (!IsOnDemand(name)) files.Add(file, {.include_dependencies = false});
  });
}

Task<> AddNeedDownloadAll(AssetLoader& loader, AssetBundleFiles files, AssetBundleFiles story_voices) {
  // The voices that the basic list names are ignored here, as the walk below puts all story voices
  // of the table into their own set.
  co_await AddBasicSettingsData(loader, files, true);
  ForEachBundle(files.mainData, [&](const std::string& name, const AssetBundleData::File& file) {
    (name.starts_with(storyVoices) ? story_voices : files).Add(file, {.include_dependencies = false});
  });
}

} // namespace DownloadLists
