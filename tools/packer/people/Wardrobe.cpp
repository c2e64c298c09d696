/*
 * Reads garments and tools from text and puts those that a character wears on a figure as tubes.
 * Reading keeps bones and colours as words, because the side and the character's own colours are
 * known only when Dress runs. Dress leaves out what other clothes hide, chooses the part, and Make
 * turns each tube into rings with bones and colours for AddTube. Tubes that swing add bones to the
 * rig given to Dress, so its bones grow with the clothes.
 */
#include "Wardrobe.h"

#include <algorithm>
#include <stdexcept>

#include "engine/text/Numbers.h"
#include "tools/packer/texts/TextError.h"

namespace figures {
namespace {

constexpr std::string_view weapon = "Wep01";

// "*_Arm" becomes "L_Arm" or "R_Arm", while "*Spine" is "Spine" on both sides.
std::string BoneFor(std::string name, bool isLeft) {
  if (name.starts_with("*_")) name[0] = isLeft ? 'L' : 'R';
  if (name.starts_with('*')) name.erase(0, 1); // a bone in the middle that carries something on both sides
  return name;
}

} // namespace

Wardrobe::Wardrobe(const ContentTexts& texts, const Look& look, const Rig& rig) : look_(look), rig_(rig) {
  Garment* garment = nullptr;
  for (TextLine& line : texts.Lines(".wardrobe.txt")) {
    if (line.indent > 0) {
      if (!garment) line.Fail("it belongs to no part");
      ReadPart(line, *garment);
    } else if (line.Skips("part")) {
      // Entries of a map stay where they are, so the pointer holds while more are added. A name
      // that comes again goes on with the same garment.
      garment = &garments_[line.TakeWord()];
      ReadHead(line, *garment);
    } else if (!line.Skips("set")) { // those are for the texts of characters
      line.Fail("it begins with none of part and set");
    }
  }
}

void Wardrobe::ReadHead(TextLine& line, Garment& garment) {
  if (line.Skips("flattens")) garment.hatHeight = line.TakeNumber();
  if (line.Skips("over")) garment.hides = line.TakeRest();
  if (line.HasMore()) line.Fail("'" + line.Peek().text + "' means nothing here");
}

void Wardrobe::ReadPart(TextLine& line, Garment& garment) const {
  if (line.Skips("tube")) {
    Tube& tube = garment.tubes.emplace_back();
    tube.sides = int(line.TakeNumber());
    garment.colour = {line.TakeWord(), line.place};
    tube.isRound = line.Skips("round");
    tube.swings = line.Skips("swings");
    if (line.Skips("folds")) {
      tube.folds.count = line.TakeNumber();
      tube.folds.width = line.TakeNumber();
    }
    tube.isGlass = line.Skips("glass");
    // Glass counts as glowing unless it is metal, so it gets no outline and no painted shade
    // either.
    tube.shine = line.Skips("metal") ? 1 : tube.isGlass || line.Skips("glows") ? -1 : 0;
    // The colour in a tube's own line is where it starts, not a change on the way.
    garment.isSharp = false;
  } else if (line.Skips("colour")) {
    garment.colour = {line.TakeWord(), line.place};
    garment.isSharp = true;
  } else if (garment.tubes.empty()) {
    line.Fail("a ring belongs to a tube");
  } else {
    Tube& tube = garment.tubes.back();
    // Looked at before ReadRing takes the word. One star in any ring is enough to make the whole
    // tube twice.
    tube.isPaired |= line.Peek().text.find('*') != std::string::npos;
    TubeRing ring = ReadRing(line);
    ring.colour = garment.colour;
    // The mark is used up by the ring after a colour line, so later rings of that colour aren't
    // sharp. The first ring of a tube never is, since AddTube reads the one before a sharp ring.
    ring.ring.isSharp = std::exchange(garment.isSharp, false) && !tube.rings.empty();
    tube.rings.push_back(std::move(ring));
  }
}

// "Hip:.3,Skirt:.7 x y z width front back"
Wardrobe::TubeRing Wardrobe::ReadRing(TextLine& line) const {
  TubeRing read;
  for (const std::string& text : SplitWords(line.TakeWord(), ',')) {
    // Without a colon the whole word is the name and the share is 1; a share that can't be read is
    // 1 as well.
    const size_t colon = std::min(text.find(':'), text.size());
    const std::string name = text.substr(0, colon);
    const float share = colon == text.size() ? 1 : engine::ParseFloat(text.substr(colon + 1)).value_or(1);
    if (name == "Skirt") {
      read.ring.skirt = share;
    } else if (!rig_.Has(BoneFor(name, false))) {
      line.Fail("there is no bone '" + name + "'");
    } else {
      read.bones.emplace_back(name, share);
    }
  }
  for (int i = 0; i < 3; i++) read.ring.centre[i] = line.TakeNumber();
  read.ring.width = line.TakeNumber();
  read.ring.front = line.TakeNumber();
  read.ring.back = line.HasMore() ? line.TakeNumber() : read.ring.front;
  return read;
}

const Wardrobe::Garment& Wardrobe::Find(const std::string& name) const {
  const auto found = garments_.find(name);
  if (found == garments_.end()) throw std::invalid_argument("the wardrobe has no '" + name + "'");
  return found->second;
}

float Wardrobe::HatHeight(const Character& character) const {
  float height = 0;
  for (const std::string& name : character.wear) height = std::max(height, Find(name).hatHeight);
  return height;
}

void Wardrobe::Dress(const Character& character, Rig& rig, Parts& parts) const {
  // Goes through everything worn, so a garment that is hidden itself still hides others.
  const auto isHidden = [&](const std::string& name) {
    return std::ranges::any_of(
        character.wear, [&](const std::string& other) { return std::ranges::count(Find(other).hides, name) > 0; });
  };
  for (const std::string& name : character.wear) {
    if (isHidden(name)) continue;
    for (const Tube& tube : Find(name).tubes) {
      // The first bone of the first ring decides for the whole tube.
      const bool isHeld = !tube.rings.empty() && tube.rings[0].bones[0].first == weapon;
      Part& part = parts[isHeld ? "wep01" : "body"];
      Make(tube, false, character.colours, rig, part);
      if (tube.isPaired) Make(tube, true, character.colours, rig, part);
    }
  }
}

void Wardrobe::Make(const Tube& tube, bool isLeft, const TextValues& colours, Rig& rig, Part& part) const {
  std::vector<Ring> rings;
  for (const TubeRing& told : tube.rings) {
    Ring& ring = rings.emplace_back(told.ring);
    // The index comes from rig_ but is used in `rig`, so that one has to begin with the same
    // bones. Chains only add bones at the end and don't disturb this.
    for (const auto& [name, share] : told.bones) ring.bones.push_back({rig_.Find(BoneFor(name, isLeft)), share});
    // The text tells the right side, so the left one is mirrored here; AddTube turns the triangles
    // outwards afterwards.
    if (isLeft) ring.centre.x *= -1;
    ring.colour = Resolve(told.colour, colours);
  }
  if (rings.size() < 2) return;
  // The chain hangs on the first bone of the first ring and has a joint at each ring. It replaces
  // the bones that the text gives the rings: with three rings, the first is shared by that bone
  // and joint 0, the second by joints 0 and 1, and the last follows joint 1 alone. It comes before
  // Rounded, which mixes these shares.
  if (tube.swings) {
    std::vector<engine::Vector3> joints;
    for (const Ring& ring : rings) joints.push_back(ring.centre);
    const BoneChain chain = rig.AddChain(rings[0].bones[0].bone, joints);
    for (Ring& ring : rings) ring.bones = rig.SharesAt(chain, ring.centre);
  }
  if (tube.folds.count > 0) { // cloth is gathered above and falls into folds below
    const auto [low, high] = std::ranges::minmax(rings, {}, [](const Ring& ring) { return ring.centre.y; });
    // The least height keeps a level tube from dividing by zero. The lowest ring gets folds of 1,
    // the highest 0.
    const float bottom = low.centre.y, height = std::max(high.centre.y - bottom, 0.01f);
    for (Ring& ring : rings) ring.folds = 1 - (ring.centre.y - bottom) / height;
  }
  const size_t first = part.vertices.size(), firstIndex = part.indices.size();
  AddTube(part, rig, tube.isRound ? Rounded(rings) : rings, tube.sides, engine::Forward, tube.folds);
  for (size_t i = first; i < part.vertices.size(); i++) {
    // PaintShade reads this and leaves out what is below zero.
    part.vertices[i].uv1.y = tube.shine;
    if (tube.shine < 0) part.vertices[i].color.a = 0; // light has no outline
  }
  // Comes after AddTube, which would turn the triangles outwards again. The normals stay as they
  // were.
  for (size_t i = firstIndex; tube.isGlass && i < part.indices.size(); i += 3) {
    std::swap(part.indices[i + 1], part.indices[i + 2]);
  }
}

// The character's own colours go before those of the look. A colour that is missing or can't be
// read is reported with the line that names it, though it shows only when somebody wears it.
engine::Color32 Wardrobe::Resolve(const Colour& colour, const TextValues& colours) const {
  const auto find = [&](std::string_view name) {
    const auto own = colours.find(name);
    return own == colours.end() ? look_.Find(name) : &own->second;
  };
  const std::string hex = look_.Fill(colour.word, find, [&](std::string_view name) {
    throw TextError(colour.place, "nobody says which colour '" + std::string(name) + "' is");
  });
  const std::optional<engine::Color> found = ColorOfHex(hex);
  if (!found) throw TextError(colour.place, "'" + colour.word + "' should be a colour");
  return engine::Color32(*found);
}

} // namespace figures
