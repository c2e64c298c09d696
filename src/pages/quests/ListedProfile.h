#pragma once

#include <cstdint>

#include "engine/base/Callback.h"

class Page;

// Opens the profile of another player who stands in a list of the page, once the server has told it, unless it is too
// late by then. The page's definition says where "ToOtherProfile" leads.
void OpenListedProfile(Page& page, int32_t userid, const engine::Callback<bool()>& isTooLate = {});
