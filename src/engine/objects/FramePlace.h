#pragma once

#include "engine/objects/FrameHooks.h"

namespace engine {

// The places of classes within a hook of the frame: each follows what it depends on. There is room for others in
// between.
namespace FramePlace {

enum Place : int {
  Motions = -1000,  // clips move what they animate
  Particles = -900, // behind all that poses, before what steers single ones
  Colliders = -100, // of hair and clothes
  Usual = 0,        // whatever has no place of its own
  Carriers = 90,    // move whole models
  Models = 100,
  Faces = 200,
  Bodies = 300,
  Eyes = 400,
  HairAndClothes = 500,
  LongSkirts = 600,
  Held = 700, // what others hold in place
  Cameras = 800,
  Listener = 810, // hears where the camera stands
  TurnedToCamera = 850,
  Focus = 900,
  Trails = 1000,
};

} // namespace FramePlace

// Gives a class its place, in its .cpp file: const PlacedInFrame<Trail> trailPlace(FramePlace::Trails);
template <class T>
struct PlacedInFrame {
  explicit PlacedInFrame(int place) { FrameHooks::StatePlace(T::StaticClass(), place); }
};

} // namespace engine
