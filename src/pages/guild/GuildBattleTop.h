#pragma once

#include <cstdint>
#include <vector>

#include "game/decks/DeckManager.h"
#include "net/social/Refused.h"
#include "ui/navigation/Page.h"

class EnemyThumbnail;
namespace proto {
struct GuildBattleEnemyInfo;
}
enum class GuildBattleCancelReason : int32_t;

// One of several bosses of the day.
class GuildBattleBoss : public engine::Component {
 public:
  engine::Ref<EnemyThumbnail> enemyTmb;
  engine::Ref<engine::SceneObject> go_Chosen;

  void Setup(int32_t index, const proto::GuildBattleEnemyInfo& boss, bool isChosen);

  COMPONENT_CLASS(GuildBattleBoss, Component)
};

// One of the player's three teams, which fights once a day.
class GuildBattleTeam : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Team;
  engine::Ref<engine::SceneObject> go_Chosen;
  engine::Ref<engine::SceneObject> go_Used;
  engine::Ref<engine::SceneObject> go_Empty; // nobody is in it
  engine::Ref<ButtonEx> btn_Team;

  COMPONENT_CLASS(GuildBattleTeam, Component)
};

// The boss that all members of the guild wear down together, what today holds, and who did what to it. From here the
// player's teams set out; back from a battle they see what it has brought.
class GuildBattleTop : public Page {
 public:
  engine::Ref<SplitAlphaImage> img_BossImage;
  engine::Ref<engine::SceneObject> go_BossList;
  std::vector<engine::Ref<GuildBattleBoss>> cmp_Bosses;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<engine::Text> txt_BossName;
  engine::Ref<engine::Text> txt_BossLevel;
  engine::Ref<engine::Text> txt_Hp;
  engine::Ref<engine::Slider> sld_HpGauge;

  engine::Ref<engine::Text> txt_Round;
  engine::Ref<engine::Text> txt_Remain;
  engine::Ref<engine::Text> txt_GuildScore;
  engine::Ref<engine::Text> txt_GuildRank;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<engine::Text> txt_BonusCount;
  engine::Ref<engine::Slider> sld_Bonus;
  engine::Ref<engine::Text> txt_Bonus;

  std::vector<engine::Ref<GuildBattleTeam>> cmp_Teams;
  engine::Ref<ButtonEx> btn_Battle;
  engine::Ref<DynamicElements> lst_LogList;
  engine::Ref<engine::SceneObject> txt_LogEmpty;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(GuildBattleTop, Page)

 private:
  void ShowBoss();
  void ShowGuild();
  void ShowBonus();
  void ShowTime();
  void ShowTeams();
  void ShowLog();
  void TellRewards();

  bool IsFresh(int32_t team) const; // it can fight today
  int32_t FirstFreshTeam() const;   // -1 for none

  void SelectBoss(PageEvent& ev);
  void SelectTeam(PageEvent& ev);
  void ToBattle();
  bool ToDeck(PageEvent& ev);
  bool ToLog(PageEvent& ev);
  bool ToRanking(PageEvent& ev);
  bool ToReward(PageEvent& ev);
  Refused StayHere(PageEvent& ev);

  // The way into the battle. Each step is false when the player was told why not.
  engine::Task<> Fight();
  engine::Task<bool> AskWhetherAlone();
  engine::Task<bool> SendStart();
  void SendTeam(const DeckManager::Done& done, const Refused& refused);
  void TellCancel(GuildBattleCancelReason reason);
  void ShowAnew();

  int32_t team_ = -1; // that fights next
  double timeSnap_ = 0;
  bool areRewardsTold_ = false;
};
