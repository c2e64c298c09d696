#pragma once

#include <string>
#include <string_view>

#include "servers/Common.h"

namespace servers {

// Writes into a web page what it is about: the odds of a gacha in place of "{gacha}", what is in something that the
// store sells in place of "{goods}". Other pages stay as they are. Of a gacha for gems the tab "odds" tells those of
// each card.
std::string FillGoods(std::string page, Common& common, int32_t id, std::string_view tab = {});

} // namespace servers
