#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "PageLine.h"
#include "tools/packer/texts/ContentTexts.h"
#include "tools/packer/texts/Look.h"

// What pages are made of: the look and all that *.kinds.txt define.
class PageKinds {
 public:
  struct Definition {
    PageLine line;                            // without the name that it defines
    std::set<std::string, std::less<>> asked; // values that it asks for itself: $text, $icon
  };

  explicit PageKinds(const ContentTexts& texts);

  // A kind "button", a variant of one "button.main", or a motion; null when there is none.
  const Definition* Find(std::string_view name) const;

  Look look;
  std::vector<std::string> complaints;

  // For pictures of pages: what images without a picture show, by a part of their name, and what stands behind a page.
  struct Sample {
    std::string part;
    std::vector<std::string> values;

    bool IsAmount() const { return values[0].starts_with('.'); } // of a gauge
  };
  std::vector<Sample> samples;
  // Whether an image of that name shows one of them.
  bool HasSampleFor(std::string_view object) const;
  std::map<std::string, std::string> behind;

  // Fields that texts set already, though their classes don't have them yet.
  std::set<std::string, std::less<>> awaited;

 private:
  void Add(PageLine line);

  std::map<std::string, Definition, std::less<>> definitions_;
};
