#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "PictureRules.h"
#include "PictureSheet.h"
#include "engine/draw/Picture.h"
#include "tools/packer/people/Character.h"
#include "tools/packer/people/Faces.h"

// All drawn pictures of the game. To what the SVG files say, it adds "portrait", a drawn person (who, face, turn,
// armed), and "figure" (who), the same one standing alone.
// Once made it doesn't change: any thread may compose and draw.
class Pictures {
 public:
  // Drawings are kept in that folder, and only drawn again when their SVG has changed. Without a folder all pictures
  // are plain, and there at once.
  Pictures(const ContentTexts& texts, std::string keptFolder);
  Pictures(const Pictures&) = delete;

  // What the rules want, and the pictures that pages are made of: those that say atlas="ui", or whose whole file does
  // in its first tag, become the atlas "xor/one/ui_atlas/ui"; a large one is a bundle of its own beside it.
  const std::vector<WantedPicture>& All() const { return all_; }
  // By its path or the last part of that; null when there is none.
  const WantedPicture* Find(std::string_view path) const;
  PictureSheet::Frame FrameOf(const WantedPicture& wanted) const;

  // An SVG that is ready to be drawn, so many pixels large.
  struct Drawing {
    std::string svg;
    int width = 0;
    int height = 0;
    std::vector<std::string> complaints;

    std::string Digest() const;
  };
  Drawing Compose(const WantedPicture& wanted) const;
  // A PNG, or a JPEG when it is large and nothing in it is transparent; empty, with the reason, when it can't be drawn.
  std::string Draw(const Drawing& drawing, std::string& reason) const;
  std::optional<engine::Picture> DrawPixels(const Drawing& drawing, std::string& reason) const;

  std::vector<std::string> complaints;
  Look look;
  PictureSheet sheet;

 private:
  const Character* FindPerson(const TextValues& values) const;
  PictureSource DrawPortrait(const TextValues& values) const;
  PictureSource DrawFigure(const TextValues& values) const;

  std::vector<WantedPicture> all_;
  std::string keptFolder_;
  std::map<std::string, Character> people_;
  Faces faces_;
  std::unordered_map<std::string_view, const WantedPicture*> byName_;
};
