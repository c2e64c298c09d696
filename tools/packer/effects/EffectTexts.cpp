/*
 * Reads the effect texts into EffectText and EmitterText. The Reader goes over the lines twice:
 * first for the named colours and parts, then for the effects, which may use them wherever they
 * stand. A head line and the indented lines below it form a block. Reading uses a line up word by
 * word, so lines that are needed again are copied first. A TextError drops the effect in which it
 * occurs, becomes a complaint, and reading goes on with the next block.
 */
#include "EffectTexts.h"

#include <algorithm>
#include <optional>

#include "EffectShapes.h"
#include "engine/text/Numbers.h"
#include "tools/packer/texts/TextError.h"

namespace effects {
namespace {

using Area = EmitterText::Area;

// Leads from a word to the field it fills, so ReadWord handles a new word of a known type once it
// has an entry in these tables.
template <class Value>
using Words = std::map<std::string_view, Value EmitterText::*>;

const Words<float> numbers = {{"life", &EmitterText::life},       {"wait", &EmitterText::wait},
                              {"every", &EmitterText::every},     {"up", &EmitterText::up},
                              {"turn", &EmitterText::turn},       {"spread", &EmitterText::spread},
                              {"spin", &EmitterText::spin},       {"beat", &EmitterText::beat},
                              {"stretch", &EmitterText::stretch}, {"bob", &EmitterText::bob}};
const Words<FromTo> ranges = {{"speed", &EmitterText::speed},
                              {"out", &EmitterText::out},
                              {"size", &EmitterText::size},
                              {"alpha", &EmitterText::alpha}};
const Words<engine::Vector3> places = {{"at", &EmitterText::at}, {"move", &EmitterText::move}};
const Words<bool> marks = {{"glow", &EmitterText::isGlowing},
                           {"ahead", &EmitterText::isAhead},
                           {"flat", &EmitterText::isFlat},
                           {"steady", &EmitterText::isSteady}};
// The count says how many numbers follow the word: the first goes to extent.x, a second to
// extent.y.
struct AreaWord {
  Area area;
  int numbers;
};
const std::map<std::string_view, AreaWord> areas = {{"sphere", {Area::Sphere, 1}},
                                                    {"ring", {Area::Ring, 1}},
                                                    {"column", {Area::Column, 2}},
                                                    {"square", {Area::Square, 2}}};

// "word" and "trail" have no number in the list of shapes, so they are asked for separately.
bool IsShape(std::string_view word) {
  return word == "word" || word == "trail" || ShapeNumber(word).has_value();
}

engine::Vector3 TakePlace(TextLine& line) {
  const engine::Vector2 xy = line.TakeTwoNumbers();
  return {xy, line.TakeNumber()};
}

class Reader {
 public:
  std::vector<EffectText> effects;
  std::vector<std::string> complaints;

  Reader(const ContentTexts& texts, const Look& look) : look_(look) {
    const std::vector<TextLine> lines = texts.Lines(".effects.txt");
    ReadShared(lines); // may stand behind what uses it
    for (size_t i = 0; i < lines.size();) {
      size_t end = i + 1;
      while (end < lines.size() && lines[end].indent > 0) end++;
      // Hands over copies of the block's lines. Other heads are passed over, since ReadShared has
      // dealt with them or complained.
      if (lines[i].Peek().text == "effect") ReadOne({lines.begin() + long(i), lines.begin() + long(end)});
      i = end;
    }
  }

 private:
  void ReadShared(const std::vector<TextLine>& lines) {
    // Where indented lines go: the part whose head came last, or nowhere under any other head. The
    // pointer stays valid as parts are added, because a map doesn't move its values.
    std::vector<TextLine>* part = nullptr;
    for (TextLine line : lines) {
      if (line.indent > 0) {
        if (part) part->push_back(line);
        continue;
      }
      part = nullptr;
      try {
        if (line.Skips("colours")) {
          TextValues& colours = colours_[line.TakeWord()];
          // The three colours are given without their names, in just this order.
          for (const char* name : {"light", "main", "deep"}) colours[name] = line.TakeWord();
        } else if (line.Skips("part")) {
          // A second part of the same name adds its lines to the first; colours of the same name
          // replace the earlier ones.
          part = &parts_[line.TakeWord()];
        } else if (line.Peek().text != "effect") {
          line.Fail("'" + line.Peek().text + "' should be effect, part or colours");
        }
      } catch (const TextError& error) {
        complaints.emplace_back(error.what());
      }
    }
  }

