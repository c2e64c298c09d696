#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Color.h"

class StampSlideMenu;

// Where players send each other stamps: a battle, and the room before it. It keeps what was sent, with the names of
// those who have left since, and tells the palette that was opened last.
class StampRoom : public engine::Tracked {
 public:
  struct StampLog {
    int32_t userid = 0;
    int32_t stampid = 0;
  };
  struct StampUser {
    std::string name;
    int32_t profileCardId = 0;
    engine::Color color = engine::Color::Black;
  };

  StampRoom();

  static StampRoom* Current(); // null outside of one

  std::vector<StampLog> stampLog; // the latest ones, in the order in which they came
  std::map<int32_t, StampUser> stampUser;
  std::vector<engine::Ref<StampSlideMenu>> stampSlideMenus;
  StampSlideMenu* stampSlideMenu() const; // the one that opened last

  void AddStampLog(int32_t userid, const std::vector<int32_t>& stampids);
  StampUser SenderOf(int32_t userid) const; // without a name where nobody knows them

  virtual int32_t OwnUserId() const = 0;
  virtual void SendStamps(const std::vector<int32_t>& stampids) = 0;
  virtual std::optional<StampUser> FindPlayer(int32_t userid) const = 0; // who is still there
};
