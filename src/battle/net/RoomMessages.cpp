/*
 * Tells the player that a room can't be had and carries out the answer: another try, a cancel or a
 * reset. Answers come later than the call, so they hold copies of the callbacks and look up
 * managers and pages afresh. A co-op retry that is refused again returns to RetryMatching with the
 * same text.
 */
#include "battle/net/RoomMessages.h"

#include "battle/net/CoopRooms.h"
#include "battle/net/MatchingManager.h"
#include "battle/screen/BattleScreens.h"
#include "data/tables/TextTables.h"
#include "game/quests/CoopManager.h"
#include "net/NetworkScreens.h"
#include "settings/OutGameSettings.h"
#include "shared/quests/CoopRoomPage.h"
#include "ui/navigation/PageManager.h"

namespace {

void OpenReset() {
  NetworkScreens::Current().OpenSystemReset();
}

} // namespace

namespace RoomMessages {

void OpenMessageAndReset() {
  NetworkScreens::Current().OpenSystemSimpleMessage(Words("system", 5), &OpenReset);
}

void AskToTryAgain(const engine::Callback<void()>& onYes, const engine::Callback<void()>& onNo) {
  // The answer is tied to the owner of onYes, so onNo and the reset depend on that owner too.
  const engine::Tracked* owner = onYes.Owner();
  const auto answer = [onYes, onNo](bool isYes) {
    if (isYes) return onYes();
    onNo();
    OpenReset();
  };
  NetworkScreens::Current().OpenSystemTopYesNo(Words("system", 3), {owner, answer});
}

void RetryMatching(const std::string& text) {
  if (!CoopManager::isValid()) return OpenMessageAndReset();
  CoopManager& coop = *CoopManager::instance();
  // In this mode nothing is asked: closing the message hands over to the room page, or resets when
  // that page isn't there.
  if (CoopManager::chosen().mode == BattleJoinType::Reserve) {
    return PageManager::instance()->OpenSystemMessage(text, [] {
      CoopRoomPage* room = BattleScreens::FindQuestMultiRoom();
      room ? room->OnJoin2Error() : OpenReset();
    });
  }
  // Any value but 0 switches the question off.
  if (OutGameSettings::Current().fixRetryMatching != 0) return OpenMessageAndReset();
  const auto answer = [text](bool isYes) {
    if (!CoopManager::isValid()) return;
    const WorkerType type = MatchingManager::instance()->workerType;
    if (!isYes) return CoopRooms::CancelRetry(type);
    const auto book = [](const proto::RoomSvForkResponse& room) {
      CoopRoomPage* page = BattleScreens::FindQuestMultiRoom();
      page ? page->ReloadRoom(room) : OpenMessageAndReset();
    };
    const CoopManager& coop = *CoopManager::instance();
    const Refused again(&coop, [text](int64_t, const std::string&) { RetryMatching(text); });
    CoopRooms::StartCoop(type, coop.coopId(), coop.recentDeckId(),
                         {{.success = {&coop, book}, .warning = again}, again});
  };
  NetworkScreens::Current().OpenSystemTopYesNo(text, {&coop, answer});
}

} // namespace RoomMessages
