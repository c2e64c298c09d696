/*
 * Builds a face from discs and bands laid on the skull, where a higher layer covers a lower one.
 * DrawOne draws one whole look: an Eye for each side, then mouth and nose. Draw puts the plain
 * look into the parts, then draws pairs of looks into parts of their own and keeps the differences
 * between them as blend shapes. Corners are matched by their number alone, so a look may move
 * corners but must never change how many there are or their order. That is why things which a look
 * hides are still drawn, flattened or below the skin.
 */
#include "FaceMaker.h"

#include <algorithm>
#include <cmath>

#include "Skull.h"

using engine::Color32;
using engine::Vector2;
using engine::Vector3;

namespace figures {
namespace {

constexpr Color32 dark(58, 36, 44), white(255, 255, 255);
// What is drawn on the face is lit as a whole, as if it looked ahead and a little up.
constexpr Vector3 flatNormal(0, 0.25f, 0.97f);

Color32 WithoutOutline(Color32 colour) {
  colour.a = 0;
  return colour;
}

// 1 in the middle, 0 at both ends.
float Bow(float x, float halfWidth) {
  // Half way to the end this gives 0.75. Bands also reach past halfWidth, where the bound of 0
  // keeps std::pow and std::sqrt from getting a negative number and returning NaN.
  return std::max(1 - (x / halfWidth) * (x / halfWidth), 0.0f);
}

} // namespace

void FaceMaker::AddDisc(Part& part, const Disc& disc, const BoneShares& bones) {
  constexpr int rings = 2;
  const auto add = [&](const Vector2& place, float share) {
    const uint32_t corner = AddCorner(part, Skull::InFront(place.x, place.y, disc.layer),
                                      WithoutOutline(Mix(disc.inner, disc.outer, share)), bones);
    part.vertices[corner].normal = disc.isSkin ? Skull::NormalInFront(place.x, place.y) : flatNormal;
    return corner;
  };
  // The middle comes first, then two rings at half and full radius, so 8 corners make 17 vertices
  // and 24 triangles. The inner ring gets the colour half way between both.
  const uint32_t first = add(disc.middle, 0);
  for (int ring = 1; ring <= rings; ring++) {
    for (int i = 0; i < disc.corners; i++) {
      const float angle = 2 * pi * float(i) / float(disc.corners), share = float(ring) / rings;
      add(disc.middle + disc.radius * Vector2(std::sin(angle), std::cos(angle)) * share, share);
    }
  }
  const auto count = uint32_t(disc.corners);
  for (uint32_t i = 0; i < count; i++) {
    const uint32_t a = first + 1 + i, b = first + 1 + (i + 1) % count;
    part.indices.insert(part.indices.end(), {first, b, a, a, b, a + count, b, b + count, a + count});
  }
}

void FaceMaker::AddBand(Part& part, float x0, float x1, const Edge& low, const Edge& high, const ToFace& toFace,
                        const Paint& paint) const {
  constexpr uint32_t pieces = 12;
  const auto first = uint32_t(part.vertices.size());
  for (uint32_t i = 0; i <= pieces; i++) {
    const float x = glm::mix(x0, x1, float(i) / pieces);
    // Where the upper line falls below the lower one, the band closes to no height instead of
    // turning inside out. Its 26 corners stay, as the blend shapes need.
    for (const float y : {low(x), std::max(high(x), low(x))}) {
      const Vector2 place = toFace(x, y);
      const uint32_t corner =
          AddCorner(part, Skull::InFront(place.x, place.y, paint.layer), WithoutOutline(paint.colour), bone);
      part.vertices[corner].normal = paint.isSkin ? Skull::NormalInFront(place.x, place.y) : flatNormal;
      part.vertices[corner].uv1.x = paint.isThroughHair ? 1.0f : 0.0f;
    }
  }
  // For the eye at side -1, x runs the other way on the face, which would turn the triangles
  // around; the other corner order makes up for it.
  const bool isMirrored = toFace(1, 0).x < toFace(0, 0).x;
  for (uint32_t i = 0; i < pieces; i++) {
    const uint32_t a = first + i * 2, b = a + 1, c = a + 2, d = a + 3;
    if (isMirrored) {
      part.indices.insert(part.indices.end(), {a, b, c, b, d, c});
    } else {
      part.indices.insert(part.indices.end(), {a, c, b, b, c, d});
    }
  }
}

// One of the two, told from the nose outwards.
class FaceMaker::Eye {
 public:
  Eye(const FaceMaker& face, FaceShape look, float side, Parts& parts)
      : face_(face),
        look_(look),
        side_(side),
        drawn_(parts["face_eye"]),
        ball_(parts["eye"]),
        skin_(parts["face_skin"]) {
    if (side > 0) { // the right one winks
      // With wink 0.5, lids 1 becomes 0.5 and an arch of -0.4 becomes 0.3. A full wink shuts this
      // eye, and a blink then has nothing left to move in it.
      look_.lids *= 1 - look.wink;
      look_.arch = glm::mix(look.arch, 1.0f, look.wink);
    }
  }

