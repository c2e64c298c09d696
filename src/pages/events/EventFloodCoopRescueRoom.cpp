/*
 * Searches for rooms of the event, lists them and sends the chosen one back to the event's page.
 * OnPretreat starts one of two searches, chosen by the opening event's name, and either answer
 * ends up in rooms_. OnInitialize sizes the list from rooms_, so an answer that came later would
 * not be seen. Each row's buttons carry the row's index, with which OnEvent finds the room again.
 */
#include "pages/events/EventFloodCoopRescueRoom.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/quests/CoopManager.h"
#include "records/SvErr.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/quests/QuestMultiChapterListItem.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(EventFloodCoopRescueRoomListItem, viewPlayer, viewQuest, btn_Room, btn_RescueRoom)
COMPONENT_FIELDS(EventFloodCoopRescueRoom, lst_DynamicList, go_RoomListEmpty, txt_RoomListEmpty, txt_ListTitle)

void EventFloodCoopRescueRoomListItem::Show(const proto::CoopRoomInfo& room, int index) {
  if (viewPlayer) viewPlayer->SetPlayer(CoopMember::Of(room.host_member));
  if (viewQuest) viewQuest->SetCoop(room.coop, nullptr);
  // The number is a place in rooms_, so rooms_ must keep its order while the list is shown.
  for (const auto& button : {btn_Room, btn_RescueRoom}) button->clickEventID = index;
}

engine::Task<> EventFloodCoopRescueRoom::OnPretreat(PageEvent& ev) {
  const bool isRescue = ev.name == "ToRescue";
  Hide(go_RoomListEmpty);
  SetText(txt_ListTitle, Words("freequest_roomlist_title", isRescue ? 2 : 1));
  isRescue ? SearchRescueRoomList() : SearchRoomByNumber(ev.id);
  return {};
}

void EventFloodCoopRescueRoom::SearchRescueRoomList() {
  // The callback keeps a copy of the hold, so it outlasts this call and ends with the callback.
  const engine::Hold busy = HoldBusy();
  Floods().SendGetEventFloodCoopRescueRoomList({this, [this, busy] { rooms_ = Floods().rescueRoomsData; }},
                                               ShowRefusal());
}

void EventFloodCoopRescueRoom::SearchRoomByNumber(int32_t room_number) {
  const engine::Hold busy = HoldBusy();
  const auto refuse = [this, busy](int64_t code, const std::string& text) {
    // Only an unknown room number turns into the notice of an empty list; other refusals get the
    // common warning.
    if (SvErr(code) != SvErr::RoomNotFoundWarn) return CommonWarningCallback(code, text);
    Hide(lst_DynamicList);
    Show(go_RoomListEmpty);
    SetText(txt_RoomListEmpty, Words("room_list_empty", 1));
  };
  CoopManager::instance()->SearchRoomByNumber(WorkerType::EventFloodCoop, room_number,
                                              {this, [this, busy](const CoopManager::Rooms& rooms) { rooms_ = rooms; }},
                                              {this, refuse});
}

engine::Task<> EventFloodCoopRescueRoom::OnInitialize(PageEvent&) {
  using Row = EventFloodCoopRescueRoomListItem;
  FillList<Row>(lst_DynamicList, int(rooms_.size()), this, [this](Row& row, int index) {
    if (size_t(index) < rooms_.size()) row.Show(rooms_[size_t(index)], index);
  });
  return {};
}

// Back on the event's page, the player looks at the quest first.
bool EventFloodCoopRescueRoom::OnEvent(PageEvent& ev) {
  // A negative id becomes a huge size_t, so this one comparison refuses -1 as well.
  if (ev.name != "EnterRoom" || size_t(ev.id) >= rooms_.size()) return Page::OnEvent(ev);
  const proto::CoopRoomInfo& room = rooms_[size_t(ev.id)];
  const auto toPlay = std::make_shared<ToPlay>(
      ToPlay{.battle = WorkerType::EventFloodCoop, .event = Floods().eventTopId(), .coop = ToPlay::Coop(room)});
  // The guest name makes EventFloodCoopTop::ToDetail keep the ToPlay sent here instead of giving
  // the event one without the room.
  PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "EventFloodCoopTop",
                                        {.eventName = "ToDetail_Guest", .eventID = room.coop.coopid, .data = toPlay});
  return true;
}
