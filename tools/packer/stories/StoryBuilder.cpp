/*
 * Reads a written story line by line and turns it into the rows of a script. The first word of a
 * line chooses its reader; a line without such a word is speech. Some readers add their step at
 * once, while others leave orders in also_, which the next spoken line or choice takes along, so
 * that they begin together with it. Who is loaded, who moves and what the stage remembers is
 * carried from line to line, and a choice saves and restores part of it for each branch. Mistakes
 * end the reading with an error that names the line.
 */
#include "StoryBuilder.h"

#include <algorithm>

#include "Utterance.h"
#include "engine/text/Format.h"
#include "engine/text/Replace.h"
#include "engine/text/Strings.h"
#include "tools/packer/texts/TextError.h"

namespace {

// Several blanks in a row count as one, and a blank text gives no words at all.
std::vector<std::string> WordsOf(std::string_view text) {
  std::vector<std::string> words = SplitWords(text, ' ');
  std::erase(words, "");
  return words;
}

// What stands before the mark and behind it.
std::pair<std::string, std::string> CutAt(const std::string& text, char mark) {
  // Only the first mark cuts; later ones stay in the second part.
  const size_t at = text.find(mark);
  if (at == text.npos) return {text, ""};
  return {text.substr(0, at), text.substr(at + 1)};
}

bool IsNumber(std::string_view text) {
  return engine::ParseDouble(text).has_value();
}

} // namespace

// The stage keeps a reference to the cast, which therefore has to outlive the builder.
StoryBuilder::StoryBuilder(const StoryCast& cast, WrittenStory text, CommonVoices& commonVoices)
    : cast_(cast), commonVoices_(commonVoices), script_{.text = std::move(text)}, stage_(cast) {}

StoryScript StoryBuilder::Build() {
  Begin();
  // at_ is a member because steps and errors take their line number from it, and some readers look
  // at the line that follows.
  for (; at_ < script_.text.lines.size(); at_++) ReadLine(script_.text.lines[at_]);
  // From here on at_ is past the last line, so errors and steps carry the number of the story
  // itself.
  if (!branches_.empty()) Fail("a choice lacks its last line, a single dot");
  EndFocus();
  // The script is moved out, so a builder serves for one story.
  return std::move(script_);
}

void StoryBuilder::Fail(const std::string& problem) const {
  const auto& lines = script_.text.lines;
  // Throws in every case. Callers rely on that and use what they have just checked without an
  // else.
  throw TextError(script_.text.Place(at_ < lines.size() ? lines[at_].number : script_.text.number), problem);
}

// A story begins on its own stage in the dark, above a page, in a battle, or with any command.
void StoryBuilder::Begin() {
  const auto& lines = script_.text.lines;
  const auto [word, rest] = lines.empty() ? std::pair<std::string, std::string>() : CutAt(lines[0].text, ' ');
  // Only "page" and "battle" are used up here. Any other first line is read again by the loop,
  // with "!" as an ordinary command.
  isAbovePage_ = word == "page" || word == "battle";
  if (word == "page") {
    Step(StoryOrder("PageOnMode"));
  } else if (word == "battle") {
    Step(StoryOrder("InGameInitBegin"));
    Step(StoryOrder("InGameInitStage", rest));
  } else if (word != "!") {
    // Stays dark until "open" or a command lights the picture.
    Step(StoryOrder("Fade", "Out", 0, "000000"));
    return;
  }
  if (isAbovePage_) at_ = 1;
  const auto isSpoken = [](const WrittenStory::Line& line) {
    const size_t colon = line.text.find(':');
    return !line.text.starts_with('!') && colon != line.text.npos && line.text.find(' ') > colon;
  };
  if (isAbovePage_ && std::ranges::any_of(lines, isSpoken)) {
    Step(StoryOrder("TalkLoad", "talk_" + script_.text.name));
  }
}

// Steps

void StoryBuilder::AddStep(StoryOrders orders) {
  const auto& lines = script_.text.lines;
  const int line = at_ < lines.size() ? lines[at_].number : script_.text.number;
  bool isAdd = false;
  // The first order starts a new step and the others are marked as added to it. No orders make no
  // step, so callers may pass an empty list.
  for (StoryOrder& order : orders) {
    script_.rows.push_back({std::move(order), isAdd, line});
    isAdd = true;
  }
}

