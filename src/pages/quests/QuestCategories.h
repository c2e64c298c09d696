#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "records/enums/Battle.h"
#include "records/enums/Home.h"
#include "records/enums/Quests.h"

// Which tab of the quest page opens, by where the player comes from and what was pressed there.
struct QuestCategories {
  // What the controller of the tab is to show at once. Other values are stories; 0 is the tab's own beginning.
  enum Focus : int32_t { GrowAll = -1, GrowUserRank = 0, GrowCharaRank = 1, SelectedEvent = 23, FloodCoopEvent = 33 };

  // The events that name a tab, wherever they come from.
  struct TabEvent {
    std::string_view name;
    QuestCategory category;
    int32_t focusId = 0;
    std::optional<ContentType> content{}; // that must not be under maintenance
    bool beginsAnew = false;              // also where its tab shows already
  };
  static const TabEvent* FindEvent(std::string_view name);

  struct From {
    std::string_view page;
    std::string_view event;
    int32_t id = 0; // of the event
    int32_t selectStoryId = 0;
    int32_t selectEventId = 0;
    WorkerType workerType{};
  };
  struct Choice {
    QuestCategory category = QuestCategory::None; // the page keeps the tab that it has
    int32_t focusId = 0;
    bool hasNotices = true;       // the page may tell its news at once
    int32_t newSelectEventId = 0; // 0 leaves it as it is
  };
  static Choice Resolve(const From& from);
};
