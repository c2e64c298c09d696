// Stories as people write them become what the game plays: scripts, the lines that are spoken above pages, and voices
// that say how lines begin.
#include "StoryKind.h"

#include "StoryBuilder.h"
#include "StoryCheck.h"
#include "StoryWalk.h"
#include "data/tables/AdventureScript.h"
#include "data/tables/TableBytes.h"
#include "engine/text/Format.h"
#include "engine/text/Replace.h"
#include "game/story/script/AdvCommand.h"
#include "tools/packer/Digest.h"
#include "tools/packer/SourceKind.h"
#include "tools/packer/texts/TextError.h"

namespace {

// Makes the script's table. Both checks run first and tell their findings to the conversion; the
// rows are filled after them either way, in the order of the script.
void ConvertScript(const StoryScript& script, const ContentTexts& texts, const std::string& name,
                   Conversion& conversion) {
  StoryCheck(script, texts, conversion).Run();
  StoryWalk(script, conversion).Run();
  std::vector<AdventureScriptRow> rows;
  for (const StoryScript::Row& row : script.rows) {
    AdventureScriptRow& made = rows.emplace_back();
    made.key = int32_t(rows.size());
    made.command = row.order.command;
    made.isAdd = row.isAdd;
    const std::unique_ptr<AdvCommand> command = AdvCommand::Create(made.command);
    const auto kinds = command ? command->paramTypes() : std::span<const AdvParamType>();
    const std::pair<AdvParamType*, std::string*> cells[] = {{&made.paramType1, &made.param1},
                                                            {&made.paramType2, &made.param2},
                                                            {&made.paramType3, &made.param3},
                                                            {&made.paramType4, &made.param4}};
    // The command names the types of its parameters. A parameter past those keeps its text without
    // a type being set, as do all parameters of an unknown command. There are four cells, so a
    // fifth parameter is left out.
    for (size_t i = 0; i < std::min(row.order.parameters.size(), std::size(cells)); i++) {
      if (i < kinds.size()) *cells[i].first = kinds[i];
      *cells[i].second = row.order.parameters[i];
    }
  }
  const TableClassBase& scripts = *TableClassBase::Find("adventurescript");
  const std::unique_ptr<TableAsset> table = scripts.Create();
  scripts.Fill(*table, &rows);
  conversion.Add(AssetType::Table, name, TableToBytes(scripts, *table));
}

// Writes a CSV whose ids count from 1. The message stands in quotes with its own quotes doubled,
// so that a "b" becomes a ""b"" and commas in it don't split the cell. Voice 0 leaves its cell
// empty.
std::string TalkTable(const StoryScript& script) {
  std::string text = "#,id,name,displayName,costume,message,,voiceId,emotion,lockAt\n";
  for (size_t i = 0; i < script.talks.size(); i++) {
    const StoryScript::Talk& talk = script.talks[i];
    text += "," + std::to_string(i + 1) + "," + talk.speaker + "," + talk.displayName + ",,\"" +
            engine::Replace(talk.message, "\"", "\"\"") + "\",," + (talk.voice ? std::to_string(talk.voice) : "") +
            ",,\n";
  }
  return text;
}

// The voices are made as if a text of theirs lay there.
void AddVoices(TextAssets& assets, const std::string& folder, const std::string& name, const std::string& path,
               const std::string& text) {
  constexpr std::string_view ending = ".voices.txt";
  // The text gets the rule and the companion file that a real one with this ending would get. The
  // rule has to be registered before stories are listed.
  const SourceKind::Rule* rule = SourceKind::Find(ending);
  const std::string beside(rule->beside), file = folder + "/" + name + std::string(ending);
  const Source source{file, name, {{file, text}, {beside, assets.texts->Beside(beside)}}};
  Digest digest;
  for (const auto& [_, bytes] : source.files) digest.Add(bytes);
  // The converter holds its own copy of the source, since the locals here are gone when it runs.
  assets.assets.push_back({.path = path,
                           .source = file,
                           .digest = digest.Text(),
                           .convert = [source, rule](Conversion& conversion) { rule->convert(source, conversion); },
                           .isForAnyThread = true});
}

void ListVoices(TextAssets& assets, const StoryScript& script) {
  if (script.voices.empty()) return;
  std::map<std::string, std::map<int, std::string>> voices; // of each speaker, by their numbers
  // Turns the map round: it is sorted by voice and syllables, while the text names each voice
  // once, with its lines in the order of their numbers. Number 7 is written as 007.
  for (const auto& [said, number] : script.voices) voices[said.first][number] = said.second;
  std::string text;
  for (const auto& [voice, lines] : voices) {
    text += "voice " + voice + "\n";
    for (const auto& [number, said] : lines) text += engine::Format("{0:D3} ", number) + said + "\n";
  }
  const std::string folder = "xor/dir/voice_story/" + script.text.name, name = "vc_story_" + script.text.name + "_";
  AddVoices(assets, folder, name, folder + "/" + name, text);
}

// These are gathered over all stories and get an asset each, whose text has a single line. The
// number 123456789 gives the file vc_story_123456789.sab, the name vc_story_1234567 and the line
// number 89.
void ListCommonVoices(TextAssets& assets, const StoryBuilder::CommonVoices& voices) {
  for (const auto& [said, number] : voices) {
    constexpr int inText = 100; // the last two digits stand in the text
    const std::string path = engine::Format("xor/one/voice_story_generic/vc_story_{0:D9}.sab", number);
    AddVoices(assets, path, engine::Format("vc_story_{0:D7}", number / inText), path,
              "voice " + said.first + "\n" + engine::Format("{0:D2} ", number % inText) + said.second + "\n");
  }
}

// Lists the spoken lines, when there are some, and the script. Both converters hold the script
// through the shared pointer, which keeps it alive until the last of them is gone.
void ListScript(TextAssets& assets, const std::shared_ptr<const StoryScript>& script, const std::string& digest) {
  const std::string &path = script->text.path, talks = "talk_" + script->text.name;
  if (!script->talks.empty()) {
    assets.assets.push_back({"xor/one/adv_talk/" + talks, path, digest, [script, talks](Conversion& conversion) {
                               conversion.Add(AssetType::Text, talks, TalkTable(*script));
                             }});
  }
  // A numbered story such as 000000012 becomes adv_script_000000012, while one that is named by a
  // word keeps its bare name.
  const bool isNumbered = engine::IsDigit(script->text.name[0]);
  const std::string name = isNumbered ? "adv_script_" + script->text.name : script->text.name;
  assets.assets.push_back(
      {"xor/one/adv_script/" + name, path, digest, [script, texts = assets.texts, name](Conversion& conversion) {
         ConvertScript(*script, *texts, name, conversion);
       }});
}

// Tells apart all that a script is made of and checked against.
class Digests {
 public:
  explicit Digests(const ContentTexts& texts)
      : cast_(texts.DigestOf({".cast.txt"})), pages_(texts.DigestOf({".page.txt", ".scenes.txt", ".kinds.txt"})) {}

