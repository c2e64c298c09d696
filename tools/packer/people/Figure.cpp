/*
 * Builds the whole figure of a character: head, face, ears, hair and clothes, each added to named
 * parts that share one set of bones. Workshop reads the texts once, and Build then uses them for
 * one character at a time. The order in Build matters, as some steps count on what is already in a
 * part and others work on what earlier ones have made.
 */
#include "Figure.h"

#include <cmath>
#include <numbers>

#include "FaceMaker.h"
#include "HairMaker.h"
#include "PaintedShade.h"
#include "Skull.h"

using engine::Color32;
using engine::Vector3;

namespace figures {
namespace {

// The indices count from 0, so the part has to be empty; Build therefore calls this before the
// face is drawn onto the same part.
void AddHead(Part& part, const Color32& skin, const BoneShares& bone) {
  constexpr uint32_t sides = 28, rows = 20;
  for (uint32_t row = 0; row <= rows; row++) { // closer together at both ends
    const float share = 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * float(row) / rows);
    const float y = glm::mix(Skull::bottom, Skull::top, share);
    for (uint32_t s = 0; s < sides; s++) AddCorner(part, Skull::At(360.0f * float(s) / sides, y, 0), skin, bone);
  }
  for (uint32_t row = 0; row < rows; row++) {
    for (uint32_t s = 0; s < sides; s++) {
      // The last corner of a row joins its first again, so the head has no seam with doubled
      // corners.
      const uint32_t a = row * sides + s, b = row * sides + (s + 1) % sides;
      part.indices.insert(part.indices.end(), {a, a + sides, b, b, a + sides, b + sides});
    }
  }
  FaceAwayFrom(part, 0, Skull::middle);
  SmoothNormals(part, 0, 0);
}

void AddEars(const Rig& rig, Part& part, const Color32& skin, const BoneShares& bone) {
  for (const float side : {-1.0f, 1.0f}) {
    std::vector<Ring> ear;
    for (const auto& [x, size] : {std::pair{0.150f, 0.03f}, {0.170f, 0.035f}, {0.181f, 0.022f}}) {
      Ring& ring = ear.emplace_back();
      ring.bones = bone;
      ring.centre = Skull::middle + Vector3(side * x, -0.035f, -0.012f);
      ring.width = size * 1.25f;
      ring.front = ring.back = size * 0.8f;
      ring.colour = skin;
    }
    AddTube(part, rig, ear, 8);
  }
}

Look ReadLook(const ContentTexts& texts) {
  Look look;
  look.Read(texts.Lines(".colours.txt"));
  return look;
}

} // namespace

// The wardrobe is built from look and rig, so the class has to declare both before it.
Workshop::Workshop(const ContentTexts& texts, bool isSketch)
    : look(ReadLook(texts)), rig(texts), faces(texts), wardrobe(texts, look, rig), isSketch(isSketch) {}

Figure Workshop::Build(const Character& character) const {
  Figure figure{rig, {}};
  Parts& parts = figure.parts;
  const auto colourOf = [&](const char* name) {
    const auto colour = character.colours.find(name);
    if (colour == character.colours.end())
      throw std::invalid_argument(std::string("its text says no colour '") + name + "'");
    return Color32(*ColorOfHex(colour->second));
  };
  const Color32 skin = colourOf("skin");
  const bool hasHair = !character.hair.words.empty();
  FaceMaker face;
  face.skin = skin;
  face.iris = colourOf("eyes");
  // Eyebrows are drawn without hair too and need a colour; this brown stands in.
  face.hair = hasHair ? colourOf("hair") : Color32(120, 80, 60);
  face.isFemale = character.isFemale;
  face.tall = character.eyes.Get("tall", 1, character.isFemale ? 1 : 0.84f);
  face.tilt = character.eyes.Get("tilt");
  face.bone = {{rig.Find("Head"), 1}};
  face.leftEye = {{rig.Find("L_Eye_m"), 1}};
  face.rightEye = {{rig.Find("R_Eye_m"), 1}};

  AddHead(parts["face_skin"], skin, face.bone);
  face.Draw(faces, parts);
  if (hasHair) {
    AddEars(rig, parts["face_skin"], skin, face.bone);
    HairMaker hair(figure.rig, parts["hair"], face.hair, colourOf("trim"));
    hair.Make(character.hair);
    // The hair has to be made before it can be pressed flat under a hat; a height of 0 leaves it
    // as it is.
    if (const float height = wardrobe.HatHeight(character); height > 0) hair.Flatten(height);
  }
  wardrobe.Dress(character, figure.rig, parts);
  // Comes last so that it gets the parts with everything in them. A sketch goes without.
  if (!isSketch) PaintShade(parts);
  return figure;
}

} // namespace figures
