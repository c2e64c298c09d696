#pragma once

#include <memory>
#include <string>

#include "engine/draw/Picture.h"

namespace engine {

class RenderTexture;

struct WindowSettings {
  std::string title;
  int width = 1136; // to begin with
  int height = 640;
  int leastWidth = 0; // the player can't make it smaller
  int leastHeight = 0;
  std::string icon; // a PNG file; may be missing
};

// What everything is drawn with: a window, or a picture in memory that is drawn in just the same way. There is one,
// and it lasts until the process ends. A frame loop goes: PumpEvents, World::Frame, Present.
class GraphicsContext {
 public:
  // Comes before anything is drawn or any texture made. False, with the reason logged, when there is no display or it
  // can't draw.
  static bool OpenWindow(const WindowSettings& settings);
  // Without a window so far, one in memory is opened.
  static GraphicsContext& Current();

  // A player sees its window, and no graphics card draws it: each picture costs the processor much.
  static bool IsSlow() { return current_ && current_->isSlow_; }

  // What was drawn since the last Present, opaque.
  Picture ReadScreen() const;
  // The same as a PNG file; false, with the reason logged, when it can't be written.
  bool SavePicture(const std::string& path) const;
  // Shows what was drawn and ends the frame's statistics.
  void Present();

  // For drawing code only.
  int LargestTexture() const { return largestTexture_; }
  RenderTexture* ScreenTexture(); // null with a window; else as large as Screen tells

 private:
  explicit GraphicsContext(void* window);

  static GraphicsContext* current_;

  void* window_;
  bool isSlow_ = false;
  int largestTexture_ = 0;
  std::unique_ptr<RenderTexture> screen_;
};

} // namespace engine
