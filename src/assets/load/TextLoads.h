#pragma once

#include <string>

#include "assets/files/AssetPath.h"
#include "assets/files/TextAsset.h"
#include "core/text/CsvReader.h"
#include "engine/base/Callback.h"

class AssetLoader;

// Loads texts, tables and archives, hands them over once and lets go of them: whoever wants to keep something copies it
// in the callback. Nothing is called after a failure.
namespace LoadSupportUtility {

using TextCallback = engine::Callback<void(TextAsset* text)>;
using LineCallback = engine::Callback<void(CsvReader line)>; // stands at its beginning

void LoadCsv(AssetLoader& loader, const AssetPath& path, const TextCallback& on_complete);
void LoadCsv(AssetLoader& loader, const std::string& category, const std::string& name,
             const TextCallback& on_complete);
// Line by line, then whether there was a table.
void LoadCsv(AssetLoader& loader, const std::string& category, const std::string& name, const LineCallback& on_line,
             const engine::Callback<void(bool isThere)>& on_complete);

// The same for other kinds of files.
inline void LoadHTML(AssetLoader& loader, const AssetPath& path, const TextCallback& on_complete) {
  LoadCsv(loader, path, on_complete);
}
inline void LoadHTML(AssetLoader& loader, const std::string& category, const std::string& name,
                     const TextCallback& on_complete) {
  LoadCsv(loader, category, name, on_complete);
}
inline void LoadZip(AssetLoader& loader, const AssetPath& path, const TextCallback& on_complete) {
  LoadCsv(loader, path, on_complete);
}
inline void LoadZip(AssetLoader& loader, const std::string& category, const std::string& name,
                    const TextCallback& on_complete) {
  LoadCsv(loader, category, name, on_complete);
}

} // namespace LoadSupportUtility
