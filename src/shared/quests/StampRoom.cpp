/*
 * Holds the log of stamps for the room that was created last and tells the palette at the back of
 * stampSlideMenus of additions.
 */
#include "shared/quests/StampRoom.h"

#include "shared/quests/StampSlideMenu.h"

namespace {

engine::Ref<StampRoom> currentRoom;
constexpr size_t logLimit = 300;
constexpr engine::Color grey{0.5f, 0.5f, 0.5f, 1};

} // namespace

StampRoom::StampRoom() {
  currentRoom = this;
}

StampRoom* StampRoom::Current() {
  return currentRoom.Get();
}

StampSlideMenu* StampRoom::stampSlideMenu() const {
  return stampSlideMenus.empty() ? nullptr : stampSlideMenus.back().Get();
}

void StampRoom::AddStampLog(int32_t userid, const std::vector<int32_t>& stampids) {
  for (int32_t stampid : stampids) stampLog.push_back({userid, stampid});
  // The oldest go from the front: 298 entries and 5 new ones make 303, so the first 3 are erased.
  if (stampLog.size() > logLimit) stampLog.erase(stampLog.begin(), stampLog.end() - logLimit);
  if (const auto player = FindPlayer(userid); player && !stampids.empty()) {
    // try_emplace keeps the entry made first. SenderOf asks FindPlayer before it, so this copy, in
    // grey, counts once the player has left.
    stampUser.try_emplace(userid, StampUser{player->name, player->profileCardId, grey});
  }
  if (StampSlideMenu* menu = stampSlideMenu()) menu->OnAddStampLog();
}

StampRoom::StampUser StampRoom::SenderOf(int32_t userid) const {
  if (const auto player = FindPlayer(userid)) return *player;
  const auto left = stampUser.find(userid);
  return left != stampUser.end() ? left->second : StampUser();
}
