/*
 * Turns the rows of a script into a list of commands and carries them out step by step in a task.
 * Loading or reading puts a new Flow into flow_. Play holds its own share of that Flow and walks
 * it by its next index, which commands move when they jump. Ending puts an empty Flow in its
 * place, and by this a running Play notices that its story is over. The loader runs the tasks, so
 * without one nothing loads or plays.
 */
#include "game/story/script/AdventurePlayer.h"

#include <array>

#include "assets/load/AssetLoader.h"
#include "engine/base/Log.h"
#include "engine/text/Format.h"
#include "game/home/UserManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/User.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"

using engine::Task;
using engine::Until;

namespace {

// What plays now comes back after the story; in place of a battle's jingle the music that follows it.
int32_t MusicToReturnTo() {
  const int32_t now = SoundManagerEx::isValid() ? SoundManagerEx::instance()->GetBGMID() : 0;
  const auto& music = SoundSettings::Current().BGM;
  const bool isJingle = now == music.ingameWin || now == music.ingameDraw || now == music.ingameLose;
  return isJingle ? music.ingameResult : now;
}

} // namespace

AdventurePlayer::AdventurePlayer(AssetLoader* loader) : loader_(loader) {}

AdventurePlayer::~AdventurePlayer() {
  // The tasks of Play and of the commands hold a bare pointer to this player, so they stop before
  // its fields go. Listeners are not told here, unlike in EndAdventure.
  StopTasks();
}

// Loading

void AdventurePlayer::LoadAdventure(int32_t script_id) {
  // Nine digits with leading zeros: 42 becomes "adv_script_000000042".
  if (script_id >= 0) LoadAdventure(engine::Format("adv_script_{0:D9}", script_id));
}

void AdventurePlayer::LoadAdventure(const std::string& script_name) {
  if (loader_) loader_->StartTask(Load(script_name));
}

Task<> AdventurePlayer::Load(std::string script_name) {
  // A request during another load or a story is dropped, not kept for later.
  if (isLoading_ || isPlaying_) co_return;
  isLoading_ = true;
  const auto load = loader_->Load<AdventureScript>(AssetPath("xor/one/adv_script/" + script_name));
  co_await loader_->Wait();
  // A failed load reads as null. The flow is then empty with hasScript_ false, so that playing it
  // ends at once as an interruption.
  ReadScript(load ? load->GetAsset<AdventureScript>() : nullptr);
  isLoading_ = false;
}

void AdventurePlayer::ReadScript(const AdventureScript* script) {
  // A new Flow instead of a cleared one: a Play that still holds the old one can tell that it was
  // replaced.
  flow_ = std::make_shared<Flow>();
  isPause_ = isInGameAdventure_ = isPageOnAdventure_ = existNextTutorial_ = false;
  hasScript_ = script != nullptr;
  for (int32_t i = 0; script && i < script->length(); i++) {
    const AdventureScript::Access row = script->At(i);
    AsciiString command;
    row.command(command);
    std::string first; // whole, however the table stores it
    row.param1SB(first);
    const std::string parameters[] = {first, row.param2(), row.param3(), row.param4()};
    AddCommandFlow(command.ToString(), row.isAdd() != 0, parameters);
  }
}

void AdventurePlayer::DebugCreateCommandFlow() {
  const auto add = [this](std::string_view command, std::array<std::string, AdvCommand::ParameterCount> parameters) {
    AddCommandFlow(command, false, parameters);
  };
  const std::string question = "テスト選択";
  add("CharaImage", {"0"});
  add("Talk", {"<player>", "どれにしようか。"});
  add("Choices", {"ひとつめ", "ふたつめ", "みっつめ", question});
  for (const char* number : {"1", "2", "3"}) {
    add("LabelPoint", {question + "_" + number});
    add("Talk", {"<player>", std::string("選んだのは、") + number});
    // Without this jump the first answer would run on into the second and third.
    add("GoToLabel", {"End"});
  }
  add("LabelPoint", {"End"});
  hasScript_ = true;
}

