#pragma once

#include <string>
#include <vector>

#include "engine/draw/Picture.h"

// Many pictures side by side, a quarter as wide and high, each with its name below.
class PageSheet {
 public:
  void Add(const engine::Picture& picture, const std::string& name);
  engine::Picture Draw() const;

 private:
  struct Cell {
    engine::Picture picture;
    std::string name;
  };
  std::vector<Cell> cells_;
};
