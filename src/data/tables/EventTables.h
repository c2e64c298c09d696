#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"

// The moneys of events that go on in a world of their own.
struct EventWorldPointRow {
  int32_t key = 0;
  std::string name;
  int32_t point_iconid = 0;
  std::string description;

  DESCRIBE(EventWorldPointRow, key, name, point_iconid, description)
};
using EventWorldPointContainer = IntKeyContainerBase<EventWorldPointRow>;

// What there is to read while something is loaded, by the occasion.
struct DownloadTip {
  std::string title;
  std::string description;
  int32_t imageId = 0;

  DESCRIBE(DownloadTip, title, description, imageId)
};
using DownloadTipsContainer = NotValueKeyContainerBase<GroupRow<std::string, DownloadTip>>;
