/*
 * Makes soft background pictures of 3D places and keeps them as JPEG files named by a digest of
 * what went into them. The constructor has Read turn each scenery file into photos and a stage in
 * places_, then works out the digests. TakeAll builds such an object, renders the stages whose
 * photos the kept folder lacks, one after another, and softens the results on all cores. Pictures
 * renders nothing: it embeds the kept files or falls back to a plain rectangle. Both find files by
 * digest, so both need the same texts.
 */
#include "Scenery.h"

#include <sstream>

#include "StageView.h"
#include "engine/device/Screen.h"
#include "engine/files/Files.h"
#include "engine/math/Rotations.h"
#include "net/crypt/Base64.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/RoomStageTimeZone.h"
#include "tools/packer/Digest.h"
#include "tools/packer/OnAllCores.h"
#include "tools/packer/pictures/JpegWriter.h"
#include "tools/packer/pictures/Pictures.h"
#include "tools/packer/pictures/SvgPicture.h"
#include "tools/packer/stages/StageKind.h"
#include "tools/packer/texts/TextError.h"

namespace {

constexpr int width = 1500, height = 700;
constexpr int enoughWhereSoft = 80; // percent

std::string Embedded(std::string_view jpeg) {
  return "data:image/jpeg;base64," + Base64::Encode(jpeg);
}

} // namespace

// places_ holds just what these stages are made from: the colours, things and hours copied here,
// and the stages that Read adds.
Scenery::Scenery(const ContentTexts& texts) : places_(std::make_shared<ContentTexts>("")), figures_(texts) {
  complaints = figures_.complaints;
  for (const std::string_view ending : {".colours.txt", ".things.txt", ".hours.txt"}) {
    for (const ContentTexts::File& file : texts.Find(ending)) places_->Add(file.path, file.text);
  }
  for (const ContentTexts::File& file : texts.Find(".scenery.txt")) {
    try {
      // A file that fails midway leaves its earlier photos in photos_ but adds no stage. The other
      // files are still read.
      Read(texts, file);
    } catch (const TextError& error) {
      complaints.emplace_back(error.what());
    }
  }
  if (photos_.empty()) return;

  TextAssets stages{.texts = places_};
  ListStages(stages);
  // Part of each digest, so that a change to soft.svg has the photos of places taken anew.
  const std::string soft = texts.DigestOf({"soft.svg"});
  for (Photo& photo : photos_) {
    const auto stage =
        std::ranges::find(stages.assets, std::string(StageView::folder) + photo.Stage(), &TextAssets::Asset::path);
    Digest digest;
    // Until here photo.digest holds the text of the photo's line, so moving the camera changes the
    // result. The time is added because one line can make several photos.
    for (const std::string& part : {std::string(SCENERY_MAKER), soft, photo.digest, photo.time,
                                    stage == stages.assets.end() ? "" : stage->digest}) {
      digest.Add(part);
    }
    photo.digest = digest.Text();
  }
}

void Scenery::Read(const ContentTexts& texts, const ContentTexts::File& file) {
  std::string stage;
  std::istringstream lines(file.text);
  int number = 0;
  for (std::string text; std::getline(lines, text);) {
    // Blank lines count too, else the places named in complaints would be off.
    number++;
    std::vector<TextLine> words = ReadTextLines(text, file.path);
    if (words.empty()) continue;
    TextLine& line = words[0];
    // ReadTextLines sees a single line at a time and can't know its number in the file.
    line.place = file.path + ":" + std::to_string(number);
    if (line.Skips("stage")) {
      const std::string name = line.TakeWord();
      const std::vector<ContentTexts::File> stages = texts.Find("/" + name + ".stage.txt");
      if (stages.empty()) line.Fail("there is no stage '" + name + "'");
      // The other stage's whole text goes in at this point, so lines further down come after it.
      stage += stages[0].text + "\n";
    } else if (line.Skips("photo")) {
      // The words before the first number are the times. "photo day evening 0 3.4 -9 -4 40" gives
      // two photos from {0, 3.4, -9}, with pitch -4 and view 40.
      std::vector<std::string> times;
      while (!line.HasNumber()) times.push_back(line.TakeWord());
      Photo photo{.place = file.name, .digest = text};
      const engine::Vector2 place = line.TakeTwoNumbers();
      photo.from = {place.x, place.y, line.TakeNumber()};
      photo.pitch = line.TakeNumber();
      photo.view = line.TakeNumber();
      for (const std::string& time : times) {
        photo.time = time;
        photos_.push_back(photo);
        // Counted after the copy is stored: day gets 0 and evening 1. Each photo line starts at 0
        // again.
        photo.hours++;
      }
    } else {
      stage += text + "\n";
    }
  }
  // The name has to agree with Photo::Stage(), by which the photos look for their stage. A file
  // without photos adds a stage as well.
  places_->Add("stages/scenery_" + file.name + ".stage.txt", stage);
}

