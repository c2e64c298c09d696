#pragma once

#include <stdexcept>
#include <string>

// Something is wrong in a readable source, at that file and line.
struct TextError : std::runtime_error {
  TextError(std::string textPlace, const std::string& problem)
      : std::runtime_error(textPlace + ": " + problem), place(std::move(textPlace)) {}

  std::string place; // "look/game.kinds.txt:12"
};
