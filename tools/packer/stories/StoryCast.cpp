/*
 * Reads the cast files line by line into people, scenes, readings and sounds, and finds people and
 * scenes by name. An unindented line opens an entry; indented lines add sounds to the person named
 * last, or to anybody.
 */
#include "StoryCast.h"

#include <algorithm>

StoryCast::StoryCast(const ContentTexts& texts) {
  Sounds* says = &anybody;
  // Words go by their position, so "-" keeps the place of one that is left out: "person Ann - v1"
  // has no model but the voice v1.
  const auto orNone = [](TextLine& line) {
    const std::string word = line.HasMore() ? line.TakeWord() : "";
    return word == "-" ? "" : word;
  };
  for (TextLine& line : texts.Lines(".cast.txt")) {
    const std::string word = line.TakeWord();
    // From "smile a b | c" the key smile gets two sounds, "a b" and "c".
    if (line.indent > 0) {
      std::string sound;
      for (const std::string& part : line.TakeRest()) {
        if (part == "|") {
          (*says)[word].push_back(std::exchange(sound, ""));
        } else {
          sound += (sound.empty() ? "" : " ") + part;
        }
      }
      (*says)[word].push_back(sound);
    } else if (word == "place") {
      const std::string name = line.TakeWord(), background = line.TakeWord();
      scenes.push_back({name, "bg_" + background, orNone(line)});
    } else if (word == "reading") {
      const std::string read = line.TakeWord();
      readings.emplace_back(read, line.TakeWord());
    } else if (word == "anybody") {
      says = &anybody;
    } else if (word == "person") {
      Person person{.name = line.TakeWord()};
      person.model = orNone(line);
      person.voice = orNone(line);
      person.sound = orNone(line);
      person.cloud = orNone(line);
      people.push_back(std::move(person));
      // Set anew after each push_back, which may move the elements of people and leave the old
      // pointer dangling.
      says = &people.back().says;
    } else {
      line.Fail("here come place, reading, anybody and person, not '" + word + "'");
    }
  }
}

const StoryCast::Person* StoryCast::FindPerson(std::string_view name) const {
  const auto found = std::ranges::find(people, name, &Person::name);
  return found == people.end() ? nullptr : &*found;
}

const StoryCast::Scene* StoryCast::FindScene(std::string_view name) const {
  const auto found = std::ranges::find(scenes, name, &Scene::name);
  return found == scenes.end() ? nullptr : &*found;
}