void StoryBuilder::Show(StoryOrders orders) {
  // The window has to come back before what is shown in it, so this order leads the step.
  if (std::exchange(isWindowHidden_, false)) orders.insert(orders.begin(), StoryOrder("MessageShow", "True"));
  AddStep(std::move(orders));
}

void StoryBuilder::HideWindow() {
  Step(StoryOrder("MessageShow", "False"));
  // Remembered until the next Show, however many steps lie between.
  isWindowHidden_ = true;
}

StoryOrders StoryBuilder::Load(const std::vector<std::string>& names) {
  StoryOrders loads;
  for (const std::string& name : names) {
    const StoryCast::Person* person = cast_.FindPerson(name);
    if (!person || person->model.empty()) Fail("nobody on the stage is called " + name);
    // A name is fetched once, until "remove" takes it out of loaded_. Here the name serves twice,
    // after the model.
    if (loaded_.insert(name).second) loads.emplace_back("CharaLoad", person->model, name, name);
  }
  return loads;
}

// Whoever enters in the next scene is fetched while the picture is dark.
void StoryBuilder::LoadWhoEnters() {
  std::vector<std::string> names;
  // Looks from the current line up to "close", or to the end of the story if there is none.
  for (size_t i = at_; i < script_.text.lines.size() && script_.text.lines[i].text != "close"; i++) {
    const std::vector<std::string> words = WordsOf(script_.text.lines[i].text);
    if (words[0] != "enter" || words.size() < 2 || std::ranges::count(names, words[1]) > 0) continue;
    if (cast_.FindPerson(words[1])) names.push_back(words[1]); // else that line tells it
  }
  AddStep(Load(names));
  StoryOrders hides;
  // Also for those loaded earlier, whom Load passes over: they must not be seen before their own
  // line.
  for (const std::string& name : names) hides.emplace_back("CharaFade", name, "Out", 0);
  AddStep(std::move(hides));
}

// The note that the air is full lets "close" stop the effect.
void StoryBuilder::Blow(const std::string& effect) {
  isAirFull_ = true;
  Step(StoryOrder("Effect", effect, 3));
}

void StoryBuilder::EndFocus() {
  // The exchange allows calling this without a focus, or twice, with no second FocusEnd.
  if (std::exchange(isFocused_, false)) Step(StoryOrder("FocusEnd"));
}

std::string StoryBuilder::BackgroundOf(const std::string& scene) const {
  const StoryCast::Scene* found = cast_.FindScene(scene);
  if (!found) Fail("there is no place " + scene);
  return found->background;
}

// Lines

StoryBuilder::Word StoryBuilder::FindWord(const std::string& word) {
  using B = StoryBuilder;
  // A word is what stands before the first blank, so "full:" holds its colon and is found here
  // before the line could be taken for speech. Somebody who shares a name with one of these words
  // couldn't speak with a face behind the name.
  static const std::map<std::string, Word> words{
      {"!", &B::ReadOrder},     {"cast", &B::ReadCast},     {"place", &B::ReadCast},        {"enter", &B::ReadEnter},
      {"leave", &B::ReadLeave}, {"remove", &B::ReadRemove}, {"nearer", &B::ReadNearer},     {"to", &B::ReadTo},
      {"start", &B::ReadStart}, {"bg", &B::ReadBackground}, {"dissolve", &B::ReadDissolve}, {"memory", &B::ReadMemory},
      {"now", &B::ReadNow},     {"air", &B::ReadAir},       {"glow", &B::ReadGlow},         {"lamps", &B::ReadLamps},
      {"flash", &B::ReadFlash}, {"shake", &B::ReadShake},   {"open", &B::ReadOpen},         {"close", &B::ReadClose},
      {"cam", &B::ReadCamera},  {"tilt", &B::ReadTilt},     {"bgm", &B::ReadMusic},         {"se", &B::ReadSound},
      {"wait", &B::ReadWait},   {"full:", &B::ReadFull},    {"full.", &B::ReadFullEnd},     {"?", &B::ReadChoice},
      {"-", &B::ReadBranch},    {".", &B::ReadBranchEnd},   {"focus", &B::ReadFocus},       {"press", &B::ReadPress},
      {"card", &B::ReadCard},   {"turn", &B::ReadTurn},
  };
  const auto found = words.find(word);
  return found == words.end() ? nullptr : found->second;
}

