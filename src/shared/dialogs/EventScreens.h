#pragma once

#include <cstdint>
#include <string>

#include "engine/tasks/Task.h"

class Page;

// What the top pages of events have in common.
namespace EventScreens {

// For an event that the server tells nothing of: says why, then leads home.
void Leave(Page& page, int64_t code, const std::string& text);

// Its page of the web.
void OpenInfo(Page& page, int32_t event_topid);

// Until the pages that were just opened above this one are closed again.
engine::Task<> AboveClosed(Page& page);

} // namespace EventScreens
