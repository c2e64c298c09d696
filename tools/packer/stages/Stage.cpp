/*
 * Builds a stage from its lines of text: triangles, hours, camera points and the direction of
 * light. The constructor goes over the lines twice, first for colours, light, hours and ground,
 * then for what stands on the ground and needs its heights and colours. Rows, rings and scattered
 * things end in Put, which hands a matrix to the furnisher, while paving and ridges make solids of
 * their own. Both kinds add to `mesh`, whose contents are swapped for lines of a season. Light()
 * is a separate step for when the furnishing is done.
 */
#include "Stage.h"

#include <cmath>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"
#include "tools/packer/texts/TextError.h"

namespace stages {
namespace {

// Clockwise from ahead, in degrees.
Vector2 Towards(float degrees) {
  const float angle = glm::radians(degrees);
  return {std::sin(angle), std::cos(angle)};
}

int TakeMany(TextLine& line) {
  return std::clamp(engine::ToWhole(line.TakeNumber()), 1, 2000);
}

float ShareOf(int index, int count) {
  // Both ends are taken: five things get 0, 0.25, 0.5, 0.75 and 1. A single one gets 0 instead of
  // dividing by 0.
  return count > 1 ? float(index) / float(count - 1) : 0;
}

} // namespace

StageKit::StageKit(const ContentTexts& texts) {
  look.Read(texts.Lines(".colours.txt"));
  things = ReadThings(texts.Lines(".things.txt"), palette);
  for (TextLine& line : texts.Lines(".hours.txt")) hours.emplace_back(line, palette);
}

Stage::Stage(const StageKit& kit, const std::vector<TextLine>& lines) : furnisher_(kit.things, kit.palette, mesh) {
  // The ground first: what stands on it must know its height and colour.
  std::vector<TextLine> others;
  for (TextLine line : lines) {
    // TakeWord uses up what it reads, so a whole copy is kept for the second pass, which reads the
    // first word again.
    TextLine whole = line;
    const std::string word = line.TakeWord();
    if (word == "colour") {
      furnisher_.palette.Read(line);
    } else if (word == "light") {
      lightAngles = {line.TakeTwoNumbers(), 0};
    } else if (word == "hours") {
      TakeHours(kit, line);
    } else if (!ground_.Read(word, line, furnisher_.palette)) {
      others.push_back(std::move(whole));
    }
  }
  // Writing the scene takes hours[0] without asking, so no stage may come out of here without
  // hours.
  if (hours.empty()) throw TextError(lines.empty() ? "an empty stage" : lines[0].place, "the stage tells no hours");
  ground_.AddTo(mesh);
  water = ground_.Water();
  for (TextLine& line : others) {
    // Lines of one season share a mesh: "season 3" makes seasons[3] at its first line and adds to
    // it at later ones.
    StageMesh* season = line.Skips("season") ? &seasons[engine::ToWhole(line.TakeNumber())] : nullptr;
    if (season) std::swap(mesh, *season); // all that furnishes adds to `mesh`
    const std::string word = line.TakeWord();
    Furnish(word, line);
    if (season) std::swap(mesh, *season);
  }
}

Vector3 Stage::TowardsSun() const {
  return engine::FromEuler(lightAngles) * -engine::Forward;
}

void Stage::Light() {
  mesh.Light(TowardsSun());
  // Things of a season are lit with the room's mesh at hand, but the room is lit without them, as
  // they stand there only for a time.
  for (auto& [season, things] : seasons) things.Light(TowardsSun(), mesh);
}

void Stage::TakeHours(const StageKit& kit, TextLine& line) {
  while (line.HasMore()) {
    const std::string name = line.TakeWord();
    const auto found = std::ranges::find(kit.hours, name, &Hours::name);
    if (found == kit.hours.end()) line.Fail("there are no hours '" + name + "'");
    hours.push_back(*found);
  }
}

void Stage::Furnish(const std::string& word, TextLine& line) {
  if (word == "point") return AddPoint(line);
  if (word == "paving") return AddPaving(line);
  if (word == "ridge") return AddRidge(line);
  if (word == "some") return AddSome(line);
  if (word == "row") return AddRow(line);
  if (word == "ring") return AddRing(line);
  // Any other word names a thing: "name x z [turn n] [size n] [up n]". The place is taken first,
  // because Placing reads the line to its end.
  const Vector2 place = line.TakeTwoNumbers();
  Put(word, place, Placing(line), 0, line);
}

Stage::Placing::Placing(TextLine& line) {
  while (line.HasMore()) {
    const std::string word = line.TakeWord();
    float* value = word == "turn" ? &turn : word == "size" ? &size : word == "up" ? &up : nullptr;
    if (!value) line.Fail("'" + word + "' should be turn, size or up");
    *value = line.TakeNumber();
  }
}

void Stage::Put(const std::string& name, const Vector2& place, const Placing& placing, float turn,
                const TextLine& line) {
  // Read from right to left, the matrices scale a thing, turn it around its own origin and only
  // then move it, so its size doesn't change how far `up` lifts it.
  const Matrix4 moved = glm::translate(Matrix4(1), ground_.At(place) + engine::Up * placing.up);
  const Matrix4 turned = moved * glm::mat4_cast(engine::AngleAxis(turn + placing.turn, engine::Up));
  furnisher_.Put(name, glm::scale(turned, Vector3(placing.size)), ground_.ColorAt(place), line);
}

void Stage::AddPoint(TextLine& line) {
  StagePoint point;
  point.place = ground_.At(line.TakeTwoNumbers());
  point.yaw = line.TakeNumber();
  if (line.Skips("camera")) {
    point.cameraDistance = line.TakeNumber();
    point.cameraHeight = line.TakeNumber();
    point.cameraTurn = line.TakeNumber();
    if (line.HasMore()) point.cameraShift = line.TakeTwoNumbers();
  }
  points.push_back(point);
}

// "count thing x z x z"
void Stage::AddRow(TextLine& line) {
  const int count = TakeMany(line);
  const std::string name = line.TakeWord();
  const Vector2 from = line.TakeTwoNumbers(), to = line.TakeTwoNumbers(), way = to - from;
  const Placing placing(line);
  // Lays a thing's x axis along the row: a way of (1, 0) gives no turn, one of (0, 1) gives -90.
  const float turn = -glm::degrees(std::atan2(way.y, way.x));
  for (int i = 0; i < count; i++) {
    Put(name, from + way * (count > 1 ? ShareOf(i, count) : 0.5f), placing, turn, line);
  }
}

// "count thing radius [from a to b]": they look to the middle.
void Stage::AddRing(TextLine& line) {
  const int count = TakeMany(line);
  const std::string name = line.TakeWord();
  const float radius = line.TakeNumber();
  // A full ring stops one step early, or the last thing would stand on the first: 8 things go from
  // 0 to 315 in steps of 45.
  float from = 0, to = 360.0f - 360.0f / float(count);
  if (line.Skips("from")) {
    from = line.TakeNumber();
    to = line.Skips("to") ? line.TakeNumber() : from;
  }
  const Placing placing(line);
  for (int i = 0; i < count; i++) {
    const float degrees = std::lerp(from, to, ShareOf(i, count));
    Put(name, Towards(degrees) * radius, placing, degrees + 180, line);
  }
}

// Scattered things that keep apart from each other and off the ways:
// "count thing from r to r [size a>b] [around x z] [between a b]".
void Stage::AddSome(TextLine& line) {
  const int count = TakeMany(line);
  const std::string name = line.TakeWord();
  line.Skips("from");
  const float from = line.TakeNumber();
  line.Skips("to");
  const float to = line.TakeNumber();
  std::pair<float, float> size(0.8f, 1.25f);
  Vector2 middle(0), angles(0, 360);
  while (line.HasMore()) {
    const std::string word = line.TakeWord();
    if (word == "size") {
      size = line.TakeFromTo();
    } else if (word == "around") {
      middle = line.TakeTwoNumbers();
    } else if (word == "between") {
      angles = line.TakeTwoNumbers();
    } else {
      line.Fail("'" + word + "' should be size, around or between");
    }
  }

  Chance& chance = furnisher_.chance;
  // Pi is left out, so things keep apart by only about half of an even spacing, which leaves
  // chance some room: 25 things from 0 to 10 get 100 / 25 = 4, whose root times 0.9 is 1.8.
  const float area = (to * to - from * from) * (angles.y - angles.x) / 360;
  const float apart = std::sqrt(std::max(area, 0.0f) / float(count)) * 0.9f;
  std::vector<Vector2> taken;
  // The room may run out, so after 12 tries for each thing asked for, fewer are accepted.
  for (int tries = 0; tries < count * 12 && int(taken.size()) < count; tries++) {
    const float angle = std::lerp(angles.x, angles.y, Any(chance));
    // The root spreads places evenly over the area: from 0 to 10, a chance of 0.5 gives 7.07, the
    // circle that holds half of it.
    const Vector2 place = middle + Towards(angle) * std::sqrt(std::lerp(from * from, to * to, Any(chance)));
    const auto isNear = [&](const Vector2& other) { return distance(place, other) <= apart; };
    if (ground_.IsOnWay(place) || std::ranges::any_of(taken, isNear)) continue;
    taken.push_back(place);
    // The loop above has read the line to its end, so this takes the defaults.
    Placing placing(line);
    const float turn = Any(chance) * 360;
    placing.size = std::lerp(size.first, size.second, Any(chance));
    Put(name, place, placing, turn, line);
  }
}

// Slabs in rings: "paint x z inner outer size".
void Stage::AddPaving(TextLine& line) {
  const Paint paint = furnisher_.palette.TakePaint(line);
  const Vector2 middle = line.TakeTwoNumbers(), radii = line.TakeTwoNumbers();
  const float size = std::max(line.TakeNumber(), 0.1f);
  Chance& chance = furnisher_.chance;
  constexpr float gap = 0.04f;
  const int rings = std::max(1, engine::ToWhole(std::round((radii.y - radii.x) / size)));
  for (int ring = 0; ring < rings; ring++) {
    const float inner = std::lerp(radii.x, radii.y, float(ring) / float(rings)) + gap / 2;
    const float outer = std::lerp(radii.x, radii.y, float(ring + 1) / float(rings)) - gap / 2;
    // Length of the ring's middle line over that of a slab, which is 1.35 times the size: between
    // radii 2 and 3 with size 1 it is 15.7 / 1.35, so 11 slabs.
    const int count = std::max(5, int(circle / 2 * (inner + outer) / (size * 1.35f)));
    for (int i = 0; i < count; i++) {
      const float start = (float(i) + float(ring) * 0.37f) * circle / float(count);
      const float end = start + circle / float(count) - gap / std::max(outer, 0.3f);
      // The lift is at most 0.024, which keeps slabs below the 0.03 of the shadow square.
      const float shade = std::lerp(0.86f, 1.08f, Any(chance)), lift = 0.012f + 0.012f * Any(chance);
      const auto pieces = uint32_t(1 + int((end - start) * outer / 0.7f)); // so that it follows the ground
      Solid slab;
      for (uint32_t k = 0; k <= pieces; k++) {
        const float angle = std::lerp(start, end, float(k) / float(pieces));
        for (const float radius : {inner, outer}) {
          const Vector2 place = middle + Vector2(std::sin(angle), std::cos(angle)) * radius;
          slab.Add(ground_.At(place) + engine::Up * lift);
        }
      }
      // Points come in pairs, inner at k * 2 and outer after it; each quad goes round as inner,
      // outer, next outer, next inner.
      for (uint32_t k = 0; k < pieces; k++) slab.AddQuad(k * 2, k * 2 + 1, k * 2 + 3, k * 2 + 2);
      const Color color = paint.At(Any(chance)) * shade;
      mesh.Add(std::move(slab), Matrix4(1),
               {.color = [&](const Vector3&) { return color; }, .glows = paint.glows, .sharpness = 60});
    }
  }
}

// Hills on the horizon: "distance height paint".
void Stage::AddRidge(TextLine& line) {
  const float distance = line.TakeNumber(), height = line.TakeNumber();
  const Paint paint = furnisher_.palette.TakePaint(line);
  constexpr uint32_t pieces = 72;
  Solid solid;
  for (uint32_t i = 0; i <= pieces; i++) {
    // The remainder brings the last pair back to 0 degrees, so the ring closes. Noise is taken by
    // direction and shifted by the distance, so that ridges at other distances get other outlines.
    const Vector2 way = Towards(360 * float(i % pieces) / pieces);
    const float top = height * (0.35f + 0.9f * Noise(way.x * 3 + distance, way.y * 3) +
                                0.25f * Noise(way.x * 11, way.y * 11 + distance));
    solid.Add(Vector3(way.x, -0.12f, way.y) * distance);
    solid.Add({way.x * distance * 1.04f, top, way.y * distance * 1.04f});
  }
  for (uint32_t i = 0; i < pieces; i++) solid.AddQuad(i * 2, i * 2 + 2, i * 2 + 3, i * 2 + 1);
  mesh.Add(std::move(solid), Matrix4(1),
           {.color = [&](const Vector3& place) { return paint.At(place.y / height); },
            .glows = paint.glows,
            .sharpness = 80});
}

} // namespace stages
