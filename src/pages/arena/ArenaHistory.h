#pragma once

#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

namespace proto {
struct ArenaBattleHistoryInfo;
}

// The last battles in an arena, the newest first. A tap tells more of one. Back from a replay it goes on to the battle
// that was watched.
class ArenaHistory : public Page {
 public:
  engine::Ref<DynamicList> lst_List;
  engine::Ref<engine::Text> txt_Blank;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaHistory, Page)
};

class ArenaHistoryListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  std::vector<engine::Ref<engine::SceneObject>> img_Results; // won, lost
  engine::Ref<engine::Text> txt_Date;
  engine::Ref<engine::Text> txt_PlayerNameText;
  engine::Ref<engine::Text> txt_PlayerLvNum;
  std::vector<engine::Ref<TemplateLinker>> lnk_NickName;
  engine::Ref<TemplateLinker> lnk_CharaTmb; // who leads their team

  void ShowBattle(const proto::ArenaBattleHistoryInfo& battle);

  COMPONENT_CLASS(ArenaHistoryListItem, FilledListItem)
};

// One of them, game by game. Each can be watched again.
class ArenaHistoryDetail : public Page {
 public:
  std::vector<engine::Ref<engine::SceneObject>> img_Results;
  engine::Ref<engine::Text> txt_PlayerName;
  engine::Ref<engine::Text> txt_PlayerLvNum;
  engine::Ref<engine::Text> txt_EnemyRank; // their place
  std::vector<engine::Ref<TemplateLinker>> lnk_NickName;
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaHistoryDetail, Page)
};

class ArenaHistoryDetailListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Title;
  std::vector<engine::Ref<engine::Text>> txt_TotalPowers; // the player, the opponent
  std::vector<engine::Ref<TemplateLinker>> lnk_Decks;
  std::vector<engine::Ref<engine::SceneObject>> img_Results;
  engine::Ref<ButtonEx> btn_ReplayButton;

  void ShowGame(const proto::ArenaBattleHistoryInfo& battle, size_t game);

  COMPONENT_CLASS(ArenaHistoryDetailListItem, FilledListItem)
};
