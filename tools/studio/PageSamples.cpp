/*
 * Fills a page with samples in two passes over its objects. FillIn first chooses texts and
 * pictures for what stands outside of rows, then FillLists finds the lists and AddRows copies
 * their model row, filling each copy by its index. Outside of rows, shown_ counts how often each
 * set of samples was used; Fill clears it, so the same page gets the same samples each time.
 */
#include "PageSamples.h"

#include "engine/text/Numbers.h"

void PageSamples::Fill(PageObject& page) {
  shown_.clear();
  FillIn(page, anyRow);
  FillLists(page);
}

const std::string& PageSamples::Choose(const std::vector<std::string>& samples, std::string_view key, int row) {
  // Rows 0, 1 and 2 of "Mira|Lio" get Mira, Lio and Mira. Outside of rows the counter plays the
  // part of the row, so two texts with the same choices show different ones. The samples must not
  // be empty, as their number divides.
  const size_t number = row == anyRow ? shown_[std::string(key)]++ : size_t(row);
  return samples[number % samples.size()];
}

void PageSamples::FillIn(PageObject& object, int row) {
  // What is below an inactive object keeps its choices too, so a model row kept there still has
  // them when AddRows copies it.
  if (!object.isActive) return; // the game shows it later, or copies it
  for (PageObject::Part& part : object.parts) {
    for (auto& [name, value] : part.fields) {
      if (value.text.find('|') == std::string::npos) continue;
      std::vector<std::string> choices = SplitWords(value.text, '|');
      // An end of '|' makes nothing the last choice: "New|" shows New in row 0 and no text in row
      // 1.
      if (value.text.ends_with('|')) choices.emplace_back();
      value.text = std::string(Choose(choices, value.text, row));
    }
    if (part.type && part.type->description->Find("sprite")) FillImage(object, part, row);
  }
  for (auto& child : object.children) FillIn(*child, row);
}

void PageSamples::FillImage(PageObject& object, PageObject::Part& image, int row) {
  for (const PageKinds::Sample& sample : kinds_.samples) {
    if (object.name.find(sample.part) == std::string::npos) continue;
    // A picture the page names itself is kept, but an amount is set even then. The first sample
    // that fits ends the search.
    if (image.fields.contains("sprite") && !sample.IsAmount()) continue;
    image.fields[sample.IsAmount() ? "fillAmount" : "sprite"] = {Choose(sample.values, sample.part, row), object.place};
    return;
  }
}

void PageSamples::FillLists(PageObject& object) {
  if (!object.isActive) return;
  if (PageObject::Part* list = object.Find("DynamicList")) {
    AddRows(object, *list);
  } else {
    for (auto& child : object.children) FillLists(*child);
  }
}

void PageSamples::AddRows(PageObject& list, PageObject::Part& part) {
  constexpr int unknownCount = 12;
  PageObject *rows = list.FindBelow("rows"), *content = list.FindBelow("content");
  if (!rows || rows->children.empty() || !content) return;
  const PageObject& model = *rows->children[0];
  const int count = int(NumberOf(part.fields, "settings.itemCount", unknownCount));
  const int columns = std::max(int(NumberOf(part.fields, "settings.constraintCount")), 1);
  const float width = NumberOf(model.layout, "w", 100), height = NumberOf(model.layout, "h", 100);
  const auto place = [&](PageObject& object, float left, float top, float objectWidth, float objectHeight) {
    // The other sides go, so that only left, top, width and height decide the place.
    for (const char* name : {"r", "b", "x", "y"}) object.layout.erase(name);
    object.layout["l"] = {engine::ToText(left), object.place};
    object.layout["t"] = {engine::ToText(top), object.place};
    object.layout["w"] = {engine::ToText(objectWidth), object.place};
    object.layout["h"] = {engine::ToText(objectHeight), object.place};
  };
  // The lines are rounded up: 12 rows in 5 columns need (12 + 4) / 5 = 3.
  place(*content, 0, 0, width * float(columns), height * float((count + columns - 1) / columns));
  const bool fillsWidth = part.fields.contains("settings.fillsWidth");
  const bool areLines = fillsWidth && width > 500; // no screen has room for two of them
  if (fillsWidth) {
    content->layout["r"] = {"0", content->place};
    content->layout.erase("w");
  }
  if (fillsWidth && !areLines) { // how many columns only the finished page knows
    const std::string cell = engine::ToText(width) + "," + engine::ToText(height);
    content->parts.push_back(
        {.className = "GridLayoutGroup",
         .type = engine::ComponentClass::Find("GridLayoutGroup"),
         .place = content->place,
         .fields = {{"cellSize", {cell, content->place}}, {"childAlignment", {"UpperCenter", content->place}}}});
  }
  for (int i = 0; i < count; i++) {
    std::unique_ptr<PageObject> row = model.Copy();
    place(*row, width * float(i % columns), height * float(i / columns), width, height);
    if (areLines) {
      row->layout.erase("w");
      row->layout["r"] = {"16", row->place}; // beside the bar
    }
    FillIn(*row, i);
    // Comes after the row itself is filled; the rows of an inner list count from 0 again.
    FillLists(*row); // lists in the rows of lists
    content->children.push_back(std::move(row));
  }
  if (PageObject* none = list.FindBelow("go_NoRows")) none->isActive = count == 0;
}
