/*
 * Turns the lines of *.figures.txt into photos of 3D figures, kept as PNG files that are named by
 * a digest of what they show. The constructor reads the lines and works out the digests, Take
 * renders what the kept folder lacks, and Pictures wraps what it holds as SVG images. A changed
 * model or line gives another digest, so the old file is no longer found and Take makes a new one.
 */
#include "FigurePhotos.h"

#include <algorithm>
#include <memory>

#include "FigureView.h"
#include "engine/files/Files.h"
#include "net/crypt/Base64.h"
#include "tools/packer/Digest.h"
#include "tools/packer/OnAllCores.h"
#include "tools/packer/people/FigureKind.h"
#include "tools/packer/texts/TextError.h"

FigurePhotos::FigurePhotos(const ContentTexts& texts) {
  try {
    for (TextLine& line : texts.Lines(".figures.txt")) {
      // Braced initializers run in order, so the words are taken as they stand in the line.
      Photo photo{.name = "whole_" + line.TakeWord(), .model = line.TakeWord(), .motion = line.TakeWord()};
      photo.share = line.TakeNumber();
      photo.turn = line.TakeNumber();
      photos_.push_back(photo);
    }
  } catch (const TextError& error) {
    // The first bad line ends the reading; photos from the lines before it stay.
    complaints.emplace_back(error.what());
  }
  if (photos_.empty()) return;

  // Sharing with an empty pointer owns nothing, so texts isn't deleted along with figures.
  TextAssets figures{.texts = {std::shared_ptr<void>(), &texts}}; // which outlive these lines
  ListFigures(figures);
  for (Photo& photo : photos_) {
    const auto figure =
        std::ranges::find(figures.assets, std::string(FigureView::folder) + photo.model, &TextAssets::Asset::path);
    if (figure == figures.assets.end()) {
      complaints.push_back(photo.name + ": there is no figure '" + photo.model + "'");
      // The digest stays empty, by which Take knows to leave this photo out.
      continue;
    }
    Digest digest;
    for (const std::string& part : {std::string(SCENERY_MAKER), figure->digest, photo.motion,
                                    std::to_string(photo.share), std::to_string(photo.turn)}) {
      digest.Add(part);
    }
    photo.digest = digest.Text();
  }
}

std::map<std::string, PictureSource> FigurePhotos::Pictures(const std::string& keptFolder) const {
  std::map<std::string, PictureSource> pictures;
  if (keptFolder.empty()) return pictures;
  for (const Photo& photo : photos_) {
    const auto taken = engine::ReadFile(keptFolder + "/" + photo.digest);
    if (!taken) continue;
    // Head and feet are where drawn figures have them.
    pictures[photo.name] = {
        .body = R"(<image x="70" y="-26" width="760" height="925" xlink:href="data:image/png;base64,)" +
                Base64::Encode(*taken) + "\"/>",
        .values = {{"width", "900"}, {"height", "900"}}};
  }
  return pictures;
}

std::vector<std::string> FigurePhotos::Take(const std::string& content, const std::string& keptFolder) const {
  std::vector<Photo> missing;
  std::ranges::copy_if(photos_, std::back_inserter(missing), [&](const Photo& photo) {
    return !photo.digest.empty() && !engine::FileExists(keptFolder + "/" + photo.digest);
  });
  if (missing.empty()) return {};
  fprintf(stderr, "Taking %zu photos of figures, which takes some seconds once.\n", missing.size());

  FigureView view(content);
  std::vector<engine::Picture> taken;
  for (const Photo& photo : missing) {
    taken.push_back(view.DrawAlone(photo.model, photo.motion, photo.share, {.turn = photo.turn}));
  }
  OnAllCores(missing.size(), [&](size_t i) {
    // An unknown model gives no pixels. Nothing is written then, so the next run tries again.
    if (taken[i].pixels.empty()) return;
    engine::WriteFile(keptFolder + "/" + missing[i].digest, taken[i].EncodePng(), {.durable = false});
  });
  return view.Complaints();
}
