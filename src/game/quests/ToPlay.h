#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "records/enums/Battle.h"

namespace proto {
struct CoopInfo;
struct CoopRoomInfo;
} // namespace proto

// What the player is about to play. Whoever opens a page for it writes it into the event; from then on
// StoryManager::toPlay() tells it to all who ask, until a page comes that is for something else.
struct ToPlay {
  // A quest that is played with others, and the way into its room.
  struct Coop {
    int32_t coopid = 0;
    std::shared_ptr<proto::CoopInfo> info; // null until the server has told it
    BattleJoinType mode{};                 // None until the page of the team decides
    int64_t roomid = 0;                    // the one to enter
    std::string passwd;
    int32_t repeats = 0; // it is played so often without the player; 0 for by themselves
    bool forceStart = false;

    Coop() = default;
    Coop(std::shared_ptr<proto::CoopInfo> quest, BattleJoinType mode = {});
    explicit Coop(const proto::CoopRoomInfo& room); // that of a friend
  };

  WorkerType battle{};
  int32_t story = 0;
  int32_t event = 0; // the number of its top page
  Coop coop{};

  // Opens the page where the player chooses the team that goes, and how.
  void OpenTeam() const;

  ToPlay With(WorkerType otherBattle) const { return {otherBattle, story, event}; }
  ToPlay WithStory(int32_t other) const { return {battle, other, event}; }
  ToPlay WithEvent(int32_t other) const { return {battle, story, other}; }
  ToPlay WithCoop(Coop other) const { return {battle, story, event, std::move(other)}; }
};
