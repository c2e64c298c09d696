#pragma once

#include <cstdint>
#include <vector>

// What the server wants the player to see after a login, before home or after the login bonus: news of gachas, stories
// with presents, and the beginnings of events.
namespace AdsNotices {

bool IsExistLoginBonusBeforeAds();
bool IsExistNotice();
bool IsExistLoginBonusAfterAds(); // with those of events

// The beginnings of an event's stories that the player hasn't seen, by the id of its event top.
std::vector<int32_t> GetEventAds(int32_t event_topid);
inline bool IsExistEventAds(int32_t event_topid) {
  return !GetEventAds(event_topid).empty();
}

} // namespace AdsNotices
