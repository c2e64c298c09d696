#include "data/tables/UserTables.h"

namespace {

const TableClass<UserRankContainer> userRanks("userrank");
const TableClass<UserTitleContainer> userTitles("usertitle");
const TableClass<UserTitleLookupContainer> userTitleLookups("usertitlelookup");

} // namespace
