/*
 * Plays the effect that belongs to the result number the page was opened with, then posts BLOCKER.
 */
#include "pages/room/RoomOfficeWorkDispatchResultMessage.h"

#include "records/enums/OfficeWork.h"
#include "shared/cards/GrowthMessages.h"

engine::Task<> RoomOfficeWorkDispatchResultMessage::OnInitialize(PageEvent& ev) {
  // A result below Success wraps round to a huge number, so the single comparison with the size
  // turns away both ends.
  const auto look = size_t(ev.id - int32_t(OfficeWorkResult::Success)); // a failure has none
  StartTask(PlayEffect(look < effectNames.size() ? effectNames[look] : ""));
  return {};
}

engine::Task<> RoomOfficeWorkDispatchResultMessage::PlayEffect(std::string effect) {
  co_await CharacterLevelupMessage::DoPlayEffect(effect, waitTime > 0 ? waitTime : -1);
  PostEvent("BLOCKER");
}
