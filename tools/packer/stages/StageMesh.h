#pragma once

#include <functional>

#include "Solid.h"
#include "assets/files/ModelRecords.h"
#include "engine/math/Color.h"

namespace stages {

using engine::Color;
using engine::Matrix4;

// Colours from the bottom of a body to its top.
struct Paint {
  Color low, high;
  bool glows = false; // while the lamps are lit

  Color At(float share) const { return low + (high - low) * share; }
};

// All that stands still on a stage. The light that reaches each vertex is found once, by Light:
//   uv0  how much of the sun, how much of the sky
//   uv1  x: how much lamplight
//   colour's alpha  how much it shines itself
class StageMesh {
 public:
  struct Vertex {
    Vector3 position;
    Vector3 normal;
    Color color;
    Vector2 sunAndSky{1, 1};
    float lamps = 0;
  };
  struct Lamp {
    Vector3 place;
    float reach;
    bool hasHalo = true;
  };
  // A point of light that drifts in the air.
  struct Mote {
    Vector3 place;
    float size;
    Color color;
    bool glows = false; // only while the lamps are lit
  };

  std::vector<Vertex> vertices;
  std::vector<uint32_t> indices;
  std::vector<Lamp> lamps;
  std::vector<Mote> motes;
  bool HasHalos() const { return !lamps.empty() || !motes.empty(); }

  // How a body is shown. Its own places count for the colours.
  struct Look {
    std::function<Color(const Vector3& place)> color;
    bool glows = false;
    float sharpness = 40;         // degrees from which on an edge can be seen
    const Vector3* lit = nullptr; // its light comes as if it were a ball around that place
  };
  void Add(Solid solid, const Matrix4& place, const Look& look);
  // A closed one, painted from bottom to top.
  void Add(Solid solid, const Matrix4& place, const Paint& paint, float sharpness = 40);

  // For the direction in which the sun stands, past what is around: mostly the mesh itself.
  void Light(const Vector3& towardsSun, const StageMesh& around);
  void Light(const Vector3& towardsSun) { Light(towardsSun, *this); }

  MeshRecord ToRecord() const;
};

} // namespace stages
