#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/packer/pages/PageKinds.h"
#include "tools/packer/pages/PageObject.h"

// Puts sample data into a page, so that its picture looks as in the game: lists get rows, "Mira|Lio" in a text or a
// picture another one in each row, images without a picture what the kinds say for their names.
class PageSamples {
 public:
  explicit PageSamples(const PageKinds& kinds) : kinds_(kinds) {}

  // Comes before its objects are placed.
  void Fill(PageObject& page);

 private:
  static constexpr int anyRow = -1; // the object stands in no row: each one shows the next sample

  void FillIn(PageObject& object, int row);
  void FillImage(PageObject& object, PageObject::Part& image, int row);
  void FillLists(PageObject& object);
  void AddRows(PageObject& list, PageObject::Part& part);
  const std::string& Choose(const std::vector<std::string>& samples, std::string_view key, int row);

  const PageKinds& kinds_;
  std::map<std::string, size_t, std::less<>> shown_; // how many of each
};
