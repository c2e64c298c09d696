/*
 * Registers two tables under names that ContainerLoader's list has.
 */
#include "data/tables/EventTables.h"

namespace {

const TableClass<EventWorldPointContainer> worldPoints("eventworldpoint");
const TableClass<DownloadTipsContainer> downloadTips("downloadtips");

} // namespace
