#pragma once

#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "pages/decks/DeckTop.h"
#include "ui/navigation/HeldChange.h"

class ArenaDeckInfo;
class CompetitionEditInfo;
namespace proto {
struct RoomSvForkResponse;
}

// The deck page before a battle: the player picks who goes, and starts. The story manager says what kind of battle it
// is, and the manager of that kind what was chosen there.
//
// DeckQuestStory.cpp starts quests and stories, DeckQuestCoop.cpp those that are played together, DeckQuestDuels.cpp
// all others.
class DeckQuestTop : public DeckTop {
 public:
  // One of these starts it.
  engine::Ref<engine::SceneObject> go_BtnGrpSingle;
  engine::Ref<engine::Text> txt_BtnGrpSingle;
  engine::Ref<engine::SceneObject> go_BtnGrpMulti;
  engine::Ref<ButtonEx> btn_BtnGrpMulti;
  engine::Ref<engine::Text> txt_BtnGrpMulti;
  engine::Ref<engine::SceneObject> go_BtnGrpGuest;
  engine::Ref<engine::SceneObject> go_BtnGrpArena;
  engine::Ref<engine::SceneObject> go_BtnGrpAuction;
  engine::Ref<engine::SceneObject> go_BtnGrpLimitedPvp;
  // What awaits the deck
  engine::Ref<engine::SceneObject> go_BtnQuestDetail;
  engine::Ref<ButtonEx> btn_BtnQuestDetail;
  engine::Ref<engine::Text> txt_BtnQuestDetail;
  engine::Ref<engine::SceneObject> go_BtnArenaDetail;
  engine::Ref<engine::SceneObject> go_BtnLimitedPvpDetail;
  engine::Ref<ArenaDeckInfo> cmp_ArenaDeckInfo;                    // over the page, until it is touched
  std::vector<engine::Ref<engine::SceneObject>> go_TeamMemberInfo; // usual battles, recapture battles
  // What its cards earn more: values that take turns
  engine::Ref<engine::SceneObject> go_CharaBonus;
  engine::Ref<engine::SceneObject> go_BonusBase;
  std::vector<engine::Ref<engine::Text>> bonusText; // the one that shows, the next one
  int32_t charaBonusIntervalTime = 3;               // seconds
  engine::Ref<engine::SceneObject> go_JVBoost;
  // What the conditions of a competition bring, over the page like the opponent of the arena
  engine::Ref<engine::SceneObject> go_BtnCompetitionInfo;
  engine::Ref<CompetitionEditInfo> cmp_CompetitionEditInfo;
  // Competitions may set a limit to the cost.
  engine::Ref<ButtonEx> btn_StartAuction;
  engine::Ref<engine::SceneObject> go_DisableTeamAuction;
  engine::Ref<engine::SceneObject> go_TeamAuctionCost;
  engine::Ref<engine::Text> txt_TeamAuctionCost;
  engine::Ref<engine::Text> txt_TeamAuctionMaxCost;
  std::vector<engine::Color> teamAuctionCostColot; // usual, too high, made cheaper by the event
  // Recapture battles
  engine::Ref<SwitcherGroup> swt_TeamTabs;
  engine::Ref<engine::SceneObject> go_RentalIcon;
  engine::Ref<engine::SceneObject> go_NameLine;
  std::vector<engine::Color> cor_NameColor; // an own deck, a lent one
  engine::Ref<engine::SceneObject> go_MenuBadge;
  engine::Ref<engine::SceneObject> go_ElementCountBonus;
  engine::Ref<engine::Text> txt_ElementLevel;
  engine::Ref<SplitAlphaImage> img_ElementBonus;

  engine::Task<> OnQueryFinal(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(DeckQuestTop, DeckTop)

 protected:
  void SetupDeck(PageEvent& ev) override;
  void SetDeckCost(const proto::UserDeckInfo& deck) override;
  void OnMemberListValueChanged(bool isInit) override;

 private:
  bool IsCoop() const { return workerType == WorkerType::Coop || workerType == WorkerType::EventFloodCoop; }
  bool IsCompetition() const {
    return workerType == WorkerType::EventCompetition || workerType == WorkerType::TrainingCompetition;
  }
  bool IsRecapture() const { return workerType == WorkerType::RecaptureBattle; }

  // False when what was chosen isn't there.
  bool SetupBattle();
  void ShowButtons();

  void ShowBonus(const proto::UserDeckInfo& deck);
  void ShowNextBonus();
  void ShowCompetitionCost(const proto::UserDeckInfo& deck);
  void ShowRecapture();

  void Start();
  void StartCompetition();
  void StartArenaAttack();
  bool StartLimitedPvp(PageEvent& ev);
  bool OpenQuestInfo(PageEvent& ev);
  bool HealStamina(PageEvent& ev);
  bool OpenBonus(PageEvent& ev);
  bool OpenEnemy(PageEvent& ev);
  void OpenCompetitionInfo(PageEvent& ev);
  bool GoBack(PageEvent& ev);

  // Quests and stories
  void StartQuest();
  bool HasPlaysAndStamina();
  bool IsEventOpen();
  bool IsBonusTooLow() const;
  engine::Task<> StartStory();
  void StartBattle();
  void EnterBattle(); // without a sound of its own
  void PlaySortieVoice() const;

  int32_t usePoint_ = 0; // the stamina that the story takes

  // Quests that are played together
  bool SetupCoop();
  void ShowCoopButtons();
  void CreateRoom();
  void FindRoom();
  void EnterRoom();
  void SetAutoPlay();
  bool OpenFlood(PageEvent& ev);
  bool HasNeededPower() const; // tells the player when it hasn't
  engine::Task<> StartCoop();
  void EndCoop();
  void EnterRoomPage(int16_t deck, const proto::RoomSvForkResponse& room);
  // By a setting of the game, quests that are played again and again count from before their first start, or from
  // when it has succeeded.
  static bool IsAutoPlayAhead();
  void GoOnAutomatically(); // in every frame

  // Others
  void StartRecapture();
  engine::Callback<void()> BattleAfterRequest();
  engine::Task<> StartArena();
  engine::Task<> ShowLimitedPvpStart();
  void TellRefusal(int64_t code, const std::string& text);
  void TellCompetitionRefusal(int64_t code, const std::string& text);
  engine::Hold opponent_; // of the arena: they wait for the player, who is asked before leaving them
  HeldChange held_;

  std::vector<int32_t> bonuses_; // per cent, of the deck that shows
  size_t bonusIndex_ = 0;
  double bonusTime_ = 0; // when they took turns
};
