/*
 * Builds closed tubes from rings of corners, with colours, bone shares, folds and normals. AddTube
 * lays the corners ring by ring, joins neighbouring rings, puts a lid on both ends, turns the
 * triangles outwards and only then works out normals. Rounded can be called before it to put more
 * rings between the given ones. New geometry goes to the end of a part, and the later steps start
 * from the first index or vertex they are told, so that what was there before stays untouched.
 */
#include "Tubes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "Smooth.h"

using engine::Color;
using engine::Color32;
using engine::Normalized;
using engine::Vector3;

namespace figures {
namespace {

// The directions in which a ring reaches.
struct Span {
  Vector3 right, front;
};

// The direction of the tube at a ring goes from the ring before to the one after; at the ends the
// ring itself stands in for the neighbour that isn't there.
Span SpanOf(const std::vector<Ring>& rings, size_t ring, const Vector3& ahead) {
  const Vector3 before = rings[ring > 0 ? ring - 1 : 0].centre,
                after = rings[std::min(ring + 1, rings.size() - 1)].centre;
  const Vector3 along = Normalized(after - before);
  // A tube within about 18 degrees of upright keeps its rings level instead of tilting them with
  // each small bend.
  const bool isUpright = std::abs(along.y) > 0.95f && ahead == engine::Forward;
  if (isUpright) return {engine::Right * (along.y > 0 ? 1.0f : -1.0f), engine::Forward};
  Vector3 right = Normalized(cross(along, ahead));
  if (right == Vector3(0)) right = engine::Right;
  return {right, cross(right, along)};
}

// The skirt's share is divided by where the corner lies: with 0.7 at z 0 both bones get 0.35, and
// from z 0.09 on the front one gets all of it. The rig must have both bones, as Find throws
// otherwise.
BoneShares SharesOf(const Ring& ring, const Rig& rig, const Vector3& place) {
  BoneShares bones = ring.bones;
  if (ring.skirt > 0) {
    constexpr float seam = 0.09f; // so wide that front and back go over into each other
    const float front = glm::smoothstep(-seam, seam, place.z);
    bones.push_back({rig.Find("SkirtFront"), ring.skirt * front});
    bones.push_back({rig.Find("SkirtBack"), ring.skirt * (1 - front)});
  }
  return bones;
}

void Close(Part& part, uint32_t first, uint32_t sides, const Vector3& centre, bool isEnd) {
  const auto middle = uint32_t(part.vertices.size());
  // A copy of a corner of the ring, so that the lid's middle has its colour, bones and folds.
  engine::SkinnedVertex vertex = part.vertices[first];
  vertex.position = centre;
  part.vertices.push_back(vertex);
  for (uint32_t s = 0; s < sides; s++) {
    const uint32_t a = first + s, b = first + (s + 1) % sides;
    // The two ends run in opposite orders, so that both lids agree with the sides. TurnOutwards
    // needs this, as it turns all or nothing.
    part.indices.insert(part.indices.end(), {isEnd ? a : b, isEnd ? b : a, middle});
  }
}

// Whichever way the rings went: the volume that triangles enclose is positive when they look outwards.
void TurnOutwards(Part& part, size_t firstIndex, const Vector3& inside) {
  float volume = 0;
  for (size_t i = firstIndex; i < part.indices.size(); i += 3) {
    const auto corner = [&](size_t k) { return part.vertices[part.indices[i + k]].position - inside; };
    // For a closed surface the sum doesn't depend on the point chosen, so the lids have to be
    // there already.
    volume += dot(corner(0), cross(corner(1), corner(2)));
  }
  if (volume >= 0) return;
  for (size_t i = firstIndex; i < part.indices.size(); i += 3) std::swap(part.indices[i + 1], part.indices[i + 2]);
}

// Smooth, but never beyond the two in the middle.
float Between(float a, float b, float c, float d, float t) {
  return std::clamp(Smooth(a, b, c, d, t), std::min(b, c), std::max(b, c));
}

// A bone in both lists gets one entry with the sum. A third of the way from Hip 1 to Hip 0.3 and
// Spine 0.7, Hip has 0.77 and Spine 0.23, so the total stays 1.
BoneShares MixShares(const BoneShares& from, const BoneShares& to, float share) {
  BoneShares mixed;
  const auto add = [&](const BoneShare& bone, float part) {
    const auto same = std::ranges::find(mixed, bone.bone, &BoneShare::bone);
    if (same != mixed.end()) {
      same->share += bone.share * part;
    } else {
      mixed.push_back({bone.bone, bone.share * part});
    }
  };
  for (const BoneShare& bone : from) add(bone, 1 - share);
  for (const BoneShare& bone : to) add(bone, share);
  return mixed;
}

} // namespace

// Puts two rings into each gap: four rings become ten. The given ones stay as they are. There has
// to be at least one.
std::vector<Ring> Rounded(const std::vector<Ring>& rings) {
  constexpr int pieces = 3;
  std::vector<Ring> all;
  const auto at = [&](size_t i, int step) -> const Ring& {
    return rings[size_t(std::clamp(int(i) + step, 0, int(rings.size()) - 1))];
  };
  for (size_t i = 0; i + 1 < rings.size(); i++) {
    all.push_back(rings[i]);
    for (int piece = 1; piece < pieces; piece++) {
      const float t = float(piece) / pieces;
      Ring& ring = all.emplace_back(rings[i]);
      // The copy keeps the colour of the ring before it, and only the given ring may begin a new
      // one.
      ring.isSharp = false;
      ring.bones = MixShares(rings[i].bones, rings[i + 1].bones, t);
      ring.skirt = glm::mix(rings[i].skirt, rings[i + 1].skirt, t);
      ring.folds = glm::mix(rings[i].folds, rings[i + 1].folds, t);
      const auto follow = [&](auto value) {
        // At the ends of the tube the outermost ring counts twice. The limits of Between keep a
        // size from swinging past its neighbours, so a narrow place doesn't bulge.
        return Between(value(at(i, -1)), value(at(i, 0)), value(at(i, 1)), value(at(i, 2)), t);
      };
      for (int axis = 0; axis < 3; axis++) ring.centre[axis] = follow([axis](const Ring& r) { return r.centre[axis]; });
      for (float Ring::*size : {&Ring::width, &Ring::front, &Ring::back}) {
        ring.*size = follow([size](const Ring& r) { return r.*size; });
      }
    }
  }
  all.push_back(rings.back());
  return all;
}

Color32 Mix(const Color32& from, const Color32& to, float share) {
  return Color32(Color(from) * (1 - share) + Color(to) * share);
}

uint32_t AddCorner(Part& part, const Vector3& place, const Color32& colour, const BoneShares& bones) {
  engine::SkinnedVertex vertex;
  vertex.position = place;
  vertex.color = colour;
  // A vertex has room for four bones. Later ones are dropped and the others aren't scaled up, so
  // lists should stay within four.
  for (size_t i = 0; i < std::min<size_t>(bones.size(), 4); i++) {
    vertex.boneWeights[int(i)] = bones[i].share;
    vertex.boneIndices[i] = uint16_t(bones[i].bone);
  }
  part.vertices.push_back(vertex);
  return uint32_t(part.vertices.size() - 1);
}

// Corners are joined by their rounded place and not by index, so the doubled rings at a sharp
// colour still look smooth. Only triangles since firstIndex count, so a neighbouring tube doesn't
// bend the normals.
void SmoothNormals(Part& part, size_t firstVertex, size_t firstIndex) {
  using Place = std::array<long, 3>;
  const auto placeOf = [&](size_t vertex) {
    constexpr float fineness = 20000; // a twentieth of a millimetre
    const Vector3 p = part.vertices[vertex].position * fineness;
    return Place{std::lround(p.x), std::lround(p.y), std::lround(p.z)};
  };
  std::map<Place, Vector3> sums;
  for (size_t i = firstIndex; i < part.indices.size(); i += 3) {
    const auto corner = [&](size_t k) { return part.vertices[part.indices[i + k]].position; };
    const Vector3 normal = cross(corner(1) - corner(0), corner(2) - corner(0)); // as long as the triangle is large
    for (size_t k = 0; k < 3; k++) sums[placeOf(part.indices[i + k])] += normal;
  }
  for (size_t i = firstVertex; i < part.vertices.size(); i++) {
    // Tiny triangles have short sums, which count as well.
    const Vector3 sum = sums[placeOf(i)];
    const float length = glm::length(sum);
    // A corner without any triangle, or whose normals cancel out, gets a direction that can still
    // be used.
    part.vertices[i].normal = length > 0 ? sum / length : engine::Up;
  }
}

// Judges each triangle by itself, by its centre as seen from the middle, so it also suits surfaces
// that aren't closed. SmoothNormals reads the order of the corners and has to come after it.
void FaceAwayFrom(Part& part, size_t firstIndex, const Vector3& middle) {
  for (size_t i = firstIndex; i < part.indices.size(); i += 3) {
    const auto corner = [&](size_t k) { return part.vertices[part.indices[i + k]].position; };
    const Vector3 normal = cross(corner(1) - corner(0), corner(2) - corner(0));
    if (dot(normal, corner(0) + corner(1) + corner(2) - 3.0f * middle) < 0) {
      std::swap(part.indices[i + 1], part.indices[i + 2]);
    }
  }
}

void AddTube(Part& part, const Rig& rig, const std::vector<Ring>& rings, int sides, const Vector3& ahead,
             const Folds& folds) {
  constexpr float slant = 1.6f, depth = 0.05f; // folds a metre to the side; a share of the radius
  const size_t firstVertex = part.vertices.size(), firstIndex = part.indices.size();
  const auto count = uint32_t(sides);
  std::vector<uint32_t> starts; // the first corner of each ring
  Vector3 right(0), front(0);
  for (size_t r = 0; r < rings.size(); r++) {
    const Ring& ring = rings[r];
    Span span = SpanOf(rings, r, ahead);
    // For the first ring both are still zero, so nothing is turned. Turning only one of the two
    // reverses the order of the corners, which TurnOutwards puts right later.
    if (dot(span.right, right) < 0) span.right = -span.right; // a tube that turns back isn't twisted
    if (dot(span.front, front) < 0) span.front = -span.front;
    right = span.right;
    front = span.front;
    // A sharp ring is laid twice at one place, first in the colour before it and then in its own,
    // so the colours don't run into each other. It can't be the first ring, as the one before it
    // is read.
    for (int copy = 0; copy < (ring.isSharp ? 2 : 1); copy++) {
      starts.push_back(uint32_t(part.vertices.size()));
      const Color32& colour = ring.isSharp && copy == 0 ? rings[r - 1].colour : ring.colour;
      for (int s = 0; s < sides; s++) {
        // Half a step off, so that a flat side looks ahead and not an edge: four sides have their
        // corners at 45, 135, 225 and 315 degrees.
        const float angle = 2 * std::numbers::pi_v<float> * (float(s) + 0.5f) / float(sides);
        // Counts from 0 at the back to folds.count in front, alike on both halves, so they meet
        // without a seam. The height slants the folds.
        const float fold = folds.count * std::abs(1 - angle / std::numbers::pi_v<float>) + ring.centre.y * slant;
        const float reach = 1 + depth * folds.width * ring.folds * std::cos(2 * std::numbers::pi_v<float> * fold);
        const float x = std::sin(angle) * reach, z = std::cos(angle) * reach;
        const Vector3 place =
            ring.centre + span.right * (x * ring.width) + span.front * (z * (z > 0 ? ring.front : ring.back));
        const uint32_t corner = AddCorner(part, place, colour, SharesOf(ring, rig, place));
        if (folds.count > 0) part.vertices[corner].uv0 = {fold, folds.width * ring.folds};
      }
    }
  }
  // Goes by the starts and not by the rings, as a sharp ring has two.
  for (size_t r = 0; r + 1 < starts.size(); r++) {
    for (uint32_t s = 0; s < count; s++) {
      const uint32_t a = starts[r] + s, b = starts[r] + (s + 1) % count;
      const uint32_t c = starts[r + 1] + s, d = starts[r + 1] + (s + 1) % count;
      part.indices.insert(part.indices.end(), {a, b, c, b, d, c});
    }
  }
  Close(part, starts.front(), count, rings.front().centre, false);
  Close(part, starts.back(), count, rings.back().centre, true);
  // The lids must be on before this, and the normals come after it because they follow the order
  // of the corners.
  TurnOutwards(part, firstIndex, rings.front().centre);
  SmoothNormals(part, firstVertex, firstIndex);
}

} // namespace figures
