/*
 * Turns the parsed lines of one page into a tree of PageObjects. Build hands the root line to
 * Attach, which either changes the object at hand (a component, a tween, a slot) or goes on to
 * AttachObjects and BuildKind for new children. BuildKind unfolds a kind into the kind it is based
 * on until BuildPlain is reached, and attaches the lines of each definition on the way back.
 * Values travel down as PageValues: the user's replace the definition's, and Fill puts them in
 * where a $name stands. place_ follows the line being read, so that complaints and parts carry it.
 */
#include "PageBuilder.h"

#include "engine/text/Strings.h"

using engine::ComponentClass;

namespace {

constexpr int deepest = 40; // of kinds made of kinds

// BuildPlain puts these into the layout of an object instead of looking for a component with such
// a field, and BuildKind hands them on even if the definition asks for them.
constexpr std::string_view layoutNames[] = {"l",    "r",   "t",   "b",       "w",     "h",    "x",    "y",
                                            "flow", "gap", "pad", "columns", "align", "grow", "fill", "pivot"};

bool IsLayout(std::string_view name) {
  return std::ranges::find(layoutNames, name) != std::end(layoutNames);
}

bool IsName(std::string_view text) {
  const auto fits = [](char c) { return engine::IsLetter(c) || engine::IsDigit(c) || c == '_'; };
  return !text.empty() && !engine::IsDigit(text[0]) && std::ranges::all_of(text, fits);
}

// Lets through a first character that ToUpper leaves as it is, so an underscore passes as well as
// a capital. A name in lower case doesn't, which is how AddPart tells an unknown kind from a
// class.
bool IsClassName(std::string_view text) {
  return IsName(text) && engine::ToUpper(text[0]) == text[0];
}

// "content/pages/shops/shoptop.page.txt:3" is a line of the feature shops.
std::string FeatureOf(std::string_view place) {
  // The last word is the file with its line number, so the folder is the one before it. A place
  // without a folder gives an empty name, and Fill then looks up $feature like any other name.
  const std::vector<std::string> folders = SplitWords(place, '/');
  return folders.size() < 2 ? "" : folders[folders.size() - 2];
}

// Of each direction two words say where something lies: those given later replace the others.
void Merge(PageValues& into, const PageValues& over) {
  // Each key holds start, end and size of one direction. If into has l8 r8, then r20 in over
  // leaves only r20, and w100 in over leaves l8 w100; all three together would contradict each
  // other.
  for (std::string_view keys : {"lrw", "tbh"}) {
    const std::string_view start = keys.substr(0, 1), end = keys.substr(1, 1), size = keys.substr(2, 1);
    const bool hasStart = over.contains(start), hasEnd = over.contains(end);
    const auto drop = [&](std::string_view name) {
      if (const auto found = into.find(name); found != into.end()) into.erase(found);
    };
    if (hasStart || hasEnd) {
      drop(start);
      drop(end);
      // Two new edges already settle the size, so an older one has to go. A single new edge moves
      // the object and keeps its size.
      if (hasStart && hasEnd) drop(size);
    } else if (over.contains(size) && into.contains(start)) {
      drop(end);
    }
  }
  for (const auto& [name, value] : over) into.insert_or_assign(name, value);
}

} // namespace

void PageBuilder::Complain(const std::string& problem) {
  std::string complaint = std::string(place_) + ": " + problem;
  // The same line is read again for each use of its kind and each repetition, but is reported
  // once.
  if (std::ranges::find(complaints, complaint) == complaints.end()) complaints.push_back(std::move(complaint));
}

std::unique_ptr<PageObject> PageBuilder::Build(const std::vector<PageLine>& lines) {
  if (lines.empty()) return nullptr;
  // With more than one line this is the place of the surplus one, which the complaint below should
  // point to.
  place_ = lines.back().place;
  feature_ = FeatureOf(place_);
  if (lines.size() > 1) {
    Complain("a page has one object at its left edge; this is another one");
    return nullptr;
  }
  // The holder plays the parent, so that the root takes the same way as any child. A line that
  // makes no object, such as a tween, leaves it without children and gives null.
  PageObject holder;
  Attach(holder, lines[0], {}, holder);
  return holder.children.empty() ? nullptr : std::move(holder.children[0]);
}

