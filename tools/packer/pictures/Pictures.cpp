/*
 * Gathers the pictures that are wanted, those of the sheet with an atlas and those of the rules,
 * and turns one at a time into image bytes. The constructor reads the texts and gives the sheet
 * its makers for portraits, figures and scenery. After that a WantedPicture goes through Compose,
 * which yields an SVG and its size in pixels, and then through Draw, which keeps the bytes in a
 * folder under the digest of both. Composing a portrait comes back here through the sheet's
 * makers.
 */
#include "Pictures.h"

#include <stdexcept>

#include "JpegWriter.h"
#include "Portrait.h"
#include "SvgPicture.h"
#include "engine/files/Files.h"
#include "engine/text/Numbers.h"
#include "tools/packer/Digest.h"
#include "tools/packer/scenery/Scenery.h"
#include "tools/packer/texts/TextError.h"

namespace {

constexpr int largestSide = 4096;
// What is larger is a bundle of its own: whoever shows one part of an atlas loads all of it.
constexpr float largestPart = 1024;
constexpr float pagePixelsPerUnit = 2;   // sharp on screens of twice the pages' size
constexpr size_t jpegPixels = 200 * 200; // smaller pictures stay sharp

std::string ValueOf(const TextValues& values, std::string_view name, const char* otherwise) {
  const auto value = values.find(name);
  return value == values.end() || value->second.empty() ? otherwise : value->second;
}

// Runs in the constructor's initialiser list, so a TextError becomes a complaint here and the look
// is returned all the same.
Look ReadLook(const ContentTexts& texts, std::vector<std::string>& complaints) {
  Look look;
  try {
    look.Read(texts.Lines(".colours.txt"));
  } catch (const TextError& error) {
    complaints.emplace_back(error.what());
  }
  return look;
}

} // namespace

// The order of the members in the header matters: complaints must exist before ReadLook writes to
// them, and the look before the sheet, which keeps a reference to it.
Pictures::Pictures(const ContentTexts& texts, std::string keptFolder)
    : look(ReadLook(texts, complaints)), sheet(texts, look), keptFolder_(std::move(keptFolder)) {
  people_ = ReadCharacters(texts, look, complaints);
  try {
    // When this throws, faces_ stays as made by default and the rest is still read.
    faces_ = Faces(texts);
  } catch (const TextError& error) {
    complaints.emplace_back(error.what());
  }
  complaints.insert(complaints.end(), sheet.complaints.begin(), sheet.complaints.end());
  // The makers hold `this`, so the object must stay where it is.
  sheet.makers["portrait"] = [this](const TextValues& values) { return DrawPortrait(values); };
  sheet.makers["figure"] = [this](const TextValues& values) { return DrawFigure(values); };

  const Scenery scenery(texts);
  complaints.insert(complaints.end(), scenery.complaints.begin(), scenery.complaints.end());
  for (auto& [name, picture] : scenery.Pictures(keptFolder_)) {
    sheet.makers[name] = [picture](const TextValues&) { return picture; };
  }

  for (const std::string& name : sheet.Names()) {
    const PictureSource& source = *sheet.Find(name);
    if (source.atlas.empty()) continue;
    const engine::Vector2 size = sheet.FrameOf(source).size * pagePixelsPerUnit;
    // In pixels: 512 units make 1024, which still goes into the atlas; 513 make 1026, which gets a
    // path beside it.
    const bool isLarge = std::max(size.x, size.y) > largestPart;
    all_.push_back({.path = "xor/one/ui_atlas/" + (isLarge ? "" : source.atlas + ".atlas/") + name,
                    .names = name,
                    .place = source.place,
                    .scale = pagePixelsPerUnit});
  }
  PictureRules rules(texts);
  std::ranges::move(rules.pictures, std::back_inserter(all_));
  std::ranges::move(rules.complaints, std::back_inserter(complaints));
  // The keys are views of the paths and the values point into all_, so all_ must be complete here
  // and not change later. Of two equal last parts the first stays, and the sheet's pictures come
  // before those of the rules.
  for (const WantedPicture& picture : all_) {
    byName_.try_emplace(std::string_view(picture.path).substr(picture.path.rfind('/') + 1), &picture);
  }
}

// The last part finds a candidate, whose path must then end with all that was given: "gem" and
// "ui.atlas/gem" find "xor/one/ui_atlas/ui.atlas/gem", "other/gem" finds nothing. Without a slash
// npos + 1 is 0, so the whole text is the key.
const WantedPicture* Pictures::Find(std::string_view path) const {
  const auto found = byName_.find(path.substr(path.rfind('/') + 1));
  return found != byName_.end() && found->second->path.ends_with(path) ? found->second : nullptr;
}

PictureSheet::Frame Pictures::FrameOf(const WantedPicture& wanted) const {
  for (const std::string& name : SplitWords(wanted.names, '|')) {
    if (const PictureSource* first = sheet.Find(name)) return sheet.FrameOf(*first);
  }
  return {};
}

