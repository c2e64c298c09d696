/*
 * Answers what the player has learned and where they stand in a tutorial, mostly from the player's
 * data and without changing anything. What is learned is kept as bits in 64-bit words, which
 * HasBit reads. Explanations of pages and events also count once they are in seenPages_ or
 * seenEvents_, so they don't come again while the server is still being told. When the tutorial
 * record is missing, nothing is locked and no tutorial runs.
 */
#include "game/tutorials/TutorialManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/OpenConditionText.h"
#include "records/player/Events.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"

// What the player has learned; TutorialPlay.cpp has how.

namespace {

std::shared_ptr<proto::UserTutorialInfo> Record() {
  return DiffResultDataManagerGen::Current().user_tutorial();
}

// The cast comes first, so that bit 63, the sign bit, shifts down like the others. The mask keeps
// the shift below 64, where it is defined. With flags 10 (binary 1010), bit 3 gives true and bit 2
// false.
bool HasBit(int64_t flags, int32_t bit) {
  return uint64_t(flags) >> (bit & 63) & 1;
}

} // namespace

// Locks

bool TutorialManager::IsContentLock(TutorialType type) {
  const auto record = Record();
  return record && type != TutorialType::None && !HasBit(record->complete_flag, int32_t(type));
}

std::string TutorialManager::GetContentLockMessage(TutorialType type) {
  if (!IsContentLock(type)) return "";
  return OpenConditionTextContainerEx::GetText(OpenConditionTextContainer::instance(), OpenConditionTextType::Tutorial,
                                               int32_t(type));
}

bool TutorialManager::CheckContentLock(TutorialType type, bool message) const {
  if (!IsContentLock(type)) return false;
  if (!message) return true;
  // The exemption for a running story applies to callers that want the message. A caller with
  // message false has already got the bare state of the lock.
  if (isPlayTutorial_) return false;
  if (PageSystemManager::isValid()) PageManager::instance()->OpenSystemMessageBelt(GetContentLockMessage(type));
  return true;
}

// Several contents can share one tutorial. One that isn't listed gives None, which IsContentLock
// never takes as locked.
TutorialType TutorialManager::GetContentTutorialType(ContentType contentType) {
  switch (contentType) {
    case ContentType::StoryGrow:
      return TutorialType::StoryGrow;
    case ContentType::StoryEvent:
    case ContentType::EventQuest:
    case ContentType::EventFloodCoop:
      return TutorialType::Event;
    case ContentType::Coop:
      return TutorialType::Coop;
    case ContentType::Arena:
    case ContentType::EventLimitedPvp:
      return TutorialType::Arena;
    case ContentType::EventCompetition:
    case ContentType::TrainingCompetition:
      return TutorialType::Competition;
    case ContentType::Rune:
      return TutorialType::ItemRune;
    default:
      return TutorialType::None;
  }
}

// Where the player is

bool TutorialManager::isTutorial() {
  const auto record = Record();
  return record && record->play_tutorial_type != TutorialType::None && record->play_tutorial_idx > 0;
}

bool TutorialManager::IsLeading() {
  if (!isValid() || !DiffResultDataManagerGen::isValid()) return false;
  return isTutorial() || instance()->isPlayTutorial_ || instance()->isPlaySubTutorial_;
}

bool TutorialManager::isPrologue() {
  const auto record = Record();
  return record && record->play_tutorial_type == TutorialType::Prologue;
}

bool TutorialManager::isPrologueBeforeHome() {
  // isPrologue is true only with a record, so the second Record() can be dereferenced.
  return isPrologue() && Record()->play_tutorial_idx < OutGameSettings::Current().tutorial.indexPrologueToHome;
}

bool TutorialManager::IsCompleteSubTutorial(int32_t sub_tutorial_id) {
  constexpr int32_t flags = 64; // in each record
  const auto& player = DiffResultDataManagerGen::Current();
  // An id without a row counts as complete, so nothing tries to play it.
  if (!SubTutorialContainer::Find(sub_tutorial_id)) return true;
  if (isValid() && instance()->seenPages_.contains(sub_tutorial_id)) return true;
  // Each record holds 64 ids: id 130 is bit 2 of record 2. Without that record the page is unseen.
  const auto seen = player.user_flag().Find(FlagType::SubTutorial, sub_tutorial_id / flags);
  return seen && HasBit(seen->flag, sub_tutorial_id % flags);
}

bool TutorialManager::IsUnlockUserExpansion(UserExpansionType userExpansionType) {
  const auto& all = DiffResultDataManagerGen::Current().user_flag();
  const auto found =
      std::ranges::find_if(all, [](const auto& flag) { return flag->flag_type == FlagType::UserExpansion; });
  return found != all.end() && HasBit((*found)->flag, int32_t(userExpansionType));
}

std::pair<bool, bool> TutorialManager::GetUnlockUserExpansionFlag(UserExpansionType userExpansionType) {
  return {IsUnlockUserExpansion(userExpansionType), PlayerPrefsWrapper::GetIsUserExpansionLock(userExpansionType)};
}

bool TutorialManager::IsPlayedEventSubTutorial(int32_t event_id) {
  if (isValid() && instance()->seenEvents_.contains(event_id)) return true;
  return event_id >= 0 && DiffResultDataManagerGen::Current().user_event().Find(event_id);
}

bool TutorialManager::IsPlayedEventTopIDSubTutorial(int32_t event_top_id) {
  const auto& player = DiffResultDataManagerGen::Current();
  const auto event = event_top_id >= 0 ? player.event_top_cache().Find(event_top_id) : nullptr;
  // Only the first explanation counts, as it is the one that PlayEventTopTutorial plays. It is
  // looked up by its own eventid, not by event_top_id.
  return event && !event->sub_tutorials.empty() && IsPlayedEventSubTutorial(event->sub_tutorials.front().eventid);
}
