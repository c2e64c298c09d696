#pragma once

#include <string>

#include "engine/draw/GraphicsContext.h"
#include "engine/objects/World.h"
#include "engine/program/CommandLine.h"

namespace engine {

// How a program shows itself; the same options for all that draw.
struct ShowOptions {
  bool headless = false;
  int frames = 0; // 0: until somebody quits
  std::string picture;

  void AddTo(CommandLine& commandLine);
};

// Opens the window, or none where that is asked for, and moves the world frame by frame until the client quits. Then
// everybody may save. Gives the program's exit status.
int RunMainLoop(World& world, const WindowSettings& window, const ShowOptions& options);

} // namespace engine