std::map<std::string, PictureSource> Scenery::Pictures(const std::string& keptFolder) const {
  std::map<std::string, PictureSource> pictures = figures_.Pictures(keptFolder);
  for (const Photo& photo : photos_) {
    const std::string size = "width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) + "\"";
    const std::string taken = keptFolder.empty() ? "" : engine::ReadFile(keptFolder + "/" + photo.digest).value_or("");
    PictureSource& picture = pictures["scenery_" + photo.place + "_" + photo.time];
    picture.body = taken.empty() ? "<rect " + size + " fill=\"#7c8cb4\"/>"
                                 : "<image " + size + " xlink:href=\"" + Embedded(taken) + "\"/>";
    picture.values = {{"width", std::to_string(width)}, {"height", std::to_string(height)}};
  }
  return pictures;
}

std::vector<std::string> Scenery::TakeAll(const std::string& content, const std::string& keptFolder) {
  const ContentTexts texts = ContentTexts::Read(content);
  const Scenery scenery(texts);
  // Figures go first: Take has given up its world by the time it returns, before StageView needs
  // one.
  std::vector<std::string> complaints = scenery.figures_.Take(content, keptFolder);
  std::ranges::copy(scenery.complaints, std::back_inserter(complaints));
  std::vector<Photo> missing;
  std::ranges::copy_if(scenery.photos_, std::back_inserter(missing),
                       [&](const Photo& photo) { return !engine::FileExists(keptFolder + "/" + photo.digest); });
  if (missing.empty()) return complaints;
  fprintf(stderr, "Taking %zu photos of places, which takes some seconds once.\n", missing.size());

  // Finding out light and shadows takes longest.
  TextAssets stages{.texts = scenery.places_, .keptFolder = keptFolder};
  ListStages(stages);
  OnAllCores(stages.assets.size(), [&](size_t i) {
    const TextAssets::Asset& stage = stages.assets[i];
    // The slash makes the whole last part of the path count, not just the end of a longer name.
    const auto isIn = [&](const Photo& photo) { return stage.path.ends_with("/" + photo.Stage()); };
    if (std::ranges::none_of(missing, isIn)) return;
    Conversion conversion(stage.source);
    stage.convert(conversion);
  });

  std::vector<engine::Picture> taken(missing.size());
  {
    engine::Screen::Current().Resize(width, height);
    // The view lives in this block alone, so its world is gone before the soft pictures are
    // composed.
    StageView view(content, scenery.places_, {ListStages}, keptFolder);
    InGameQualitySettings::instance()->middle.screenSize = width;
    std::string entered;
    for (size_t i = 0; i < missing.size(); i++) {
      const Photo& photo = missing[i];
      // Photos of one file follow one another, so a stage is entered once for them. If entering
      // fails, the picture stays empty and is skipped below.
      if (entered != photo.place && !view.Enter(photo.Stage())) continue;
      entered = photo.place;
      if (RoomStageTimeZone::isValid()) RoomStageTimeZone::instance()->Apply(photo.hours);
      engine::Camera& camera = *RenderManager::instance()->mainCamera;
      camera.fieldOfView = photo.view;
      camera.Object().SetLocalPosition(photo.from);
      camera.Object().SetLocalRotation(engine::FromEuler({photo.pitch, 0, 0}));
      // Hours and camera are set before this, since it runs the frames that are to show them.
      taken[i] = view.Take(2);
    }
    std::ranges::copy(view.bundles.complaints, std::back_inserter(complaints));
  }

  const ::Pictures pictures(texts, keptFolder);
  // A slot for each photo, so that the threads don't write to one shared list; they are joined
  // afterwards.
  std::vector<std::string> reasons(missing.size());
  OnAllCores(missing.size(), [&](size_t i) {
    if (taken[i].pixels.empty()) return;
    const Photo& photo = missing[i];
    const PictureSheet::Document soft = pictures.sheet.Compose(
        "soft_" + photo.place + "_" + photo.time + "|soft_" + photo.time, {{"photo", Embedded(WriteJpeg(taken[i]))}});
    for (const std::string& complaint : soft.complaints) reasons[i] += complaint;
    // After a complaint the unsoftened picture merely fills the place: with a reason set nothing
    // is written, and the photo counts as missing next time. DrawSvg can still add a reason of its
    // own.
    const engine::Picture picture = reasons[i].empty() ? DrawSvg(soft.svg, width, height, &reasons[i]) : taken[i];
    if (reasons[i].empty()) {
      engine::WriteFile(keptFolder + "/" + photo.digest, WriteJpeg(picture, enoughWhereSoft), {.durable = false});
    }
  });
  std::ranges::copy_if(reasons, std::back_inserter(complaints), [](const auto& reason) { return !reason.empty(); });
  return complaints;
}
