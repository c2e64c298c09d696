#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Home.h"

// What the ranks of players need and give, and the titles that they show on their profile.

struct UserRankRow {
  int32_t key = 0;      // the rank
  int32_t totalExp = 0; // at which it is reached
  int32_t maxStamina = 0;

  DESCRIBE(UserRankRow, key, totalExp, maxStamina)
};
using UserRankContainer = IntKeyContainerBase<UserRankRow>;

struct UserTitleRow {
  int32_t key = 0;
  int32_t pmc_rank = 0;
  std::string title;
  std::string yomigana; // how it is read
  std::string event_user_title;
  int32_t iconid = 0;
  std::string info;
  bool listHide = false;
  std::string scheduleTag; // releases it

  DESCRIBE(UserTitleRow, key, pmc_rank, title, yomigana, event_user_title, iconid, info, listHide, scheduleTag)
};
using UserTitleContainer = IntKeyContainerBase<UserTitleRow>;

// The content that a title refers to; its description on the profile is made of it.
struct UserTitleLookupRow {
  int32_t key = 0; // the title
  ContentType contentType{};
  int32_t contentid = 0;
  int64_t content_param1 = 0;

  DESCRIBE(UserTitleLookupRow, key, contentType, contentid, content_param1)
};
using UserTitleLookupContainer = IntKeyContainerBase<UserTitleLookupRow>;
