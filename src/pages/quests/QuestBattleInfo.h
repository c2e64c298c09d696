#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/quests/QuestDetail.h"
#include "pages/quests/QuestPlayCost.h"
#include "records/data/Common.h"
#include "records/enums/Home.h"
#include "ui/navigation/Page.h"

class QuestGoalRow;
class QuestRuneAutoDisassemblyInfo;
class StaminaUIElements;
namespace proto {
struct CoopInfo;
struct GetStoryDetailReceiveData;
struct UserStoryInfo;
} // namespace proto

// One quest before its battle, a stage of a story or a co-op quest: who waits there, what it gives, what it takes. From
// here the player goes on to their team, to the quest beside it, or skips a stage whose stars they have.
//
// StoryManager and CoopManager know which quest it is.
class QuestBattleInfo : public Page {
 public:
  engine::Ref<engine::Text> txt_Chapter;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_NeedPower;
  engine::Ref<engine::Text> txt_NeedPowerLabel;
  engine::Ref<engine::SceneObject> txt_VeryHard;
  engine::Ref<engine::Text> txt_BossBonus; // the most that the player's characters have added to its points
  engine::Ref<engine::Text> txt_AreaName;
  engine::Ref<ImageEx> img_AreaIcon;
  engine::Ref<RawImageEx> img_Place; // what it looks like there
  engine::Ref<DynamicList> lst_EnemyList;
  engine::Ref<DynamicList> lst_ItemList;
  // What to reach, and what may be asked for during the battle.
  engine::Ref<engine::SceneObject> go_PlayValueContent;
  engine::Ref<engine::SceneObject> go_NonePlayValu;
  engine::Ref<engine::SceneObject> go_CEOOrderContent;
  engine::Ref<DynamicList> lst_OfferList;
  engine::Ref<engine::SceneObject> txt_CEOOrderEmptyLabel;
  // What a play takes, and some skips.
  engine::Ref<Switcher> swt_StaminaBase;
  engine::Ref<Switcher> swt_SkipBase;
  engine::Ref<StaminaUIElements> cmp_NormalQuestStamina;
  engine::Ref<StaminaUIElements> cmp_NormalQuestChallenge;
  engine::Ref<StaminaUIElements> cmp_GrowQuestChallenge;
  engine::Ref<StaminaUIElements> cmp_EventBossTicket;
  engine::Ref<StaminaUIElements> cmp_EventHardBossTicket;
  engine::Ref<StaminaUIElements> cmp_EventHardBossChallenge;
  std::vector<engine::Ref<engine::Text>> txt_BossChallenge; // beside the tickets: what a play takes of them
  engine::Ref<StaminaUIElements> cmp_TowerQuestStamina;
  engine::Ref<StaminaUIElements> cmp_NormalQuestSkipStamina;
  engine::Ref<StaminaUIElements> cmp_NormalQuestSkipChallenge;
  engine::Ref<StaminaUIElements> cmp_GrowQuestSkipChallenge;
  engine::Ref<StaminaUIElements> cmp_EventBossSkipTicket;
  engine::Ref<engine::SceneObject> go_SkipLayouts;
  engine::Ref<engine::SceneObject> go_SkipDisable;
  engine::Ref<engine::SceneObject> go_NotUseSkipMessage;                      // of the hardest bosses
  engine::Ref<engine::SceneObject> go_NotUseTowerSkipMessage;                 // of towers
  engine::Ref<QuestRuneAutoDisassemblyInfo> cmp_QuestRuneAutoDisassemblyInfo; // of co-op quests
  engine::Ref<engine::Text> txt_TicketNum;
  engine::Ref<engine::Text> txt_TicketUseButton;
  engine::Ref<ButtonEx> btn_TicketUseButton;
  engine::Ref<engine::SceneObject> go_TicketUseButtonDisable;
  engine::Ref<ButtonEx> btn_TicketPlusButton;
  engine::Ref<ButtonEx> btn_TicketMinusButton;
  // Buttons.
  engine::Ref<ButtonEx> btn_StaminaUseButton; // to the team
  engine::Ref<engine::SceneObject> btn_Cancel;
  engine::Ref<engine::SceneObject> btn_CloseButton;
  engine::Ref<ButtonEx> btn_ClearRanking;
  engine::Ref<engine::SceneObject> go_Regulation; // of towers: what the team must keep to
  engine::Ref<engine::Text> txt_Regulation;
  engine::Ref<engine::SceneObject> btn_Prev;
  engine::Ref<engine::SceneObject> btn_Next;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(QuestBattleInfo, Page)

 private:
  bool isCoop() const { return detail_.workerType == WorkerType::Coop; }
  bool isBoss() const; // of an event
  const StoryRow& story() const;
  static int32_t SkipMax(); // how often a stage can be skipped at once
  void LoadStory(int32_t story_id);
  void ResetCost();
  void OnDetailRefused(int64_t code, const std::string& text);

  // What is shown
  void UpdateDisplay();
  void ShowTitle();
  void ShowPlace();
  void ShowGoals();
  void ShowOffers();
  void ShowArrows();
  void ShowRegulation();
  void ShowCost();
  void ShowSkips();
  bool CanSkip() const;
  int32_t NeighbourStory(bool isNext) const; // 0 for none
  std::shared_ptr<proto::CoopInfo> NeighbourCoop(bool isNext) const;

  // Events
  bool Play(PageEvent& ev);
  bool TryToPlay(PageEvent& ev);
  bool TellNoPoint(PageEvent& ev);
  bool TellNoPlay(PageEvent& ev);
  bool HealStamina(PageEvent& ev);
  bool BuyCoopStamina(PageEvent& ev);
  void OpenEnemyDetail(PageEvent& ev);
  void OpenNeighbour(PageEvent& ev);
  bool IsForHardest(int32_t story_id) const;
  void ToHardest(int32_t story_id);
  bool OpenClearRanking(PageEvent& ev);
  void ChangeSkipCount(PageEvent& ev);
  bool UseTicket(PageEvent& ev);
  bool TryToSkip(PageEvent& ev);
  bool TellMissingStars(); // nobody skips without all of them
  void ChooseRunes(PageEvent& ev);
  bool ExtendRuneStorage(PageEvent& ev);
  bool TellFullStorage();
  void SaveRunes();
  void ToTeam();
  void AskToHeal();
  void Skip();
  void SendSkip(int32_t story_id, int32_t tickets);
  // News before the player may do anything: points for the limited shop, stamina, raids.
  engine::Task<> Notice();
  void TellManyRaids();

  QuestDetail detail_;
  bool isFromResult_ = false; // of the battle before it
  std::shared_ptr<proto::UserStoryInfo> storyInfo_;
  std::shared_ptr<proto::GetStoryDetailReceiveData> storyDetail_;
  QuestPlayCost cost_;
  int32_t skipCount_ = 1;
  bool isNoticing_ = false; // nothing else happens meanwhile
  bool isRaidTold_ = false; // that there are too many
  std::vector<std::string> offers_;
};