void StoryBuilder::ReadLine(const WrittenStory::Line& line) {
  const auto [word, rest] = CutAt(line.text, ' ');
  if (const Word read = FindWord(word)) {
    (this->*read)(std::string(engine::Trim(rest)));
    return;
  }
  // Without a colon there is no speaker, and a colon at the very beginning leaves the name empty.
  const size_t colon = line.text.find(':');
  if (colon == line.text.npos || colon == 0) Fail("'" + word + "' is no word of stories, and nobody speaks");
  // Feelings and marks may hold a colon, too: the first one ends the head.
  Say(line.text.substr(0, colon), std::string(engine::Trim(line.text.substr(colon + 1))));
}

void StoryBuilder::ReadOrder(const std::string& rest) {
  StoryOrders orders; // that begin together
  bool isNext = true;
  // "Fade In 1 & Se bell" gives two orders that begin together: Fade with In and 1, and Se with
  // bell. The first word after the start or an & is the command, the rest are its parameters.
  for (const std::string& word : WordsOf(rest)) {
    if (word == "&") {
      isNext = true;
    } else if (std::exchange(isNext, false)) {
      orders.emplace_back(word);
      // Whatever its parameter is, the next Show then puts a MessageShow of its own in front.
      if (word == "MessageShow") isWindowHidden_ = true;
    } else {
      orders.back().parameters.push_back(word);
    }
  }
  // Also catches an empty line and an & at the end.
  if (isNext) Fail("behind ! and & stands a command");
  AddStep(std::move(orders));
}

// "ガレン Normal 2: ...": who speaks, with which face, motion and feeling. All others look, and stop what they did.
void StoryBuilder::Say(const std::string& head, std::string text) {
  std::vector<std::string> words = WordsOf(head);
  const auto [speaker, displayName] = CutAt(words[0], '/');
  words.erase(words.begin());
  std::string asked;
  // "!joy" asks for that feeling and a lone "!" for none. The first one counts, and all are taken
  // out, so that face and motion keep their places wherever the mark stood.
  std::erase_if(words, [&asked](const std::string& word) {
    if (word.starts_with('!') && asked.empty()) asked = word.size() > 1 ? word.substr(1) : "-";
    return word.starts_with('!');
  });
  // Missing words become empty ones. This must come before the references below, since growing the
  // list could move its words.
  words.resize(std::max<size_t>(words.size(), 2));
  const std::string &face = words[0], &motion = words[1];

  std::string timed; // "{0.5 テオ Shy}": another's face after half a second
  for (size_t start; (start = text.find('{')) != text.npos;) {
    const size_t end = text.find('}', start);
    const std::vector<std::string> parts = WordsOf(text.substr(start + 1, end - start - 1));
    if (end == text.npos || parts.size() != 3) Fail("between { and } stand seconds, a name and a face");
    // The example becomes "Face,0.5,テオ,,Shy"; several are parted by line breaks.
    timed += (timed.empty() ? "" : "\n") + ("Face," + parts[0]) + "," + parts[1] + ",," + parts[2];
    while (start > 0 && text[start - 1] == ' ') text.erase(--start, 1);
    // The end is looked for again, because removing blanks before the brace has shifted it.
    text.erase(start, text.find('}', start) - start + 1);
  }
  text = engine::Trim(text);
  // Above a page there are no people to direct: motion, feeling and timed faces are left out.
  if (isAbovePage_) return SayAbovePage(speaker, displayName, text, face.empty() ? "Normal" : face);

  StoryOrders orders;
  const auto add = [&orders](StoryOrders more) { std::ranges::move(more, std::back_inserter(orders)); };
  for (const StoryCast::Person& person : cast_.people) {
    // Only those who are loaded and had a motion are put back to 0, the speaker excepted.
    const bool isStill = person.name == speaker || !moving_.contains(person.name) || !loaded_.contains(person.name);
    if (!isStill) orders.emplace_back("CharaMotion", person.name, 0);
  }
  std::erase_if(moving_, [&speaker](const std::string& who) { return who != speaker; });
  // Must come before the face below, which asks whether this look has turned the speaker aside.
  // speaker_ still holds who spoke before.
  add(stage_.Look(speaker, text, speaker_));
  if (!face.empty()) {
    orders.emplace_back("CharaFace", speaker, face);
    if (stage_.LooksAside(speaker)) orders.back().parameters.emplace_back("True");
  }
  // Marks of this kind in the text need a motion order even if the head names none; it is 0 then.
  if (!motion.empty() || text.find("<e=") != text.npos) {
    orders.emplace_back("CharaMotion", speaker, motion.empty() ? "0" : motion);
    moving_.insert(speaker);
  }
  // The row count is taken before this line's own rows are added.
  add(stage_.Feel(speaker, face, motion, text, asked, script_.rows.size()));
  // Asked before also_ is emptied below, so that the stage doesn't move the camera against the
  // line's own order.
  const bool isCameraOrdered = std::ranges::count(also_, "CameraSlide", &StoryOrder::command) > 0;
  add(stage_.FollowWithCamera(speaker, face, speaker_, isCameraOrdered, !branches_.empty()));
  add(std::exchange(also_, {}));
  const StoryCast::Person* person = cast_.FindPerson(speaker);
  // The person's own sound comes with each of their lines here; ReadEnter counts on that.
  if (person && !person->sound.empty()) orders.emplace_back("Se", person->sound);
  if (person && !person->cloud.empty()) orders.emplace_back("Shake", speaker, .5, "(0.02,0,0)", "(13,0,0)");

  const std::string name = speaker == "*" ? "<player>" : displayName.empty() ? speaker : speaker + "," + displayName;
  // Takes the text as written, before readings put tags into it.
  const std::string voice = Hear(speaker, face, text);
  orders.emplace_back("Talk", name, TellReadings(text));
  // An empty voice is still passed if timed faces follow, since parameters are known by their
  // place.
  if (!voice.empty() || !timed.empty()) orders.back().parameters.push_back(voice);
  if (!timed.empty()) orders.back().parameters.push_back(timed);
  Show(std::move(orders));
  // Last, because looks and camera above needed the one before.
  speaker_ = speaker;
}