  void ReadOne(std::vector<TextLine> lines) {
    try {
      EffectText effect;
      ReadHead(lines[0], effect);
      for (size_t i = 1; i < lines.size(); i++) ReadUse(lines[i], effect);
      // Only effects that were read without error are in the list, so the first good one keeps the
      // name.
      if (std::ranges::count(effects, effect.name, &EffectText::name) > 0)
        lines[0].Fail("there is an effect of that name");
      effects.push_back(std::move(effect));
    } catch (const TextError& error) {
      complaints.emplace_back(error.what());
    }
  }

  void ReadHead(TextLine& line, EffectText& effect) {
    line.Skips("effect");
    effect.place = line.place;
    effect.name = line.TakeWord();
    effect.time = line.TakeNumber();
    // Written as a negation so that it refuses NaN as well.
    if (!(effect.time > 0)) line.Fail("an effect takes some time");
    while (line.HasMore()) {
      if (line.Skips("loop")) {
        effect.loops = true;
      } else if (line.Skips("screen")) {
        effect.isOnScreen = true;
      } else if (line.Skips("always")) {
        effect.isRealTime = true;
      } else if (line.Skips("on")) {
        effect.target = line.TakeWord();
      } else if (line.Skips("stays")) {
        effect.stays = true;
      } else if (line.Skips("hides")) {
        effect.hides.push_back(line.TakeWord());
      } else if (line.Skips("damage")) {
        effect.damageAt = line.TakeNumber();
      } else if (line.Skips("sound")) {
        std::string sound = line.TakeWord();
        // Without "at" the sound starts with the effect.
        effect.sounds.push_back({std::move(sound), line.Skips("at") ? line.TakeNumber() : 0});
      } else {
        // Anything else begins a first emitter on the head line itself, as in "effect hit 1 screen
        // dot 5". ReadUse takes the rest of the line, so the effect's own words must stand before
        // it.
        ReadUse(line, effect);
      }
    }
  }

  // A shape of its own, or the name of some colours and what is shown in them: a shape, or a part with some changes.
  void ReadUse(TextLine& line, EffectText& effect) {
    const TextValues* colours = nullptr;
    // Shapes are tried first, so colours or parts named like a shape can't be reached.
    if (!IsShape(line.Peek().text)) {
      const auto found = colours_.find(line.TakeWord());
      if (found == colours_.end()) line.Fail("this should begin with colours or a shape");
      colours = &found->second;
      if (!line.HasMore()) line.Fail("a shape or a part is missing");
    }
    if (IsShape(line.Peek().text)) return effect.emitters.push_back(ReadEmitter(line, colours));

    const auto part = parts_.find(line.TakeWord());
    if (part == parts_.end()) line.Fail("there is no such part or shape");
    // Read once from the line that uses the part, then applied to each emitter of it.
    const Changes changes = ReadChanges(line);
    // Copies, as the part may be used again. Its lines are read anew each time with the colours of
    // that use, which is how one part appears in several colours. They go straight to ReadEmitter,
    // so a part can't contain another part.
    for (TextLine own : part->second) {
      EmitterText emitter = ReadEmitter(own, colours);
      Change(emitter, changes);
      effect.emitters.push_back(std::move(emitter));
    }
  }

  struct Changes {
    // These values leave an emitter as it is.
    float wide = 1, size = 1, many = 1, wait = 0;
    engine::Vector3 at{0, 0, 0};
  };

  static Changes ReadChanges(TextLine& line) {
    Changes changes;
    while (line.HasMore()) {
      if (line.Skips("wide")) {
        changes.wide = line.TakeNumber();
      } else if (line.Skips("size")) {
        changes.size = line.TakeNumber();
      } else if (line.Skips("many")) {
        changes.many = line.TakeNumber();
      } else if (line.Skips("wait")) {
        changes.wait = line.TakeNumber();
      } else if (line.Skips("at")) {
        changes.at = TakePlace(line);
      } else {
        line.Fail("a part takes wide, size, many, wait and at, not '" + line.Peek().text + "'");
      }
    }
    return changes;
  }

