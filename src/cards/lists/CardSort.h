#pragma once

#include "cards/info/ICardInfo.h"
#include "records/enums/CardLists.h"

namespace CardSortEx {

// Sorts by one key, descending for `reverse`. Cards that are equal in it stand by their characters and ids, so that the
// same cards always come out in the same order. What the flags name stands first in either direction.
void Run(CardArray& cardInfos, CardSortType sortType, bool reverse, SpCardSortTypeFlags spCardSortTypeFlags);

} // namespace CardSortEx
