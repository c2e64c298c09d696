/*
 * Reads a piece of music from text and lays its notes out in time. ReadLine collects settings and
 * sections, where each line can use what stands above it; Compose then puts the sections one after
 * another, by the form or, with layers, as they are written. For each section Add appends the
 * chords first and then the notes of its parts, which look their chords up in the score. A reader
 * is used for one text.
 */
#include "ScoreReader.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>

#include "tools/packer/texts/TextError.h"

namespace synth {

namespace {

using Bar = std::vector<std::string>; // its tokens

// What one line lets an instrument play. The player is a name with its instrument, and its address
// also serves to tell players apart.
struct Part {
  Instruments::const_pointer player;
  std::string place;
  float level;
  std::vector<Bar> bars;
};

struct Section {
  std::vector<std::vector<Chord>> chords; // of each bar
  std::vector<Part> parts;
  std::string next; // where the music has layers
};

class ScoreReader {
 public:
  explicit ScoreReader(const Instruments& instruments) : instruments_(instruments) {}

  Score Read(std::string_view text, std::string_view file) {
    for (TextLine& line : ReadTextLines(text, file)) ReadLine(line);
    Compose(file);
    return std::move(score_);
  }

 private:
  void ReadLine(TextLine& line) {
    const std::string word = line.TakeWord();
    if (word == "tempo") {
      score_.tempo = line.TakeNumber();
      if (score_.tempo < 20 || score_.tempo > 400) line.Fail("a tempo is 20 to 400 beats a minute");
    } else if (word == "beats") {
      // A fraction is cut off before the check, so 3.9 becomes 3.
      score_.beats = static_cast<int>(line.TakeNumber());
      if (score_.beats < 1 || score_.beats > 12) line.Fail("a bar has 1 to 12 beats");
    } else if (word == "room") {
      score_.room = line.TakeNumber();
      if (score_.room <= 0) line.Fail("an echo lasts longer than 0 seconds");
    } else if (word == "gain") {
      score_.gain = line.TakeNumber();
    } else if (word == "key") {
      const std::string name = line.TakeWord();
      score_.key = Key::Parse(name);
      if (score_.key.root < 0) line.Fail("'" + name + "' is no key");
    } else if (word == "form") {
      // Kept until all sections are known, since it may name some that are written below it. A
      // later form replaces an earlier one.
      form_ = line;
    } else if (word == "layer") {
      Score::Layer& layer = score_.layers.emplace_back(line.TakeWord(), line.TakeRest());
      for (const std::string& name : layer.instruments) {
        if (!instruments_.contains(name)) line.Fail("there is no instrument '" + name + "'");
      }
    } else if (word == "mode") {
      Score::Mode& mode = score_.modes.emplace_back(line.TakeWord(), line.TakeRest());
      for (const std::string& name : mode.layers) {
        if (std::ranges::find(score_.layers, name, &Score::Layer::name) == score_.layers.end())
          line.Fail("there is no layer '" + name + "'");
      }
    } else if (word == "section") {
      BeginSection(line);
    } else if (!section_) {
      line.Fail("'" + word + "' stands before the first section");
    } else if (word == "chords") {
      ReadChords(line);
    } else {
      ReadPart(word, line);
    }
  }

  // "section B from A" begins with all that A has. With layers, "then C" tells what follows it in place of itself.
  void BeginSection(TextLine& line) {
    const std::string name = line.TakeWord();
    Section section;
    inherited_.clear();
    if (line.Skips("from")) {
      const auto other = sections_.find(line.TakeWord());
      if (other == sections_.end()) line.Fail("there is no section to take from");
      section = other->second;
      for (const Part& part : section.parts) inherited_.push_back(part.player);
    }
    // Set after the copy, so what follows the other section isn't taken over from it.
    section.next = line.Skips("then") ? line.TakeWord() : name;
    if (line.HasMore()) line.Fail("a section has no '" + line.TakeWord() + "'");
    // A section written again replaces the old one but keeps its place in the order.
    if (!sections_.contains(name)) order_.push_back(name);
    section_ = &(sections_[name] = std::move(section));
  }

  void ReadChords(TextLine& line) {
    // Own chords replace those taken over, they aren't added to them.
    section_->chords.clear();
    while (line.HasMore()) {
      if (line.Skips("|")) continue;
      std::vector<Chord>& bar = section_->chords.emplace_back();
      // Each word is a bar and commas divide it evenly, so a word with two names changes the chord
      // in the middle. The key has to be read before, as the chords are parsed with it.
      for (const std::string& name : SplitWords(line.TakeWord(), ',')) {
        if (!Chord::Parse(name, score_.key, bar.emplace_back())) line.Fail("'" + name + "' is no chord");
      }
    }
  }

