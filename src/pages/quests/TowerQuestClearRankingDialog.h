/*
 * Declares the ranking of a floor's clears, the page that lists it and the page for one team.
 * Entries made by TowerClearRanking are kept by the list page, shown by its rows and looked up
 * again by user id when a team is opened.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "records/data/Story.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class CharaIcon;

// Who of the guild has cleared a floor of a tower: in fewest actions, then first.
struct TowerClearRanking {
  struct Entry {
    int32_t rank = 0; // shared by those alike
    // A copy, so the entry outlives the reply it came from.
    proto::StoryTowerClearUserInfo info;
  };
  // Leaves infos as it is and returns the entries sorted, with ranks starting at 1.
  static std::vector<Entry> Of(const std::vector<proto::StoryTowerClearUserInfo>& infos);
};

class TowerQuestClearRankingListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_ActionNum;
  engine::Ref<engine::Text> txt_ClearDate;
  engine::Ref<ButtonEx> btn_Base;
  engine::Ref<ButtonEx> btn_DeckDetail;
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  // Filled by position from the deck's slots; icons beyond the team are hidden.
  std::vector<engine::Ref<CharaIcon>> ico_BattleSlots;

  void Show(const TowerClearRanking::Entry& entry);

  COMPONENT_CLASS(TowerQuestClearRankingListItem, FilledListItem)
};

class TowerQuestClearRankingDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_SubTitle; // the floor
  engine::Ref<engine::Text> txt_Warning;
  engine::Ref<DynamicList> lst_UserList;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(TowerQuestClearRankingDialog, Page)

 private:
  // Set by the reply to the request in OnPretreat, then read by OnInitialize and OnEvent.
  std::vector<TowerClearRanking::Entry> entries_;
};

// The team with which somebody has cleared it.
class TowerQuestClearDeckDetailDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_AllPower;
  // Index i means the same slot of the team here and in both assist lists.
  std::vector<engine::Ref<CharaIcon>> icon_BattleSlots;
  std::vector<engine::Ref<CharaIcon>> icon_Assist01Slots;
  std::vector<engine::Ref<CharaIcon>> icon_Assist02Slots;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(TowerQuestClearDeckDetailDialog, Page)
};
