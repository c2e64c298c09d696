/*
 * Sets up window, input and sound, or none of them when headless, then goes round until the
 * application is quitting. A round handles events first and then either moves the world by a frame
 * or sleeps a little. Signals and the frame limit only ask the application to quit, so the loop
 * still ends by its usual way through the last frame and Finish.
 */
#include "engine/program/MainLoop.h"

#include <chrono>
#include <csignal>
#include <memory>
#include <thread>

#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "engine/device/Events.h"
#include "engine/device/Screen.h"
#include "engine/device/SdlDevice.h"
#include "engine/sound/AudioOutput.h"
#include "engine/web/WebRequest.h"

namespace engine {
namespace {

// The handler does no more than set this, as little else is allowed in one; the loop looks at it
// each round.
volatile std::sig_atomic_t interrupted = 0;

void Sleep(double seconds) {
  if (seconds > 0) std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

} // namespace

void ShowOptions::AddTo(CommandLine& commandLine) {
  commandLine.AddFlag("--headless", "draw without a window", headless);
  // Takes 1 or more, so 0 can only be the default.
  commandLine.AddNumber("--frames", "quit after N frames", frames);
  commandLine.AddText("--picture", "FILE", "save the last frame as a PNG file", picture);
}

int RunMainLoop(World& world, const WindowSettings& window, const ShowOptions& options) {
  Application& application = Application::Current();
  Screen::Current().Resize(window.width, window.height);
  std::unique_ptr<SdlDevice> device;
  std::unique_ptr<AudioOutput> sound;
  if (!options.headless) {
    if (!GraphicsContext::OpenWindow(window)) return 1;
    device = std::make_unique<SdlDevice>();
    sound = std::make_unique<AudioOutput>();
  }
  GraphicsContext& graphics = GraphicsContext::Current();
  // SIGHUP: the terminal was closed.
  for (const int end : {SIGINT, SIGTERM, SIGHUP}) std::signal(end, [](int) { interrupted = 1; });

  Connection paused = application.Paused.Connect({&world, &World::TellPaused});
  Connection focused = application.Focused.Connect({&world, &World::TellFocused});
  Connection transfers = world.onNetwork.Connect(&WebRequest::StepAll);
  bool pictureSaved = true;
  // Starts at 1, so a limit of 0 is never met. Rounds that only sleep count too.
  for (int frame = 1;; frame++) {
    PumpEvents();
    Device::Current().ShowDueNotices();
    if (interrupted || frame == options.frames) application.Quit();
    if (sound) sound->Follow();
    constexpr double unseen = 0.05; // between two frames while nobody looks
    // A quitting application goes on to the frame even when it has none to show, or the loop would
    // never reach its break.
    if (!application.HasFrames() && !application.IsQuitting()) {
      Sleep(unseen);
      continue;
    }
    world.Frame();
    // Asked after the frame, so that the picture shows the last one, also when the quitting began
    // within it.
    if (application.IsQuitting()) {
      if (!options.picture.empty()) pictureSaved = graphics.SavePicture(options.picture);
      break;
    }
    graphics.Present();
    WebRequest::Rest(application.IsPaused() ? unseen : Clock::Current().RestOfFrame()); // transfers go on meanwhile
  }
  application.Finish();
  // A picture that couldn't be saved makes the program fail, but only after Finish.
  return pictureSaved ? 0 : 1;
}

} // namespace engine