  void ReadPart(const std::string& word, TextLine& line) {
    const auto player = instruments_.find(word);
    if (player == instruments_.end()) line.Fail("there is no instrument '" + word + "'");
    // The first line for a player drops the parts it took over. The player is then no longer in
    // inherited_, so a second line for it adds to the first.
    if (std::erase(inherited_, &*player)) {
      std::erase_if(section_->parts, [&](const Part& part) { return part.player == &*player; });
    }
    Part part{&*player, line.place, line.TakeNumber(), {}};
    for (bool isNew = true; line.HasMore();) {
      if (line.Skips("|")) {
        isNew = true;
      } else {
        // A bar begins with its first token, not with the "|", so a line can start or end with one
        // and no bar is empty.
        if (isNew) part.bars.emplace_back();
        part.bars.back().push_back(line.TakeWord());
        isNew = false;
      }
    }
    // AddPart divides by the number of bars, so there must be one.
    if (part.bars.empty()) line.Fail("it plays nothing");
    section_->parts.push_back(std::move(part));
  }

  // With layers the sections stand as they are written, and each of them goes on by itself.
  void ComposeLayers() {
    for (const std::string& name : order_) {
      const Section& section = FindSection(name);
      const auto next = std::ranges::find(order_, section.next);
      if (next == order_.end() && section.next != "end") form_.Fail("there is no section '" + section.next + "'");
      // Has to come before Add, while BarCount() is still the bar where this section begins. -1
      // stands for "end".
      score_.sections.push_back({name, BarCount(), static_cast<int>(section.chords.size()),
                                 next == order_.end() ? -1 : static_cast<int>(next - order_.begin())});
      Add(section);
      for (const Part& part : section.parts) {
        const auto plays = [&](const Score::Layer& layer) {
          return std::ranges::find(layer.instruments, part.player->first) != layer.instruments.end();
        };
        // It would be in no recording and nobody would notice.
        if (std::ranges::none_of(score_.layers, plays)) throw TextError(part.place, "it plays in no layer");
      }
    }
    score_.bars = BarCount();
  }

  // Plays the sections as the form says, "intro loop A B", and for an endless piece the beginning of its next round.
  void Compose(std::string_view file) {
    if (!score_.layers.empty()) {
      // There may be no form line here, and complaints need a place.
      form_.place = file;
      if (score_.modes.empty() || order_.empty()) form_.Fail("music with layers needs a mode and a section");
      return ComposeLayers();
    }
    std::vector<const Section*> order;
    size_t loop = 0;
    bool isEndless = false;
    while (form_.HasMore()) {
      if (form_.Skips("loop")) {
        isEndless = true;
        // The section named next is where the loop begins: "intro loop A B" gives 1.
        loop = order.size();
      } else {
        order.push_back(&FindSection(form_.TakeWord()));
      }
    }
    if (order.empty() || (isEndless && loop == order.size())) {
      throw TextError(std::string(file), "no line 'form' says which sections are played");
    }
    for (size_t i = 0; i < order.size(); i++) {
      if (isEndless && i == loop) score_.loopBar = BarCount();
      Add(*order[i]);
    }
    // Taken before the next round is added, so bars is the length of the piece itself. With 4 bars
    // in each of intro, A and B it is 12, and loopBar is 4.
    score_.bars = BarCount();
    if (!isEndless) return;
    // Goes at least one bar past the overlap, so the samples kept behind the loop's end are music
    // too. With 12 bars and an overlap of 3 one more A is enough, as 16 is more than 15. If a
    // round is shorter than the overlap, it starts over at the loop.
    for (size_t i = loop; BarCount() <= score_.bars + score_.Overlap(); i = i + 1 < order.size() ? i + 1 : loop) {
      Add(*order[i]);
    }
  }

  int BarCount() const { return static_cast<int>(score_.chords.size()); }

  const Section& FindSection(const std::string& name) const {
    const auto found = sections_.find(name);
    if (found == sections_.end()) form_.Fail("there is no section '" + name + "'");
    // A section without bars would also keep the loop at the end of Compose from ever getting
    // further.
    if (found->second.chords.empty()) form_.Fail("section '" + name + "' has no chords");
    return found->second;
  }

