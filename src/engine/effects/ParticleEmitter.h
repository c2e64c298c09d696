#pragma once

#include <vector>

#include "engine/draw/Mesh.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"

namespace engine {

// A number that each particle draws between two others, and that `over` multiplies in the course of its life: the times
// 0 to 1 of that curve. Without keys it stays.
struct ParticleNumber {
  float from = 0;
  float to = 0;
  Curve over;

  ParticleNumber() = default;
  ParticleNumber(float both) : from(both), to(both) {}
  ParticleNumber(float from, float to, Curve over = {}) : from(from), to(to), over(std::move(over)) {}

  float Draw(float chance) const { return from + (to - from) * chance; }
  float Share(float age) const { return over.keys.empty() ? 1 : over.Evaluate(age); }

  DESCRIBE(ParticleNumber, from, to, over)
};

// Where particles begin, around the emitter's place; `extent` says how large that is.
enum class ParticleArea : int32_t {
  Point,
  Sphere, // extent: radii
  Ring,   // lies on the ground; extent: radii in x and z, height
  Box,    // extent: half its size
  Mesh,   // on the surface of `areaMesh`, as large as the extent says
  Skin,   // on that of the system's `skin`; without one there are none
};
ENUM_NAMES(ParticleArea, Point, Sphere, Ring, Box, Mesh, Skin)

enum class ParticleFacing : int32_t {
  Camera, // turned by the particle's z
  Ahead,  // its upper edge goes first, as the camera sees it
  Ground, // lies flat, turned by z
  Free,   // as the particle's rotation says
};
ENUM_NAMES(ParticleFacing, Camera, Ahead, Ground, Free)

// So many at one time of the system, and again each `every` seconds until its end, or that of the burst.
struct ParticleBurst {
  float time = 0;
  int32_t count = 1;
  float every = 0; // 0: once
  float end = 0;   // 0: with the system
  DESCRIBE(ParticleBurst, time, count, every, end)
};

// One source of a particle system: how its particles begin and what becomes of them.
struct ParticleEmitter {
  float rate = 0; // particles a second
  std::vector<ParticleBurst> bursts;

  Vector3 position{0, 0, 0};
  Vector3 rotation{0, 0, 0}; // degrees
  ParticleArea area = ParticleArea::Point;
  Vector3 extent{1, 1, 1};
  bool isHollow = false; // they begin at the area's edge only
  Ref<Mesh> areaMesh;

  ParticleNumber life = 1; // seconds
  ParticleNumber speed;    // along the emitter's y,
  float spread = 0;        // or up to so many degrees off: 180 is everywhere
  ParticleNumber outward;  // speed away from the emitter's middle, along the ground
  Vector3 move{0, 0, 0};   // how far they go besides in their life, ever slower
  float gravity = 0;       // added to the speed upwards, each second

  ParticleNumber size = 1;
  float aspect = 1;            // width to height
  float stretch = 0;           // seconds of its way that are added to its height
  ParticleNumber turn;         // degrees at first
  ParticleNumber spin;         // degrees a second
  Color colorFrom{1, 1, 1, 1}; // between these by chance,
  Color colorTo{1, 1, 1, 1};
  Gradient color; // times this in the course of its life

  ParticleFacing facing = ParticleFacing::Camera;
  Ref<Mesh> mesh; // in place of a square

  // The texture has so many pictures, read like a page. A frame is a share of them all: 0.5 is the middle one.
  int32_t columns = 1;
  int32_t rows = 1;
  ParticleNumber startFrame;
  Curve frames; // added to it in the course of its life

  // For the shader, in uv1: what it is to draw.
  Vector2 look{0, 0};

  DESCRIBE(ParticleEmitter, rate, bursts, position, rotation, area, extent, isHollow, areaMesh, life, speed, spread,
           outward, move, gravity, size, aspect, stretch, turn, spin, colorFrom, colorTo, color, facing, mesh, columns,
           rows, startFrame, frames, look)
};

} // namespace engine
