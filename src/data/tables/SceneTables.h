#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"

// Small tables: the groups of pages, seasons and schedule tags, the stamps of the chat.

// Going back from page to page ends where the group changes.
struct SceneGroupRow {
  std::string key; // the page's scene
  std::string group;

  DESCRIBE(SceneGroupRow, key, group)
};
using SceneGroupContainer = NotValueKeyContainerBase<SceneGroupRow>;

// What carries the tag is released when the game learns of this schedule version, or of a later one.
struct ScheduleTagListRow {
  std::string key;
  int32_t scheduleVer = 0;

  DESCRIBE(ScheduleTagListRow, key, scheduleVer)
};
using ScheduleTagListContainer = NotValueKeyContainerBase<ScheduleTagListRow>;

struct SeasonScheduleRow {
  int32_t seasonid = 0;
  std::string name;

  DESCRIBE(SeasonScheduleRow, seasonid, name)
};
using SeasonScheduleContainer = ListContainerBase<SeasonScheduleRow>;

struct StampRow {
  int32_t key = 0;
  int32_t priority = 0;
  int32_t iconid = 0;
  std::string category;

  DESCRIBE(StampRow, key, priority, iconid, category)
};
using StampContainer = IntKeyContainerBase<StampRow>;

struct LeagueGuildBattleCeremonyRow {
  int32_t key = 0;
  std::string title;
  int32_t imageid = 0;
  int32_t scriptid = 0;

  DESCRIBE(LeagueGuildBattleCeremonyRow, key, title, imageid, scriptid)
};
using LeagueGuildBattleCeremonyContainer = IntKeyContainerBase<LeagueGuildBattleCeremonyRow>; // not loaded at the start
