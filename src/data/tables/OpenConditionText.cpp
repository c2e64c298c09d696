/*
 * Finds the lines that tell what opens a content in two steps: the type picks a group, the id an
 * entry in it. The overloads for stories and co-op quests only fill in type and id, and the text
 * functions turn an entry that isn't found into empty text.
 */
#include "data/tables/OpenConditionText.h"

#include "records/data/Arena.h"
#include "records/player/Story.h"

static const TableClass<OpenConditionTextContainer> table("openconditiontext");

namespace OpenConditionTextContainerEx {

Found<OpenConditionTextContainer::Item> GetBase(const OpenConditionTextContainer* self, Type key) {
  return self ? self->Get(static_cast<int32_t>(key)) : nullptr;
}

Found<OpenConditionText> Get(const OpenConditionTextContainer* self, Type key, int32_t id) {
  return GetEntry(self, static_cast<int32_t>(key), id);
}

Found<OpenConditionText> Get(const OpenConditionTextContainer* self, const proto::UserStoryInfo& story_info) {
  return Get(self, Type::Story, story_info.storyid);
}

Found<OpenConditionText> Get(const OpenConditionTextContainer* self, const proto::CoopInfo& coop_info) {
  return Get(self, Type::Coop, coop_info.coopid);
}

std::string GetString(const OpenConditionTextContainer* self, Type key, int32_t id, int32_t index) {
  const auto entry = Get(self, key, id);
  if (!entry) return "";
  return index == 2 ? entry->openConditionText3 : index == 1 ? entry->openConditionText2 : entry->openConditionText1;
}

std::string GetString(const OpenConditionTextContainer* self, const proto::UserStoryInfo& story_info, int32_t index) {
  return GetString(self, Type::Story, story_info.storyid, index);
}

std::string GetText(const OpenConditionTextContainer* self, Type key, int32_t id) {
  std::string text;
  // The bound has to match the number of lines in the row, as GetString answers a higher index
  // with the first line again.
  for (int32_t index = 0; index < 3; index++) {
    const std::string line = GetString(self, key, id, index);
    // A break goes only between texts that aren't empty: "A", "", "C" become two lines without a
    // gap.
    if (!text.empty() && !line.empty()) text += '\n';
    text += line;
  }
  return text;
}

} // namespace OpenConditionTextContainerEx
