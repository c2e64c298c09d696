/*
 * Builds things out of described parts into one mesh. ReadThings sorts the lines by the thing they
 * belong to. Put sets the colours of the ground and calls PutThing, which goes through a thing's
 * lines. AddPart makes each a solid, a lamp or a mote, or calls PutThing again for a thing within
 * the thing. place_ is where parts go at the moment, and depth_ counts the nesting.
 */
#include "Furnisher.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/Hold.h"
#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"

namespace stages {
namespace {

constexpr int deepest = 8;     // things within things
constexpr float rounded = 100; // of bodies without edges

Vector3 TakePlace(TextLine& line) {
  const Vector2 first = line.TakeTwoNumbers();
  return {first, line.TakeNumber()};
}

Vector3 TakePlaceOrNone(TextLine& line) {
  return line.HasMore() ? TakePlace(line) : Vector3(0);
}

std::vector<Vector2> TakePoints(TextLine& line) {
  std::vector<Vector2> points;
  while (line.HasMore()) points.push_back(line.TakeTwoNumbers());
  if (points.size() < 2) line.Fail("it needs more points");
  return points;
}

int TakeCount(TextLine& line) {
  return std::clamp(engine::ToWhole(line.TakeNumber()), 1, 200);
}

// "x y z [turn a] [tilt a] [size s]"
Matrix4 TakePlacement(TextLine& line) {
  const Vector3 place = TakePlace(line);
  float turn = 0, tilt = 0, size = 1;
  while (line.HasMore()) {
    const std::string word = line.TakeWord();
    float* value = word == "turn" ? &turn : word == "tilt" ? &tilt : word == "size" ? &size : nullptr;
    if (!value) line.Fail("'" + word + "' should be turn, tilt or size");
    *value = line.TakeNumber();
  }
  // Size works first, then tilt, turn and place, whatever their order in the line. With size 2 at
  // 1 0 0, the point 1 0 0 lands at 3 0 0.
  const engine::Quaternion rotation = engine::AngleAxis(turn, engine::Up) * engine::AngleAxis(tilt, engine::Right);
  return glm::scale(glm::translate(Matrix4(1), place) * glm::mat4_cast(rotation), Vector3(size));
}

} // namespace

Things ReadThings(std::vector<TextLine> lines, Palette& palette) {
  Things things;
  std::vector<TextLine>* thing = nullptr;
  for (TextLine& line : lines) {
    // Indented lines belong to the last thing named, even when a colour stands between.
    if (line.indent > 0 && thing) {
      thing->push_back(std::move(line));
    } else if (line.Skips("colour")) {
      palette.Read(line);
    } else if (line.Skips("thing")) {
      thing = &things[line.TakeWord()];
    } else {
      line.Fail("here are things and colours");
    }
  }
  return things;
}

void Furnisher::Put(const std::string& name, const Matrix4& place, const Color& ground, const TextLine& line) {
  // Comes first, as the parts may be painted with it. A ground with a green of 0.4 gives 0.36 and
  // 0.59.
  palette.Set("ground", {ground * 0.9f, ground * 1.35f + Color(0.04f, 0.05f, 0)});
  PutThing(name, place, line);
}

// The place is a copy, since AddPart hands in place_ itself, which changes below.
void Furnisher::PutThing(const std::string& name, Matrix4 place, const TextLine& line) {
  const auto found = things_.find(name);
  if (found == things_.end()) line.Fail("there is no thing '" + name + "'");
  // Without this limit a thing that names itself would never end.
  if (depth_ == deepest) line.Fail("the thing '" + name + "' is made of itself");
  const engine::ScopedValue<int> deeper(depth_, depth_ + 1);
  const engine::ScopedValue<Matrix4> at(place_, place);
  // Reading uses a line up, so each is copied and the thing can be put again.
  for (TextLine part : found->second) {
    const std::string word = part.TakeWord();
    if (word == "at") {
      // Counts from the place of the thing, not from the last at: "at 1 0 0" and then "at 2 0 0"
      // gives 2 0 0.
      place_ = place * TakePlacement(part);
    } else {
      AddPart(word, part);
    }
  }
}

// A word that is no kind of part names a thing, so a thing called box can't be put within another.
void Furnisher::AddPart(const std::string& word, TextLine& line) {
  if (word == "light") {
    const Vector3 place(place_ * engine::Vector4(TakePlace(line), 1));
    const float reach = line.TakeNumber();
    mesh_.lamps.push_back({place, reach, !line.Skips("unseen")});
  } else if (word == "mote") {
    const Paint paint = palette.TakePaint(line);
    // The second column is as long as the placement's size, so motes grow with their thing.
    const float size = line.TakeNumber() * length(Vector3(place_[1]));
    const Vector3 place(place_ * engine::Vector4(TakePlace(line), 1));
    mesh_.motes.push_back({place, size, paint.high, paint.glows});
  } else if (word == "turn") {
    const int sides = TakeCount(line);
    // Has a statement of its own, as C++ leaves open in which order arguments are worked out: no
    // call here may take from the line in two of them.
    const Paint paint = palette.TakePaint(line);
    mesh_.Add(TurnedSolid(sides, TakePoints(line)), place_, paint);
  } else if (word == "box") {
    const Paint paint = palette.TakePaint(line);
    const Vector3 size = TakePlace(line);
    mesh_.Add(BoxSolid(size, TakePlaceOrNone(line)), place_, paint);
  } else if (word == "sheet") {
    const Paint paint = palette.TakePaint(line);
    const float thickness = line.TakeNumber();
    mesh_.Add(ExtrudedSolid(TakePoints(line), thickness), place_, paint);
  } else if (word == "gear") {
    const Paint paint = palette.TakePaint(line);
    const int teeth = TakeCount(line);
    const Vector2 size = line.TakeTwoNumbers();
    mesh_.Add(ExtrudedSolid(GearOutline(teeth, size.x, size.y), line.TakeNumber()), place_, paint);
  } else if (word == "ball") {
    const Paint paint = palette.TakePaint(line);
    const Vector2 size = line.TakeTwoNumbers();
    mesh_.Add(LumpSolid(size.x, size.y, TakePlaceOrNone(line), chance), place_, paint, rounded);
  } else if (word == "bud") {
    const Paint paint = palette.TakePaint(line);
    const float radius = line.TakeNumber();
    mesh_.Add(BudSolid(radius, TakePlace(line)), place_, paint, rounded);
  } else if (word == "leaves") {
    AddLeaves(line);
  } else if (word == "tuft") {
    AddTuft(line);
  } else {
    PutThing(word, place_, line);
  }
}

// A ball of leaves: a lump, and some that stand off it. They take their light from its middle.
void Furnisher::AddLeaves(TextLine& line) {
  const Paint paint = palette.TakePaint(line);
  const Vector2 size = line.TakeTwoNumbers();
  const Vector3 bottom = TakePlaceOrNone(line), middle = bottom + engine::Up * (size.y / 2);
  mesh_.Add(LumpSolid(size.x, size.y, bottom, chance), place_, paint, rounded);
  // The paint goes from 0.15 at the bottom to 1.15 at the top. Its colour and lit refer to locals,
  // so they hold only until this method returns.
  mesh_.Add(LeavesOnLump(26, size.x, size.y, bottom, chance), place_,
            {.color = [&](const Vector3& place) { return paint.At(0.15f + (place.y - bottom.y) / size.y); },
             .glows = paint.glows,
             .lit = &middle});
}

// Blades of grass, or flowers on stalks: how many, how wide, how high. They are lit like the ground.
void Furnisher::AddTuft(TextLine& line) {
  const Paint paint = palette.TakePaint(line);
  const int count = TakeCount(line);
  const Vector2 size = line.TakeTwoNumbers();
  // From a point this far down all blades lie nearly straight up, so they are lit much like flat
  // ground.
  const Vector3 deepBelow(0, -size.y * 4, 0);
  mesh_.Add(BladesSolid(count, size.x, size.y, chance), place_,
            {.color = [&](const Vector3& place) { return paint.At(place.y / size.y); },
             .glows = paint.glows,
             .lit = &deepBelow});
}

} // namespace stages
