#pragma once

#include <cstdint>
#include <string>

#include "engine/tasks/Task.h"

// Presents the people of a gacha on the whole screen, as a table of the designers says.
class IGachaPromotion {
 public:
  // What a gacha or a notice names comes from the server, and becomes a path.
  static bool IsPlainName(const std::string& name);
  // Empty when there is no promotion of that name; it may be that of a film.
  static std::string PathOf(const std::string& name);

  virtual engine::Task<> DoDirection(std::string path, int32_t music_id) = 0;
  virtual void Skip() = 0; // what is seen now
  virtual void Stop() = 0; // all of it

 protected:
  ~IGachaPromotion() = default;
};
