/*
 * Keeps a map from name to settings class, which each SettingsClassBase enters on construction and
 * Find reads.
 */
#include "core/objects/SettingsClass.h"

#include <map>

namespace {

// Built on first use, because static objects in other .cpp files may register before this file's
// own statics exist.
std::map<std::string_view, const SettingsClassBase*>& Classes() {
  static std::map<std::string_view, const SettingsClassBase*> classes;
  return classes;
}

} // namespace

SettingsClassBase::SettingsClassBase(const engine::Type& describedType, std::unique_ptr<engine::Asset> (*createAsset)(),
                                     void* (*fieldsOf)(engine::Asset&))
    : type(describedType), create(createAsset), fields(fieldsOf) {
  Classes()[Name()] = this;
}

const SettingsClassBase* SettingsClassBase::Find(std::string_view name) {
  const auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : found->second;
}