  void Draw() const {
    DrawBall();
    DrawLids();
    DrawBrow();
    DrawCheek();
  }

 private:
  static constexpr float fromNose = 0.071f, fromMiddle = -0.055f, halfWidth = 0.0405f;

  float HalfHeight() const { return 0.0525f * face_.tall; }
  Vector2 OnFace(float x, float y) const {
    // The slope turns the eye about its middle: with tilt 1 the outer corner rises by 0.0018 and
    // the inner one sinks by as much.
    const float up = face_.tilt * 0.0018f / halfWidth;
    return {side_ * (fromNose + x), fromMiddle + y + up * x};
  }
  // The edges of the open eye, and where both lids meet when it is shut.
  float Top(float x) const { return HalfHeight() * std::pow(Bow(x, halfWidth), 0.42f); }
  float Bottom(float x) const { return -HalfHeight() * std::pow(Bow(x, halfWidth), 0.55f); }
  // The lids meet below the middle of the eye: at its ends at -0.42 of HalfHeight, in its middle
  // at -0.64 with arch -0.4 and at 0.13 with arch 1.
  float Shut(float x) const { return HalfHeight() * (-0.42f + look_.arch * 0.55f * Bow(x, halfWidth)); }
  // Where the lids end now.
  float Upper(float x) const { return glm::mix(Shut(x), Top(x), look_.lids); }
  // The lower lid lies still until lids falls below 0.35, is half way at 0.175 and meets the upper
  // one at 0.
  float Lower(float x) const { return glm::mix(Shut(x), Bottom(x), glm::smoothstep(0.0f, 0.35f, look_.lids)); }

  template <class Low, class High>
  void Band(float x0, float x1, Low low, High high, const Paint& paint) const {
    face_.AddBand(
        drawn_, x0, x1, low, high, [this](float x, float y) { return OnFace(x, y); }, paint);
  }

  void DrawBall() const {
    Band(
        -halfWidth, halfWidth, [this](float x) { return Bottom(x); }, [this](float x) { return Top(x); },
        {.layer = 0.0012f, .colour = {250, 250, 255}});
    // The lid casts its shadow on it.
    Band(
        -halfWidth, halfWidth, [this](float x) { return Top(x) - 0.017f; }, [this](float x) { return Top(x); },
        {.layer = 0.0017f, .colour = {196, 188, 218}});
    // The white hangs on the head bone through AddBand, the iris on the bone of its eye, so the
    // iris can move across the white.
    DrawIris(side_ < 0 ? face_.leftEye : face_.rightEye);
  }

