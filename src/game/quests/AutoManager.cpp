/*
 * Keeps the state of a series of co-op plays and covers the screen while it runs. The wish for one
 * waits in StoryManager's co-op choice until TakeSetting fetches it and Play makes it autoData.
 * Break notes a reason to stop without touching the screen; CheckCondition acts on it, and
 * CheckConditionAndResultMessage tells the player and clears everything.
 */
#include "game/quests/AutoManager.h"

#include "data/tables/TextTables.h"
#include "game/story/StoryManager.h"
#include "settings/GlobalSettings.h"
#include "ui/navigation/PageManager.h"

// Its beginning

void AutoManager::SetAutoBattleSetting(int32_t max, bool forceStart) {
  ToPlay::Coop& coop = StoryManager::instance()->coopToPlay();
  coop.repeats = max;
  coop.forceStart = forceStart;
}

std::optional<AutoManager::AutoData> AutoManager::TakeSetting() {
  // A copy, since the reset below writes to the same object. The reset makes a setting good for
  // one start only.
  const ToPlay::Coop coop = StoryManager::instance()->coopToPlay();
  ResetAutoBattleSetting();
  if (coop.repeats < 1) return std::nullopt;
  return AutoData{.questID = coop.coopid, .max = coop.repeats, .forceStart = coop.forceStart};
}

bool AutoManager::TryPlayByAutoBattleSetting() {
  const auto data = TakeSetting();
  if (data) Play(*data);
  return data.has_value();
}

bool AutoManager::TryPlayAndExecuteFirst(int32_t deck_id) {
  // Without a deck the setting isn't taken and stays for a later start.
  const auto data = deck_id != 0 ? TakeSetting() : std::nullopt;
  if (!data) return false;
  if (Play(*data) && TryExecuteFirst(deck_id)) return true;
  Clear();
  return false;
}

bool AutoManager::TryExecuteFirst(int32_t deck_id) {
  // Only a fresh run passes, so the first battle can't be counted twice.
  if (!isPlay() || autoData->step != AutoData::Step::NONE || autoData->num != 0) return false;
  autoData->num = 1;
  autoData->deckID = deck_id;
  autoData->step = AutoData::Step::MACHING_START;
  return true;
}

bool AutoManager::Play(const AutoData& data) {
  Clear();
  autoData = data;
  return Play();
}

bool AutoManager::Play() {
  if (!autoData || autoData->IsBroken()) return false;
  // With max at 3, the third play makes num 3 and the next call ends the run.
  if (autoData->num >= autoData->max) {
    autoData->state = AutoState::END;
    return false;
  }
  autoData->state = AutoState::PLAY;
  SetConfig(true);
  return true;
}

bool AutoManager::Pause(bool on) {
  // Pausing twice gives false the second time; going on while already playing gives true.
  if (!isEnabledAuto() || (on && isPause())) return false;
  autoData->state = on ? AutoState::PAUSE : AutoState::PLAY;
  return true;
}

// Its end

void AutoManager::Break(AutoState state) {
  if (autoData) autoData->state = state;
}

bool AutoManager::CheckCondition() {
  // A broken run keeps its reason, even when its last play was also done.
  if (autoData && !autoData->IsBroken() && autoData->num >= autoData->max) autoData->state = AutoState::END;
  // Relies on the order of AutoState: everything from END on means stop.
  const bool goesOn = autoData && autoData->state < AutoState::END;
  if (!goesOn) SetConfig(false);
  return goesOn;
}

void AutoManager::CheckConditionAndResultMessage(const Done& on_finish) {
  // Called in each frame, so isTold_ keeps the message from opening again until Clear resets it.
  if (!autoData || isTold_ || CheckCondition()) return;
  isTold_ = true;
  const int32_t text = autoData->state == AutoState::END ? 20 : 21;
  PageManager::instance()->OpenSystemMessage(Words("auto", text), {this, [this, on_finish] {
                                                                     // Cleared first, so that a run begun by on_finish
                                                                     // isn't wiped.
                                                                     Clear();
                                                                     on_finish();
                                                                   }});
}

void AutoManager::Clear() {
  const bool wasThere = std::exchange(autoData, std::nullopt).has_value();
  isTold_ = false;
  SetConfig(false);
  // Comes last, so listeners already find the run gone. Nothing is sent when there was none.
  if (wasThere) onCleared.Emit();
}

// The screen

void AutoManager::SetConfig(bool on) {
  ShowAutoBlocker(on);
  if (GlobalSettings::isValid()) GlobalSettings::instance()->SetSleepTimeout(on, SleepMask::auto_);
}

void AutoManager::ShowAutoBlocker(bool on) {
  const auto pages = PageManager::instance();
  if (!pages || !pages->autoContext) return;
  PageContext& context = *pages->autoContext;
  PageBase* blocker = context.FindPage("AutoBlocker");
  if (on && !blocker) context.Change("AutoBlocker");
  // A blocker that is still handling an event isn't sent a second [BACK].
  if (!on && blocker && !blocker->isEventPosting()) blocker->PostEvent("[BACK]");
}

void AutoManager::OnAfterClearMemory() {
  if (isPlay()) ShowAutoBlocker(true);
}

void AutoManager::OnBackKey() {
  PageManager& pages = *PageManager::instance();
  // While paused, the key goes to the system pages; while playing, it acts like a touch of the
  // blocker, but only when the pages are quiet.
  if (isPause()) {
    pages.systemContext->PostEvent("[BACK]");
    PageManager::PlayCancelSound();
    return;
  }
  PageBase* blocker = pages.autoContext ? pages.autoContext->FindPage("AutoBlocker") : nullptr;
  if (!isPlay() || !blocker || !pages.isQuiet()) return;
  blocker->PostEvent("BLOCKER");
  PageManager::PlayCancelSound();
}

void AutoManager::CloseAutoCoopCancel() {
  const auto pages = PageManager::instance();
  PageBase* question = pages ? pages->systemContext->FindPage("AutoCoopCancel") : nullptr;
  if (question) question->PostEvent("CLOSE");
}
