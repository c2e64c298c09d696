#pragma once

#include <string>

#include "servers/Common.h"

namespace servers {

// Writes into a web page what it is about: the odds of a gacha in place of "{gacha}", what is in something that the
// store sells in place of "{goods}". Other pages stay as they are.
std::string FillGoods(std::string page, Common& common, int32_t id);

} // namespace servers