// A row that doesn't read is left out: the packer has told whoever wrote it.
void AdventurePlayer::AddCommandFlow(std::string_view command_name, bool is_multi,
                                     std::span<const std::string> parameters) {
  // When the row left out would have opened a step, the rows joined to it join the step before.
  std::unique_ptr<AdvCommand> command = AdvCommand::Create(command_name);
  if (!command || command->paramNum() > int(parameters.size()) || !command->SetParams(parameters)) {
    engine::LogWarning("story", "left out: " + std::string(command_name) + " " + parameters[0]);
    return;
  }
  command->IsMulti = is_multi;
  // Noted before the command is added, so the label points at its own command: after three
  // commands it is 3. Of two labels with the same name the first one counts.
  if (command_name == "LabelPoint") flow_->labels.emplace(parameters[0], flow_->commands.size());
  isInGameAdventure_ |= command_name == "InGameInitBegin";
  isPageOnAdventure_ |= command_name == "PageOnMode";
  existNextTutorial_ |= command_name == "NextTutorial";
  flow_->commands.push_back(std::move(command));
}

// Playing

void AdventurePlayer::PlayAdventure(IAdventureFacade* stage, IAdventureUIFacade* screen) {
  if (!loader_ || isPlaying_) return;
  isPlaying_ = true;
  talkData_.Clear();
  // Must be read before the first command can change the music.
  oldBGMId_ = MusicToReturnTo();
  const std::shared_ptr<Flow> flow = flow_;
  const engine::TaskHandle playing = loader_->StartTask(Play(flow, stage, screen));
  // The story may be over before StartTask returns, and a listener may have begun the next one.
  // Its handle must not be overwritten with this old one.
  if (flow == flow_) playing_ = playing;
}

void AdventurePlayer::LoadAndPlayAdventure(const std::string& script_name, IAdventureFacade* stage,
                                           IAdventureUIFacade* screen) {
  if (loader_) loader_->StartTask(LoadAndPlay(script_name, stage, screen));
}

Task<> AdventurePlayer::LoadAndPlay(std::string script_name, IAdventureFacade* stage, IAdventureUIFacade* screen) {
  LoadAdventure(script_name);
  co_await Until([this] { return !isLoading_; });
  PlayAdventure(stage, screen);
}

// Any command may end the story, or this player may begin the next one: what is left of this flow then doesn't run.
Task<> AdventurePlayer::Play(std::shared_ptr<Flow> flow, IAdventureFacade* stage, IAdventureUIFacade* screen) {
  constexpr int mostStepsInOneFrame = 10000;
  struct Running {
    AdvCommand* command;
    engine::TaskHandle task;
    // A command may set IsEnd while its task goes on, and a task may stop without setting it;
    // either lets the story continue.
    bool IsOver() const { return command->IsEnd || !task.IsRunning(); }
  };
  Commands& commands = flow->commands;
  std::vector<Running> step;
  for (int steps = 1; flow->next < commands.size(); steps++) {
    // Gives up a frame at every ten-thousandth step, so that jumps in a circle can't freeze the
    // game.
    if (steps % mostStepsInOneFrame == 0) {
      engine::LogError("story", "a script goes round without a wait");
      co_await engine::NextFrame();
    }
    co_await Until([this] { return !isPause_; });
    // A jump may lead back to commands that have run. With IsEnd still set, their step would count
    // as over at once.
    if (flow->hasJumped) {
      for (const auto& command : commands) command->Reset();
    }

    // Moves next past the whole group before any of it starts, so that a jump made by one of its
    // commands stays in force. With 4 alone and 5 and 6 joined to it, first is 4 and next becomes
    // 7.
    const size_t first = flow->next;
    do flow->next++;
    while (flow->next < commands.size() && commands[flow->next]->IsMulti);
    const size_t end = flow->next;
    step.clear();
    std::erase_if(tasks_, [](const engine::TaskHandle& task) { return !task.IsRunning(); });
    for (size_t i = first; i < end; i++) {
      step.push_back({commands[i].get(), loader_->StartTask(commands[i]->DoCommand(this, stage, screen))});
      // The command ended the story as it started. Its task wasn't in tasks_ yet, so StopTasks
      // missed it and it is stopped here.
      if (flow != flow_) {
        step.back().task.Stop();
        co_return;
      }
      if (step.back().task) tasks_.push_back(step.back().task);
    }
    co_await Until([&step] { return std::ranges::all_of(step, &Running::IsOver); });

    if (std::exchange(requestClearMemory, false) && PageManager::instance()) {
      co_await PageManager::instance()->DoClearMemoryLight(true);
    }
  }
  co_await Until([this] { return !isPause_; }); // the player may still read its log
  // Nothing may follow this call, as it stops playing_, which is this very task.
  EndAdventure(false, !hasScript_);
}

