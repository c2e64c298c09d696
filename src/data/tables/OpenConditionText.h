#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/RowTables.h"

namespace proto {
struct CoopInfo;
struct UserStoryInfo;
} // namespace proto

enum class OpenConditionTextType : int32_t { None, Tutorial, Shop, Story, Event, Coop, SizeofOpenConditionTextType };
ENUM_NAMES(OpenConditionTextType, None, Tutorial, Shop, Story, Event, Coop, SizeofOpenConditionTextType)

// Up to three lines that say what opens a content. The table has a row for each kind of content.
struct OpenConditionText {
  int32_t key = 0; // id of the story, co-op quest ...
  std::string openConditionText1;
  std::string openConditionText2;
  std::string openConditionText3;

  DESCRIBE(OpenConditionText, key, openConditionText1, openConditionText2, openConditionText3)
};
using OpenConditionTextContainer = IntKeyContainerBase<GroupRow<OpenConditionTextType, OpenConditionText>>;

namespace OpenConditionTextContainerEx {

using Type = OpenConditionTextType;

Found<OpenConditionTextContainer::Item> GetBase(const OpenConditionTextContainer* self, Type key);
Found<OpenConditionText> Get(const OpenConditionTextContainer* self, Type key, int32_t id);
Found<OpenConditionText> Get(const OpenConditionTextContainer* self, const proto::UserStoryInfo& story_info);
Found<OpenConditionText> Get(const OpenConditionTextContainer* self, const proto::CoopInfo& coop_info);

// Line 0, 1 or 2; any other index gives line 0. Empty where there is none.
std::string GetString(const OpenConditionTextContainer* self, Type key, int32_t id, int32_t index);
std::string GetString(const OpenConditionTextContainer* self, const proto::UserStoryInfo& story_info, int32_t index);
// All lines in one text.
std::string GetText(const OpenConditionTextContainer* self, Type key, int32_t id);

} // namespace OpenConditionTextContainerEx
