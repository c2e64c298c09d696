#pragma once

#include <map>
#include <string>

#include "StageMesh.h"
#include "tools/packer/texts/Look.h"

namespace stages {

// The colours of stages and their things.
class Palette {
 public:
  explicit Palette(const Look& look) : look_(look) {}

  // "NAME PAINT"
  void Read(TextLine& line);
  void Set(const std::string& name, const Paint& paint) { paints_[name] = paint; }

  // "$name", "#ffcc00", "#ffcc00>#ffffff" from bottom to top, each with "glow" behind it or not.
  Paint TakePaint(TextLine& line) const;
  Color TakeColor(TextLine& line) const;
  // "#ffcc00 .8": with a strength, when there is one.
  Color TakeLight(TextLine& line) const;

 private:
  Color ColorOf(const std::string& word, const TextLine& line) const;

  const Look& look_;
  std::map<std::string, Paint, std::less<>> paints_;
};

} // namespace stages
