#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/arena/LimitedPvpManager.h"
#include "ui/navigation/Page.h"

// What both pages of the cup do: they ask how the player stands there, await the battle that the server plays for them,
// and know when the timetable has left them behind.
class LimitedPvpVisit : public Page {
 public:
  std::vector<engine::Ref<engine::Sprite>> rankSprite; // for places in the group; the first one for who has none
  float checkBackGroundInterval = 5;                   // seconds

  COMPONENT_CLASS(LimitedPvpVisit, Page)

 protected:
  // False when the server has refused: the player is told, and led away.
  engine::Task<bool> AskTop(int32_t event_topid);
  void LayOut() { laidOut_ = LimitedPvp().GetNowScheduleInfo(LimitedPvp().selectEventTopid); }
  // Another period has begun: the player is told, and led to the events.
  bool IsOutOfDate();
  int32_t OwnPlace() const; // 0 without one

  virtual void UpdateDisplay() {}
  // Shows its result in the end. For a battle that never ends the player doesn't wait for ever.
  engine::Task<> AwaitBattle();

 private:
  void TellRefusal(int64_t code, const std::string& text);

  std::optional<LimitedPvpManager::Period> laidOut_; // for which the page was made
};
