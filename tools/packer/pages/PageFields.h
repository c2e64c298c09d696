#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "PageObject.h"
#include "engine/math/Vectors.h"

// What a page must know of a picture.
struct PagePicture {
  engine::Vector2 size{0, 0};
  engine::Vector4 border{0}; // what stays unstretched: left, bottom, right, top
  std::string reference;     // by which templates name it
};
// Null when there is no picture of that name.
using PictureFinder = std::function<const PagePicture*(std::string_view name)>;

// A widget that a component's class fills or switches, and that the text doesn't have: nobody sees it.
struct UnplacedField {
  std::string place; // of the line that gives the class
  std::string className, field;

  std::string Text() const { return place + ": " + className + "." + field + " has no place"; }
  auto operator<=>(const UnplacedField&) const = default;
};

// Gives the fields of a page's components their values: first what the page's text says, then what lies in the page
// under the names of the fields.
class PageFields {
 public:
  // The game takes the first of the samples "a|b|c".
  explicit PageFields(PictureFinder findPicture) : findPicture_(std::move(findPicture)) {}

  // Images without a size have that of their picture. Comes before the objects are placed.
  void SizePictures(PageObject& object);
  // Comes when all objects are there.
  void Fill(PageObject& page);

  std::vector<std::string> complaints;
  std::map<std::string, std::string> places; // of the assets that texts name by their paths
  std::set<UnplacedField> unplaced;          // without those that the text leaves out on purpose

 private:
  void FillBelow(PageObject& object);
  void FillPart(PageObject& object, PageObject::Part& part);
  void FillTold(PageObject& object, PageObject::Part& part, const std::string& name, const PageValue& value);
  std::string JsonOf(const engine::Type& type, const PageValue& value, PageObject::Part& part);
  std::string PictureJson(const PageValue& value, PageObject::Part& part);

  // Fields that the text doesn't name find objects by their own names.
  void FillByNames(PageObject& object, PageObject::Part& part, const engine::Description& description,
                   const std::string& start, PageObject& within);
  bool FillReference(PageObject& within, PageObject::Part& part, const std::string& name, const engine::Type& type,
                     std::string_view wanted);

  void CheckBars(PageObject& object, const PageObject::Part& list);

  void Switch(PageObject& object, PageObject::Part& switcher);
  void Group(PageObject& object, PageObject::Part& group);

  std::vector<PageObject*> Named(PageObject& object, const PageValue& names);
  void Complain(std::string_view place, const std::string& problem);

  PictureFinder findPicture_;
};
