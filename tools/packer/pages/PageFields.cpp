/*
 * Turns what a page text tells about its components into JSON for their fields, and finds the
 * objects that the remaining fields refer to. Fill first gives the objects their paths, since
 * references are written as paths, and then FillBelow works through the tree from the leaves up.
 * For each part with a type the told values are converted, and FillByNames looks for objects named
 * like the fields still open. Switch and Group run before that and add fields that the conversion
 * picks up. The results gather in part.json, while complaints, unplaced and places gather what
 * concerns the page as a whole.
 */
#include "PageFields.h"

#include <set>
#include <unordered_map>

#include "engine/describe/Json.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "tools/packer/NamedAssets.h"
#include "tools/packer/texts/Look.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ScrollbarEx.h"

using engine::ComponentClass;
using engine::Description;
using engine::Field;
using engine::Kind;
using engine::Type;
using engine::Vector4;

namespace {

// Whether the field refers to an object or a component of the page, not to an asset.
bool IsInPage(const Type& type) {
  return type.kind == Kind::Ref &&
         (type.component || *type.target == typeid(engine::SceneObject) || *type.target == typeid(engine::Object));
}

// Lets a single reference and a list of references go through the same tests.
const Type& ElementOf(const Type& type) {
  return type.kind == Kind::List ? *type.element : type;
}

// Motions, groups and places show nothing by themselves, and lists do without bars.
bool IsSeen(const Type& type) {
  constexpr std::string_view unseen[] = {"TweenGroup", "RectTransform", "CanvasGroup", "LayoutElement", "Scrollbar"};
  return !type.component || std::ranges::find(unseen, type.component().name) == std::end(unseen);
}

std::string Quoted(std::string_view text) {
  std::string json;
  engine::AppendJsonText(json, text);
  return json;
}

// "1,.5" as a list of so many numbers; those that are missing are 0. Empty when one is none.
std::string NumbersJson(std::string_view numbers, size_t count) {
  // With a count of 4, "1,.5" gives 1, 0.5, 0 and 0. count runs down to what is still to come, so
  // one number too many finds it at 0 and gives the empty text that means failure.
  std::string json;
  for (const std::string& word : SplitWords(numbers, ',')) {
    const std::optional<float> number = engine::ParseFloat(word);
    if (!number || count == 0) return "";
    json += (json.empty() ? "" : ",") + engine::ToText(*number);
    count--;
  }
  for (; count > 0; count--) json += json.empty() ? "0" : ",0";
  return "[" + json + "]";
}

// The same for a record that has nothing else, such as a Rect: "x,y,width,height".
std::string NumbersJson(std::string_view numbers, const Description& record) {
  const std::vector<std::string> words = SplitWords(numbers, ',');
  // Unlike a list of numbers, a record isn't filled up with zeros: four fields take exactly four
  // numbers, and each field has to be a float.
  if (words.size() != record.fields.size()) return "";
  std::string json;
  for (size_t i = 0; i < words.size(); i++) {
    const std::optional<float> number = engine::ParseFloat(words[i]);
    if (!number || record.fields[i].type->kind != Kind::Float) return "";
    json += (i > 0 ? "," : "") + Quoted(record.fields[i].name) + ":" + engine::ToText(*number);
  }
  return "{" + json + "}";
}

std::string ColorJson(std::string_view text) {
  const std::optional<engine::Color> color = ColorOfHex(text);
  // A hex colour that can't be read isn't tried as numbers. Numbers are filled up with 0, so
  // "1,1,1" has an alpha of 0.
  if (!color) return text.starts_with('#') ? "" : NumbersJson(text, 4);
  std::string json = "[";
  for (float part : {color->r, color->g, color->b, color->a}) json += engine::ToText(part) + ",";
  json.back() = ']';
  return json;
}

// One of each class, to ask what fits a field.
engine::Component& SpecimenOf(const ComponentClass& type) {
  // Made at the first question and kept until the program ends. The class must have create, which
  // is checked wherever a part gets its type.
  static std::unordered_map<const ComponentClass*, std::unique_ptr<engine::Component>> specimens;
  std::unique_ptr<engine::Component>& specimen = specimens[&type];
  if (!specimen) specimen.reset(type.create());
  return *specimen;
}

// The object itself or the first one in it that a field of this type can refer to.
PageObject* FindFitting(PageObject& object, const Type& type) {
  // A type without a component takes any object, and so does RectTransform, so the search ends at
  // once.
  if (!type.component || type.component().name == "RectTransform") return &object;
  for (const PageObject::Part& part : object.parts) {
    if (part.type && type.fits(&SpecimenOf(*part.type))) return &object;
  }
  // Depth first: what lies deep in the first child comes before the second child itself.
  for (auto& child : object.children) {
    if (PageObject* fitting = FindFitting(*child, type)) return fitting;
  }
  return nullptr;
}

// An image becomes the kind of image that a field asks for, a button the kind of button: a class that has all fields
// of the object's own one.
bool Specialize(PageObject& object, const Type& type) {
  if (!type.component || !type.component().create) return false;
  const ComponentClass& wanted = type.component();
  const auto isInWanted = [&](const Field& field) {
    const Field* same = wanted.description->Find(field.name);
    return same && same->type == field.type;
  };
  for (PageObject::Part& part : object.parts) {
    if (!part.type || part.type->name == "Graphic") continue;
    // Because wanted has each of these fields with the same type, whatever was told or filled in
    // for the part still holds under the new class. For a child this matters, as it is filled
    // before its parent refers to it.
    if (!std::ranges::all_of(part.type->description->fields, isInWanted)) continue;
    part.type = &wanted;
    part.className = wanted.name;
    return true;
  }
  return false;
}

// What lies below an object with a class of its own belongs to that one.
// "?Messages" stands for "txt_Messages", "grp_Messages" and so on.
void FindNamed(PageObject& object, std::string_view name, std::vector<PageObject*>& found) {
  for (auto& child : object.children) {
    const std::string_view own = child->name;
    // Only the first underscore counts: txt_Big_Messages has the stem Big_Messages, so ?Messages
    // doesn't mean it.
    const size_t stem = own.find('_');
    const bool isMeant =
        own == name || (name.starts_with('?') && stem != own.npos && own.substr(stem + 1) == name.substr(1));
    if (isMeant) found.push_back(child.get());
    if (!child->HasClass()) FindNamed(*child, name, found);
  }
}

// The object itself comes first, then what lies in it, depth first. Unlike FindNamed this also
// looks below objects with a class of their own.
PageObject* FindWithPart(PageObject& object, std::string_view className) {
  if (object.Find(className)) return &object;
  for (auto& child : object.children) {
    if (PageObject* found = FindWithPart(*child, className)) return found;
  }
  return nullptr;
}

void NamePaths(PageObject& object, const std::string& start, std::set<std::string>& taken) {
  for (auto& child : object.children) {
    child->path = start + child->name;
    // Three children named row get the paths row, row[1] and row[2]: the number rises until the
    // set takes the path. The paths further down start with the changed one, so a reference leads
    // to one object only.
    for (int twin = 1; !taken.insert(child->path).second; twin++) {
      child->path = start + child->name + "[" + std::to_string(twin) + "]";
    }
    NamePaths(*child, child->path + "/", taken);
  }
}

// The page's code finds what its text leaves out, unseen.
std::string AddUnplaced(PageObject& page, const std::string& name, const Type& type) {
  constexpr std::string_view boxName = "unplaced";
  // One hidden box at the end of the children holds them all. It is made for the first such field
  // and used again for the next.
  if (page.children.empty() || page.children.back()->name != boxName) {
    auto box = std::make_unique<PageObject>();
    box->name = boxName;
    box->isActive = false;
    // NamePaths has already run, so new objects get their paths here. The root's path is a dot,
    // which isn't put in front of others.
    box->path = (page.path == "." ? "" : page.path + "/") + box->name;
    page.children.push_back(std::move(box));
  }
  PageObject& box = *page.children.back();
  auto made = std::make_unique<PageObject>();
  made->name = name;
  made->path = box.path + "/" + name;
  if (type.component && type.component().create) {
    made->parts.push_back({.className = std::string(type.component().name), .type = &type.component()});
  }
  box.children.push_back(std::move(made));
  return box.children.back()->path;
}

} // namespace

