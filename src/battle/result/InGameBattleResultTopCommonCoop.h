#pragma once

#include <cstdint>
#include <memory>

#include "battle/net/CoopRooms.h"
#include "engine/tasks/Task.h"
#include "records/enums/Battle.h"
#include "ui/navigation/Page.h"

namespace proto {
struct CoopInfo;
}

// What comes after a battle that several players fought: the same quest again, in the room where they meet, or the way
// back to where such quests are chosen. Belongs to the page of the result, which is busy meanwhile.
class InGameBattleResultTopCommonCoop : public engine::Tracked {
 public:
  // How the quest stands with the server. The others but Open are texts of "ingame_result_coop_rematch_error".
  enum class State : int32_t { Failed, DateChange, OutSchedule, Open };

  InGameBattleResultTopCommonCoop(Page& page, WorkerType workerType) : page_(&page), workerType_(workerType) {}

  // A flood takes tickets, as the server's list of quests tells. After a restart it isn't there any more.
  bool NeedsGetCoopInfo() const;
  engine::Task<> DoGetCoopInfo();

  engine::Task<> DoRematch();
  // The next play of a quest that is played again and again; after the last one, the way back.
  engine::Task<> DoPlayNext();
  void ChangeOutGameTopPage();

  // The player hears first that there is no stamina left.
  static bool NeedsOpenCoopBoostEmpty(bool isEventFloodCoop);

 private:
  struct Check {
    State state{};
    std::shared_ptr<proto::CoopInfo> coop;
  };
  engine::Task<Check> DoCheckCoop();
  void TellError(State state);
  void EnterRoom(const std::string& event, const MatchingManager::Room& room);
  CoopRooms::Callbacks RoomCallbacks(const std::string& event, const engine::Hold& busy);

  engine::Ref<Page> page_;
  WorkerType workerType_;
};
