#pragma once

#include <cstdint>
#include <string_view>

#include "data/tables/TextTables.h"
#include "ui/navigation/PageManager.h"

// Tells the player a text of the tables, in passing.
void ShowBelt(std::string_view group, int32_t id, const auto&... arguments) {
  PageManager::instance()->OpenSystemMessageBelt(Words(group, id, arguments...));
}