  std::string Of(const WrittenStory& text) const {
    Digest digest;
    digest.Add(cast_);
    // Line numbers count too, as complaints name them: an empty line put in above changes the
    // digest although the words are the same.
    for (const WrittenStory::Line& line : text.lines) digest.Add(line.text + "\n" + std::to_string(line.number));
    const std::string first = text.lines.empty() ? "" : text.lines[0].text;
    // Other stories leave the page texts out, so a change in those doesn't touch their digests.
    if (first == "page" || first.starts_with("battle")) digest.Add(pages_);
    return digest.Text();
  }

 private:
  std::string cast_, pages_;
};

} // namespace

void ListStories(TextAssets& assets) {
  if (assets.texts->Find(".story.txt").empty()) return;
  std::optional<StoryCast> cast;
  try {
    cast.emplace(*assets.texts);
  } catch (const TextError& error) {
    // No story can be built without the cast, so one complaint ends the whole listing.
    assets.complaints.emplace_back(error.what());
    return;
  }
  const Digests digests(*assets.texts);
  StoryBuilder::CommonVoices commonVoices;
  for (WrittenStory& text : WrittenStory::ReadAll(*assets.texts, assets.complaints)) {
    try {
      // Has to come before the build, which takes the text away by move.
      const std::string digest = digests.Of(text);
      const auto script =
          std::make_shared<const StoryScript>(StoryBuilder(*cast, std::move(text), commonVoices).Build());
      ListScript(assets, script, digest);
      ListVoices(assets, *script);
    } catch (const TextError& error) { // the others are whole
      assets.complaints.emplace_back(error.what());
    }
  }
  // Comes after the loop, as each build may add to the common voices.
  ListCommonVoices(assets, commonVoices);
}

static const TextKind stories(ListStories);
