#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/tables/ItemTables.h"
#include "records/data/Home.h"

// A place where an item can be had.
struct AcquisitionRoute {
  ItemLookup itemLookup;
  std::optional<proto::ItemLookupScheduleInfo> schedule; // when that is only for a time

  bool isStory() const {
    return itemLookup.contentType == ContentType::StoryMainQuest || itemLookup.contentType == ContentType::StoryGrow;
  }
  // Why the player can't go there yet; nothing when the way is free.
  std::optional<std::string> Lock() const;

  // All that are open now or will be to this player, the latest first. The param is the card that pieces belong to.
  static std::vector<AcquisitionRoute> Find(int32_t itemId, int32_t param);
};
