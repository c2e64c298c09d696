/*
 * Lists the 24 link names of a character's story motions and matches files to them by cutting off
 * a prefix.
 */
#include "stage/story/MotionAdventureLinker.h"

#include "core/objects/SettingsClass.h"
#include "engine/text/Strings.h"

static const SettingsClass<MotionAdventureLinker> registeredMotionAdventureLinker;

std::vector<std::string> MotionAdventureLinker::GetLinkNameList() const {
  std::vector<std::string> names;
  for (int motion = 0; motion < 8; motion++) {
    for (int part = 0; part < 3; part++) names.push_back(std::to_string(motion) + "_" + std::to_string(part));
  }
  return names;
}

bool MotionAdventureLinker::CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                                                 bool /*is_set_already*/) const {
  // Of ofModel only the length counts: a name that starts with "chr_" loses 15 characters,
  // whatever its numbers are.
  constexpr std::string_view ofModel = "chr_001_001_01_", shared = "motion_adv_";
  const auto startsWith = [file_name](std::string_view start) {
    return engine::EqualsIgnoreCase(file_name.substr(0, start.size()), start);
  };
  // A name with neither prefix counts as all prefix, so the next line refuses it.
  const size_t length = startsWith("chr_") ? ofModel.size() : startsWith(shared) ? shared.size() : file_name.size();
  // The size is checked first because substr throws past the end. The prefix may be in either
  // case, but the link name must match exactly.
  return file_name.size() > length && file_name.substr(length) == check_link_name;
}