void PageFields::Complain(std::string_view place, const std::string& problem) {
  std::string complaint = std::string(place) + ": " + problem;
  // One line can be at fault in several objects made of it; the same complaint is kept once.
  if (std::ranges::find(complaints, complaint) == complaints.end()) complaints.push_back(std::move(complaint));
}

void PageFields::SizePictures(PageObject& object) {
  for (auto& child : object.children) SizePictures(*child);
  // Only the first part is asked for a picture; a sprite of a later component doesn't size the
  // object.
  if (object.parts.empty() || !object.parts[0].type || !object.parts[0].type->description->Find("sprite")) return;
  const auto sprite = object.parts[0].fields.find("sprite");
  if (sprite == object.parts[0].fields.end()) return;
  const PagePicture* picture = findPicture_(sprite->second.text.substr(0, sprite->second.text.find('|')));
  // A picture with a border is meant to be stretched (PictureJson makes it Sliced), so its own
  // size says nothing about the object's.
  if (!picture || picture->border != Vector4(0)) return;
  const auto size = [&](std::string_view start, std::string_view end, std::string_view length, float pixels) {
    // A told length or two edges already settle this direction. With only l told, a picture 64
    // pixels wide adds w64. Width and height are decided apart from each other.
    if (object.layout.contains(length) || (object.layout.contains(start) && object.layout.contains(end))) return;
    object.layout[std::string(length)] = {engine::ToText(pixels), sprite->second.place};
  };
  size("l", "r", "w", picture->size.x);
  size("t", "b", "h", picture->size.y);
}

