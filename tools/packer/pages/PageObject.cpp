/*
 * Searches and copies the tree of a page's objects, and reads the numbers, entry names and lists
 * that its values are written in.
 */
#include "PageObject.h"

#include <cstdlib>

PageObject::Part* PageObject::Find(std::string_view partName) {
  const auto found = std::ranges::find(parts, partName, &Part::className);
  return found == parts.end() ? nullptr : &*found;
}

// Goes deep first: all below one child comes before the next child.
PageObject* PageObject::FindBelow(std::string_view childName) {
  for (auto& child : children) {
    if (child->name == childName) return child.get();
    if (PageObject* found = child->FindBelow(childName)) return found;
  }
  return nullptr;
}

// The path, the spans and the slots start afresh; copied slots would point into the old tree.
std::unique_ptr<PageObject> PageObject::Copy() const {
  auto copy = std::make_unique<PageObject>();
  copy->name = name;
  copy->place = place;
  copy->className = className;
  copy->isActive = isActive;
  copy->leftOut = leftOut;
  copy->parts = parts;
  copy->layout = layout;
  for (const auto& child : children) copy->children.push_back(child->Copy());
  return copy;
}

// "50%" gives 50. The fallback serves only a missing or empty value; text without a number gives
// 0.
float NumberOf(const PageValues& values, std::string_view name, float otherwise) {
  const auto found = values.find(name);
  return found == values.end() || found->second.text.empty() ? otherwise
                                                             : std::strtof(found->second.text.c_str(), nullptr);
}

std::string EntryName(std::string_view list, size_t index) {
  return std::string(list) + (index < 10 ? ".0" : ".") + std::to_string(index) + ".";
}

std::vector<std::string> SplitList(std::string_view list) {
  return SplitWords(list, list.find(';') == list.npos ? ',' : ';');
}
