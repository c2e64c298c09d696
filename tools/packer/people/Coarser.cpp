/*
 * Thins a triangle mesh by moving one corner after another onto a neighbour, the cheapest move
 * first, as long as its cost stays within the tolerance. Judge picks the best neighbour of a
 * corner with CostOf and queues it as a Step; Run takes steps from the queue, lets Remove rewrite
 * the triangles and judges the ring around the gap anew. triangles_ and around_ describe the same
 * mesh from two sides, so they have to change together. Vertices are only read, and indices have
 * to come in threes.
 */
#include "Coarser.h"

#include <algorithm>
#include <array>
#include <limits>
#include <optional>
#include <queue>
#include <set>

#include "engine/math/Color.h"

using engine::SkinnedVertex;
using engine::Vector3;
using engine::Vector4;

namespace figures {
namespace {

using Triangle = std::array<uint32_t, 3>;

constexpr float never = std::numeric_limits<float>::max();

// Where on a triangle a point is nearest: how much each corner counts there.
Vector3 NearestOn(const Vector3& point, const Vector3& a, const Vector3& b, const Vector3& c) {
  // v and w are the shares of b and c where the point drops straight onto the plane. If one is
  // negative or both add up to more than 1, that spot is outside and the edges decide. A triangle
  // without area goes to the edges at once.
  const Vector3 ab = b - a, ac = c - a, way = point - a, normal = cross(ab, ac);
  const float size = dot(normal, normal);
  if (size > 0) {
    const float v = dot(cross(way, ac), normal) / size, w = dot(cross(ab, way), normal) / size;
    if (v >= 0 && w >= 0 && v + w <= 1) return {1 - v - w, v, w};
  }
  const std::array corners{a, b, c};
  Vector3 nearest(1, 0, 0);
  float least = never;
  // With a (0,0,0), b (1,0,0), c (0,1,0) and the point (0.5,-1,0), w is -1. The first edge then
  // gives share 0.5 at squared distance 1, the other two 1.25, so the result is (0.5, 0.5, 0).
  for (int i = 0; i < 3; i++) {
    const int next = (i + 1) % 3;
    const Vector3 edge = corners[i + 0] * -1.0f + corners[next], from = point - corners[i];
    const float length = dot(edge, edge), share = length > 0 ? glm::clamp(dot(from, edge) / length, 0.0f, 1.0f) : 0;
    const Vector3 off = from - edge * share;
    if (dot(off, off) >= least) continue;
    least = dot(off, off);
    nearest = Vector3(0);
    nearest[i] = 1 - share;
    nearest[next] += share;
  }
  return nearest;
}

class Coarser {
 public:
  explicit Coarser(const Part& part) : part_(part), around_(part.vertices.size()), moved_(part.vertices.size()) {
    for (size_t i = 0; i < part.indices.size(); i += 3) {
      for (size_t k = 0; k < 3; k++) around_[part.indices[i + k]].push_back(uint32_t(triangles_.size()));
      triangles_.push_back({part.indices[i], part.indices[i + 1], part.indices[i + 2]});
    }
  }

  std::vector<uint32_t> Run(float tolerance) {
    for (uint32_t corner = 0; corner < around_.size(); corner++) Judge(corner, tolerance);
    while (!steps_.empty()) {
      const Step step = steps_.top();
      steps_.pop();
      if (step.age != moved_[step.corner].age) continue; // something beside it has changed since
      // An unchanged age means that the triangles here are those Judge saw, so the ring still
      // exists. It has to be taken before Remove, which empties the corner's list.
      const std::vector<uint32_t> ring = *RingOf(step.corner);
      Remove(step);
      for (const uint32_t corner : ring) {
        // Handing the cost on makes small moves add up: after a step of 0.004, a neighbour's own
        // step of 0.003 counts as 0.005.
        moved_[corner].by = std::max(moved_[corner].by, step.cost);
        Judge(corner, tolerance);
      }
    }
    std::vector<uint32_t> indices;
    for (const Triangle& triangle : triangles_) {
      if (triangle[0] != triangle[1]) indices.insert(indices.end(), triangle.begin(), triangle.end());
    }
    return indices;
  }

 private:
  // A corner that goes, and the one beside it that takes its place.
  struct Step {
    float cost;
    uint32_t corner, target, age;
    bool operator<(const Step& other) const { return cost > other.cost; } // the cheapest first
  };
  struct Moved {
    // Judge raises it. Steps queued under an older age can't be taken out of the middle of the
    // queue, so Run passes over them when they come up.
    uint32_t age = 0;
    float by = 0; // what was left out around it has moved so far
  };

  const SkinnedVertex& At(uint32_t corner) const { return part_.vertices[corner]; }

  // Its neighbours. Nothing where the surface ends, or where its colours have an edge: such corners stay.
  std::optional<std::vector<uint32_t>> RingOf(uint32_t corner) const {
    std::vector<uint32_t> from, to;
    for (const uint32_t index : around_[corner]) {
      const Triangle& t = triangles_[index];
      const size_t place = size_t(std::ranges::find(t, corner) - t.begin());
      from.push_back(t[(place + 1) % 3]);
      to.push_back(t[(place + 2) % 3]);
    }
    std::ranges::sort(from);
    std::ranges::sort(to);
    // In a closed fan each neighbour is once the next corner and once the previous one, so both
    // lists agree; at a border they differ. The ring is returned sorted, which binary_search in
    // CostOf needs.
    const bool isClosed = from.size() > 2 && from == to && std::ranges::adjacent_find(from) == from.end();
    return isClosed ? std::optional(from) : std::nullopt;
  }

