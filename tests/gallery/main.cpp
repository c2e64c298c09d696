/*
 * Runs either the sample screen or a battle, as the command line asks. The options are read first;
 * then the first onInput of the world creates what is to be shown, and the main loop runs until
 * its result becomes the exit status. The world is declared before the things that live in it, so
 * it is destroyed after them.
 */
#include <optional>

#include "BattleScene.h"
#include "GalleryScreen.h"
#include "engine/device/Application.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/program/MainLoop.h"

int main(int argumentCount, char** arguments) {
  engine::CommandLine commandLine("gallery", "Shows a sample screen with every kind of widget, or a battle.");
  engine::ShowOptions options;
  options.AddTo(commandLine);
  bool showsBattle = false;
  commandLine.AddFlag("--battle", "characters, effects and the camera of a battle, from content/", showsBattle);
  int status = 0;
  if (!commandLine.Read(argumentCount, arguments, status)) return status;

  engine::World world;
  std::optional<gallery::GalleryScreen> screen; // from the first frame on: only then can anything be drawn
  engine::Ref<gallery::BattleScene> battle;
  // Comes again on later frames, so whatever has been made already ends the call early.
  engine::Connection start = world.onInput.Connect({&world, [&] {
                                                      if (screen || battle) return;
                                                      if (!showsBattle) {
                                                        screen.emplace();
                                                        return;
                                                      }
                                                      battle = &gallery::BattleScene::Create();
                                                      battle->Begin("content", "build/content/drawn");
                                                    }});
  // Without a window each frame lasts as long as the last one: the same picture in every run.
  std::optional<engine::ManualClock> clock;
  // Declared after clock, which its action refers to, so the connection is gone before the clock
  // is.
  engine::Connection steps;
  if (options.headless) {
    clock.emplace();
    steps = world.onDraw.Connect({&world, [&clock] { clock->Pass(1.0 / 60); }});
  }
  return engine::RunMainLoop(world, {.title = "Gallery"}, options);
}
