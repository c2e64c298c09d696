#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Cards.h"

// Who speaks in stories, and how they stand on the stage. The offsets are numbers with commas between them.

struct StoryCharacterRow {
  int32_t key = 0;
  int32_t base_id = 0; // the one whose pictures this one has
  std::string name;
  std::string face_offset;
  std::string effect_offset;
  Faction faction{};

  DESCRIBE(StoryCharacterRow, key, base_id, name, face_offset, effect_offset, faction)
};
using StoryCharacterContainer = IntKeyContainerBase<StoryCharacterRow>;

// Where something is placed beside one of several others.
struct StoryOffset {
  int32_t key = 0;
  std::string offset;

  DESCRIBE(StoryOffset, key, offset)
};

struct StoryCharacterAttach : StoryOffset {
  DESCRIBE_FROM(StoryCharacterAttach, StoryOffset)
};
using StoryCharacterAttachContainer = IntKeyContainerBase<GroupRow<int32_t, StoryCharacterAttach>>;

struct StoryActorProp : StoryOffset {
  DESCRIBE_FROM(StoryActorProp, StoryOffset)
};
using StoryActorPropContainer = IntKeyContainerBase<GroupRow<int32_t, StoryActorProp>>;

// Null when the row or its entry is missing.
namespace StoryCharacterAttachContainerEx {

Found<StoryCharacterAttach> Get(const StoryCharacterAttachContainer* self, int32_t key, int32_t id);

} // namespace StoryCharacterAttachContainerEx

namespace StoryActorPropContainerEx {

Found<StoryActorProp> Get(const StoryActorPropContainer* self, int32_t key, int32_t id);

} // namespace StoryActorPropContainerEx
