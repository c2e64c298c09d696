#pragma once

#include <map>
#include <string>

#include "engine/draw/Picture.h"

// Small pictures laid out on one large one, highest first in rows. Each is framed by a copy of its edge, so that
// smooth drawing never mixes it with its neighbours. The same pictures always give the same layout.
struct AtlasLayout {
  struct Place {
    int x, y; // from the lower left corner
  };

  engine::Picture picture;
  std::map<std::string, Place> places;

  // Throws std::length_error when they don't fit on the largest texture.
  explicit AtlasLayout(const std::map<std::string, engine::Picture>& pictures);

 private:
  bool Arrange(const std::map<std::string, engine::Picture>& pictures, int width, int height);
  void Draw(const engine::Picture& part, Place place);
};
