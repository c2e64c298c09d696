#include "PageTemplate.h"

#include "PageBuilder.h"
#include "PagePlacement.h"
#include "PageTouches.h"
#include "engine/describe/Json.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "tools/packer/texts/TextError.h"

using engine::ToText;
using engine::Vector2;

namespace {

// Collects what `components` and `children` hold, with commas between.
template <class List, class Append>
void AppendList(std::string& json, std::string_view key, const List& list, Append append) {
  json += key;
  for (const auto& element : list) {
    if (json.back() != '[') json += ',';
    append(element);
  }
  json += ']';
}

// Fields with a point in their names lie in records and lists: all whose names begin with `start`.
std::string FieldsJson(const std::map<std::string, std::string>& fields, const std::string& start = "") {
  std::string json;
  bool isList = false;
  int32_t count = 0;
  for (auto field = fields.lower_bound(start); field != fields.end() && field->first.starts_with(start);) {
    const std::string name = field->first.substr(start.size(), field->first.find('.', start.size()) - start.size());
    isList = name[0] >= '0' && name[0] <= '9';
    if (!json.empty()) json += ',';
    if (isList) { // a record of which nothing is told keeps its place
      for (const int32_t index = engine::ParseInt(name).value_or(0); count < index; count++) json += "{},";
      count++;
    } else {
      engine::AppendJsonText(json, name);
      json += ':';
    }
    if (field->first == start + name) {
      json += field++->second;
    } else {
      json += FieldsJson(fields, start + name + ".");
      field = fields.lower_bound(start + name + "/"); // the first one behind all with the point
    }
  }
  return isList ? "[" + json + "]" : "{" + json + "}";
}

void AppendTwo(std::string& json, std::string_view key, float x, float y) {
  ((json += key) += ToText(x) + ",") += ToText(y) + "]";
}

void AppendPlace(std::string& json, const PageObject& object) {
  Vector2 pivot(0.5f, 0.5f);
  if (const auto told = object.layout.find("pivot"); told != object.layout.end()) {
    const std::vector<std::string> numbers = SplitWords(told->second.text, ',');
    for (size_t i = 0; i < 2 && i < numbers.size(); i++) {
      pivot[int(i)] = engine::ParseFloat(numbers[i]).value_or(0.5f);
    }
  }
  const Vector2 low(object.x.start, -object.y.end), size(object.x.end - object.x.start, object.y.end - object.y.start);
  const Vector2 position = low + size * pivot;
  AppendTwo(json, R"({"class":"RectTransform","fields":{"anchorMin":[)", object.x.startShare, 1 - object.y.endShare);
  AppendTwo(json, R"(,"anchorMax":[)", object.x.endShare, 1 - object.y.startShare);
  AppendTwo(json, R"(,"pivot":[)", pivot.x, pivot.y);
  AppendTwo(json, R"(,"sizeDelta":[)", size.x, size.y);
  AppendTwo(json, R"(,"anchoredPosition":[)", position.x, position.y);
  json += "}}";
}

void Append(std::string& json, const PageObject& object) {
  json += "{\"name\":";
  engine::AppendJsonText(json, object.name);
  if (!object.isActive) json += ",\"active\":false";
  json += ",\"components\":[";
  AppendPlace(json, object);
  for (const PageObject::Part& part : object.parts) {
    if (!part.type) continue;
    json += ",{\"class\":";
    engine::AppendJsonText(json, part.type->name);
    json += ",\"fields\":" + FieldsJson(part.json) + "}";
  }
  json += ']';
  AppendList(json, ",\"children\":[", object.children, [&](const auto& child) { Append(json, *child); });
  json += '}';
}

// What is there for pictures of pages only: objects that say so by their names, and texts of which there are several,
// since only the page's code knows the true one. Without that code numbers would be made up too.
void DropSamples(PageObject& object, bool hasCode) {
  const auto isSample = [hasCode](char c) { return c == '|' || (!hasCode && engine::IsDigit(c)); };
  for (PageObject::Part& part : object.parts) {
    const auto text = part.fields.find("text");
    if (text != part.fields.end() && std::ranges::any_of(text->second.text, isSample)) text->second.text.clear();
  }
  std::erase_if(object.children, [](const auto& child) { return child->name.starts_with("sample"); });
  for (auto& child : object.children) DropSamples(*child, hasCode);
}

// Who and what an image shows is told by the page's code, where its text names several pictures for it, or its name
// says so. It shows nothing until then, unless it is right as it stands. Marks of an atlas are only shown and hidden.
void HideSamples(PageObject& object, const PageKinds& kinds, const PictureFinder& findPicture) {
  const auto isSample = [&](const std::string& sprite) {
    const size_t end = std::min(sprite.find('|'), sprite.size());
    const PagePicture* picture = findPicture(sprite.substr(0, end));
    if (!picture || picture->reference.find('#') != std::string::npos) return false;
    const bool isWhoOrWhat =
        picture->reference.find("/card_") != std::string::npos || picture->reference.find("icon_") != std::string::npos;
    return end < sprite.size() || (isWhoOrWhat && object.name.starts_with("img_"));
  };
  for (PageObject::Part& part : object.parts) {
    if (!part.type || !part.type->description->Find("sprite") || part.fields.contains("isTold")) continue;
    const auto told = part.fields.find("sprite");
    const bool isHidden = told == part.fields.end() ? kinds.HasSampleFor(object.name) : isSample(told->second.text);
    if (isHidden) part.fields["sprite"] = {"nothing", object.place};
  }
  for (auto& child : object.children) HideSamples(*child, kinds, findPicture);
}

} // namespace

std::string TemplateJsonOf(const PageObject& object) {
  std::string json;
  Append(json, object);
  return json;
}

PageTemplate::PageTemplate(const std::vector<TextLine>& lines, const PageKinds& kinds,
                           const PictureFinder& findPicture) {
  PageBuilder builder(kinds);
  PageFields fields(findPicture);
  try {
    const std::vector<PageLine> read = ReadPageLines(lines);
    const std::unique_ptr<PageObject> page = builder.Build(read);
    complaints = std::move(builder.complaints);
    if (!page) return;
    name = page->name;
    PageObject::Part* own = page->Find(page->className);
    const bool isPlain = own && !own->type;
    if (isPlain) own->type = engine::ComponentClass::Find("Page");
    DropSamples(*page, !isPlain);
    fields.SizePictures(*page);
    PlaceObjects(*page);
    HideSamples(*page, kinds, findPicture);
    fields.Fill(*page);
    std::ranges::move(fields.complaints, std::back_inserter(complaints));
    std::ranges::move(FindVainTouches(*page), std::back_inserter(complaints));
    places = std::move(fields.places);
    unplaced = std::move(fields.unplaced);
    json = TemplateJsonOf(*page);
  } catch (const TextError& error) {
    complaints.emplace_back(error.what());
  }
}
