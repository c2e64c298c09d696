#pragma once

#include <string>

class PageBase;

// Whether an event leads from a page to one that can show anything: nobody should be led to one from which no way leads
// back.
bool IsThere(const PageBase& page, const std::string& event);
// The player is told when it leads to one that can't: then it is true.
bool IsComingSoon(const PageBase& page, const std::string& event);