void StoryBuilder::SayAbovePage(const std::string& speaker, const std::string& displayName, const std::string& text,
                                const std::string& face) {
  // Looks through the talks so far, so this must come before the new one is added.
  const bool hasSpoken = std::ranges::count(script_.talks, speaker, &StoryScript::Talk::speaker) > 0;
  StoryScript::Talk talk{speaker, displayName, TellReadings(text), face, 0, script_.text.lines[at_].number};
  // Who begins is heard; each voice here is a bundle of its own.
  const std::string said = hasSpoken ? "" : UtteranceOf(cast_, speaker, face, talk.message);
  if (!said.empty()) {
    constexpr int first = 1001;
    const StoryScript::Said key{cast_.FindPerson(speaker)->voice, said};
    // The same words in the same voice keep their number. A new pair takes the next: the first is
    // 1001, the second 1002.
    talk.voice = commonVoices_.emplace(key, first + int(commonVoices_.size())).first->second;
  }
  script_.talks.push_back(std::move(talk));
  // Talks are counted from 1, so the size after adding is the number of this one.
  StoryOrders orders{StoryOrder("Talk", int(script_.talks.size()))};
  std::ranges::move(std::exchange(also_, {}), std::back_inserter(orders));
  Show(std::move(orders));
}

std::string StoryBuilder::Hear(const std::string& speaker, const std::string& face, const std::string& text) {
  const std::string said = UtteranceOf(cast_, speaker, face, text);
  if (said.empty()) return "";
  const StoryScript::Said key{cast_.FindPerson(speaker)->voice, said};
  // Numbered from 1 within the story; a repeated utterance finds its old number and needs no
  // second recording. The third different one ends in "_003".
  const int number = script_.voices.emplace(key, int(script_.voices.size()) + 1).first->second;
  return "vc_story_" + script_.text.name + engine::Format("_{0:D3}", number);
}

std::string StoryBuilder::TellReadings(std::string text) {
  if (text.find("<e=") != text.npos) return text; // their places are counted in signs, these tags included
  for (const auto& [word, reading] : cast_.readings) {
    const size_t at = text.find(word);
    // Only the first place in the story gets the reading. The order of the two tests matters: a
    // word that isn't in this text must not be marked as read.
    if (at == text.npos || !read_.insert(word).second) continue;
    text.replace(at, word.size(), "<ruby=" + reading + ">" + word + "</ruby>");
  }
  return text;
}

