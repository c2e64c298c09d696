/*
 * Carries out the script commands for lines, choices, jumps, sounds and pauses. Text goes to
 * `screen`, whose task ends the wait for a message, while `player` keeps the loaded lines and
 * moves the script to a label. TalkLoadCmd has to run before a line is asked for by its number,
 * since TalkCmd and FullTalkCmd look it up with GetTalkItem. Sounds and voices are started without
 * waiting for their end.
 */
#include "data/tables/CharaTables.h"
#include "engine/base/Log.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Replace.h"
#include "game/session/MaintenanceManager.h"
#include "game/story/script/AdventurePlayer.h"
#include "game/story/script/IAdventureUIFacade.h"
#include "game/story/script/ScriptCommand.h"
#include "sound/SoundManagerEx.h"

// What is said and heard, what the player chooses, and where the script goes on.

using engine::Answer;
using engine::Task;
using namespace ScriptParameters;

namespace {

// A line as the script has it: who speaks, the text, its voice or number. Without a text it is the line of that number
// that TalkLoad has brought; the number alone will do.
struct TalkCmd final : ScriptCommand<2, Text<>, Text<>, Text<>, Text<>> {
  Task<> Do(std::string speaker, std::string text, std::string voice, std::string cmds) override {
    // "12" as the speaker becomes the voice, and a text beside it is dropped. So talkNo turns into
    // 12 below and GetTalkItem(12) supplies the speaker and the text. This has to come before
    // voice is examined.
    if (engine::ParseInt(speaker)) {
      voice = speaker;
      text.clear();
    }
    const bool isVoice = voice.starts_with("vc"), isMouthShut = text.starts_with('#');
    const int32_t talkNo = isVoice ? 0 : engine::ParseInt(voice).value_or(0);
    // isMouthShut counts as 1 or 0, so substr takes off just the "#": "#Hm<br>well" becomes "Hm",
    // a line break and "well".
    text = engine::Replace(text.substr(isMouthShut), "<br>", "\n");
    const TalkTextData::TalkItem* loaded = text.empty() ? player->GetTalkItem(talkNo) : nullptr;
    // Neither a text nor a loaded line: the command ends without touching the message that is
    // showing.
    if (text.empty() && !loaded) co_return;
    if (loaded) {
      // The display name goes before the plain one, and both replace whatever speaker the script
      // gave.
      speaker = loaded->displayName.empty() ? loaded->name : loaded->displayName;
      text = loaded->message;
    }
    // The voice is passed on only if it starts with "vc"; a number has already gone in as talkNo.
    screen->SetMessage(talkNo, speaker, text, isVoice ? voice : "", !isMouthShut, cmds);
    if (loaded) {
      const auto row = CharaContainer::Find(loaded->charaId);
      // Only a loaded line has a charaId, so a line written in the script leaves the card image as
      // it is. A character without a row gives image 0.
      screen->SetCardImage(row ? row->imageid : 0, 0);
    }
    co_await screen->DoWaitMessage();
  }
};
const AdvCommandClass<TalkCmd> talk;

struct TalkLoadCmd final : ScriptCommand<1, Text<>> {
  Task<> Do(std::string talkAssetName) override {
    const Answer<bool> isRead;
    player->LoadTalkData(talkAssetName, {this, isRead.Closer()});
    // Holds the script until the lines are there, so that the next command can already ask for
    // them.
    co_await isRead;
  }
};
const AdvCommandClass<TalkLoadCmd> talkLoad;

// A text on the whole screen; the second parameter is its voice, or the number of a loaded line.
struct FullTalkCmd final : ScriptCommand<1, Text<>, Text<>> {
  Task<> Do(std::string text, std::string voice) override {
    const auto talkId = engine::ParseInt(voice);
    // The line is looked up only while loadedText_ is empty. The first one found is kept in this
    // command, and running it again shows the same text even if the player holds other lines by
    // then.
    if (text.empty() && loadedText_.empty()) {
      if (const auto* item = player->GetTalkItem(talkId.value_or(0))) loadedText_ = item->message;
    }
    // A number goes in as the id with no voice; anything else goes in as the voice with id 0.
    screen->SetFullMessage(talkId.value_or(0), text.empty() ? loadedText_ : text, talkId ? "" : voice);
    co_await screen->DoWaitMessage();
  }

