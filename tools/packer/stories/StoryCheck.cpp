/*
 * Goes through a finished script and reports what the game couldn't play. Each order is made into
 * a real command, whose parameters are then checked by kind; the texts of talks are measured after
 * that. What can be judged on the spot becomes a complaint, while what depends on assets or
 * records goes to the conversion as a need. Orders that point at pages are looked up in the text
 * of the page files, which is kept after its first use and chosen by the script's number.
 */
#include "StoryCheck.h"

#include <algorithm>

#include "StoryMarks.h"
#include "core/text/CsvReader.h"
#include "engine/text/Format.h"
#include "engine/text/Replace.h"
#include "engine/text/Utf.h"
#include "game/story/script/AdvCommand.h"
#include "tools/packer/NamedAssets.h"
#include "tools/packer/pages/PageScenes.h"

namespace {

using Kind = AdvParamType;

// Empty for kinds that name no asset, which sends CheckParameter on to its other tests. Numbers
// are padded to nine digits, so bg_12 becomes xor/one/background/bg_000000012; what isn't a number
// counts as 0.
std::string PathOf(Kind kind, const std::string& parameter) {
  const auto numbered = [&parameter](std::string_view format, std::string_view start) {
    return engine::Format(std::string(format), engine::ParseInt(engine::Replace(parameter, start, "")).value_or(0));
  };
  switch (kind) {
    case Kind::Background:
      return numbered("xor/one/background/bg_{0:D9}", "bg_");
    case Kind::BGM:
      return numbered("xor/one/bgm/bgm_{0:D9}.sab", "");
    case Kind::Tips:
      return numbered("xor/one/tips/tips_{0:D9}", "tips_");
    case Kind::Chara:
    case Kind::SE:
    case Kind::Effect:
    case Kind::Emotion:
    case Kind::CharaEffect: {
      const std::string name = parameter.substr(0, parameter.find(':'));
      // A name without a path is asked for as it stands; an empty result would let it pass as a
      // kind without assets.
      const std::string path = PathOfNamedAsset(name);
      return path.empty() ? name : path;
    }
    default:
      return "";
  }
}

// The window has three lines of 28 signs, its name plate 10, a choice 20. A row of the log has three lines, too.
constexpr size_t lineLength = 28, lineCount = 3, nameLength = 10, choiceLength = 20;

} // namespace

void StoryCheck::Run() {
  constexpr int lastOfTutorials = 999;
  // A name that isn't a number counts as 0 and so asks for no summary.
  const int number = engine::ParseInt(script_.text.name).value_or(0);
  if (number > lastOfTutorials) { // who skips it reads that
    conversion_.Ask(Need::Kind::Defined, "storysummary/" + std::to_string(number), script_.text.number);
  }
  for (const StoryScript::Row& row : script_.rows) CheckRow(row);
  for (const StoryScript::Talk& talk : script_.talks) {
    CheckText(talk.displayName.empty() ? talk.speaker : talk.displayName, talk.message, talk.line);
  }
}