  void Add(const Section& section) {
    seed_ = 1;
    const size_t first = score_.chords.size();
    // The chords go in before the notes, because AddToken asks ChordAt for them.
    score_.chords.insert(score_.chords.end(), section.chords.begin(), section.chords.end());
    for (size_t i = 0; i < section.parts.size(); i++) {
      // Seeds depend on the part's place and on the note's within it, not on the time in the
      // piece. So a section sounds the same whenever it returns. The first part counts up from
      // 1001, the second from 2001.
      seed_ = static_cast<uint32_t>(1 + 1000 * (i + 1));
      AddPart(section.parts[i], first, section.chords);
    }
  }

  // Tokens of a bar share its time, and one alone is played for each chord; the bars repeat until the section ends.
  void AddPart(const Part& part, size_t first, const std::vector<std::vector<Chord>>& chords) {
    // Each part starts without a chord to lead from, so a section doesn't depend on the one before
    // it.
    led_.clear();
    // A "-" at the very beginning has no note of this part to hold, and must not lengthen another
    // part's.
    held_ = score_.notes.size();
    for (size_t bar = 0; bar < chords.size(); bar++) {
      Bar tokens = part.bars[bar % part.bars.size()];
      // With two chords in the bar, "pad" becomes "pad pad". A lone "-" stays one token and holds
      // for the whole bar. The copy is needed because assign overwrites the element it would read
      // from.
      if (tokens.size() == 1 && tokens[0] != "-") tokens.assign(chords[bar].size(), std::string(tokens[0]));
      // Four tokens last .25 of a bar each, whatever the beats are.
      const double step = 1.0 / double(tokens.size());
      for (size_t i = 0; i < tokens.size(); i++) {
        AddToken(part, tokens[i], double(first + bar) + step * double(i), step, i == 0);
      }
    }
  }

  void AddToken(const Part& part, std::string_view token, double start, double length, bool isFirst) {
    if (token == "-") {
      // Lengthens all notes of the last token, also across a bar line: after "1+3 -" both tones
      // last two steps.
      for (size_t i = held_; i < score_.notes.size(); i++) score_.notes[i].length += length;
      return;
    }
    // Set before the rest is checked, so a "-" after a "." lengthens nothing.
    held_ = score_.notes.size();
    if (token == ".") return;
    float level = part.level * (isFirst ? 1 : .88f);
    if (token.ends_with('!') || token.ends_with('?')) {
      // For a part at level .5, "3!" as the second token gives .5 * .88 * 1.35, about .59.
      level *= token.back() == '!' ? 1.35f : .55f;
      token.remove_suffix(1);
    }
    const Instrument& instrument = part.player->second;
    const auto add = [&](int pitch, bool isTune) {
      score_.notes.push_back(
          {&instrument, part.player->first, part.place, start, length, pitch, isTune, level, ++seed_});
    };
    const Chord& chord = score_.ChordAt(start);
    if (token == "x" && instrument.frequency > 0) {
      add(0, false);
    } else if (token == "pad") {
      // Each chord is chosen near the last one, so led_ has to be carried on from token to token.
      led_ = chord.Near(led_, instrument.octave);
      for (int pitch : led_) add(pitch, false);
    } else {
      for (const std::string& tone : SplitWords(token, '+')) { // "1+3+5", "c4+e4"
        int step = 0;
        // Without a number in front, step stays 0: "3" is the third step of the chord, while "c4"
        // is read as a pitch.
        std::from_chars(tone.data(), tone.data() + tone.size(), step);
        const int pitch = synth::PitchOf(tone);
        if (step < 1 && pitch < 0) throw TextError(part.place, "'" + tone + "' is no tone");
        // Written pitches count as tune, which has CheckHarmony compare them with key and chord.
        // Steps come from the chord and don't need that.
        add(step > 0 ? chord.PitchOf(step, instrument.octave) : pitch, step < 1);
      }
    }
  }

  const Instruments& instruments_;
  Score score_;
  std::map<std::string, Section, std::less<>> sections_;
  std::vector<std::string> order_; // of the sections, as they are written
  // Points into the map, whose elements stay where they are when others are added.
  Section* section_ = nullptr;
  std::vector<Instruments::const_pointer> inherited_; // players whose parts come from another section
  TextLine form_;

  uint32_t seed_ = 1;
  std::vector<int> led_; // the last chord that was led
  size_t held_ = 0;      // from here on, notes still sound
};

} // namespace

// The notes point to the instruments and view their names, so these must live as long as the
// score.
Score ReadScore(std::string_view text, std::string_view file, const Instruments& instruments) {
  return ScoreReader(instruments).Read(text, file);
}

} // namespace synth
