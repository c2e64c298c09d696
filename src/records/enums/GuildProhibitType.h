#pragma once

#include <cstdint>

// What guilds forbid while some event runs, a bit each.
enum class GuildProhibitType : int32_t { Create, Join, Leave, Exile };
