/*
 * Lists the spoken lines of the story and plays a line's voice again when its row asks for it. The
 * lines come in with the page event as a shared list; rows read it by index, and a row's "Voice"
 * event brings that index back. playing_ ties the sound to the rows: PlayVoice sets it, and a
 * watching task resets it and redraws the list once the voice is over.
 */
#include "shared/story/AdventureLog.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/story/AdventureLogItem.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(AdventureLog, lst_Items, txt_ChapterText)

engine::Task<> AdventureLog::OnInitialize(PageEvent& ev) {
  SetText(txt_ChapterText, TutorialManager::instance()->isPlayTutorial()
                               ? Words("skit_log_title", 1)
                               : StoryUtility::GetSummaryTitle(StoryManager::instance()->storyId));
  lines_ = ev.Take<std::shared_ptr<AdventureTop::LogList>>();
  const int count = lines_ ? int(lines_->size()) : 0;
  FillList<AdventureLogItem>(lst_Items, count, this, [this](AdventureLogItem& row, int index) {
    row.Show((*lines_)[size_t(index)], index == playing_);
  });
  lst_Items->FocusIndex(count, true);
  return {};
}

engine::Task<> AdventureLog::OnFinalize(PageEvent&) {
  StopVoice();
  return {};
}

bool AdventureLog::OnEvent(PageEvent& ev) {
  static const PageActions<AdventureLog> actions{{"Voice", &AdventureLog::PlayVoice},
                                                 {"[BACK]", &AdventureLog::GoBack}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Renames the event and returns false, so that it goes on to Page::OnEvent as "ToTop".
bool AdventureLog::GoBack(PageEvent& ev) {
  ev.name = "ToTop";
  return false;
}

// One voice at a time, here and in the story.
void AdventureLog::PlayVoice(PageEvent& ev) {
  // A negative id becomes a huge size_t, so this one test turns away ids on both sides of the
  // list.
  if (!lines_ || size_t(ev.id) >= lines_->size()) return;
  const TalkTextData::TalkItem& line = (*lines_)[size_t(ev.id)];
  if (!line.IsVoice()) return;
  // Comes before playing_ is set, because StopVoice puts it back to -1 and ends the watch over the
  // former voice.
  StopVoice();
  if (auto* story = PageManager::instance()->skitContext->FindPage<AdventureTop>()) story->StopVoice();
  playing_ = ev.id;
  const SoundCallback play = voice_.Next();
  if (line.voiceId >= 1) {
    SoundManagerEx::instance()->PlayVoiceStory(StoryManager::instance()->storyId, line.talkId, line.voiceId, play);
  } else {
    AdventureTop::PlayVoice(line.voiceName, play);
  }
  watch_ = StartTask(WatchVoice());
  lst_Items->UpdateAllItem();
}

void AdventureLog::StopVoice() {
  watch_.Stop();
  voice_.Stop();
  playing_ = -1;
}

engine::Task<> AdventureLog::WatchVoice() {
  co_await engine::Until([this] { return !voice_.IsPlayingOrLoadingAny(); });
  playing_ = -1;
  lst_Items->UpdateAllItem();
}
