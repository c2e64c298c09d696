#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Signal.h"

namespace engine {

class Canvas;
class Graphic;
class World;

// A component that cuts off the widgets below it. It adds itself to the canvas update while it is enabled.
class Clipper {
 public:
  virtual void PerformClipping() = 0;

 protected:
  ~Clipper() = default;
};

// Brings all canvases up to date once a frame, in the world's layout phase: they fill their cameras' views, what
// changed is laid out, masks clip, and the widgets that changed build themselves anew.
class CanvasUpdate {
 public:
  static CanvasUpdate& instance();

  // All of it at once, for whoever can't wait for the phase.
  void Run();

  void Add(Canvas& canvas);
  void Remove(Canvas& canvas);
  void Add(Clipper& mask) { masks_.push_back(&mask); }
  void Remove(Clipper& mask) { std::erase(masks_, &mask); }
  void Rebuild(Graphic& graphic) { changed_.push_back(&graphic); }

 private:
  void JoinWorld();

  Ref<World> world_;
  Connection layout_;
  std::vector<Canvas*> canvases_;
  std::vector<Clipper*> masks_;
  std::vector<Ref<Graphic>> changed_;
};

} // namespace engine
