#pragma once

class CommonNoticeTag;

// Missions that were cleared since the player was told of them last: the first by its name, the others by their number.
// A tap on the tag sends "SelectMissionNotice".
void TellClearedMissions(CommonNoticeTag& tag);