  void DrawIris(const BoneShares& bones) const {
    const Vector2 radius = Vector2(halfWidth * 0.78f, HalfHeight() * 0.93f) * look_.size;
    const Vector2 middle = OnFace(0, -0.001f);
    const Color32& iris = face_.iris;
    const Color32 rim = Mix(iris, dark, 0.66f);
    AddDisc(ball_, {middle, radius, 20, 0.0024f, rim, rim}, bones);
    // Taken between both discs, so that only the inner one is recoloured and the rim stays even.
    const size_t first = ball_.vertices.size();
    AddDisc(ball_, {middle, radius * 0.88f, 20, 0.0029f, iris, iris}, bones);
    for (size_t i = first; i < ball_.vertices.size(); i++) { // dark above, bright below
      engine::SkinnedVertex& vertex = ball_.vertices[i];
      // Height above the iris' middle in radii, about -0.88 to 0.88 on this disc. At the top the
      // colour goes 0.76 of the way to dark, at the bottom 0.55 of the way to white.
      const float height = (vertex.position.y - Skull::middle.y - middle.y) / radius.y;
      vertex.color = height > 0 ? Mix(iris, dark, 0.75f * height + 0.1f) : Mix(iris, white, -0.62f * height);
      vertex.color.a = 0;
    }
    AddDisc(ball_, {OnFace(0, 0.004f), radius * Vector2(0.42f, 0.46f), 12, 0.0035f, dark, rim}, bones);
    const Color32 glow = Mix(iris, white, 0.72f); // light that went through the eye
    AddDisc(ball_,
            {OnFace(0, -0.6f * radius.y), radius * Vector2(0.46f, 0.17f), 10, 0.0040f, glow, Mix(iris, white, 0.5f)},
            bones);
    // Both lights are on the same side, whichever eye it is.
    AddDisc(ball_, {OnFace(-side_ * 0.011f, 0.021f * look_.size), {0.0112f, 0.0138f}, 12, 0.0046f, white, white},
            bones);
    // OnFace multiplies by side_ once more, so the shift is +0.012 across the face for both eyes.
    AddDisc(ball_, {OnFace(side_ * 0.012f, -0.020f * look_.size), {0.0058f, 0.0070f}, 8, 0.0046f, white, white}, bones);
  }

  // Lids of skin cover the eyeball, which doesn't blink itself. The upper lash is thick outside.
  void DrawLids() const {
    const Paint lid{.layer = 0.0096f, .colour = face_.skin, .isSkin = true};
    const float edge = halfWidth * 1.07f;
    Band(
        -edge, edge, [this](float x) { return Upper(x); },
        [this](float x) { return std::max(Top(x) + 0.0035f, Upper(x)); }, lid);
    // Open, this is a strip of 0.003 below the eye; shut, it reaches up to Shut, where the upper
    // lid ends as well, and together they cover the ball.
    Band(
        -edge, edge, [this](float x) { return Bottom(x) - 0.003f; }, [this](float x) { return Lower(x); }, lid);

    const float outer = halfWidth * (face_.isFemale ? 1.26f : 1.14f), thickness = face_.isFemale ? 0.0165f : 0.0135f;
    // The lid's curve drops steeply at its ends, so the lash keeps the height it has at 0.93 of
    // halfWidth, and past the corner of the eye it slopes down.
    const auto line = [=, this](float x) {
      const float beyond = std::max(x - halfWidth, 0.0f);
      return Upper(std::clamp(x, -halfWidth * 0.93f, halfWidth * 0.93f)) - beyond * 0.9f;
    };
    // Grows from 0.35 of the thickness at the inner corner to 1.25 at the outer end, where the
    // last bit shrinks to a fifth and makes a point.
    const auto thick = [=](float x) {
      const float tip = x > outer * 0.97f ? 0.2f : 1.0f;
      return thickness * (0.35f + 0.9f * (x + halfWidth) / (outer + halfWidth)) * tip;
    };
    Band(
        -halfWidth * 1.06f, outer, [&](float x) { return line(x) - thick(x) * 0.35f; },
        [&](float x) { return line(x) + thick(x) * 0.8f; }, {.layer = 0.0108f, .colour = dark});

    // The fold above the lid, and the lower lashes outside.
    Band(
        -halfWidth * 0.75f, halfWidth * 0.95f, [&](float x) { return line(x) + thick(x) + 0.0058f; },
        [&](float x) { return line(x) + thick(x) + 0.0058f + 0.0026f * Bow(x - 0.003f, halfWidth * 0.9f); },
        {.layer = 0.0102f, .colour = Mix(face_.skin, {120, 52, 50}, 0.6f)});
    // These lashes begin with no thickness and widen outwards. They follow Lower, so they go along
    // when the eye shuts.
    const float start = halfWidth * (face_.isFemale ? -0.1f : 0.3f);
    Band(
        start, halfWidth * 1.04f, [this](float x) { return Lower(std::min(x, halfWidth * 0.95f)) - 0.0028f; },
        [=, this](float x) {
          return Lower(std::min(x, halfWidth * 0.95f)) - 0.0028f + 0.0048f * (x - start) / (halfWidth - start);
        },
        {.layer = 0.0102f, .colour = Mix(face_.skin, dark, 0.72f)});
    // This changes the number of corners, but isFemale is the same for all looks of one face, so
    // they still match.
    if (!face_.isFemale) return;
    for (const auto& [root, length, lift] : {std::array{0.62f, 0.020f, 0.016f}, {0.90f, 0.017f, 0.005f}}) {
      // Each lash is 0.0075 high at its root and runs out to a point; the square bends it upwards,
      // the first one by 0.016 at its tip.
      const float from = halfWidth * root; // lashes that stand off
      const float height = line(from) + thick(from) * 0.2f;
      const auto tip = [=](float x) { return (x - from) / length; };
      Band(
          from, from + length, [=](float x) { return height + lift * tip(x) * tip(x); },
          [=](float x) { return height + 0.0075f * (1 - tip(x)) + lift * tip(x) * tip(x); },
          {.layer = 0.0106f, .colour = dark});
    }
  }

