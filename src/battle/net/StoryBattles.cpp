/*
 * Prepares a battle before its room is requested, and takes the preparation back when the player
 * cancels or the caller handles a refusal.
 */
#include "battle/net/StoryBattles.h"

#include "battle/net/MatchingManager.h"
#include "battle/state/InGameMediator.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

void StoryBattles::Enter(Page& page, WorkerType type, int32_t story_id, const engine::Callback<void()>& on_cancel,
                         const Refused& on_refused) {
  PageManager::instance()->IncBeforeChangeBlockerCount();
  InGameMediator::Create(false, InGame::ReplayType::None);
  InGameMediator::OnStartNewBattle();
  const engine::Callback<void()> joined = page.BusyUntilCalled();
  // Undoes the steps above. The blocker count went up by one, so it has to come down by one.
  const auto leave = [joined] {
    joined();
    InGameMediator::Destroy();
    PageManager::instance()->DecBeforeChangeBlockerCount();
  };
  MatchingManager::Callbacks callbacks;
  // Success frees just the page; the battle stays.
  callbacks.success = {&page, [joined](const MatchingManager::Room&) { joined(); }};
  callbacks.cancel = {&page, [leave, on_cancel] {
                        leave();
                        on_cancel();
                      }};
  // Set only for a listener, because OnWarning takes an empty `otherwise` as the sign to reset.
  if (on_refused) {
    callbacks.otherwise = {&page, [leave, on_refused](int64_t code, const std::string& text) {
                             leave();
                             on_refused(code, text);
                           }};
  }
  MatchingManager::instance()->CreateRoom(type, {.storyid = story_id}, callbacks);
}