void StoryCheck::CheckRow(const StoryScript::Row& row) {
  const auto& [name, parameters] = row.order;
  const std::unique_ptr<AdvCommand> command = AdvCommand::Create(name);
  if (!command) return conversion_.Complain("there is no command " + name, row.line);
  const auto kinds = command->paramTypes();
  // The command takes a list of fixed length. The padding stays out of parameters, whose size is
  // still needed to tell how many were written.
  std::vector<std::string> texts = parameters;
  texts.resize(AdvCommand::ParameterCount);
  if (parameters.size() > kinds.size()) {
    conversion_.Complain(name + " has " + std::to_string(kinds.size()) + " parameters at most", row.line);
  } else if (!command->SetParams(texts)) {
    std::string all;
    for (const std::string& text : parameters) all += " " + text;
    conversion_.Complain("a parameter can't be read: " + name + all, row.line);
  } else {
    // Here there are no more parameters than kinds, so kinds[i] exists. An empty parameter counts
    // as left out.
    for (size_t i = 0; i < parameters.size(); i++) {
      if (!parameters[i].empty()) CheckParameter(kinds[i], parameters[i], row.line);
    }
    CheckPages(row);
    if (name == "InGameInitBattleCard") conversion_.Ask(Need::Kind::Defined, "battlecard/" + parameters[1], row.line);
  }
  if (name == "Talk" && parameters.size() > 1) {
    // The name follows the first comma: "a,b" gives b. Without a comma, npos + 1 wraps to 0 and
    // the whole parameter is the name.
    CheckText(std::string_view(parameters[0]).substr(parameters[0].find(',') + 1), parameters[1], row.line);
  }
  if (name == "FullTalk" && SplitWords(engine::Replace(texts[0], "<line>", "\n"), '\n').size() > lineCount) {
    conversion_.Complain("too long for the log: " + texts[0], row.line);
  }
  if (name == "Choices") {
    for (size_t i = 0; i < 3; i++) {
      if (engine::Utf16Length(texts[i]) > choiceLength)
        conversion_.Complain("too long an answer: " + texts[i], row.line);
    }
  }
}

void StoryCheck::CheckParameter(Kind kind, const std::string& parameter, int line) {
  constexpr int marks = 7;
  if (const std::string path = PathOf(kind, parameter); !path.empty()) {
    conversion_.Ask(Need::Kind::AtHand, path, line);
  } else if (kind == Kind::Motion) {
    conversion_.Ask(Need::Kind::Defined, "motion/" + parameter, line);
  } else if (kind == Kind::Spike) {
    // What isn't a number becomes 0 and gets the same complaint as a mark out of range.
    const int mark = engine::ParseInt(parameter).value_or(0);
    if (mark < 1 || mark > marks) conversion_.Complain("the stage has no mark " + parameter, line);
  } else if (kind == Kind::Wait) {
    if (parameter != "Wait") conversion_.Complain("'Wait' is meant, not " + parameter, line);
  } else if (kind == Kind::Fade) {
    if (parameter != "In" && parameter != "Out") conversion_.Complain("'In' or 'Out' is meant, not " + parameter, line);
  } else if (kind == Kind::Time) {
    if (parameter.starts_with('-')) conversion_.Complain("no time is below 0", line);
  }
}

// What stories above pages open, wait for and point at.
void StoryCheck::CheckPages(const StoryScript::Row& row) {
  const auto& [name, parameters] = row.order;
  if (parameters.empty()) return;
  const std::string& what = parameters[0];
  constexpr std::string_view ofPages[] = {"PageChange", "PageCheck", "WaitClosePage", "UnlockPage"};
  constexpr std::string_view ofObjects[] = {"Modal", "ModalMask", "ModalToggle", "FocusBegin", "FocusAdd"};
  if (std::ranges::count(ofPages, name) > 0) {
    // "popup" is accepted without a page of that name.
    if (what != "popup" && !PageScenes(texts_).FindPage(what))
      conversion_.Complain("there is no page " + what, row.line);
  } else if (std::ranges::count(ofObjects, name) > 0) {
    if (!HasWord("", what)) conversion_.Complain("no page has a " + what, row.line);
  } else if (name == "ModalButton" || name == "ModalButtonMask") {
    // Only on the page that it explains is it known which button that is.
    const bool isFirst = parameters.size() < 2 || parameters[1] == "0" || ExplainedPage().empty();
    // With "Buy" and "2" the event is Buy:2 if the story explains a page. Without such a page, or
    // with "0", plain Buy is enough.
    const std::string event = isFirst ? what : what + ":" + parameters[1];
    if (!HasWord("->", event) && !HasWord("event=", what) && !HasWord("Event=", what)) {
      conversion_.Complain("no button sends " + event, row.line);
    }
  }
}