std::string Pictures::Drawing::Digest() const {
  ::Digest digest;
  digest.Add(svg);
  // The same SVG in another size is another drawing. The space keeps 12 and 3 apart from 1 and 23.
  digest.Add(std::to_string(width) + " " + std::to_string(height));
  return digest.Text();
}

// Who is in a picture brings the place, time and pose of the own text, where the rule says nothing else.
Pictures::Drawing Pictures::Compose(const WantedPicture& wanted) const {
  // The size of the plain picture that Draw returns without a folder.
  if (keptFolder_.empty()) return {"", 4, 4, {}};
  TextValues values = wanted.values;
  if (values.contains("who")) {
    // insert leaves keys that are there already, so the rule's values win over those of the
    // person's scene.
    if (const Character* person = FindPerson(values)) values.insert(person->scene.begin(), person->scene.end());
  }
  PictureSheet::Document document = sheet.Compose(wanted.names, values);
  Drawing drawing{std::move(document.svg), int(std::lround(document.width * wanted.scale)),
                  int(std::lround(document.height * wanted.scale)), std::move(document.complaints)};
  for (std::string& complaint : drawing.complaints) {
    if (!complaint.starts_with(wanted.place)) complaint = wanted.place + ": " + wanted.path + ": " + complaint;
  }
  // Only asked when nothing else went wrong. A side of 0.2 units at scale 2 rounds to 0 pixels and
  // is refused, as is one over 4096.
  if (drawing.complaints.empty() &&
      (drawing.width <= 0 || drawing.height <= 0 || drawing.width > largestSide || drawing.height > largestSide)) {
    drawing.complaints.push_back(wanted.place + ": " + wanted.path + ": its size is none");
  }
  return drawing;
}

std::string Pictures::Draw(const Drawing& drawing, std::string& reason) const {
  static const std::string plain = engine::Picture{4, 4, std::vector<engine::Color32>(16, {160, 140, 120})}.EncodePng();
  if (keptFolder_.empty()) return plain;
  // The name depends on the SVG and the size alone, not on how they are drawn or encoded.
  const std::string kept = keptFolder_ + "/" + drawing.Digest();
  if (std::optional<std::string> bytes = engine::ReadFile(kept)) return std::move(*bytes);
  const engine::Picture picture = DrawSvg(drawing.svg, drawing.width, drawing.height, &reason);
  if (picture.pixels.empty()) return "";
  // The cheap test of the size comes first; one pixel that isn't fully opaque is enough for a PNG.
  const bool isOpaque =
      picture.pixels.size() >= jpegPixels &&
      std::ranges::all_of(picture.pixels, [](const engine::Color32& pixel) { return pixel.a == 255; });
  std::string bytes = isOpaque ? WriteJpeg(picture) : picture.EncodePng();
  engine::WriteFile(kept, bytes, {.durable = false}); // when that fails it is drawn again next time
  return bytes;
}

std::optional<engine::Picture> Pictures::DrawPixels(const Drawing& drawing, std::string& reason) const {
  // Decodes what Draw returns, so large opaque pictures show the losses of JPEG here too.
  const std::string bytes = Draw(drawing, reason);
  return bytes.empty() ? std::nullopt : engine::Picture::Decode(bytes, &reason);
}

// By the number: 1 is the first chr_001, 901 the first ene_901; or by the whole name.
const Character* Pictures::FindPerson(const TextValues& values) const {
  std::string number = ValueOf(values, "who", "1");
  if (const auto named = people_.find(number); named != people_.end()) return &named->second;
  // Fills up to three digits: "1" becomes "001", "901" stays. The loop compares these with the
  // three characters after the first four of a name, and since the map is sorted, the first name
  // in that order wins.
  number.insert(0, 3 - std::min(number.size(), size_t(3)), '0');
  for (const auto& [name, person] : people_) {
    if (name.size() > 7 && name.compare(4, 3, number) == 0) return &person;
  }
  return nullptr;
}

PictureSource Pictures::DrawPortrait(const TextValues& values) const {
  const Character* person = FindPerson(values);
  // The makers' way to refuse values, see PictureSheet.h.
  if (!person) throw std::invalid_argument("character " + ValueOf(values, "who", "1") + " has no text");
  const float turn = engine::ParseFloat(ValueOf(values, "turn", "0")).value_or(0);
  return Portrait(*person, faces_.Find(ValueOf(values, "face", "Normal")), sheet)
      .Draw(turn, ValueOf(values, "armed", "yes") == "yes");
}

// Stands in the middle of a square; until the 3D figures can be drawn it is their portrait.
PictureSource Pictures::DrawFigure(const TextValues& values) const {
  PictureSource source = DrawPortrait(values);
  // 400 x 480 units become 540 x 648, from 170 to 710 across and from 250 to 898 down.
  source.body = "<g transform=\"translate(170 250) scale(1.35)\">" + source.body + "</g>";
  source.values["width"] = source.values["height"] = "900";
  return source;
}