// A name is sought in values first, then as the feature, then in the look. The name given as
// except is passed over in values, so that fill=$fill takes what the look has instead of referring
// to itself.
PageValue PageBuilder::Fill(const PageValue& value, const PageValues& values, std::string_view except) {
  if (value.text.find('$') == std::string::npos) return value;
  // A value that is only handed on keeps the line that gave it.
  if (const auto same = values.find(std::string_view(value.text).substr(1));
      value.text[0] == '$' && same != values.end() && same->first != except &&
      same->second.text.find('$') == std::string::npos) {
    return same->second;
  }
  const auto find = [&](std::string_view name) -> const std::string* {
    const auto found = name == except ? values.end() : values.find(name);
    if (found != values.end()) return &found->second.text;
    return name == "feature" && !feature_.empty() ? &feature_ : kinds_.look.Find(name);
  };
  // Whoever uses a kind may leave out its text or name, so a miss is reported for other names
  // only.
  const auto miss = [&](std::string_view name) {
    if (name != "text" && name != "name") Complain("there is no $" + std::string(name));
  };
  return {kinds_.look.Fill(value.text, find, miss), value.place};
}

// Of the words without a key, hidden sets a flag and the first that reads as a name becomes the
// name; another one is a complaint. Words are filled in before they are sorted, so that a bare
// $name can give the name.
PageValues PageBuilder::ValuesOf(const PageLine& line, const PageValues& values) {
  PageValues filled;
  for (const PageLine::Word& word : line.words) {
    PageValue value = Fill({word.text, line.place}, values);
    if (!word.key.empty()) {
      filled.insert_or_assign(word.key, std::move(value));
    } else if (value.text.empty()) {
      continue; // "$name" without a name
    } else if (value.text == "hidden") {
      filled["hidden"] = {"1", line.place};
    } else if (IsName(value.text.substr(0, value.text.find('|'))) && !filled.contains("name")) {
      // Only what stands before a | was tested, but the whole word is kept: a + line can name
      // TextEx|Text, and AddPart gets both choices.
      filled["name"] = std::move(value);
    } else {
      Complain("'" + value.text + "' means nothing here");
    }
  }
  return filled;
}

// A variant is a definition called kind.variant, of which only the words count here. They replace
// what values has so far.
void PageBuilder::AddVariant(const std::string& name, PageValues& values) {
  const PageKinds::Definition* variant = kinds_.Find(name);
  if (!variant) return Complain("there is no " + name);
  PageValues words;
  for (const PageLine::Word& word : variant->line.words) words[word.key] = {word.text, variant->line.place};
  Merge(values, words);
}

// Makes the base of a kind first, with the values that the definition doesn't use up, and then
// attaches the lines of the definition to that object. A name without a definition ends the chain
// as a plain component.
std::unique_ptr<PageObject> PageBuilder::BuildKind(const std::string& kind, const std::vector<std::string>& variants,
                                                   const PageValues& given) {
  const PageKinds::Definition* definition = kinds_.Find(kind);
  if (!definition) return BuildPlain(kind, given);
  // A kind that reaches itself, by its base or by its lines, would otherwise recurse without end.
  // This returns before depth_ is raised, so that the count stays in step, and gives an empty
  // object because callers don't expect null.
  if (depth_ == deepest) {
    Complain("'" + kind + "' is made of itself");
    return std::make_unique<PageObject>();
  }
  depth_++;
  PageValues all;
  std::vector<std::string> base{"box"};
  for (const PageLine::Word& word : definition->line.words) {
    if (!word.key.empty()) {
      all[word.key] = {word.text, definition->line.place};
    } else if (word.text == "hidden") {
      all["hidden"] = {"1", definition->line.place};
    } else {
      // A bare word names the base and its variants: button.small.red is the kind button with
      // small and red. Without such a word the base is a box.
      base = SplitWords(word.text, '.');
    }
  }
  // The order decides who wins: the words of the definition, then each variant in turn, then those
  // of the user. With w100, w200 and w300 from these three the width is 300.
  for (const std::string& variant : variants) AddVariant(kind + "." + variant, all);
  Merge(all, given);

  PageValues passed; // what the definition doesn't ask for itself
  // Taken out of all, so that $name in the lines of the definition doesn't find it, while the base
  // still gets it.
  if (const auto name = all.find("name"); name != all.end() && name->second.text.starts_with("go_")) {
    passed.insert(all.extract(name)); // the name of something whole, not of the text in it
  }
  for (const auto& [name, value] : all) {
    // What the definition asks for ends here, as its own lines use it. Layout goes on in any case,
    // since the object itself has to be placed.
    if (!definition->asked.contains(name) || IsLayout(name)) passed[name] = Fill(value, all, name);
  }
  std::unique_ptr<PageObject> object = BuildKind(base[0], {base.begin() + 1, base.end()}, passed);
  // The base is whole by now, so objects in these lines go into its slot if it has one.
  for (const PageLine& child : definition->line.children) Attach(*object, child, all, *object);
  // Held back until now, because the definition's own lines must still go where the base puts
  // them; only later ones belong in the new slot. Without a slot line the object keeps the slot of
  // its base.
  if (object->nextSlot) object->slot = std::exchange(object->nextSlot, nullptr);
  depth_--;
  return object;
}

