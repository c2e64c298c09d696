#pragma once

#include <string>
#include <vector>

#include "core/collections/List.h"
#include "records/data/Common.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class DropdownEx;
class Icon;

// A page for developers: icons of rewards with all their values, from samples or from the servers.
class ItemIconDebug : public Page {
 public:
  static constexpr const char* DropdownLocalName = "CLで生成した適当なデータ";
  static constexpr const char* DropdownServerLimitedName = "限定マーケット";
  static constexpr const char* DropdownServerAllRandomName = "Debug用プロトコル ランダムでパラメタを生成";
  static constexpr const char* DropdownServerRandomFromDBName = "Debug用プロトコル DBからRewardSimpleを取得";
  static constexpr uint8_t GetReawrdSimpleNum = 15; // asked of the server

  engine::Ref<DynamicList> lst_ItemIconDebugItems;
  Kavik::Collections::List<cache::RewardSimple> viewRewardItemlist;
  engine::Ref<DropdownEx> lst_ViewSelectDropdown;
  engine::Ref<ButtonEx> btn_UpdateListBtn;

  void InisializeUi();
  void AddRewardSimple(int entry); // fills the list anew from that entry of the drop-down
  void InitItemIconDebugItems();

  void Needs(engine::TemplateNeeds& needs);
  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ItemIconDebug, Page)

 private:
  void AddFromShops();
  void AddFromDebugProtocol(bool isFromDatabase);

  std::vector<engine::Connection> connections_;
};

class ItemIconDebugListItem : public DynamicListItemBase {
 public:
  std::vector<cache::RewardSimple> rewards; // of the whole list
  std::vector<std::string> messages;
  bool isSimplePop = false; // a long touch on the icon tells more
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<TextEx> txt_Name;
  engine::Ref<TextEx> txt_Message;
  engine::Ref<TextEx> txt_Line_1;
  engine::Ref<TextEx> txt_Line_2;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(ItemIconDebugListItem, DynamicListItemBase)

 private:
  void SetRewardIcon(const cache::RewardSimple& reward);
  void SetStatusUp(const cache::RewardSimple& reward);
};
