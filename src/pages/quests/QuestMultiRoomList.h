#pragma once

#include <vector>

#include "engine/base/Signal.h"
#include "records/data/Arena.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// Where the player writes the number of a friend's room.
class QuestMultiRoomNumEnter : public Page {
 public:
  engine::Ref<engine::InputField> txt_RoomNum;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiRoomNumEnter, Page)

 private:
  void OnEndEdit(const std::string& text);

  engine::Connection edited_;
};

class QuestMultiRoomListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Room;

  void Show(const proto::CoopRoomInfo& room, int place);

  COMPONENT_CLASS(QuestMultiRoomListItem, FilledListItem)
};

// Rooms of others that wait for somebody: the one with a number, which is its opening event's, or those that call for
// help.
class QuestMultiRoomList : public Page {
 public:
  engine::Ref<DynamicList> lst_DynamicList;
  engine::Ref<engine::SceneObject> go_RoomListEmpty;
  engine::Ref<engine::Text> txt_RoomListEmpty;
  engine::Ref<engine::Text> txt_ListTitle;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(QuestMultiRoomList, Page)

 private:
  void SearchRoomByNumber(int32_t number);
  void SearchRescueRoomList();

  std::vector<proto::CoopRoomInfo> rooms_;
};