  void DrawBrow() const {
    constexpr float start = -0.033f, end = 0.039f;
    // A positive brow turns the line about x = 0.002, raising the inner end and lowering the outer
    // one: 0.1 gives about +0.0025 and -0.0027. The lids play no part, so a blink leaves the brows
    // alone.
    const auto line = [this](float x) {
      const float along = (x - start) / (end - start);
      return HalfHeight() + 0.0235f + look_.lift * 1.25f +
             0.009f * std::sin(pi * std::min(along * 0.78f + 0.08f, 1.0f)) + look_.brow * (0.002f - x) * 0.72f;
    };
    const auto thick = [this](float x) {
      const float along = (x - start) / (end - start);
      return (face_.isFemale ? 0.0050f : 0.0078f) * (1.15f - 0.85f * along) *
             glm::mix(0.4f, 1.0f, std::min(along * 7, 1.0f));
    };
    Band(
        start, end, [&](float x) { return line(x) - thick(x); }, [&](float x) { return line(x) + thick(x); },
        {.layer = 0.004f, .colour = Mix(face_.hair, dark, 0.45f), .isThroughHair = true});
  }

  // Strokes of blush and tears wait below the skin.
  void DrawCheek() const {
    const float low = -HalfHeight();
    const Color32 red = Mix(face_.skin, {236, 84, 92}, 0.75f);
    // The layer brings the strokes out: blush 0 puts them at -0.006 and 1 at 0.0025, so they come
    // through at about 0.7. Tears go from -0.008 to 0.0105, above the lids.
    for (const float start : {0.0f, 0.014f, 0.028f}) {
      const auto slope = [=](float x) { return low + (x - start) * 1.2f; };
      Band(
          start, start + 0.006f, [&](float x) { return slope(x) - 0.030f; }, [&](float x) { return slope(x) - 0.014f; },
          {.layer = look_.blush * 0.0085f - 0.006f, .colour = red});
    }
    for (const float middle : {-0.012f, 0.020f}) {
      const auto away = [=](float x) { return std::abs(x - middle); };
      Band(
          middle - 0.006f, middle + 0.006f, [&](float x) { return low - 0.034f + away(x) * 1.8f; },
          [&](float x) { return low + 0.006f - away(x) * 2.6f; },
          {.layer = look_.tears * 0.0185f - 0.008f, .colour = {150, 208, 255}});
    }
    const Color32 blush = Mix(face_.skin, {248, 116, 112}, face_.isFemale ? 0.52f : 0.3f);
    // This blush doesn't depend on the look, and Draw makes no shapes for face_skin. Its outer
    // colour is the skin's, so no edge shows.
    AddDisc(skin_, {OnFace(0.026f, low - 0.013f), {0.031f, 0.016f}, 14, 0.0012f, blush, face_.skin, true}, face_.bone);
  }

