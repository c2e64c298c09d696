#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "battle/simulator/BattleMessages.h"
#include "net/action/MessageFrames.h"

namespace servers {

// Writes down what clients would be told of a battle.
class Recorder final : public BattleMessages::Sink {
 public:
  Recorder();

  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override;
  std::string Text() const; // as clients ask for it

 private:
  Pelmo::MessageFrames frames_;
  CommonMsgPackGen::Replay replay_;
  std::map<std::string, int32_t, std::less<>> positions_; // what is said again is kept once
};

// The last battles that can be watched again. They are gone when the servers end.
class Recordings {
 public:
  // One text for each game of the battle.
  void Keep(int64_t roomid, std::vector<std::string> games);
  // The games count from 1. Null when it isn't kept.
  const std::string* Find(int64_t roomid, int32_t game) const;

 private:
  struct Entry {
    int64_t roomid;
    std::vector<std::string> games;
  };
  std::deque<Entry> entries_;
};

} // namespace servers
