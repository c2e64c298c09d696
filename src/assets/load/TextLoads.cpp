/*
 * Loads a text through the loader, hands it to the callback and then makes the loader release it.
 * The variants all end in the first function; the one for lines wraps its two callbacks into a
 * text callback that runs a CsvReader over the whole text.
 */
#include "assets/load/TextLoads.h"

#include "assets/load/AssetLoader.h"

void LoadSupportUtility::LoadCsv(AssetLoader& loader, const AssetPath& path, const TextCallback& on_complete) {
  loader.Load<TextAsset>(path, AssetLoadFlag::None, {&loader, [&loader, on_complete] {
                                                       if (!on_complete) return;
                                                       // Taken before the callback runs, so that what is
                                                       // released below is the load that was handed over,
                                                       // even if current changes meanwhile.
                                                       engine::Ref<AssetLoadObject> load = AssetLoadManager::current;
                                                       on_complete(load->GetAsset<TextAsset>());
                                                       loader.ReleaseAssetLoadObject(load);
                                                     }});
}

void LoadSupportUtility::LoadCsv(AssetLoader& loader, const std::string& category, const std::string& name,
                                 const TextCallback& on_complete) {
  LoadCsv(loader, AssetPath(AssetPacking::one, AssetEncrypt::xor_, AsciiString(category), AsciiString(name)),
          on_complete);
}

void LoadSupportUtility::LoadCsv(AssetLoader& loader, const std::string& category, const std::string& name,
                                 const LineCallback& on_line, const engine::Callback<void(bool isThere)>& on_complete) {
  LoadCsv(loader, category, name, {&loader, [=](const TextAsset* text) {
                                     // No text means false and no lines; a text without lines
                                     // still ends with true.
                                     if (!text) return on_complete(false);
                                     CsvReader lines{std::string(text->text())};
                                     while (on_line && !lines.isAllEnd()) {
                                       // Takes the reader by value, so the cells that on_line
                                       // reads don't move this one on; only NextLine does.
                                       on_line(lines);
                                       lines.NextLine();
                                     }
                                     on_complete(true);
                                   }});
}