// An empty "box", or a component of that name.
std::unique_ptr<PageObject> PageBuilder::BuildPlain(const std::string& component, const PageValues& given) {
  auto object = std::make_unique<PageObject>();
  object->place = place_;
  // The component is added before the class, and Set looks from the back, so a field that both
  // have goes to the class.
  if (component != "box") AddPart(*object, component);
  if (const auto name = given.find("name"); name != given.end()) object->name = name->second.text;
  if (const auto className = given.find("class"); className != given.end()) {
    // A page has the class of its name.
    const std::string& named = className->second.text.empty() ? object->name : className->second.text;
    // An empty class word takes the name of the object. A text that doesn't read as a class name
    // adds no part and leaves className as it is.
    if (IsClassName(named) && AddPart(*object, named)) {
      object->className = named;
      if (!className->second.text.empty()) object->parts.back().place = className->second.place;
    }
  }
  object->isActive = !given.contains("hidden");
  for (const auto& [name, value] : given) {
    if (IsLayout(name)) object->layout[name] = value;
  }
  for (const auto& [name, value] : given) {
    if (!IsLayout(name) && name != "name" && name != "class" && name != "hidden" && name != "oneline") {
      Set(*object, name, value);
    }
  }
  if (const auto line = given.find("oneline"); line != given.end()) { // shrinks rather than breaks
    Set(*object, "bestFit", line->second);
    Set(*object, "horizontalWrap", {"Overflow", line->second.place});
    // The told size becomes the upper bound of the shrinking: fontSize=24 sets bestFitMaxSize to
    // 24 as well.
    if (const auto size = given.find("fontSize"); size != given.end()) Set(*object, "bestFitMaxSize", size->second);
  }
  return object;
}

// A line below another one: a component of that object, an animation or an object in it. The owner is the object
// whose definition the line belongs to.
void PageBuilder::Attach(PageObject& object, const PageLine& line, const PageValues& values, PageObject& owner) {
  // Put back at the end, so that what the caller goes on to do is reported at the caller's line
  // again.
  const std::string_view before = std::exchange(place_, line.place);
  if (line.kind == "+") {
    PageValues fields = ValuesOf(line, values);
    const auto name = fields.extract("name");
    if (name.empty()) {
      Complain("a + names a component");
    } else if (const size_t first = object.parts.size(); AddPart(object, name.mapped().text)) {
      // first is the number of parts before this one was added, so the fields reach the new part
      // alone and not an earlier one with a field of that name.
      for (const auto& [field, value] : fields) Set(object, field, value, first);
    }
  } else if (line.kind == "tween") {
    AddTween(object, line);
  } else if (line.kind == "without") {
    for (const PageLine::Word& word : line.words) object.leftOut.insert(word.text);
  } else if (line.kind == "slot") {
    // A slot line may lie deep in a definition: object is the place that holds it, owner the whole
    // whose later children go there. The word after it names those children that have no name.
    owner.nextSlot = &object;
    if (!line.words.empty()) owner.slotName = line.words[0].text;
  } else {
    AttachObjects(object, line, values, owner);
  }
  place_ = before;
}

// With a count of 3, $i is 0, 1 and 2; a single object gets no number. The lines below the child
// use the surrounding values and owner, since they are written in that definition and not in the
// one of the child's kind.
void PageBuilder::AttachObjects(PageObject& object, const PageLine& line, const PageValues& values, PageObject& owner) {
  PageValues numbered = values;
  for (int i = 0; i < line.count; i++) {
    if (line.count > 1) numbered["i"] = {std::to_string(i), line.place};
    std::unique_ptr<PageObject> child = BuildKind(line.kind, line.variants, ValuesOf(line, numbered));
    for (const PageLine& inner : line.children) Attach(*child, inner, numbered, owner);
    if (child->name.empty()) {
      // The slot's name comes first, then the kind: TextEx|Text gives the name TextEx.
      child->name = object.slotName.empty() ? line.kind.substr(0, line.kind.find('|')) : object.slotName;
    }
    (object.slot ? *object.slot : object).children.push_back(std::move(child));
  }
}

// "TextEx|Text": the first that there is; the others stand for it until then. False when it means nothing.
bool PageBuilder::AddPart(PageObject& object, std::string_view names) {
  const std::vector<std::string> choices = SplitWords(names, '|');
  if (choices.empty() || !IsClassName(choices[0])) {
    Complain("there is no kind and no component '" + std::string(names) + "'");
    return false;
  }
  PageObject::Part part{.className = choices[0], .place = place_};
  for (const std::string& choice : choices) {
    // A class that is known but can't be created is passed over like an unknown one. If no choice
    // is left, type stays null, and the part still carries the first name.
    part.type = ComponentClass::Find(choice);
    if (part.type && part.type->create) break;
    part.type = nullptr;
  }
  if (part.IsMissing()) missing.insert(part.className);
  object.parts.push_back(std::move(part));
  return true;
}