 private:
  std::string loadedText_; // stays, whatever is loaded after it
};
const AdvCommandClass<FullTalkCmd> fullTalk;

struct FullTalkClearCmd final : ScriptCommand<0> {
  Task<> Do() override {
    screen->ClearFullMessage();
    return {};
  }
};
const AdvCommandClass<FullTalkClearCmd> fullTalkClear;

// Goes on at the label of the answer: "Choice_1" to "Choice_3", or with another name before the number.
struct ChoicesCmd final : ScriptCommand<1, Text<>, Text<>, Text<>, Text<Kind::FlagName>> {
  Task<> Do(std::string first, std::string second, std::string third, std::string flagName) override {
    if (first.empty() && second.empty() && third.empty()) co_return;
    const Answer<int32_t> choice;
    // Empty answers are passed on too, so an index still tells the position in the script: with
    // only the first and third filled, the third remains 2.
    screen->SetChoices({first, second, third}, {this, choice.Taker()});
    const int32_t index = co_await choice;
    // Indexes start at 0 and labels at 1: index 0 goes to "Choice_1", and index 2 with the flag
    // name "Door" to "Door_3". If the wait ends without an answer there is no jump, as the index
    // would be nobody's choice.
    if (choice.IsGiven()) player->GoToLabel((flagName.empty() ? "Choice" : flagName) + "_" + std::to_string(index + 1));
  }
};
const AdvCommandClass<ChoicesCmd> choices;

struct LabelPointCmd final : ScriptCommand<1, Text<Kind::Flag>> {
  Task<> Do(std::string) override { return {}; } // the player knows where it is
};
const AdvCommandClass<LabelPointCmd> labelPoint;

struct GoToLabelCmd final : ScriptCommand<1, Text<Kind::Flag>> {
  Task<> Do(std::string labelName) override {
    player->GoToLabel(labelName);
    return {};
  }
};
const AdvCommandClass<GoToLabelCmd> goToLabel;

struct MenuShowCmd final : ScriptCommand<0, SaysTrue> {
  Task<> Do(bool isShow) override {
    screen->ShowMenu(isShow);
    return {};
  }
};
const AdvCommandClass<MenuShowCmd> menuShow;

struct MessageShowCmd final : ScriptCommand<0, SaysTrue> {
  Task<> Do(bool isShow) override {
    screen->ShowMessage(isShow);
    return {};
  }
};
const AdvCommandClass<MessageShowCmd> messageShow;

struct PageOnModeCmd final : ScriptCommand<0> {
  Task<> Do() override {
    constexpr int32_t abovePages = 17;
    screen->SetCanvasSortID(abovePages);
    return {};
  }
};
const AdvCommandClass<PageOnModeCmd> pageOnMode;

struct MaintenanceCheckCmd final : ScriptCommand<1, Member<Kind::ContentType, ContentType>> {
  Task<> Do(ContentType contentType) override {
    const auto maintenance = MaintenanceManager::instance();
    // Without a maintenance manager nothing is interrupted and the script goes on.
    if (maintenance && maintenance->IsSelectContentUnderMaintenance(contentType)) player->Interruption();
    return {};
  }
};
const AdvCommandClass<MaintenanceCheckCmd> maintenanceCheck;

struct SeCmd final : ScriptCommand<2, Text<Kind::SE>, Plays> {
  Task<> Do(std::string seAssetName, bool isPlay) override {
    const auto sounds = SoundManagerEx::instance();
    if (sounds && isPlay) {
      // Do returns at once, so the callback is tied to the player and not to this command.
      sounds->PlaySE(seAssetName, {player, &AdventurePlayer::AddPlaySeList});
    } else if (sounds) {
      // Stops by type; the name of the sound plays no part in it.
      sounds->StopSound(SoundManagerEx::Type::SE2D);
    }
    return {};
  }
};
const AdvCommandClass<SeCmd> se;

struct VoiceCmd final : ScriptCommand<1, Text<>> {
  Task<> Do(std::string voiceName) override {
    screen->PlayVoice(voiceName);
    return {};
  }
};
const AdvCommandClass<VoiceCmd> voice;

struct WaitCmd final : ScriptCommand<1, Time> {
  Task<> Do(float waitTime) override { co_await engine::Seconds(waitTime); }
};
const AdvCommandClass<WaitCmd> wait;

struct TestCmd final : ScriptCommand<1, Text<>, Unread<Kind::Color>, Unread<Kind::BGM>> {
  Task<> Do(std::string text, Unused, Unused) override {
    for (int i = 1; i <= 3; i++) {
      // "abc" is logged as "abc 1", "abc 2" and "abc 3", with a frame after each, which shows that
      // a command can last over several frames.
      engine::LogDebug("story", text + " " + std::to_string(i));
      co_await engine::NextFrame();
    }
  }
};
const AdvCommandClass<TestCmd> test;

} // namespace