void PageFields::Fill(PageObject& page) {
  page.path = ".";
  std::set<std::string> taken;
  NamePaths(page, "", taken);
  FillBelow(page);
}

void PageFields::FillBelow(PageObject& object) {
  // By number: fields may add a place for what the text leaves out.
  for (size_t i = 0; i < object.children.size(); i++) FillBelow(*object.children[i]);
  // The children are done by now, so Group finds the index that Switch gave each switcher below
  // it. Both add to the fields of their part and so have to come before FillPart turns those into
  // JSON.
  for (PageObject::Part& part : object.parts) {
    if (part.className == "Switcher") Switch(object, part);
    if (part.className == "SwitcherGroup") Group(object, part);
  }
  for (size_t i = 0; i < object.parts.size(); i++) {
    if (object.parts[i].type) FillPart(object, object.parts[i]);
  }
}

void PageFields::FillPart(PageObject& object, PageObject::Part& part) {
  // Told values go first. FillByNames then passes over each name that was told, even if nothing
  // was found for it, so that a mistake isn't covered up by a guess.
  for (const auto& [name, value] : part.fields) FillTold(object, part, name, value);
  FillByNames(object, part, *part.type->description, "", object);
  CheckBars(object, part);
}

// A list that doesn't hear when its bar is held moves its rows away below the finger.
void PageFields::CheckBars(PageObject& object, const PageObject::Part& list) {
  const engine::Component& own = SpecimenOf(*list.type);
  // Asking a specimen instead of comparing names includes classes derived from these two.
  if (!dynamic_cast<const DynamicList*>(&own) && !dynamic_cast<const DynamicElements*>(&own)) return;
  for (const char* field : {"horizontalScrollbar", "verticalScrollbar"}) {
    const auto told = list.fields.find(field);
    if (told == list.fields.end()) continue;
    for (PageObject* bar : Named(object, told->second)) {
      // A ScrollbarEx deeper in the bar's object will do as well. Entries without an object are
      // passed over.
      if (!bar || FindFitting(*bar, engine::typeOf<engine::Ref<ScrollbarEx>>)) continue;
      Complain(told->second.place, "'" + bar->name + "' has no ScrollbarEx, which " + list.className + " needs");
    }
  }
}

