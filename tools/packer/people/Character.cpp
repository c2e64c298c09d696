/*
 * Reads the texts of characters into colours, styles, clothes and scene words. The reader first
 * indexes the files by name and the wardrobe's sets, then reads people on demand, because one
 * person may be like another whose file comes later. Finished people are kept, so each is built
 * once however many others are like them. Errors in a text become complaints in ReadCharacters,
 * which goes on with the next person.
 */
#include "Character.h"

#include <stdexcept>

#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "tools/packer/texts/TextError.h"

namespace {

class CharacterReader {
 public:
  CharacterReader(const ContentTexts& texts, const Look& look) : look_(look) {
    for (const ContentTexts::File& file : texts.Find(".character.txt")) files_.emplace(file.name, file);
    for (TextLine& line : texts.Lines(".wardrobe.txt")) {
      if (!line.Skips("set")) continue;
      // Taken in a statement of its own, since an assignment evaluates its right side first and
      // TakeRest would swallow the name.
      const std::string name = line.TakeWord();
      sets_[name] = line.TakeRest();
    }
  }

  const Character& Read(const std::string& model, const TextLine* asking = nullptr) {
    if (const auto known = people_.find(model); known != people_.end()) return known->second;
    const auto file = files_.find(model);
    if (file == files_.end()) asking->Fail("there is no text of '" + model + "'");
    // Finds circles: if a is like b and b like a, reading a asks for b, which asks for a again. By
    // then a is in `reading_` but not yet in `people_`, so the insertion fails.
    if (!reading_.insert(model).second) asking->Fail("'" + model + "' is like itself");
    Character person;
    for (TextLine& line : ReadTextLines(file->second.text, file->second.path)) ReadLine(line, person);

    // What nobody told is like something else.
    constexpr std::pair<const char*, const char*> likes[] = {{"coat", "top"}, {"bottom", "top"}, {"hair", "skin"}};
    for (const auto& [colour, other] : likes) {
      if (const auto same = person.colours.find(other); same != person.colours.end()) {
        // Adds a colour only where none was told, so it has to come after all lines are read.
        // Without a top, coat and bottom stay untold.
        person.colours.emplace(colour, same->second);
      }
    }
    person.colours.emplace("trim", look_.HexOf("$gold"));
    // The reference stays good while more people are added, since a map doesn't move its elements.
    return people_[model] = std::move(person);
  }

 private:
  void ReadLine(TextLine& line, Character& person) {
    if (line.Skips("like")) { // the same person in other clothes
      // Replaces the whole person, so whatever was told above this line is lost; "like" belongs
      // before the lines that change something.
      person = Read(line.TakeWord(), &line);
    } else if (line.Skips("height")) {
      person.height = line.TakeNumber();
      person.isFemale = line.TakeWord() == "female";
    } else if (line.Skips("moves")) {
      person.moves = line.TakeWord();
    } else if (line.Skips("eyes")) {
      // The colour is the first word and must be taken before StyleOf, which takes all the rest.
      person.colours["eyes"] = ColourOf(line);
      person.eyes = StyleOf(line, {"tall", "tilt"});
    } else if (line.Skips("hair")) {
      if (line.Skips("none")) return;
      person.colours["hair"] = ColourOf(line);
      person.hair = StyleOf(line, {"fringe", "sweep", "sides", "back", "tail", "twin", "spiky", "ahoge"});
    } else if (line.Skips("wear")) {
      // A new list replaces the one copied by "like" instead of adding to it.
      person.wear.clear();
      for (std::string& part : line.TakeRest()) {
        // Sets are opened one level deep: the name of a set within a set is kept as a plain part.
        if (const auto set = sets_.find(part); set != sets_.end()) {
          person.wear.insert(person.wear.end(), set->second.begin(), set->second.end());
        } else {
          person.wear.push_back(std::move(part));
        }
      }
    } else if (line.Skips("scene")) {
      for (const char* what : {"place", "time", "pose"}) person.scene[what] = line.TakeWord();
    } else {
      // Any other line is pairs of a name and a colour, as many as it holds.
      while (line.HasMore()) {
        const std::string name = line.TakeWord();
        person.colours[name] = ColourOf(line);
      }
    }
  }

  std::string ColourOf(TextLine& line) const {
    try {
      return look_.HexOf(line.TakeWord());
    } catch (const std::invalid_argument& error) {
      // Turns the error of the look into one that ReadCharacters catches. Nothing is returned
      // after it, so Fail must not return.
      line.Fail(error.what());
    }
  }

  static Style StyleOf(TextLine& line, std::initializer_list<std::string_view> known) {
    Style style{line.TakeRest()};
    for (const std::string& word : style.words) {
      // Only words that begin with a letter are checked; numbers such as .055 pass as values of
      // the word before them.
      if (engine::IsLetter(word[0]) && std::ranges::find(known, word) == known.end()) {
        line.Fail("there is no '" + word + "' here");
      }
    }
    return style;
  }

  const Look& look_;
  std::map<std::string, ContentTexts::File> files_;
  std::map<std::string, std::vector<std::string>> sets_;
  std::map<std::string, Character> people_;
  std::set<std::string> reading_;
};

} // namespace

bool Style::Has(std::string_view name) const {
  return std::ranges::find(words, name) != words.end();
}

float Style::Get(std::string_view name, int place, float otherwise) const {
  const auto at = std::ranges::find(words, name);
  // In "fringe 7 .055" the words from fringe to the end are three, so place 2 gives .055 and place
  // 3 gives `otherwise`. A missing name leaves none and gives `otherwise` too.
  return words.end() - at > place ? engine::ParseFloat(at[place]).value_or(otherwise) : otherwise;
}

std::map<std::string, Character> ReadCharacters(const ContentTexts& texts, const Look& look,
                                                std::vector<std::string>& complaints) {
  std::map<std::string, Character> people;
  try {
    CharacterReader reader(texts, look);
    for (const ContentTexts::File& file : texts.Find(".character.txt")) {
      try {
        // The right side is evaluated first, so a text that fails leaves no empty person in the
        // map.
        people[file.name] = reader.Read(file.name);
      } catch (const TextError& error) {
        complaints.emplace_back(error.what());
      }
    }
  } catch (const TextError& error) { // the wardrobe
    // A wrong line there stops the reader's constructor, so nobody is read and the result is
    // empty.
    complaints.emplace_back(error.what());
  }
  return people;
}