// People

void StoryBuilder::ReadCast(const std::string& rest) {
  struct Member {
    std::string name, mark, face;
  };
  std::vector<Member> members;
  std::vector<std::string> names;
  // All members are checked before the first step is added.
  for (const std::string& part : SplitWords(rest, ',')) {
    const std::vector<std::string> words = WordsOf(part);
    if (words.size() != 3) Fail("'" + part + "' should be a name, a mark and a face");
    members.push_back({words[0], words[1], words[2]});
    names.push_back(words[0]);
  }
  AddStep(Load(names));
  StoryOrders places, fades;
  for (const Member& member : members) {
    places.emplace_back("Chara", member.name, member.mark, 0, member.face);
    fades.emplace_back("CharaFade", member.name, "In", 0);
    // A mark that isn't a number counts as 0 for the stage, while the order keeps it as written.
    stage_.Put(member.name, engine::ParseInt(member.mark).value_or(0));
    moving_.erase(member.name);
  }
  // All are placed in one step before they are shown together in the next.
  AddStep(std::move(places));
  AddStep(std::move(fades));
}

void StoryBuilder::ReadEnter(const std::string& rest) {
  const std::vector<std::string> words = WordsOf(rest);
  if (words.size() != 3) Fail("behind enter stand a name, a mark and a face");
  const std::string &name = words[0], &face = words[2];
  const int mark = engine::ParseInt(words[1]).value_or(0);
  // Fails for a name without a person or model, so the person can be used below without a check.
  // Mostly it adds nothing, if "open" has already fetched them.
  AddStep(Load({name}));
  stage_.Put(name, mark);
  const StoryOrder place("Chara", name, mark, 0, face);
  const StoryCast::Person& person = *cast_.FindPerson(name);
  if (!person.cloud.empty()) {
    StoryOrders orders{place, StoryOrder("Effect", person.cloud, mark)};
    const auto& lines = script_.text.lines;
    // Say gives the sound with the line itself; without this test it would be heard twice.
    const bool speaksNext = at_ + 1 < lines.size() && lines[at_ + 1].text.starts_with(name);
    if (!speaksNext) orders.emplace_back("Se", person.sound);
    orders.emplace_back("CharaFade", name, "In", .5);
    AddStep(std::move(orders));
  } else if (person.IsEnemy()) {
    Step(place, StoryOrder("CharaFade", name, "In", .6));
  } else { // from the side on which there is more room
    // Marks 4 and 5 come from the right, 1 and 2 from the left. Mark 3 comes from the left unless
    // somebody stands there; the one who enters is already placed but isn't left of 3.
    const bool isFromRight = mark > 3 || (mark == 3 && stage_.HasSomebodyLeftOf(3));
    const std::string away = isFromRight ? "(0.45,0,0)" : "(-0.45,0,0)",
                      back = isFromRight ? "(-0.45,0,0)" : "(0.45,0,0)";
    // Slides are relative and these two cancel out: .45 metres off the mark without time, then
    // back to it during the fade.
    Step(place, StoryOrder("CharaSlide", name, away, 0));
    Step(StoryOrder("CharaFade", name, "In", .35), StoryOrder("CharaSlide", name, back, .45));
  }
}

void StoryBuilder::ReadLeave(const std::string& rest) {
  // Asked before the removal, as the side to leave by depends on the mark. The person stays
  // loaded, so entering again fetches nothing.
  const std::optional<int> mark = stage_.MarkOf(rest);
  if (!mark) Fail(rest + " isn't there");
  stage_.Remove(rest);
  Step(StoryOrder("CharaFade", rest, "Out", .4),
       StoryOrder("CharaSlide", rest, *mark > 3 ? "(0.45,0,0)" : "(-0.45,0,0)", .45));
}

void StoryBuilder::ReadRemove(const std::string& rest) {
  Step(StoryOrder("CharaDelete", rest));
  // Forgets all that is known of the person, so that a later "enter" loads them anew.
  loaded_.erase(rest);
  moving_.erase(rest);
  stage_.Remove(rest);
  stage_.ForgetLook(rest);
}

