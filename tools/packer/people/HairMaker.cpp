/*
 * Models hair as triangles in one part, placed by angle around the skull and height on it. Make
 * reads the style and calls a method for each feature it names; most of them lay out paths of a
 * few points, which AddLock turns into tapering tubes. Long back hair and tails first add chains
 * of bones to the rig and follow those, while all else follows the head. Since everything goes
 * into the same part, methods remember where their own corners begin. The band of light is
 * measured last, over the finished corners.
 */
#include "HairMaker.h"

#include <algorithm>
#include <cmath>

#include "Skull.h"
#include "Smooth.h"

using engine::Color32;
using engine::Up;
using engine::Vector3;

namespace figures {
namespace {

constexpr Color32 shadow(50, 30, 60);

// A smooth curve through points.
Vector3 Along(const std::vector<Vector3>& path, int piece, float t) {
  // Past either end the outermost point is repeated, so the first and last pieces have the
  // neighbours they need.
  const auto point = [&](int i) { return path[size_t(std::clamp(i, 0, int(path.size()) - 1))]; };
  return Smooth(point(piece - 1), point(piece), point(piece + 1), point(piece + 2), t);
}

// How low the cap reaches, by the angle from the nose.
float Hairline(float degrees) {
  // Folds the circle into halves that mirror each other: 300 degrees counts as 60.
  const float angle = std::abs(degrees > 180 ? degrees - 360 : degrees);
  constexpr float forehead = 0.075f, temple = -0.05f, nape = -0.15f;
  // Falls from forehead to temple between 50 and 80 degrees: at 65 it is halfway, 0.0125. It then
  // stays level up to 95, where the next line takes over from the same height, so there is no
  // step.
  if (angle < 95) return glm::mix(forehead, temple, glm::smoothstep(50.0f, 80.0f, angle));
  return glm::mix(temple, nape, glm::smoothstep(95.0f, 140.0f, angle));
}

} // namespace

HairMaker::HairMaker(Rig& rig, Part& part, const Color32& colour, const Color32& band)
    : rig_(rig), part_(part), colour_(colour), band_(band), head_{{rig.Find("Head"), 1}} {}

void HairMaker::Make(const Style& style) {
  AddCap();
  if (style.Get("fringe") > 0) AddFringe(int(style.Get("fringe")), style.Get("fringe", 2), style.Get("sweep"));
  if (style.Has("sides")) AddSides(style.Get("sides"));
  if (style.Has("back")) AddBack(int(style.Get("back")), style.Get("back", 2));
  if (style.Has("tail")) AddTail(style.Get("tail"), style.Get("tail", 2, 180));
  if (style.Has("twin")) {
    // Mirror images of each other about the back of the head at 180 degrees.
    for (const float where : {118.0f, 242.0f}) AddTail(style.Get("twin"), where);
  }
  if (style.Has("spiky")) AddSpikes(style.Get("spiky"));
  if (style.Has("ahoge")) AddAhoge();
  // Must stay last, since it goes by the positions of all corners added above.
  AddStrands();
}

// What the shader of hair reads: which strand it is, and how high above the band of light around the head.
void HairMaker::AddStrands() {
  constexpr float bandHeight = 0.106f, bandWidth = 0.026f;
  for (engine::SkinnedVertex& vertex : part_.vertices) {
    // 0 in the middle of the band, 1 at 0.026 above it and -1 as far below.
    vertex.uv1.y = (vertex.position.y - Skull::middle.y - bandHeight) / bandWidth;
  }
}

void HairMaker::Flatten(float height) {
  for (engine::SkinnedVertex& vertex : part_.vertices) {
    // Hair more than 3 cm below the height is left alone, and from 2 cm above it on, it is pulled
    // in to 86% of its distance from the middle of the skull. Between them the two blend.
    const float above = glm::smoothstep(height - 0.03f, height + 0.02f, vertex.position.y);
    if (above <= 0) continue;
    const Vector3 pressed = Skull::middle + (vertex.position - Skull::middle) * 0.86f;
    vertex.position = glm::mix(vertex.position, pressed, above);
    vertex.color.a = uint8_t(255 * (1 - above)); // its outline would show through
  }
}

void HairMaker::AddCap() {
  constexpr uint32_t sides = 40, rows = 14;
  constexpr float thickness = 0.019f;
  const size_t firstVertex = part_.vertices.size(), firstIndex = part_.indices.size();
  for (uint32_t row = 0; row <= rows + 1; row++) { // the last one turns inwards
    // The extra row has the same height as the one before but lies 4 mm inside the skull's
    // surface, which closes the gap under the cap's edge.
    const float t = std::min(float(row) / rows, 1.0f), outside = row > rows ? -0.004f : thickness;
    for (uint32_t s = 0; s < sides; s++) {
      const float degrees = 360.0f * float(s) / sides;
      // Squaring t packs the rows closer near the crown: halfway through them, the cap has come
      // only a quarter of the way down.
      const float y = glm::mix(Skull::top - 0.0005f, Hairline(degrees), t * t);
      // All corners of the first row share this point, so the cap has no hole on top.
      const Vector3 crown = Skull::middle + Vector3(0, Skull::top + outside, 0);
      const uint32_t corner = AddCorner(part_, row == 0 ? crown : Skull::HairAt(degrees, y, outside),
                                        Mix(colour_, shadow, 0.13f * t * t), head_);
      // Runs from 15 at the nose down to 0 at the back and up again, so the values match where the
      // circle closes.
      part_.vertices[corner].uv1.x = 15 * std::abs(1 - degrees / 180);
    }
  }
  for (uint32_t row = 0; row <= rows; row++) {
    const uint32_t start = uint32_t(firstVertex) + row * sides;
    for (uint32_t s = 0; s < sides; s++) {
      // The remainder joins the last column to the first.
      const uint32_t a = start + s, b = start + (s + 1) % sides;
      part_.indices.insert(part_.indices.end(), {a, b, a + sides, b, b + sides, a + sides});
    }
  }
  FaceAwayFrom(part_, firstIndex, Skull::middle);
  SmoothNormals(part_, firstVertex, firstIndex);
}

// Sweeps rings along a smooth curve through the path, which needs at least two points. Without a
// chain the whole lock follows the head.
void HairMaker::AddLock(const std::vector<Vector3>& path, const Shape& shape, const BoneChain* chain) {
  constexpr int steps = 4;        // from point to point
  constexpr float widest = 0.45f; // so far along it
  constexpr float thinnest = 0.0004f;
  const int pieces = int(path.size()) - 1;
  std::vector<Ring> rings;
  for (int i = 0; i <= pieces * steps; i++) {
    // The very last ring would open a piece that doesn't exist. With 4 points, ring 12 stays in
    // piece 2 at t = 1, the end of the path.
    const int piece = std::min(i / steps, pieces - 1);
    const float whole = float(i) / float(pieces * steps);
    // Swells from shape.start to full width at 45% of the length, then narrows to nothing at the
    // tip. The inner maximum keeps rounding from handing pow a negative base.
    const float taper = whole < widest ? glm::mix(shape.start, 1.0f, std::sin(whole / widest * pi / 2))
                                       : std::pow(std::max(1 - (whole - widest) / (1 - widest), 0.0f), 0.7f);
    Ring& ring = rings.emplace_back();
    ring.centre = Along(path, piece, float(i - piece * steps) / steps);
    // Keeps the tip from shrinking to a point without any size.
    ring.width = std::max(shape.width * taper, thinnest);
    ring.front = std::max(shape.thickness * taper, thinnest);
    ring.back = ring.front * 0.6f;
    ring.bones = chain ? rig_.SharesAt(*chain, ring.centre) : head_;
    ring.colour = Mix(colour_, shadow, shape.shade + 0.1f * whole);
    ring.colour.a = uint8_t(255 * glm::smoothstep(0.12f, 0.35f, whole)); // roots meet without lines between them
  }
  // From the skull towards the middle of the path, with height counting less, so that the ring's
  // front faces away from the head.
  const Vector3 outwards = engine::Normalized((path[path.size() / 2] - Skull::middle) * Vector3(1, 0.35f, 1));
  constexpr int sides = 6;
  const size_t first = part_.vertices.size();
  AddTube(part_, rig_, rings, sides, outwards);
  for (size_t i = first; i < part_.vertices.size(); i++) { // strands side by side, which meet behind
    const auto side = float((i - first) % sides);
    // Counts on AddTube adding corners ring by ring, six at a time. Sides 0 to 2 get 0.75, 2.25
    // and 3.75, and sides 3 to 5 get -3.75, -2.25 and -0.75.
    part_.vertices[i].uv1.x = 1.5f * (side + 0.5f - (side < 3 ? 0.0f : float(sides)));
  }
}

void HairMaker::AddFringe(int count, float lowest, float sweep) {
  for (int k = 0; k < count; k++) {
    const float t = count > 1 ? float(k) / float(count - 1) : 0.5f, angle = glm::mix(-66.0f, 66.0f, t);
    // The outermost tips hang 4.5 cm lower than the middle, and every other lock ends 1.6 cm
    // higher. With five locks and a lowest of 0.05, the first ends at 0.001 and the middle one at
    // 0.046.
    const float tip = lowest - 0.09f * std::abs(t - 0.5f) + (k % 2 ? 0.012f : -0.004f);
    // The sweep grows from nothing at the root to its full angle at the tip. The width is shared
    // out, so fewer locks are wider: six get 0.064 each.
    AddLock({Skull::HairAt(angle * 0.35f, 0.192f, 0.012f), Skull::HairAt(angle * 0.8f + sweep * 0.2f, 0.15f, 0.024f),
             Skull::HairAt(angle + sweep * 0.5f, 0.09f, 0.028f), Skull::HairAt(angle + sweep, tip, 0.016f)},
            {.width = 0.384f / float(count), .thickness = 0.016f, .shade = k % 2 ? 0 : 0.05f, .start = 0.45f});
  }
}

void HairMaker::AddSides(float length) {
  for (const float side : {-1.0f, 1.0f}) {
    for (const bool isBehind : {false, true}) {
      // The lock further back is shorter: a length of 0.2 gives 0.2 in front and 0.17 behind it.
      const float angle = side * (isBehind ? 90.0f : 72.0f), own = length * (isBehind ? 0.85f : 1.0f);
      AddLock({Skull::HairAt(angle * 0.7f, 0.15f, 0.014f), Skull::HairAt(angle, 0.06f, 0.022f),
               Skull::HairAt(angle, 0.06f - own * 0.55f, 0.022f), Skull::HairAt(angle - side * 8, 0.06f - own, 0.006f)},
              {.width = 0.028f, .shade = isBehind ? 0.06f : 0});
    }
  }
}

// Long hair swings in three parts: left, in the middle and right.
void HairMaker::AddBack(int count, float length) {
  constexpr float stiffLength = 0.25f, first = 98, last = 262, start = -0.02f;
  std::vector<BoneChain> chains;
  // Up to 25 cm there are no chains, and the hair stays fixed to the head.
  for (int part = 0; part < (length > stiffLength ? 3 : 0); part++) {
    std::vector<Vector3> joints;
    for (const float share : {0.0f, 0.33f, 0.66f, 1.0f}) {
      // The chains hang in the middle of their thirds, at about 125, 180 and 235 degrees.
      joints.push_back(Skull::HairAt(glm::mix(first, last, (float(part) + 0.5f) / 3), start - length * share, 0.025f));
    }
    chains.push_back(rig_.AddChain(head_[0].bone, joints));
  }
  for (int k = 0; k < count; k++) {
    const float t = count > 1 ? float(k) / float(count - 1) : 0.5f, angle = glm::mix(first, last, t);
    const float own = length * (0.86f + 0.1f * std::sin(pi * t) + (k % 2 ? 0.06f : 0)) + Vary(0.014f);
    const float bend = Vary(3), end = Vary(8);
    // Locks take the chain of their third of the arc; at t = 1 the index would be 3, so it is
    // capped at 2. The pointers hold because `chains` no longer grows.
    AddLock({Skull::HairAt(angle, 0.1f, 0.010f), Skull::HairAt(angle, 0, 0.021f),
             Skull::HairAt(angle + bend, start - own * 0.5f, 0.030f), Skull::HairAt(angle + end, start - own, 0.012f)},
            {.width = 0.65f / float(count), .thickness = 0.026f, .shade = k % 2 ? 0.02f : 0.09f},
            chains.empty() ? nullptr : &chains[std::min(size_t(t * 3), size_t(2))]);
  }
}

void HairMaker::AddTail(float length, float where) {
  const Vector3 root = Skull::HairAt(where, 0.09f, 0.012f);
  const float angle = glm::radians(where);
  // For a tail at 180 degrees, `out` points straight back and `across` along x, so the paths below
  // can be written alike for any angle.
  const Vector3 out(std::sin(angle), 0, std::cos(angle)), across(-out.z, 0, out.x);
  const auto at = [&](float x, float y, float away) { return root + across * x + Up * y + out * away; };
  const BoneChain chain = rig_.AddChain(head_[0].bone, {at(0, 0.02f, 0.04f), at(0, -0.02f - length * 0.25f, 0.125f),
                                                        at(0, -length * 0.65f, 0.115f), at(0, -length, 0.07f)});
  // Five locks leave the same root, spread out and share one chain, so they swing together. The
  // outer ones end up to 4.4 cm lower.
  for (int k = 0; k < 5; k++) {
    const float x = float(k - 2) * 0.022f;
    AddLock({root, at(x * 0.6f, 0.045f, 0.06f), at(x * 1.6f, -0.02f - length * 0.25f, 0.125f),
             at(x * 2, -length * 0.7f, 0.11f), at(x * 1.2f, -length - std::abs(x), 0.07f)},
            {.width = 0.034f, .thickness = 0.030f, .shade = k % 2 ? 0 : 0.08f}, &chain);
  }
  std::vector<Ring> band;
  for (const auto& [away, radius] : {std::pair{0.002f, 0.02f}, {0.012f, 0.034f}, {0.028f, 0.034f}, {0.034f, 0.02f}}) {
    Ring& ring = band.emplace_back();
    // The band follows the head, not the chain, so it stays in place while the tail swings.
    ring.bones = head_;
    ring.centre = at(0, away * 0.5f, away);
    ring.width = ring.front = ring.back = radius;
    ring.colour = band_;
  }
  AddTube(part_, rig_, band, 8, Up);
}

void HairMaker::AddSpikes(float length) {
  constexpr int rows = 4, each = 9;
  for (int row = 0; row < rows; row++) {
    for (int k = 0; k < each; k++) {
      // Odd rows are shifted by half a step, about 11.7 degrees, so their spikes stand between
      // those of the rows beside them. The rows lie at 0.155, 0.07, -0.015 and -0.1.
      const float angle = 75 + 210 * (float(k) + (row % 2 ? 0.5f : 0)) / each, y = 0.155f - 0.085f * float(row);
      AddLock({Skull::HairAt(angle, y + 0.035f, 0.006f), Skull::HairAt(angle, y, 0.026f),
               Skull::HairAt(angle + Vary(13), y - 0.075f + Vary(0.02f), 0.022f + length)},
              {.width = 0.038f + Vary(0.009f), .thickness = 0.02f, .shade = k % 2 ? 0 : 0.07f});
    }
  }
}

// The lock that always stands up.
void HairMaker::AddAhoge() {
  // Only the first two points go by the skull's surface. The last lies 2 cm below the third, which
  // makes the tip droop to one side.
  AddLock({Skull::HairAt(0, 0.19f, 0.01f), Skull::HairAt(20, 0.2f, 0.06f), Skull::middle + Vector3(0.05f, 0.27f, 0.02f),
           Skull::middle + Vector3(0.12f, 0.25f, 0.04f)},
          {.width = 0.016f, .thickness = 0.012f});
}

} // namespace figures
