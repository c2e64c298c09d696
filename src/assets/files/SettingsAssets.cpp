/*
 * Keeps a table of settings classes by name and builds settings assets from bundle entries with
 * it. Each SettingsClassBase enters itself when it is constructed, and ReadSettings finds it again
 * by the first line of an entry. The maker it returns then creates the object and fills its fields
 * from the JSON that follows.
 */
#include "assets/files/SettingsAssets.h"

#include <map>
#include <stdexcept>

#include "assets/files/AssetReader.h"
#include "assets/files/AssetReferences.h"

namespace {

// Static within the function, so that the table exists as soon as the first class registers, in
// whatever order the static objects of different source files are built. The keys are views: the
// text of a name must outlive the table.
std::map<std::string_view, const SettingsClassBase*>& Classes() {
  static std::map<std::string_view, const SettingsClassBase*> classes;
  return classes;
}

// An entry is the name of the class, a line feed, and its fields.
AssetMaker ReadSettings(const std::string&, SharedBytes bytes) {
  const size_t end = bytes.View().find('\n');
  const SettingsClassBase* settingsClass = SettingsClassBase::Find(bytes.View().substr(0, end));
  if (!settingsClass) throw std::runtime_error("no class of settings has its name");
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

SettingsClassBase::SettingsClassBase(const engine::Type& describedType, std::unique_ptr<engine::Asset> (*createAsset)(),
                                     void* (*fieldsOf)(engine::Asset&))
    : type(describedType), create(createAsset), fields(fieldsOf) {
  // The table keeps the bare pointer and nothing takes it out again, so the object has to live as
  // long as lookups are made. A second class of the same name replaces the first.
  Classes()[Name()] = this;
}

const SettingsClassBase* SettingsClassBase::Find(std::string_view name) {
  const auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : found->second;
}
