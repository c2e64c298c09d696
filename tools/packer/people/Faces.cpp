/*
 * Reads the named looks of eyes, mouths and irises from the texts and puts them together into
 * faces. A face keeps both the numbers of its parts, which are their places in the lists plus 1,
 * and one merged FaceShape. So the lines a face refers to have to come before it, and all eyes
 * before the first face, as blink numbers follow the last of the eyes.
 */
#include "Faces.h"

namespace {

const std::map<std::string, float FaceShape::*, std::less<>> shapeFields = {
    {"lids", &FaceShape::lids},   {"arch", &FaceShape::arch},   {"brow", &FaceShape::brow}, {"lift", &FaceShape::lift},
    {"blush", &FaceShape::blush}, {"tears", &FaceShape::tears}, {"wink", &FaceShape::wink}, {"wide", &FaceShape::wide},
    {"open", &FaceShape::open},   {"smile", &FaceShape::smile}, {"size", &FaceShape::size}};

Faces::Named ReadNamed(TextLine& line) {
  Faces::Named named{line.TakeWord(), {}};
  while (line.HasMore()) {
    const auto field = shapeFields.find(line.TakeWord());
    if (field == shapeFields.end()) line.Fail("faces have no such thing");
    // What a line doesn't mention keeps its default from FaceShape; a word given twice counts as
    // it was last said.
    named.shape.*field->second = line.TakeNumber();
  }
  return named;
}

// The number of the one that comes next in the line, from 1 on.
int TakeNumberOf(TextLine& line, const std::vector<Faces::Named>& all) {
  const std::string name = line.TakeWord();
  const auto found = std::ranges::find(all, name, &Faces::Named::name);
  if (found == all.end()) line.Fail("there is no '" + name + "'");
  return int(found - all.begin()) + 1;
}

} // namespace

Faces::Faces(const ContentTexts& texts) : faces{} {
  for (TextLine& line : texts.Lines(".faces.txt")) {
    if (line.Skips("face")) {
      ReadFace(line);
    } else if (line.Skips("eyes")) {
      eyes.push_back(ReadNamed(line));
    } else if (line.Skips("mouth")) {
      mouths.push_back(ReadNamed(line));
    } else if (line.Skips("iris")) {
      irises.push_back(ReadNamed(line));
    } else {
      line.Fail("it begins with none of face, eyes, mouth and iris");
    }
  }
  // The list starts out empty here, unlike in the default constructor. One plain face fills it if
  // the texts have none, since Find falls back on the first.
  if (faces.empty()) faces.emplace_back();
}

void Faces::ReadFace(TextLine& line) {
  Face face;
  face.name = line.TakeWord();
  face.eyes = TakeNumberOf(line, eyes);
  face.mouth = TakeNumberOf(line, mouths);
  face.iris = TakeNumberOf(line, irises);
  face.shape = eyes[size_t(face.eyes - 1)].shape;
  const FaceShape& mouth = mouths[size_t(face.mouth - 1)].shape;
  // The eyes' shape is the base, but these three come from the mouth and size from the iris,
  // whatever the eyes' line says about them.
  face.shape.wide = mouth.wide;
  face.shape.open = mouth.open;
  face.shape.smile = mouth.smile;
  face.shape.size = irises[size_t(face.iris - 1)].shape.size;
  // With 5 eyes, the second one blinks with number 7. Shut eyes get 0, for no blink.
  face.blink = face.shape.lids > 0 ? int(eyes.size()) + face.eyes : 0;
  while (line.HasMore()) {
    if (line.Skips("gaze")) {
      face.gaze = line.TakeTwoNumbers();
    } else if (line.Skips("marks")) {
      face.marks = line.TakeRest();
    } else {
      line.Fail("'" + line.Peek().text + "' means nothing here");
    }
  }
  faces.push_back(std::move(face));
}

const Face& Faces::Find(std::string_view name) const {
  const auto found = std::ranges::find(faces, name, &Face::name);
  return found == faces.end() ? faces.front() : *found;
}
