#pragma once

#include <numbers>
#include <vector>

#include "Part.h"
#include "Rig.h"
#include "engine/math/Color.h"

namespace figures {

inline constexpr float pi = std::numbers::pi_v<float>;

struct Ring {
  BoneShares bones;
  float skirt = 0; // this share goes to the skirt's bones
  engine::Vector3 centre;
  float width = 0, front = 0, back = 0; // how far it reaches from there
  engine::Color32 colour;
  bool isSharp = false; // a new colour begins here
  float folds = 0;      // how deep they are here, a share
};

// Of cloth, alike on both sides: so many on each half of a tube. The shader of clothes paints them, see uv0 there.
struct Folds {
  float count = 0, width = 0;
};

// With more rings between them, so that the way from one to the next is curved.
std::vector<Ring> Rounded(const std::vector<Ring>& rings);

uint32_t AddCorner(Part& part, const engine::Vector3& place, const engine::Color32& colour, const BoneShares& bones);

// A closed tube through these rings; `ahead` is where their front lies.
void AddTube(Part& part, const Rig& rig, const std::vector<Ring>& rings, int sides,
             const engine::Vector3& ahead = engine::Forward, const Folds& folds = {});

// Both change what was added since. Triangles look away from the middle; corners at one place share their normal.
void FaceAwayFrom(Part& part, size_t firstIndex, const engine::Vector3& middle);
void SmoothNormals(Part& part, size_t firstVertex, size_t firstIndex);

engine::Color32 Mix(const engine::Color32& from, const engine::Color32& to, float share);

} // namespace figures