void StoryBuilder::ReadNearer(const std::string& rest) {
  const auto [who, way] = CutAt(rest, ' ');
  // Without a number it is a quarter of a metre; one that can't be read moves nobody.
  const double metres = way.empty() ? .25 : engine::ParseDouble(way).value_or(0);
  also_.emplace_back("CharaSlide", who, "(0,0," + engine::ToText(-metres) + ")", .4);
}

void StoryBuilder::ReadTo(const std::string& rest) {
  const auto [who, way] = CutAt(rest, ' ');
  if (!IsNumber(way)) Fail("behind to stand a name and metres to the right");
  // The stage isn't told: looks and camera go on counting from the mark.
  also_.emplace_back("CharaSlide", who, "(" + engine::ToText(*engine::ParseDouble(way)) + ",0,0)", .5);
}

void StoryBuilder::ReadStart(const std::string& rest) {
  // A short hop that waits for the next line, so that it begins with the words.
  also_.emplace_back("Shake", rest, .3, "(0,0.03,0)", "(0,5,0)");
}

// The place

void StoryBuilder::ReadBackground(const std::string& rest) {
  Step(StoryOrder("Background", BackgroundOf(rest)));
  // BackgroundOf has already failed for an unknown scene, so the second search finds one.
  if (const std::string& air = cast_.FindScene(rest)->air; !air.empty()) Blow(air);
}

void StoryBuilder::ReadDissolve(const std::string& rest) {
  // A step of its own, unlike "now" and "memory", whose change of picture begins with the next
  // line.
  Step(StoryOrder("Background", BackgroundOf(rest), 1.2, "", "Wait"));
}

void StoryBuilder::ReadMemory(const std::string& rest) {
  constexpr int oldColours = 23;
  also_.emplace_back("Background", BackgroundOf(rest), 1, oldColours);
}

void StoryBuilder::ReadNow(const std::string& rest) {
  also_.emplace_back("Background", BackgroundOf(rest), 1);
}

void StoryBuilder::ReadAir(const std::string& rest) {
  Blow("ef_adv_" + rest);
}

// A lamp answers: at that mark, or where the last speaker stands.
void StoryBuilder::ReadGlow(const std::string& rest) {
  // Right after a choice the last speaker is "choice", who has no mark, so the lamp in the middle
  // answers.
  const int mark = engine::ParseInt(rest).value_or(stage_.MarkOf(speaker_).value_or(3));
  Step(StoryOrder("Se", "se_lamp"), StoryOrder("Effect", "ef_adv_lamp", mark));
}

void StoryBuilder::ReadLamps(const std::string&) {
  Step(StoryOrder("Se", "se_60500009"), StoryOrder("Effect", "ef_adv_lamp", 3, "(0,0,0)", 1.8),
       StoryOrder("Effect", "ef_adv_sparks", 3));
  // As in Blow: "close" then stops the effects.
  isAirFull_ = true;
}

void StoryBuilder::ReadFlash(const std::string& rest) {
  Step(StoryOrder("Fade", "Out", .25, "ffffff"));
  // Changed between the two fades, while the picture is white, so that nobody sees the change.
  if (!rest.empty()) Step(StoryOrder("Background", BackgroundOf(rest)));
  Step(StoryOrder("Fade", "In", .9, "ffffff"));
}

void StoryBuilder::ReadShake(const std::string& rest) {
  Step(StoryOrder("CameraShake", rest, "(0.05,0.03,0)", "(9,13,0)"));
}

// The picture appears; "open rise": the camera comes down to the people meanwhile.
void StoryBuilder::ReadOpen(const std::string& rest) {
  static const std::map<std::string, std::string> starts{
      {"rise", "(0,0.34,0.2)"}, {"left", "(-0.5,0.05,0.3)"}, {"right", "(0.5,0.05,0.3)"}, {"far", "(0,0.05,-0.4)"}};
  static constexpr const char* taken[] = {"rise", "left", "right"};
  // Before the fade, so that loading and hiding happen in the dark.
  LoadWhoEnters();
  const bool isFirst = !std::exchange(isOpened_, true);
  const int number = engine::ParseInt(script_.text.name).value_or(0);
  // Only the first "open" without a word takes a camera start, chosen by the story's number: 101
  // leaves 2 and comes from the right. Names that aren't numbers count as 0 and take "rise". Later
  // ones without a word just fade in.
  const auto start = starts.find(rest.empty() && isFirst ? taken[number % 3] : rest);
  if (start == starts.end() && !rest.empty()) Fail("the camera comes from rise, left, right or far");
  const StoryOrder fade("Fade", "In", .8, "000000");
  if (start == starts.end()) return Step(fade);
  // Jumps to the start while it is dark. The stage isn't told of either slide, which fits as long
  // as it believes the camera is at home, where the second one ends.
  Step(StoryOrder("CameraSlide", start->second, 0));
  Step(fade, StoryOrder("CameraSlide", "(0,0,0)", 1.5));
}

