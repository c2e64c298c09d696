#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "battle/state/InGameResultRules.h"
#include "ui/navigation/Page.h"

class InGameBattleResult01;
class InGameBattleResult02;
class InGameBattleResultAuction;
class InGameBattleResultCoop;
class InGameBattleResultLimitedPvp;
class InGameBattleResultPanel;
class InGameBattleResultTopCommonCoop;
class InGameBattleResultTowerQuest;
class InGameManager;

// The page that shows how a battle went: the figures on the stage, one panel after the other, and the buttons that lead
// on. The battle stays until the page is left.
//
// InGameBattleResultTop.cpp shows the result, InGameBattleResultNext.cpp leads on, InGameBattleResultAgain.cpp knows
// whether the same battle can be fought again.
class InGameBattleResultTop : public Page, public InGameResultRules {
 public:
  engine::Ref<engine::SceneObject> go_Anim; // has "ShowResult", "ShowButton", "ShowTap" and "HideTap"
  engine::Ref<engine::SceneObject> go_Result;
  engine::Ref<SplitAlphaImage> img_ResultImageWin; // its child "FxDummy" is where an effect comes
  engine::Ref<SplitAlphaImage> img_ResultImageLose;
  engine::Ref<SplitAlphaImage> img_ResultImageFinish;
  engine::Ref<InGameBattleResult01> cmp_Sub01;
  engine::Ref<InGameBattleResult02> cmp_Sub02;
  engine::Ref<InGameBattleResultAuction> cmp_Sub03;
  engine::Ref<InGameBattleResultCoop> cmp_SubCoop;
  engine::Ref<InGameBattleResult01> cmp_EventBossLose;
  engine::Ref<InGameBattleResultLimitedPvp> cmp_LimitedPvp;
  engine::Ref<InGameBattleResultTowerQuest> cmp_TowerQuest;
  engine::Ref<engine::SceneObject> go_Button;
  engine::Ref<ButtonEx> btn_NextBattleButton;
  engine::Ref<ButtonEx> btn_SkipButton;
  engine::Ref<ButtonEx> btn_RematchButton;
  engine::Ref<ButtonEx> btn_NextButton;
  engine::Ref<engine::SceneObject> go_Tap;
  engine::Ref<engine::SceneObject> go_Base;       // behind all panels
  engine::Ref<engine::SceneObject> go_Waiting;    // while the room of the others is looked for
  engine::Ref<engine::SceneObject> go_StampPlace; // where the battle's palette of stamps goes

  InGameBattleResultTop();
  ~InGameBattleResultTop() override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnQueryFinal(PageEvent& ev) override;
  engine::Task<> OnPostProcess(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::Done; }
  void OnFrame() override;

  void Restart(); // shows the result once more

  COMPONENT_CLASS(InGameBattleResultTop, Page)

 private:
  struct Buttons {
    bool canRematch = false;
    bool canSkip = false;
    bool hasNextBattle = false;
  };

  bool isAuto() const;
  bool isCoop() const;
  engine::Ref<TweenGroup> Motion(std::string_view name) const;
  void TakeStamps(const InGameManager& battle);
  void OnUpdateStampTime(int32_t seconds);

  void Initialize();
  void PlayResult();

  // On the stage
  void PlayStage();
  void PlayStageWin();
  void PlayStageLose();
  void PlayJingle();

  // The sequences
  engine::Task<> DoPlayResult();
  void HideWord();
  engine::Task<> DoShowBanner(bool isFinish);
  engine::Task<> DoPlayNormal();
  engine::Task<> DoPlayDirectOnly();
  static void StartPanel(InGameBattleResultPanel& panel);
  engine::Task<> DoPlayPanel(engine::Ref<InGameBattleResultPanel> panel);
  engine::Task<> DoPlayTween(engine::Ref<TweenGroup> motion);
  engine::Task<> DoWaitTap();
  void ShowWinLogo();
  void ShowCharaRankBenefits();
  void ShowButtons();
  Buttons GetButtons() const;
  void LeadOn(); // by itself, where there are no buttons or the battles play themselves

  // What comes next
  bool OnEventToRematch(PageEvent& ev);
  bool OnEventToNextStage(PageEvent& ev);
  bool OnEventNext(PageEvent& ev);
  void OnEventTap();
  bool OnEventToStaminaHeal(PageEvent& ev);
  bool OnEventToRuneStorageExtend(PageEvent& ev);
  void OnEventToPlacement();
  bool CheckEventEnd();
  void QueryNext(int32_t id);
  void QueryNextCoop(bool isRematch);
  void QueryNextCompetition();
  void QueryNextGuildBattle();
  void QueryNextRecaptureBattle();
  void EndStory();
  engine::Task<> TellVictory();
  engine::Task<> DoEndStory(int32_t nextId); // 0 when nothing follows at once

  // Again
  bool CanRematchStory();
  bool CanRematchCoop();
  bool CanRematchFlood(int32_t id);
  bool HasRoomForRunes();
  engine::Task<> DoRematch();

  engine::Ref<const InGameManager> battle_; // the one that it shows
  WorkerType workerType_{};
  GameResult selfResult_{};
  ResultType resultType_ = ResultType::Invalid;
  std::unique_ptr<InGameBattleResultTopCommonCoop> coop_;
  engine::TaskHandle playing_;
  bool isRoomOver_ = false;     // the players have parted
  bool isPlayedJingle_ = false; // the music of the page follows it
  bool isNextPhase_ = true;     // the player has tapped
  bool isEndPhase_ = false;     // only then the buttons lead anywhere
  bool isOpenStoryDetail_ = false;
  bool isRematchAgreed_ = false; // the player has been asked already
  engine::Hold cover_;           // from the end of a story to the next page
};
