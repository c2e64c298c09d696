#pragma once

#include <string>

#include "PageFields.h"
#include "PageKinds.h"

// The JSON of an object template, see engine/objects/Template.h.
std::string TemplateJsonOf(const PageObject& object);

// A page as the game loads it, made of its text.
struct PageTemplate {
  std::string json; // empty when nothing can be made of it
  std::string name; // of the page
  std::vector<std::string> complaints;
  std::map<std::string, std::string> places; // the lines that name assets by their paths
  std::set<UnplacedField> unplaced;

  // Of the lines of one file.
  PageTemplate(const std::vector<TextLine>& lines, const PageKinds& kinds, const PictureFinder& findPicture);
};
