/*
 * Reads settings in two steps. The class is looked up at once, so an unknown name fails on
 * reading. The object is created and filled only when the maker runs, since its fields may refer
 * to other assets.
 */
#include <stdexcept>

#include "assets/files/AssetReader.h"
#include "assets/files/AssetReferences.h"
#include "core/objects/SettingsClass.h"

namespace {

// An entry is the name of the class, a line feed, and its fields.
AssetMaker ReadSettings(const std::string&, SharedBytes bytes) {
  const size_t end = bytes.View().find('\n');
  const SettingsClassBase* settingsClass = SettingsClassBase::Find(bytes.View().substr(0, end));
  if (!settingsClass) throw std::runtime_error("no class of settings has its name");
  // Part(end) begins with the line feed itself, which JSON skips as white space. Without a line
  // feed the whole entry is the name and the fields are empty.
  return [settingsClass, fields = bytes.Part(end)](AssetReferences& references) {
    std::unique_ptr<engine::Asset> settings = settingsClass->create();
    const engine::ReadResult result =
        engine::ReadJson(fields.View(), settingsClass->type, settingsClass->fields(*settings), &references);
    if (!result) throw std::runtime_error(result.error);
    return settings;
  };
}

const AssetReading readingSettings(AssetType::Settings, ReadSettings);

} // namespace
