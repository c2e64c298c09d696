/*
 * Looks through a page's tree of objects for buttons and knobs that a finger would touch in vain,
 * and for a button that leads back. The search for vain touches works on the filled JSON of the
 * parts: it first collects the quoted strings of the whole page, because a field anywhere may
 * refer to a button, and then walks the tree. The search for a way back reads the fields as told
 * instead, so it needs no JSON.
 */
#include "PageTouches.h"

#include <algorithm>

namespace {

using Part = PageObject::Part;

// Compares raw JSON, so a string value must be given with its quotes; a field that is not told
// matches nothing.
bool Says(const Part& part, std::string_view field, std::string_view json) {
  const auto told = part.json.find(std::string(field));
  return told != part.json.end() && told->second == json;
}

// Fields that refer to objects name their paths.
void CollectTexts(const PageObject& object, std::set<std::string, std::less<>>& texts) {
  for (const Part& part : object.parts) {
    for (const auto& [field, json] : part.json) {
      // Goes on behind the closing quote, so ["a/b","c"] gives a/b and c but not the comma between
      // them.
      for (size_t start = json.find('"'), end; start != json.npos; start = json.find('"', end + 1)) {
        end = json.find('"', start + 1);
        if (end == json.npos) break;
        texts.insert(json.substr(start + 1, end - start - 1));
      }
    }
  }
  for (const auto& child : object.children) CollectTexts(*child, texts);
}

bool SendsEvent(const Part& button) {
  return std::ranges::any_of(
      button.json, [](const auto& field) { return field.first.ends_with("EventName") && field.second != R"("")"; });
}

bool TakesTouches(const PageObject& object) {
  const auto takes = [](const Part& part) {
    // A part that can take touches does so unless its field says false; silence counts as yes.
    return part.type && part.type->description->Find("raycastTarget") && !Says(part, "raycastTarget", "false");
  };
  return std::ranges::any_of(object.parts, takes) ||
         std::ranges::any_of(object.children, [](const auto& child) { return TakesTouches(*child); });
}

struct Search {
  std::set<std::string, std::less<>> named;
  std::vector<std::string> found;

  void Look(const PageObject& object) {
    for (const Part& part : object.parts) {
      if (!part.type) continue;
      // Leaves the children out as well, not just this part.
      if (Says(part, "blocksRaycasts", "false")) return; // touches pass by
      const auto tell = [&](const char* problem) {
        found.push_back(std::string(part.place) + ": '" + object.name + "' " + problem);
      };
      const bool isButton = part.type->description->Find("clickEventName");
      if (isButton && object.isActive && !SendsEvent(part) && !named.contains(object.path)) {
        tell("takes touches, but sends no event, and no field refers to it");
      }
      if (part.json.contains("handleRect") && !TakesTouches(object)) tell("has a knob that no finger can take");
    }
    for (const auto& child : object.children) Look(*child);
  }
};

} // namespace

std::vector<std::string> FindVainTouches(const PageObject& page) {
  Search search;
  CollectTexts(page, search.named);
  search.Look(page);
  return search.found;
}

bool HasButtonBack(const PageObject& page) {
  const auto leadsBack = [](const Part& part) {
    const auto event = part.fields.find("clickEventName");
    return event != part.fields.end() && event->second.text.starts_with('[');
  };
  // A hidden or sample child hides all below it. The object that the search starts from is not
  // tested itself.
  const auto isSeen = [](const auto& child) { return child->isActive && !child->name.starts_with("sample"); };
  return std::ranges::any_of(page.parts, leadsBack) ||
         std::ranges::any_of(page.children, [&](const auto& child) { return isSeen(child) && HasButtonBack(*child); });
}