// The page that the story explains when it is first seen; empty for other stories.
std::string StoryCheck::ExplainedPage() const {
  const auto number = engine::ParseInt(script_.text.name);
  // A script whose name isn't a number never enters the loop. The fields are popped in the order
  // of the columns, and the first row with this script's number decides.
  for (CsvReader rows(texts_.Table("subtutorial")); number && !rows.isAllEnd(); rows.NextLine()) {
    std::string key, param, page, script;
    for (std::string* field : {&key, &param, &page, &script}) rows.Pop(*field);
    if (engine::ParseInt(script) == number) return engine::ToLower(page);
  }
  return "";
}

// Joins the page files whose names start with the explained page, or all of them if there is none,
// and adds the kinds files in either case. The line break after each file keeps the last word of
// one from running into the first of the next.
const std::string& StoryCheck::PagesText() {
  if (!pagesText_.empty()) return pagesText_;
  const std::string explained = ExplainedPage();
  for (const ContentTexts::File& file : texts_.Find(".page.txt")) {
    if (explained.empty() || file.name.starts_with(explained)) pagesText_ += file.text + "\n";
  }
  for (const ContentTexts::File& file : texts_.Find(".kinds.txt")) pagesText_ += file.text + "\n";
  return pagesText_;
}

bool StoryCheck::HasWord(std::string_view before, std::string_view word) {
  const std::string &text = PagesText(), whole = std::string(before).append(word);
  const auto isOfWord = [](char c) { return engine::IsLetter(c) || engine::IsDigit(c) || c == '_'; };
  for (size_t at = 0; (at = text.find(whole, at)) != text.npos; at++) {
    const size_t end = at + whole.size();
    // The left edge matters only without a prefix, as "->" or "event=" already marks where the
    // word begins. The right edge is tested in either case: "->Buy" isn't found in "->BuyAll" but
    // is in "->Buy:2", since a colon belongs to no word.
    const bool begins = !before.empty() || at == 0 || !isOfWord(text[at - 1]);
    if (begins && (end == text.size() || !isOfWord(text[end]))) return true;
  }
  return false;
}

void StoryCheck::CheckText(std::string_view speaker, std::string_view text, int line) {
  constexpr std::string_view playerName = "プレイヤー";
  std::string shown = engine::Replace(engine::Replace(std::string(text), "<player>", playerName), "<br>", "\n");
  for (size_t at = 0; (at = shown.find("<e=", at)) != shown.npos; at++) {
    const std::string mark = shown.substr(at + 3, shown.find('>', at) - at - 3);
    // The mark is a motion, a colon and a face, and either may be missing: "wave" has only a
    // motion, ":smile" only a face. Without a colon, npos is cut to the length, so the whole mark
    // is the motion.
    const size_t colon = std::min(mark.find(':'), mark.size());
    FaceType face;
    if (colon < mark.size() && !AdvCommand::TryStringToEnum(mark.substr(colon + 1), face)) {
      conversion_.Complain("there is no face " + mark.substr(colon + 1), line);
    }
    if (colon > 0) conversion_.Ask(Need::Kind::Defined, "motion/" + mark.substr(0, colon), line);
    if (shown.substr(0, at).find("<ruby") != shown.npos) {
      conversion_.Complain("a reading before <e= moves the place where that happens", line);
    }
  }
  // This has to follow the loop above, which still needs the <e= marks. Any "<" that is left
  // afterwards belongs to a mark that isn't known here.
  shown = WithoutMarks(shown, {"e=", "ruby=", "/ruby", "gender="});
  if (shown.find('<') != shown.npos) conversion_.Complain("an unknown mark: " + shown, line);
  size_t lines = 0;
  for (const std::string& part : SplitWords(shown, '\n')) {
    // Rounds up to whole lines of the window: 28 signs take one, 29 take two.
    lines += (engine::Utf16Length(part) + lineLength - 1) / lineLength;
  }
  if (lines > lineCount) conversion_.Complain("too long for the window: " + shown, line);
  // A speaker that starts with a mark isn't measured, as its length here isn't that of a written
  // name.
  if (!speaker.starts_with('<') && engine::Utf16Length(speaker) > nameLength) {
    conversion_.Complain("too long a name: " + std::string(speaker), line);
  }
}
