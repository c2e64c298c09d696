#pragma once

#include <cstdint>

class Page;

// Opens the profile of another player who stands in a list of the page, once the server has told it. The page's
// definition says where "ToOtherProfile" leads.
void OpenListedProfile(Page& page, int32_t userid);
