#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "PageLine.h"
#include "engine/objects/ComponentClass.h"

// An object of a page while that is made from its text.
struct PageObject {
  struct Part {
    std::string className;                        // that was asked for
    const engine::ComponentClass* type = nullptr; // or one that stands for it; null while there is neither
    std::string_view place;                       // the line that wants it
    // What its fields were told: "sprite", "settings.itemCount", "datas.01.sprite".
    PageValues fields;
    std::map<std::string, std::string> json; // the same for the template

    bool IsMissing() const { return !type || type->name != className; }
  };
  // Two edges in one direction, from the left or the top: each a share of the parent's length and a distance from
  // there.
  struct Span {
    float startShare = 0, start = 0, endShare = 1, end = 0;
  };

  std::string name;
  std::string path; // from the page on, as references name it
  std::string_view place;
  std::string className; // the class that its line gives it, whose fields find objects by their names
  bool isActive = true;
  std::set<std::string, std::less<>> leftOut; // fields of its classes that the text has no place for on purpose
  std::vector<Part> parts;
  PageValues layout; // "l", "w", "flow", "gap" ...
  Span x, y;
  std::vector<std::unique_ptr<PageObject>> children;

  PageObject* slot = nullptr;     // where the lines below it go, when its kind says so
  PageObject* nextSlot = nullptr; // the same for the kind that is being read
  std::string slotName;           // of objects without a name that go here

  bool HasClass() const { return !className.empty(); }
  Part* Find(std::string_view partName);
  // The first object of that name below this one; null when there is none.
  PageObject* FindBelow(std::string_view childName);
  std::unique_ptr<PageObject> Copy() const;
};

// The number that a value begins with.
float NumberOf(const PageValues& values, std::string_view name, float otherwise = 0);

// How fields of the records in a list are called: "datas.01.".
std::string EntryName(std::string_view list, size_t index);

// "a,b", or "1,2;3,4" for what has commas itself
std::vector<std::string> SplitList(std::string_view list);