  const FaceMaker& face_;
  FaceShape look_;
  float side_;
  Part &drawn_, &ball_, &skin_;
};

void FaceMaker::DrawMouth(const FaceShape& look, Part& part) const {
  constexpr float plainWidth = 0.7f, line = 0.0021f;
  const float halfWidth = 0.029f * look.wide / plainWidth, tongue = halfWidth * 0.62f;
  const ToFace toFace = [](float x, float y) { return Vector2(x, -0.137f + y); };
  // The corners of the mouth stay at height 0 while its middle sinks by 0.0085 times smile; a
  // negative smile lifts the middle instead.
  const auto upper = [&](float x) { return -(1 - (x / halfWidth) * (x / halfWidth)) * 0.0085f * look.smile; };
  const auto lower = [&](float x) { return upper(x) - look.open * 0.031f * std::sqrt(Bow(x, halfWidth)); };
  AddBand(
      part, -halfWidth, halfWidth, [&](float x) { return lower(x) - line; }, [&](float x) { return upper(x) + line; },
      toFace, {.layer = 0.0045f, .colour = {138, 46, 54}});
  // The shade below the lip.
  const float lip = halfWidth * 0.42f;
  AddBand(
      part, -lip, lip, [&](float x) { return lower(0) - 0.0098f - 0.0022f * Bow(x, lip); },
      [&](float) { return lower(0) - 0.0098f; }, toFace,
      {.layer = 0.003f, .colour = Mix(skin, {206, 96, 92}, 0.42f), .isSkin = true});
  // The tongue fills at most 0.45 of the opening in its middle and 0.4 of that share at its sides.
  // In a shut mouth both lines are the same and it has no height.
  const auto tongueTop = [&](float x) {
    const float share = std::min(look.open, 0.45f) * (1 - 0.6f * (x / tongue) * (x / tongue));
    return glm::mix(lower(x), upper(x), share);
  };
  AddBand(part, -tongue, tongue, lower, tongueTop, toFace, {.layer = 0.0055f, .colour = {236, 128, 128}});
}

void FaceMaker::DrawOne(const FaceShape& look, Parts& parts) const {
  for (const float side : {-1.0f, 1.0f}) Eye(*this, look, side, parts).Draw();
  DrawMouth(look, parts["face_mouth"]);
  const Color32 nose(214, 130, 110);
  AddDisc(parts["face_skin"],
          {{0.002f, -0.101f}, {0.0062f, 0.0036f}, 8, 0.002f, Mix(skin, nose, 0.85f), Mix(skin, nose, 0.35f), true},
          bone);
}

void FaceMaker::Draw(const Faces& faces, Parts& parts) const {
  // The plain look goes in first, as the shapes below are counted from the end of each part.
  DrawOne(FaceShape{}, parts);
  const auto add = [&](const std::string& partName, const std::string& name, const FaceShape& from,
                       const FaceShape& to) {
    // A squared length, so corners that move by less than 0.00001 are left out.
    constexpr float still = 1e-10f;
    Parts before, after;
    DrawOne(from, before);
    DrawOne(to, after);
    Part& part = parts[partName];
    // Works only while the drawn corners are the last ones in the part; whatever was there before
    // is skipped.
    const size_t first = part.vertices.size() - before[partName].vertices.size();
    // Added even when nothing moves, because faces refer to shapes by number and a gap would shift
    // the later ones.
    engine::BlendShape& shape = part.shapes.emplace_back();
    shape.name = name;
    for (size_t i = 0; i < before[partName].vertices.size(); i++) {
      const Vector3 way = after[partName].vertices[i].position - before[partName].vertices[i].position;
      if (dot(way, way) > still) shape.changes.push_back({uint32_t(first + i), way, {}});
    }
  };
  for (const Faces::Named& eyes : faces.eyes) add("face_eye", eyes.name, {}, eyes.shape);
  for (const Faces::Named& eyes : faces.eyes) { // a blink starts from where the lids are
    FaceShape shut = eyes.shape;
    if (shut.lids > 0) {
      shut.lids = 0;
      shut.arch = FaceShape().arch;
    }
    // The blink holds only the way from this look to the shut one, so it is meant to be added on
    // top of the look's own shape. For eyes already shut it stays empty.
    add("face_eye", eyes.name + " blink", eyes.shape, shut);
  }
  for (const Faces::Named& mouth : faces.mouths) add("face_mouth", mouth.name, {}, mouth.shape);
  for (const Faces::Named& iris : faces.irises) add("eye", iris.name, {}, iris.shape);
}

} // namespace figures