  static void Change(EmitterText& emitter, const Changes& by) {
    // Wide stretches along the ground, size in all directions, and the shift comes last, unscaled:
    // (1, 2, 0) with wide 2, size 3 and at (0, 1, 0) becomes (6, 7, 0).
    emitter.at = emitter.at * engine::Vector3(by.wide, 1, by.wide) * by.size + by.at;
    emitter.move *= by.size;
    emitter.extent *= engine::Vector2(by.wide, 1) * by.size;
    // Only particles that lie flat grow with the width; others would get taller by it.
    const float grown = by.size * (emitter.isFlat ? by.wide : 1);
    for (float* length : {&emitter.size.from, &emitter.size.to}) *length *= grown;
    for (float* speed : {&emitter.speed.from, &emitter.speed.to, &emitter.out.from, &emitter.out.to, &emitter.up}) {
      *speed *= by.size;
    }
    emitter.wait += by.wait;
    // What is wider needs more of them, but rings just grow.
    const float more = by.many * (emitter.isFlat ? 1 : std::min(by.wide, 3.0f));
    // A repeating source gets shorter pauses and keeps its count; one without repeats gets a
    // larger count, rounded and at least 1. With many 1.5, a pause of 0.3 becomes 0.2 and a count
    // of 5 becomes 8. A single particle stays single.
    if (emitter.every > 0) {
      emitter.every /= more;
    } else if (emitter.count > 1) {
      emitter.count = std::max(int(float(emitter.count) * more + 0.5f), 1);
    }
  }

  EmitterText ReadEmitter(TextLine& line, const TextValues* colours) const {
    EmitterText emitter;
    emitter.place = line.place;
    emitter.shape = line.TakeWord();
    // ReadUse has checked this for its own lines, but not for those of a part.
    if (!IsShape(emitter.shape)) line.Fail("there is no shape '" + emitter.shape + "'");
    if (emitter.shape == "word") emitter.word = line.TakeWord();
    // The count has no word of its own, so it must come right after the shape, or after the text
    // of a "word".
    if (line.HasNumber()) emitter.count = int(line.TakeNumber());
    while (line.HasMore()) ReadWord(line, colours, emitter);
    // Only when the line names no colour.
    if (emitter.colours.empty()) {
      for (const char* name : {"$light", "$main"}) emitter.colours.push_back(ColourOf(line, name, colours));
    }
    return emitter;
  }

  void ReadWord(TextLine& line, const TextValues* colours, EmitterText& emitter) const {
    const std::string word = line.TakeWord();
    if (const auto number = numbers.find(word); number != numbers.end()) {
      emitter.*number->second = line.TakeNumber();
    } else if (const auto range = ranges.find(word); range != ranges.end()) {
      const auto [from, to] = line.TakeFromTo();
      emitter.*range->second = {from, to};
    } else if (const auto place = places.find(word); place != places.end()) {
      emitter.*place->second = TakePlace(line);
    } else if (const auto mark = marks.find(word); mark != marks.end()) {
      emitter.*mark->second = true;
    } else if (const auto area = areas.find(word); area != areas.end()) {
      emitter.area = area->second.area;
      emitter.extent.x = line.TakeNumber();
      if (area->second.numbers > 1) emitter.extent.y = line.TakeNumber();
    } else if (word == "skin") {
      emitter.area = Area::Skin;
      emitter.skin = line.TakeWord();
    } else if (word == "colour") {
      for (const std::string& one : SplitWords(line.TakeWord(), '>')) {
        // Adds to the list, so "$light>$deep" gives two colours, in the order of a particle's
        // life.
        emitter.colours.push_back(ColourOf(line, one, colours));
      }
    } else if (const auto spread = word.starts_with('~') ? engine::ParseFloat(word.substr(1)) : std::nullopt) {
      // "~0.2" lets lives differ by up to 0.2 seconds either way. If no number follows the sign,
      // it counts as an unknown word.
      emitter.lifeSpread = *spread;
    } else {
      line.Fail("nobody knows the word '" + word + "'");
    }
  }

  std::string ColourOf(const TextLine& line, std::string_view written, const TextValues* colours) const {
    const Look::Finder find = [&](std::string_view name) {
      // The colours of this use come before those of the look, so $main can mean something else in
      // each use. Without any, only the look is asked.
      const auto own = colours ? colours->find(name) : TextValues::const_iterator();
      return colours && own != colours->end() ? &own->second : look_.Find(name);
    };
    const std::string hex =
        look_.Fill(written, find, [&](std::string_view name) { line.Fail("there is no $" + std::string(name)); });
    // Checked here, while the line is known for the complaint; ColourKeysOf later relies on it.
    if (!ColorOfHex(hex)) line.Fail("'" + std::string(written) + "' should be a colour, #ffcc00 or $gold");
    return hex;
  }

  const Look& look_;
  std::map<std::string, TextValues> colours_;
  std::map<std::string, std::vector<TextLine>> parts_;
};

} // namespace

std::vector<EffectText> ReadEffects(const ContentTexts& texts, const Look& look, std::vector<std::string>& complaints) {
  Reader reader(texts, look);
  // Adds to what the caller has already collected instead of replacing it.
  std::ranges::move(reader.complaints, std::back_inserter(complaints));
  return std::move(reader.effects);
}

} // namespace effects
