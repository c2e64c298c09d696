#pragma once

#include <memory>
#include <vector>

#include "ui/navigation/Page.h"

class InGameResultCutin;
namespace proto {
struct ArenaBattleHistoryInfo;
}

// How a battle of the arena ended: each game with both teams, to be watched again.
class ArenaResultPage : public Page {
 public:
  // The player, the opponent
  std::vector<engine::Ref<engine::Text>> txt_PlayerNames;
  std::vector<engine::Ref<engine::Text>> txt_PlayerLvNums;
  engine::Ref<engine::SceneObject> rt_WinEFAnchor;
  engine::Ref<TweenGroup> twn_StartTween;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaResultPage, Page)

 protected:
  // One game: its title, the marks of a victory and of a defeat, both teams and what they are worth.
  struct Game {
    const engine::Ref<engine::Text>& title;
    const std::vector<engine::Ref<engine::SceneObject>>& marks;
    const std::vector<engine::Ref<TemplateLinker>>& decks;
    const std::vector<engine::Ref<engine::Text>>& powers;
  };
  virtual std::vector<Game> Games() const { return {}; }
  virtual std::shared_ptr<proto::ArenaBattleHistoryInfo> LastBattle() const; // null when the server has told of none
  virtual void ShowEnd(const proto::ArenaBattleHistoryInfo& /*battle*/) {}

  bool isAgain_ = false; // back from a replay: nothing comes in once more
};

class ArenaBattleResult : public ArenaResultPage {
 public:
  engine::Ref<InGameResultCutin> cmp_ResultCutin;
  std::vector<engine::Ref<TemplateLinker>> lnk_PlayerNickNames;
  std::vector<engine::Ref<TemplateLinker>> lnk_EnemyNickNames;
  engine::Ref<engine::Text> txt_Title1;
  std::vector<engine::Ref<engine::SceneObject>> go_Results1;
  std::vector<engine::Ref<TemplateLinker>> lnk_Decks1;
  std::vector<engine::Ref<engine::Text>> txt_TotalPowerNums1;

  COMPONENT_CLASS(ArenaBattleResult, ArenaResultPage)

 protected:
  std::vector<Game> Games() const override { return {{txt_Title1, go_Results1, lnk_Decks1, txt_TotalPowerNums1}}; }
  void ShowEnd(const proto::ArenaBattleHistoryInfo& battle) override;
};

class ArenaTrinityBattleResult : public ArenaResultPage {
 public:
  std::vector<engine::Ref<engine::SceneObject>> go_Results; // of all three games
  std::vector<engine::Ref<TemplateLinker>> lnk_NickNames;
  engine::Ref<engine::Text> txt_Title1, txt_Title2, txt_Title3;
  std::vector<engine::Ref<engine::SceneObject>> go_Results1, go_Results2, go_Results3;
  std::vector<engine::Ref<TemplateLinker>> lnk_Decks1, lnk_Decks2, lnk_Decks3;
  std::vector<engine::Ref<engine::Text>> txt_TotalPowerNums1, txt_TotalPowerNums2, txt_TotalPowerNums3;
  engine::Ref<TweenGroup> twn_Win;
  engine::Ref<TweenGroup> twn_Lose;

  COMPONENT_CLASS(ArenaTrinityBattleResult, ArenaResultPage)

 protected:
  std::vector<Game> Games() const override;
  void ShowEnd(const proto::ArenaBattleHistoryInfo& battle) override;
};