void StoryBuilder::ReadClose(const std::string&) {
  Step(StoryOrder("Fade", "Out", .8, "000000"));
  HideWindow();
  // After the fade, since the camera jumps home and the tilt is undone at once.
  StoryOrders orders = stage_.Reset();
  if (std::exchange(isAirFull_, false)) orders.emplace_back("EffectStop");
  AddStep(std::move(orders));
}

void StoryBuilder::ReadCamera(const std::string& rest) {
  StageCraft::Point to = StageCraft::home;
  const std::vector<std::string> words = WordsOf(rest);
  if (!words.empty() && stage_.MarkOf(words[0])) {
    // With a closeness that can't be read, 0 is used, and the camera only moves aside.
    to = words.size() > 1 ? stage_.Near(words[0], engine::ParseDouble(words[1]).value_or(0)) : stage_.Near(words[0]);
  } else if (!words.empty()) {
    const std::vector<std::string> numbers = SplitWords(rest, ',');
    if (numbers.size() != 3 || !std::ranges::all_of(numbers, IsNumber)) Fail("the camera can't go to " + rest);
    // Three numbers parted by commas, as "0.2,0.1,0.5": right, up, and towards the people. No
    // words at all mean home.
    to = {*engine::ParseDouble(numbers[0]), *engine::ParseDouble(numbers[1]), *engine::ParseDouble(numbers[2])};
  }
  // If the camera is already there no order is added.
  std::ranges::move(stage_.MoveCamera(to, .9), std::back_inserter(also_));
  // Otherwise a camera lent to tears would go home with the next speaker, away from the place
  // ordered here.
  stage_.KeepCamera();
}

void StoryBuilder::ReadTilt(const std::string& rest) {
  // The tilt isn't among what is saved for branches, and a relative roll needs to know the one
  // before.
  if (!branches_.empty()) Fail("the camera would lean in one branch only");
  std::ranges::move(stage_.Lean(engine::ParseDouble(rest).value_or(0)), std::back_inserter(also_));
}

// Sounds

void StoryBuilder::ReadMusic(const std::string& rest) {
  Step(rest == "stop" ? StoryOrder("Bgm", 30010001, "Stop") : StoryOrder("Bgm", rest));
}

void StoryBuilder::ReadSound(const std::string& rest) {
  Step(StoryOrder("Se", rest));
}

void StoryBuilder::ReadWait(const std::string& rest) {
  Step(StoryOrder("Wait", rest));
}

// Texts and answers

void StoryBuilder::ReadFull(const std::string& rest) {
  // Goes through Show, so a hidden window comes back first. Orders in also_ go on waiting for a
  // spoken line or a choice.
  Show({StoryOrder("FullTalk", rest)});
}

void StoryBuilder::ReadFullEnd(const std::string&) {
  Step(StoryOrder("FullTalkClear"));
}

void StoryBuilder::ReadChoice(const std::string& rest) {
  constexpr size_t most = 3;
  std::vector<std::string> answers;
  for (const std::string& answer : SplitWords(rest, '|')) answers.emplace_back(engine::Trim(answer));
  if (answers.empty() || answers.size() > most) Fail("there are one to three answers");
  const int count = int(answers.size());
  // Missing answers become empty texts, so the question's name is the fourth parameter for one
  // answer as for three.
  answers.resize(most);
  // Comes before the stage is saved below, so each branch begins with everybody looking ahead.
  StoryOrders orders = stage_.LookAhead();
  std::ranges::move(std::exchange(also_, {}), std::back_inserter(orders));
  orders.emplace_back("Choices", answers[0], answers[1], answers[2], "Q" + std::to_string(++questions_));
  AddStep(std::move(orders));
  speaker_ = "choice";
  const auto& lines = script_.text.lines;
  // Without a "-" behind it a choice has no branches, and the story goes on in the same way after
  // each answer.
  if (at_ + 1 < lines.size() && lines[at_ + 1].text == "-") {
    branches_.push_back({questions_, 0, count, moving_, {}, stage_.BeginBranches()});
  }
}