// "sprite=panel", "settings.itemCount=3", and "datas.sprite=a,b" for one record after the other.
void PageFields::FillTold(PageObject& object, PageObject::Part& part, const std::string& name, const PageValue& value) {
  const std::string_view first = std::string_view(name).substr(0, name.find('.'));
  const Field* field = part.type->description->Find(first);
  if (!field) {
    // What stands for another class knows less than that.
    if (!part.IsMissing()) Complain(value.place, part.className + " has no field '" + name + "'");
    return;
  }
  const Type* type = field->type;
  bool isEach = false; // whether each record of a list gets its own
  // settings.itemCount leaves itemCount. For a name without a dot the start is held at the end of
  // the name, which leaves inner empty.
  std::string inner(name, std::min(first.size() + 1, name.size()));
  if (!inner.empty()) {
    const Type& record = ElementOf(*type);
    isEach = type->kind == Kind::List;
    // A number picks a single record: tweenArray.01.from leaves from, and the value isn't split
    // among the records.
    if (isEach && engine::IsDigit(inner[0])) { // "tweenArray.01.from"
      inner = inner.substr(inner.find('.') + 1);
      isEach = false;
    }
    const Field* innerField = record.kind == Kind::Record ? record.record().Find(inner) : nullptr;
    if (!innerField) return Complain(value.place, part.className + " has no field '" + name + "'");
    type = innerField->type;
  }

  if (IsInPage(ElementOf(*type))) {
    const std::vector<PageObject*> named = Named(object, value);
    if (isEach) {
      // Object i goes to record i. One that is absent or doesn't fit is written as null, so that
      // those after it keep their numbers.
      for (size_t i = 0; i < named.size(); i++) {
        const PageObject* fitting = named[i] ? FindFitting(*named[i], *type) : nullptr;
        part.json[EntryName(first, i) + inner] = fitting ? Quoted(fitting->path) : "null";
      }
    } else if (!FillReference(object, part, name, *type, value.text) && value.text != "*" && !value.text.empty()) {
      // A * may find nothing, and an empty value asks for nothing, so neither is a mistake.
      Complain(value.place, "there is no '" + value.text + "' for " + name);
    }
  } else if (isEach) {
    size_t count = 0;
    for (std::string& each : SplitList(value.text)) {
      part.json[EntryName(first, count++) + inner] = JsonOf(*type, {std::move(each), value.place}, part);
    }
  } else {
    // The key keeps the whole name with its dots, as FillByNames compares it in that form.
    part.json[name] = JsonOf(*type, value, part);
  }
}

std::string PageFields::JsonOf(const Type& type, const PageValue& value, PageObject::Part& part) {
  // A single value ends at the first |. A list uses value.text instead, since each of its entries
  // comes back here and is cut on its own.
  const std::string text = value.text.substr(0, value.text.find('|'));
  // The converters give an empty text when they fail. It is reported with what was wanted, and
  // null takes its place so that the JSON around it stays whole.
  const auto check = [&](std::string json, std::string_view wanted) {
    if (json.empty()) Complain(value.place, "'" + text + "' should be " + std::string(wanted));
    return json.empty() ? "null" : json;
  };
  switch (type.kind) {
    case Kind::List: {
      std::string json;
      for (std::string& each : SplitList(value.text)) {
        json += (json.empty() ? "" : ",") + JsonOf(*type.element, {std::move(each), value.place}, part);
      }
      return "[" + json + "]";
    }
    case Kind::Text:
      // emplace keeps the first line that names an asset; later ones don't replace it.
      if (const std::string path = PathOfNamedAsset(text); !path.empty()) places.emplace(path, value.place);
      if (text.find('/') != text.npos) places.emplace(text, value.place);
      return Quoted(text);
    case Kind::Bool:
      if (text == "true" || text == "1") return "true";
      // An empty value is false here, as it is 0 for the numbers below.
      if (text == "false" || text == "0" || text.empty()) return "false";
      return check("", "true or false");
    case Kind::Enum:
      // A number is taken as it stands, without asking whether a member has it. A name has to be
      // among the members wherever these are known.
      if (engine::ParseInt<int64_t>(text)) return text;
      if (type.names && !type.names().ValueOf(text)) {
        std::string members;
        for (const auto& member : type.names().members) members += " " + std::string(member.name);
        return check("", "one of" + members);
      }
      return Quoted(text);
    case Kind::Color:
      return check(ColorJson(text), "a colour, #ffcc00 or $gold");
    case Kind::Vector2:
      return check(NumbersJson(text, 2), "two numbers");
    case Kind::Vector3:
      return check(NumbersJson(text, 3), "three numbers");
    case Kind::Vector4:
      return check(NumbersJson(text, 4), "four numbers");
    case Kind::Ref:
      // FillTold deals with references into the page itself, so what comes here is taken for a
      // picture.
      return text.empty() ? "null" : PictureJson({text, value.place}, part);
    case Kind::Float:
    case Kind::Double: {
      const std::optional<double> number = engine::ParseDouble(text.empty() ? "0" : text);
      return check(number ? engine::ToText(*number) : "", "a number");
    }
    case Kind::Record:
      return check(NumbersJson(text, type.record()), "told field by field, or so many numbers");
    case Kind::Optional:
    case Kind::Shared:
    case Kind::Quaternion:
      return check("", "told field by field");
    default: {
      const std::optional<int64_t> number = engine::ParseInt<int64_t>(text.empty() ? "0" : text);
      return check(number ? engine::ToText(*number) : "", "a whole number");
    }
  }
}

