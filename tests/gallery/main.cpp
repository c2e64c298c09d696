#include <optional>

#include "GalleryScreen.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/program/MainLoop.h"

int main(int argumentCount, char** arguments) {
  engine::CommandLine commandLine("gallery", "Shows a sample screen with every kind of widget.");
  engine::ShowOptions options;
  options.AddTo(commandLine);
  int status = 0;
  if (!commandLine.Read(argumentCount, arguments, status)) return status;

  // Without a window each frame lasts as long as the last one: the same picture in every run.
  std::optional<engine::ManualClock> clock;
  engine::World world;
  engine::Connection steps;
  if (options.headless) {
    clock.emplace();
    steps = world.onDraw.Connect({&world, [&clock] { clock->Pass(1.0 / 60); }});
  }
  world.Load("Gallery");
  return engine::RunMainLoop(world, "Gallery", 1136, 640, options);
}