void AdventurePlayer::StopTasks() {
  playing_.Stop();
  for (engine::TaskHandle& task : tasks_) task.Stop();
  tasks_.clear();
}

void AdventurePlayer::EndAdventure(bool is_skip, bool is_interruption) {
  // Keeps the old commands alive until the end of this method, for one of them may be the caller.
  // A script that was read but not begun is dropped as well.
  const std::shared_ptr<Flow> ended = std::exchange(flow_, std::make_shared<Flow>());
  StopTasks();
  for (SoundHandler& sound : sounds_) sound.Stop();
  sounds_.clear();
  cameraRoll = nullptr;
  const auto sounds = SoundManagerEx::instance();
  // Music that already plays is left alone, so it doesn't start anew.
  if (sounds && oldBGMId_ > 0 && sounds->GetBGMID() != oldBGMId_) sounds->ChangeBGM(oldBGMId_);
  oldBGMId_ = 0;
  // A story that led to a further tutorial but didn't run to its end takes the tutorial along with
  // it.
  const bool leavesTutorial = std::exchange(existNextTutorial_, false) && (is_skip || is_interruption);
  if (leavesTutorial && TutorialManager::isValid()) TutorialManager::instance()->Skip();
  // Must come before the listeners, since PlayAdventure refuses while this is set. The list is
  // emptied first, so each is called for one ending only.
  isPlaying_ = false;
  // They may begin the next story on this player.
  for (const Ended& on_end : std::exchange(onEnd_, {})) on_end(!is_interruption);
}

// For commands

void AdventurePlayer::GoToLabel(const std::string& label) {
  const auto found = flow_->labels.find(label);
  if (found != flow_->labels.end()) GoToFlowIndex(int32_t(found->second));
}

void AdventurePlayer::GoToFlowIndex(int32_t index) {
  // An index below 0 means the start; one past the last command ends the story after the present
  // step.
  flow_->next = size_t(std::max(index, 0));
  flow_->hasJumped = true;
}

void AdventurePlayer::LoadTalkData(const std::string& asset_name, const engine::Callback<void()>& callback) {
  talkData_.Clear();
  talkData_.LoadTalk(loader_.Get(), asset_name, callback);
}

void AdventurePlayer::AddPlaySeList(const SoundHandler& sound) {
  // Those that have ended are dropped with each new sound, so the list doesn't grow through a long
  // story.
  std::erase_if(sounds_, [](const SoundHandler& playing) { return !playing.IsPlaying(); });
  if (sound.IsPlaying()) sounds_.push_back(sound);
}

std::string AdventurePlayer::GetUserName() {
  const auto users = UserManager::instance();
  return users && users->userinfo ? AsWritten(users->username()) : "？？？";
}

Sex AdventurePlayer::GetUserSex() {
  const auto users = UserManager::instance();
  return users && users->userinfo ? users->userinfo->sex : Sex::Male;
}
