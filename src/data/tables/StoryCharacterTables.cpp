/*
 * Ties the story character tables to their names and finds a placement in two steps, with key for
 * the row and id for the entry inside it; both lookups leave this to GetEntry.
 */
#include "data/tables/StoryCharacterTables.h"

namespace {

const TableClass<StoryCharacterContainer> characters("storycharacter");
const TableClass<StoryCharacterAttachContainer> characterAttachs("storycharacterattach");
const TableClass<StoryActorPropContainer> actorProps("storyactorprop");

} // namespace

Found<StoryCharacterAttach> StoryCharacterAttachContainerEx::Get(const StoryCharacterAttachContainer* self, int32_t key,
                                                                 int32_t id) {
  return GetEntry(self, key, id);
}

Found<StoryActorProp> StoryActorPropContainerEx::Get(const StoryActorPropContainer* self, int32_t key, int32_t id) {
  return GetEntry(self, key, id);
}
