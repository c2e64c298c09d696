#pragma once

#include <cstdint>
#include <span>
#include <string_view>

// What developers can do on a page, as their window lists it.
struct DeveloperRow {
  std::string_view page;       // in front
  std::string_view name;       // as the window shows it
  void (*act)(int32_t number); // the one that is set there: a stage, a stamp, a kind
};

std::span<const DeveloperRow> DeveloperRows();