std::string PageFields::PictureJson(const PageValue& value, PageObject::Part& part) {
  const PagePicture* picture = findPicture_(value.text);
  if (!picture) {
    // A text with a slash is taken as a path and noted in places with its line. A bare name has to
    // be a known picture, else the reference becomes null.
    const bool isPath = value.text.find('/') != std::string::npos;
    if (!isPath) Complain(value.place, "there is no picture '" + value.text + "'");
    if (isPath) places.emplace(value.text, value.place);
    return isPath ? Quoted(value.text) : "null";
  }
  // A field called type is the sign of an image. One whose picture has a border becomes Sliced,
  // unless the text tells a type of its own.
  const bool isImage = part.type->description->Find("type") != nullptr;
  if (isImage && picture->border != Vector4(0) && !part.fields.contains("type")) part.json["type"] = Quoted("Sliced");
  return Quoted(picture->reference);
}

// "a,b" one after the other, "*" all that lies directly in the object; of a name that stands there too, no others.
std::vector<PageObject*> PageFields::Named(PageObject& object, const PageValue& names) {
  std::vector<PageObject*> found;
  for (auto& child : object.children) {
    if (child->name == names.text || (names.text == "*" && child->name != "Disable")) found.push_back(child.get());
  }
  // Children directly in the object end the search. Only without them is the text read as several
  // names, or a single name sought further down.
  if (!found.empty() || names.text == "*") return found;
  const std::vector<std::string> all = SplitWords(names.text, ',');
  if (all.size() == 1 && names.text.find(',') == std::string::npos) {
    FindNamed(object, names.text, found);
    return found;
  }
  // "a,,b" gives a, null and b. A gap or a name that isn't found keeps its place, on which the
  // targets that AddTween lists depend, so callers have to expect null. Of several objects with
  // one name the first is taken.
  for (const std::string& name : all) {
    const std::vector<PageObject*> here = name.empty() ? found : Named(object, {name, names.place});
    if (name.empty() || here.empty()) {
      if (!name.empty()) Complain(names.place, "there is no '" + name + "'");
      found.push_back(nullptr);
    } else {
      found.push_back(here[0]);
    }
  }
  return found;
}

// Writes the path of what a field refers to into part.json and returns whether there was any. A
// told value is sought by Named, with its commas and *; for an untold one FindNamed looks for the
// name wanted.
bool PageFields::FillReference(PageObject& within, PageObject::Part& part, const std::string& name, const Type& type,
                               std::string_view wanted) {
  std::vector<PageObject*> named;
  if (part.fields.contains(name)) {
    named = Named(within, part.fields.at(name));
  } else {
    FindNamed(within, wanted, named);
  }
  const bool isList = type.kind == Kind::List;
  std::string json;
  for (PageObject* candidate : named) {
    if (!candidate) continue;
    PageObject* fitting = FindFitting(*candidate, ElementOf(type));
    // Tried only when nothing in the candidate fits as it is, because it changes the class of one
    // of its parts for good.
    if (!fitting && Specialize(*candidate, ElementOf(type))) fitting = candidate;
    if (!fitting) continue;
    json += (json.empty() ? "" : ",") + Quoted(fitting->path);
    // A single reference takes the first that fits. A list takes one from each candidate and
    // leaves out those without, so it can be shorter than the names told.
    if (!isList) break;
  }
  if (!json.empty()) part.json[name] = isList ? "[" + json + "]" : json;
  if (json.empty() && !named.empty() && named[0] && named[0]->name == wanted) { // all the same it is meant
    // The type has a component here: one without would have fitted any object, and json wouldn't
    // be empty.
    const std::string_view needed = ElementOf(type).component().name;
    Complain(named[0]->place,
             "'" + named[0]->name + "' has no " + std::string(needed) + ", which " + part.className + " needs");
  }
  return !json.empty();
}