// The last component with such a field gets it, else one that the game doesn't have yet.
void PageBuilder::Set(PageObject& object, std::string_view name, const PageValue& value, size_t firstPart) {
  // Of settings.itemCount only settings has to be a field of the class itself.
  const std::string_view first = name.substr(0, name.find('.'));
  PageObject::Part* taker = nullptr;
  // From the back, so that the newest part wins. One that has the field is preferred to a missing
  // class wherever it lies; among the missing ones the last is kept.
  for (size_t i = object.parts.size(); i-- > firstPart;) {
    PageObject::Part& part = object.parts[i];
    if (part.type && part.type->description->Find(first)) {
      taker = &part;
      break;
    }
    if (part.IsMissing() && !taker) taker = &part;
  }
  if (taker) {
    taker->fields[std::string(name)] = value;
  } else if (!kinds_.awaited.contains(first)) {
    Complain("nothing here has a field '" + std::string(name) + "'");
  }
}

// tween Open fade board:rise, which moves the object "board" instead of its own one. When their object is shown again,
// only those begin anew that repeat, or that began by themselves.
void PageBuilder::AddTween(PageObject& object, const PageLine& line) {
  if (line.words.empty()) return Complain("a tween has a name");
  AddPart(object, "TweenGroup");
  PageObject::Part& group = object.parts.back();
  // Each tween line has added a group of its own. Writing straight into it keeps its fields from
  // reaching another part, as they might by way of Set.
  const auto set = [&](const std::string& name, std::string text, std::string_view place) {
    group.fields[name] = {std::move(text), place};
  };
  set("groupName", line.words[0].text, line.place);
  std::string targets;
  size_t count = 0;
  bool fadesItself = false, beginsAnew = false;
  for (size_t i = 1; i < line.words.size(); i++) {
    const auto& [key, word] = line.words[i];
    if (!key.empty()) {
      set(key, word, line.place);
      beginsAnew |= key == "playOnCreated";
      continue;
    }
    // board:rise is the motion rise for the object board. Without a colon the whole word is the
    // motion, and it moves its own object.
    const size_t colon = word.find(':');
    const std::string name = word.substr(colon == word.npos ? 0 : colon + 1);
    const PageKinds::Definition* motion = kinds_.Find(name);
    if (!motion) {
      Complain("there is no motion '" + name + "'");
      continue;
    }
    for (const PageLine& action : motion->line.children) { // UICanvasGroupAlpha from>to seconds delay Loop
      const std::string entry = EntryName("tweenArray", count);
      // Words left out at the end count as 0, so 0>1 alone has no duration and no delay.
      const auto wordAt = [&](size_t k) { return k < action.words.size() ? action.words[k].text : "0"; };
      const std::string way = wordAt(0);
      // 0>1 goes from 0 to 1. Without an arrow both ends get the whole word.
      const size_t arrow = way.find('>');
      set(entry + "actionType", action.kind, action.place);
      set(entry + "from", way.substr(0, arrow), action.place);
      set(entry + "to", arrow == way.npos ? way : way.substr(arrow + 1), action.place);
      set(entry + "duration", wordAt(1), action.place);
      set(entry + "delay", wordAt(2), action.place);
      if (action.words.size() > 3) set(entry + "animType", wordAt(3), action.place);
      beginsAnew |= action.words.size() > 3;
      // One entry for each action, empty for the own object, so that entries and actions keep the
      // same numbers. A fade with one action and board:rise with two give ",board,board".
      targets += (count > 0 ? "," : "") + (colon == word.npos ? "" : word.substr(0, colon));
      fadesItself |= colon == word.npos && action.kind == "UICanvasGroupAlpha";
      count++;
    }
  }
  // Nothing but commas means that only the own object moves, and the field stays unset.
  if (targets.find_first_not_of(',') != targets.npos) set("tweenArray.targetObject", targets, line.place);
  if (!beginsAnew && !group.fields.contains("resetOnDisable")) set("resetOnDisable", "false", line.place);
  // Without an opacity of its own all that lies around it would fade, too.
  const auto isGroup = [](const PageObject::Part& part) { return part.className == "CanvasGroup"; };
  // group refers into object.parts, so it must not be used any more once another part is added.
  if (fadesItself && std::ranges::none_of(object.parts, isGroup)) AddPart(object, "CanvasGroup");
}