  void Judge(uint32_t corner, float tolerance) {
    const uint32_t age = ++moved_[corner].age;
    const auto ring = RingOf(corner);
    if (!ring) return;
    Step best{never, corner, 0, age};
    for (const uint32_t target : *ring) {
      const float cost = CostOf(corner, target, *ring) + moved_[corner].by / 2; // rarely the same way again
      if (cost < best.cost) best = {cost, corner, target, age};
    }
    if (best.cost <= tolerance) steps_.push(best);
  }

  float CostOf(uint32_t corner, uint32_t target, const std::vector<uint32_t>& ring) const {
    std::set<uint32_t> common;
    for (const uint32_t index : around_[target]) {
      for (const uint32_t other : triangles_[index]) {
        if (other != target && std::ranges::binary_search(ring, other)) common.insert(other);
      }
    }
    // The two triangles beside the edge give two common neighbours. A third one would be joined to
    // the target from both sides once the corner is gone.
    if (common.size() != 2) return never; // the surface would touch itself

    float least = never;
    for (const uint32_t index : around_[corner]) {
      Triangle t = triangles_[index];
      if (std::ranges::find(t, target) != t.end()) continue;
      const Vector3 before = NormalOf(t);
      std::ranges::replace(t, corner, target);
      const Vector3 after = NormalOf(t);
      // 0.3 is the cosine of about 73 degrees, the furthest a triangle may tilt. With <= a
      // triangle without area is refused too, as both sides are then 0.
      if (dot(before, after) <= 0.3f * length(before) * length(after)) return never; // it would fold over
      least = std::min(least, Difference(At(corner), t));
    }
    return least;
  }

  Vector3 NormalOf(const Triangle& t) const {
    return cross(At(t[1]).position - At(t[0]).position, At(t[2]).position - At(t[0]).position);
  }

  // Between a corner and the triangle that lies there instead, in metres. Other values count as lengths that look as
  // bad.
  float Difference(const SkinnedVertex& corner, const Triangle& t) const {
    const Vector3 shares = NearestOn(corner.position, At(t[0]).position, At(t[1]).position, At(t[2]).position);
    Vector3 place(0), normal(0);
    Vector4 colour(0), uv(0);
    std::array<float, 4> weights{};
    for (int i = 0; i < 3; i++) {
      const SkinnedVertex& own = At(t[i]);
      place += own.position * shares[i];
      normal += own.normal * shares[i];
      colour += ColourOf(own) * shares[i];
      uv += Vector4(own.uv0, own.uv1) * shares[i];
      for (size_t bone = 0; bone < 4; bone++) {
        for (size_t k = 0; k < 4; k++) {
          if (own.boneIndices[k] == corner.boneIndices[bone]) weights[bone] += own.boneWeights[int(k)] * shares[i];
        }
      }
    }
    float pull = 0;
    for (size_t bone = 0; bone < 4; bone++) {
      if (corner.boneWeights[int(bone)] > 0) pull += std::abs(corner.boneWeights[int(bone)] - weights[bone]);
    }
    // 0 when both normals agree, 1 at a right angle. Blended normals get shorter, hence the
    // division; the lower bound keeps it from being one by zero.
    const float turn = 1 - dot(corner.normal, normal) / std::max(length(normal), 0.001f);
    return std::max({distance(corner.position, place), 0.03f * length(ColourOf(corner) - colour),
                     0.02f * length(Vector4(corner.uv0, corner.uv1) - uv), 0.04f * turn, 0.01f * pull});
  }

  static Vector4 ColourOf(const SkinnedVertex& vertex) {
    const engine::Color colour(vertex.color);
    return {colour.r, colour.g, colour.b, colour.a};
  }

  void Remove(const Step& step) {
    for (const uint32_t index : around_[step.corner]) {
      Triangle& t = triangles_[index];
      if (std::ranges::find(t, step.target) == t.end()) {
        std::ranges::replace(t, step.corner, step.target);
        around_[step.target].push_back(index);
      } else { // it is gone
        // The corner's own list is being walked through here, so it is left alone and cleared
        // after the loop.
        for (const uint32_t corner : t) {
          if (corner != step.corner) std::erase(around_[corner], index);
        }
        // Three equal corners mark the triangle as lost for Run. Its place stays, because the
        // lists in around_ hold positions in triangles_.
        t = {0, 0, 0};
      }
    }
    around_[step.corner].clear();
  }

  const Part& part_;
  std::vector<Triangle> triangles_;
  std::vector<std::vector<uint32_t>> around_; // the triangles of each corner
  std::vector<Moved> moved_;
  std::priority_queue<Step> steps_;
};

} // namespace

std::vector<uint32_t> WithFewerTriangles(const Part& part, float tolerance) {
  return Coarser(part).Run(tolerance);
}

} // namespace figures