void StoryBuilder::ReadBranch(const std::string&) {
  if (branches_.empty()) Fail("- stands behind a choice, before the lines of each answer");
  Branches& branches = branches_.back();
  const std::string name = "Q" + std::to_string(branches.number);
  // From the second "-" on, the branch before must jump over the rest. With question 1 the rows
  // are Q1_1, its lines, GoToLabel Q1_End, Q1_2 and so on.
  if (branches.branch > 0) {
    stage_.EndBranch(branches.stage);
    Step(StoryOrder("GoToLabel", name + "_End"));
  }
  branches.branch++;
  // Collects who moved in the branch that ends here, before the list goes back to what it was at
  // the choice.
  branches.movedInAny.insert(moving_.begin(), moving_.end());
  moving_ = branches.movingBefore;
  // The first line of each branch follows the answer, not the last speaker of the branch above it.
  speaker_ = "choice";
  Step(StoryOrder("LabelPoint", name + "_" + std::to_string(branches.branch)));
}

void StoryBuilder::ReadBranchEnd(const std::string&) {
  if (branches_.empty()) Fail("a dot ends a choice, and there is none");
  // Choices can lie inside each other; a dot ends the innermost.
  Branches branches = std::move(branches_.back());
  branches_.pop_back();
  // The last branch needs no jump, as the end label follows it directly.
  stage_.EndBranch(branches.stage);
  stage_.EndBranches(branches.stage);
  // Each answer needs its own label to go to, even if its branch has no lines.
  if (branches.branch != branches.count) {
    Fail(std::to_string(branches.count) + " answers have " + std::to_string(branches.branch) + " branches");
  }
  // Whoever moved in any branch may still be moving, so the next line stops them all, except its
  // speaker.
  moving_.insert(branches.movedInAny.begin(), branches.movedInAny.end());
  Step(StoryOrder("LabelPoint", "Q" + std::to_string(branches.number) + "_End"));
}

// Pages and battles

void StoryBuilder::ReadFocus(const std::string& rest) {
  // Ends an earlier focus first, so that one at most is open.
  EndFocus();
  isFocused_ = true;
  Step(StoryOrder("FocusBegin", rest));
}

void StoryBuilder::ReadPress(const std::string& rest) {
  EndFocus();
  HideWindow();
  // The event ends at the first blank; all behind it is the id, which may be empty.
  const auto [event, id] = CutAt(rest, ' ');
  Step(StoryOrder("ModalButton", event, id));
}

void StoryBuilder::ReadCard(const std::string& rest) {
  const std::vector<std::string> words = WordsOf(rest);
  if (words.size() != 4) Fail("behind card stand a place, a card, its life and the time of its first turn");
  Step(StoryOrder("InGameInitBattleCard", words[0], words[1]));
  // Life and time follow in a second step, once the card has been placed.
  Step(StoryOrder("InGameInitBattleCardParam", words[2], words[3]));
}

void StoryBuilder::ReadTurn(const std::string& rest) {
  const std::vector<std::string> words = WordsOf(rest);
  // Three words are fixed and the rest come in pairs, so the count is odd: 3 for a turn that hits
  // nobody, 5 for one hit, 7 for two.
  if (words.size() < 3 || words.size() % 2 == 0)
    Fail("behind turn stand who, what, the next time, and whom it hits how hard");
  Step(StoryOrder("InGameActionSkill", words[0], words[1]));
  // "a b 5 c 20" gives the skill b of a, the hit of 20 on c, the end of the turn, and last the
  // time 5, at which a acts next.
  for (size_t i = 3; i + 1 < words.size(); i += 2) {
    Step(StoryOrder("InGameActionDefence", words[i], words[i + 1], "false"));
  }
  Step(StoryOrder("InGameActionTurn"));
  Step(StoryOrder("InGameActionTimeNext", words[0], words[2]));
}
