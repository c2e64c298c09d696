/*
 * Leads a guest from a typed room number, or from the list of rescue calls, to the details of a
 * room. The number page passes its number on as the id of the event, and the list page picks one
 * of two searches by the name of the event that opens it. The replies fill rooms_, from which
 * OnInitialize builds the rows. Each row's button carries its index, and OnEvent looks the room up
 * by it, so the order of rooms_ must not change while the rows stand.
 */
#include "pages/quests/QuestMultiRoomList.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/quests/CoopManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/Competitions.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/quests/QuestMultiChapterListItem.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestMultiRoomNumEnter, txt_RoomNum)
COMPONENT_FIELDS(QuestMultiRoomListItem, btn_Room)
COMPONENT_FIELDS(QuestMultiRoomList, lst_DynamicList, go_RoomListEmpty, txt_RoomListEmpty, txt_ListTitle)

engine::Task<> QuestMultiRoomNumEnter::OnInitialize(PageEvent&) {
  edited_ = txt_RoomNum->onEndEdit.Connect({this, &QuestMultiRoomNumEnter::OnEndEdit});
  return {};
}

// Only its digits stay.
void QuestMultiRoomNumEnter::OnEndEdit(const std::string& text) {
  // "12-34" becomes "1234". A minus sign is dropped as well, so what is left can't be read as a
  // negative number.
  std::string digits = text;
  std::erase_if(digits, [](char c) { return !engine::IsDigit(c); });
  txt_RoomNum->SetText(digits);
}

bool QuestMultiRoomNumEnter::OnEvent(PageEvent& ev) {
  if (ev.name != "ToRoomList") return Page::OnEvent(ev);
  const auto number = engine::ParseInt(txt_RoomNum->GetText());
  // Compared before it is narrowed to the 32 bits of the event's id: 3000000000 would not fit, and
  // is refused just like text without a number. Returning true ends the event here, so the player
  // stays on this page.
  if (!number || *number > INT32_MAX) {
    ShowBelt("room_number_warn", 1);
    return true;
  }
  ev.id = int32_t(*number);
  return Page::OnEvent(ev);
}

void QuestMultiRoomListItem::Show(const proto::CoopRoomInfo& room, int place) {
  if (auto* host = Get<QuestMultPlayerInfoListItemView>()) host->SetPlayer(CoopMember::Of(room.host_member));
  if (auto* quest = Get<QuestMultiChapterListItemView>()) quest->SetCoop(room.coop, nullptr);
  // Comes back as the id of the "EnterRoom" event, where it is used as an index into rooms_.
  btn_Room->clickEventID = place;
}

engine::Task<> QuestMultiRoomList::OnPretreat(PageEvent& ev) {
  Hide(go_RoomListEmpty);
  // The spelling has to match the sender's. Any other name leads to the search by number, which
  // takes the event's id as the number.
  const bool isRescue = ev.name == "ToRscueRoomList";
  SetText(txt_ListTitle, Words("freequest_roomlist_title", isRescue ? 2 : 1));
  isRescue ? SearchRescueRoomList() : SearchRoomByNumber(ev.id);
  return {};
}

void QuestMultiRoomList::SearchRoomByNumber(int32_t number) {
  // Both callbacks hold a copy, so the page stays busy after this method returns, until they are
  // let go.
  const engine::Hold busy = HoldBusy();
  CoopManager::instance()->SearchRoomByNumber(WorkerType::Coop, number,
                                              {this, [this, busy](const CoopManager::Rooms& rooms) { rooms_ = rooms; }},
                                              {this, [this, busy](int64_t code, const std::string& text) {
                                                 // A room that isn't found is an ordinary outcome
                                                 // here and shows the empty notice; other codes get
                                                 // the common warning.
                                                 if (code != int64_t(SvErr::RoomNotFoundWarn))
                                                   return CommonWarningCallback(code, text);
                                                 Show(go_RoomListEmpty);
                                                 SetText(txt_RoomListEmpty, Words("room_list_empty", 1));
                                               }});
}

void QuestMultiRoomList::SearchRescueRoomList() {
  SocialsvProtoGen::Send(proto::GetCoopRescueRoomListSendData(),
                         {this,
                          [this, busy = HoldBusy()](const auto& reply) {
                            rooms_ = reply->rooms;
                            // Here an empty result arrives as a success, not as an error code as
                            // in the search by number, so the size decides about the notice.
                            Show(go_RoomListEmpty, rooms_.empty());
                          }},
                         ShowRefusal());
}

engine::Task<> QuestMultiRoomList::OnInitialize(PageEvent&) {
  // The number of rows is taken from rooms_ at this moment, so the reply must have been stored
  // before.
  FillList<QuestMultiRoomListItem>(
      lst_DynamicList, int(rooms_.size()), this,
      [this](QuestMultiRoomListItem& row, int index) { row.Show(rooms_[size_t(index)], index); });
  return {};
}

bool QuestMultiRoomList::OnEvent(PageEvent& ev) {
  // A negative id turns into a huge value when cast to size_t, so one comparison covers both ends
  // of the range.
  if (ev.name != "EnterRoom" || size_t(ev.id) >= rooms_.size()) return Page::OnEvent(ev);
  const auto toPlay =
      std::make_shared<ToPlay>(ToPlay{.battle = WorkerType::Coop, .coop = ToPlay::Coop(rooms_[size_t(ev.id)])});
  // The details are not opened from here: QuestSelectTop is returned to first and then gets the
  // event with the chosen room as its data.
  PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "QuestSelectTop",
                                        {.eventName = "ToQuestMultiDetail_Guest", .data = toPlay});
  return true;
}
