#pragma once

#include <vector>

#include "records/data/Arena.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class QuestMultPlayerInfoListItemView;
class QuestMultiChapterListItemView;

class EventFloodCoopRescueRoomListItem : public FilledListItem {
 public:
  engine::Ref<QuestMultPlayerInfoListItemView> viewPlayer;
  engine::Ref<QuestMultiChapterListItemView> viewQuest;
  engine::Ref<ButtonEx> btn_Room;
  engine::Ref<ButtonEx> btn_RescueRoom;

  void Show(const proto::CoopRoomInfo& room, int index);

  COMPONENT_CLASS(EventFloodCoopRescueRoomListItem, FilledListItem)
};

// Rooms of others who fight the flood: those that call for help, or the one with the number that is the opening event's
// first one.
class EventFloodCoopRescueRoom : public Page {
 public:
  engine::Ref<DynamicList> lst_DynamicList;
  engine::Ref<engine::SceneObject> go_RoomListEmpty;
  engine::Ref<engine::Text> txt_RoomListEmpty;
  engine::Ref<engine::Text> txt_ListTitle;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopRescueRoom, Page)

 private:
  void SearchRescueRoomList();
  void SearchRoomByNumber(int32_t room_number);

  std::vector<proto::CoopRoomInfo> rooms_;
};