// Fills the fields that the text doesn't mention with objects of the same name. start is the way
// into a record, with its dot at the end, and within is where to look, while object remains the
// one that has the part.
void PageFields::FillByNames(PageObject& object, PageObject::Part& part, const Description& description,
                             const std::string& start, PageObject& within) {
  for (const Field& field : description.fields) {
    const std::string name = start + std::string(field.name);
    const Type& type = *field.type;
    std::vector<PageObject*> named;
    if (ElementOf(type).kind == Kind::Record) FindNamed(within, field.name, named);
    if (type.kind == Kind::Record) { // what its fields name lies in the object of its name, or anywhere
      FillByNames(object, part, type.record(), name + ".", named.empty() ? within : *named[0]);
    } else if (ElementOf(type).kind == Kind::Record) { // an object for each record
      for (size_t i = 0; i < named.size(); i++) {
        // Two objects named datas give the records with i 0 and 1, each searched in its own
        // object. What FillTold wrote for a record has the same key in json and is kept.
        FillByNames(object, part, type.element->record(), EntryName(name, i), *named[i]);
      }
    }
    if (!IsInPage(ElementOf(type)) || part.fields.contains(name) || part.json.contains(name)) continue;
    if (FillReference(within, part, name, type, field.name)) continue;
    // A second try leaves the prefix aside: the field txt_Title then also takes lbl_Title. A field
    // without an underscore has no second try.
    const size_t stem = field.name.find('_');
    if (stem != field.name.npos &&
        FillReference(within, part, name, type, "?" + std::string(field.name.substr(stem + 1)))) {
      continue;
    }
    if (part.className != object.className) continue; // the toolkit's own ones may leave out what they like
    // A field listed by a without line, or one of a type that shows nothing, isn't reported, but
    // it can still get a hidden object below.
    if (!object.leftOut.contains(field.name) && IsSeen(ElementOf(type))) {
      unplaced.insert({std::string(part.place), part.className, name});
    }
    // Only a single reference directly in the class gets such an object; lists and fields within
    // records stay unset.
    if (start.empty() && type.kind != Kind::List)
      part.json[name] = Quoted(AddUnplaced(object, std::string(field.name), type));
  }
}

// What lies directly in a Switcher are its states, when nothing else is said; it begins with the first that isn't
// hidden, the others are.
void PageFields::Switch(PageObject& object, PageObject::Part& switcher) {
  // A told value is left alone. The default * is put among the fields, so that FillPart later
  // resolves it like a told one.
  const PageValue states =
      switcher.fields.try_emplace("datas.activateObject", PageValue{"*", switcher.place}).first->second;
  // With a told index the objects stay shown or hidden as the text has them.
  if (switcher.fields.contains("m_CurrentIndex")) return;
  const std::vector<PageObject*> named = Named(object, states);
  auto shown = std::ranges::find_if(named, [](const PageObject* state) { return state && state->isActive; });
  // When all objects are hidden, an entry without an object is the next choice. If there is none
  // either, the index is 0 and the objects stay hidden.
  if (shown == named.end()) shown = std::ranges::find(named, nullptr);
  // If a is hidden and b and c are not, the index is 1, and the loop below hides c.
  const size_t index = shown == named.end() ? 0 : size_t(shown - named.begin());
  switcher.fields["m_CurrentIndex"] = {std::to_string(index), switcher.place};
  for (PageObject* state : named) {
    if (state && shown != named.end() && state != *shown) state->isActive = false;
  }
}

// The switchers in a SwitcherGroup know it and the button that each of them is, and the first that is on is its active
// one.
void PageFields::Group(PageObject& object, PageObject::Part& group) {
  const PageValue members = group.fields.try_emplace("switchers", PageValue{"*", group.place}).first->second;
  int active = -1, count = 0;
  for (PageObject* named : Named(object, members)) {
    // The Switcher may lie deeper in the named object. An object without one isn't counted and so
    // doesn't shift the active index.
    PageObject* member = named ? FindWithPart(*named, "Switcher") : nullptr;
    if (!member) continue;
    PageObject::Part& switcher = *member->Find("Switcher");
    // Written straight to json, because the fields of this switcher were already converted when
    // its own object was filled.
    if (switcher.type) switcher.json["group"] = Quoted(object.path);
    const Field* button = switcher.type ? switcher.type->description->Find("button") : nullptr;
    // The button has to be on the very object of the switcher; one that merely lies in it isn't
    // taken.
    if (button && !switcher.fields.contains("button") && FindFitting(*member, *button->type) == member) {
      switcher.json["button"] = Quoted(member->path);
    }
    const auto index = switcher.fields.find("m_CurrentIndex");
    // A switcher counts as on when its index is 1. The first such one stays the active one, and -1
    // remains if there is none.
    if (active < 0 && index != switcher.fields.end() && index->second.text == "1") active = count;
    count++;
  }
  group.fields.try_emplace("m_ActiveSwitcherIndex", PageValue{std::to_string(active), group.place});
}
