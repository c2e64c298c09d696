#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "battle/screen/InGameActiveCharacter.h"
#include "battle/screen/InGameHeader.h"
#include "battle/screen/InGameMultiDeck.h"
#include "battle/screen/InGameOffers.h"
#include "battle/screen/InGameOverlay.h"
#include "battle/screen/InGameTargetSelect.h"
#include "battle/screen/InGameTemplates.h"
#include "battle/screen/InGameTimeline.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/state/InGameManager.h"
#include "core/events/ProceduralEventData.h"
#include "core/objects/EventSender.h"
#include "net/action/messages/ActionsvGameMsgPackGen.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "ui/input/InputArea.h"
#include "ui/navigation/Page.h"

class Blocker;
class InGameAutoMenu;
class InGameBackCanvas;
class InGameDebugWindow;
class InGamePartyStatus;
class InGameSkillInformation;
class InGameSkillOrder;
class InGameStampBalloonTarget;
class InGameTargetMarker;
class InGameTimelineIcon;
class StampSlideMenu;

// The page of a battle: it prepares the stage, shows what the battle tells, and turns what the player does into orders.
// When it has started it tells the server that the battle may begin. It decides nothing.
//
// InGameTop.cpp has its life and its widgets, InGameTopCards.cpp what it shows of the cards, InGameTopCommands.cpp what
// the player does, InGameTopDirections.cpp the beginnings of waves and who is seen then, InGameTopAuto.cpp speed and
// auto play. InGameReactions keeps the widgets up to date.
//
// Where there are no pages it has no widgets either, and the battle goes on unseen.
class InGameTop : public Page {
 public:
  using Places = std::vector<engine::Ref<engine::SceneObject>>;
  using CameraType = InGameCameraManager::Type;

  engine::Ref<InGameManager> manager;
  std::unique_ptr<InGameTemplates> templates;
  bool isPageStarted = false;

  engine::Ref<engine::SceneObject> go_Group; // all of it that can be hidden
  engine::Ref<InGameActiveCharacter> cmp_ActiveCharacter;
  engine::Ref<InGameTargetSelect> cmp_TargetSelect;
  engine::Ref<InGameHeader> cmp_Header;
  engine::Ref<InGameTimeline> cmp_Timeline;
  Places go_PartyStatus; // places by the positions of the cards
  Places go_EnemyStatus; // unless the back canvas has them
  engine::Ref<InGamePartyStatus> cmp_BossStatus;
  engine::Ref<InGameAutoMenu> cmp_AutoMenu;
  engine::Ref<InGameOffers> cmp_Offers;
  engine::Ref<InGameOffers> cmp_OffersRival;
  engine::Ref<InGameSkillInformation> cmp_SkillInformation;
  engine::Ref<InGameMultiDeck> cmp_MultiDeck;
  engine::Ref<InGameDebugWindow> cmp_ForDebug;
  engine::Ref<engine::SceneObject> go_TargetMaker;
  engine::Ref<InGameStampBalloonTarget> cmp_StampBalloonTargetSelf;
  engine::Ref<engine::SceneObject> t_BattleDamageRoot;
  engine::Ref<InGameOverlay> cmp_Overlay;
  engine::Ref<InGameBackCanvas> cmp_BackCanvas;
  engine::Ref<engine::SceneObject> go_ReplayBackground;
  engine::Ref<Blocker> cmp_Blocker;
  engine::Ref<StampSlideMenu> cmp_StampSlideMenu;
  engine::Ref<engine::SceneObject> go_StampSlideMenu;
  engine::Ref<InputArea> cmp_InputArea; // over the stage

  int32_t sortingOrder() const { return hierarchyData ? hierarchyData->canvasItem.SortingOrder() : 0; }
  void SetUIGroupVisible(bool isVisible);
  void SetBlocker(bool isEnabled);
  void OnFinishDefence() { SetBlocker(true); }
  void OnEndGame();
  void OnInitializedBattleResult();
  void OnTimeUpStampBattleResult();
  void SetVisibleSkillInformation(bool isVisible);
  void CreateEffect(const std::string& name); // in front of the page
  void ChangeBGM(int32_t wave);
  const Places& enemyStatus() const;
  static void HidePartyStatus(const Places& places); // those that stand there now
  // On the back canvas; false when the card can't be seen there.
  bool TryGetEnemyStatusLocalPosition(const InGameCard& card, engine::Vector3& position) const;

  // The cards that have come onto the field get their models and their widgets: when the battle starts, and again for
  // each wave.
  void InitializeStageObject();
  bool IsInitializedStageObject() const;
  static void UpdateTimelineIcons(const InGameManager& battle);
  // Null without a screen. The other side's is shown only when players fight each other.
  static InGameOffers* GetOffersUI(const InGameBattleOffer& offer);

  // Orders
  bool UseSkill();
  // What is chosen, if the card can do it now.
  bool TryUseSkillFromEventSkill(const InGameSkillOrder& order);

  // Speed and auto play
  bool isAuto() const { return isAuto_ || isRunningAutoCoop(); }
  static bool isRunningAutoCoop();
  int32_t updateSpeed() const { return manager ? manager->updateSpeed : 0; } // a step of the settings
  void SetAuto(bool isOn, bool isSaved);
  void SetUpdateSpeed(int32_t step);
  void OnUpdateAuto(bool isShownOnly);
  void OnSelectTimerOverCount();
  void OnSelectActiveCard(InGameCard& card);
  void OnSelectActiveCard2(InGameCard& card); // where skills may be chosen ahead

  // Directions
  bool isPlayingMajorDirection() const { return playingMajorDirectionNum_ > 0; }
  engine::Task<> DoPlayNextWaveDirection();
  engine::Task<> DoBattleStartDirection();
  engine::Task<> DoPlayBossEntryDirection(InGameCard* boss);
  void OnChangeCameraType(CameraType type);
  // A motion leads the camera.
  void OnProceduralCameraEvent(ProceduralEventFormat::Camera_Type type, const ProceduralEventData::EventInfo& event);
  void SetVisibleCardsMyside(bool isVisible);
  void SetVisibleCardsOpponent(bool isVisible);
  void SetVisibleCardsAll(bool isVisible);
  void ResetDefaultCharaPosition();

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }
  void OnCreated() override;
  void OnTeardown() override;
  void OnLateFrame() override; // when the camera stands

  COMPONENT_CLASS(InGameTop, Page)

 private:
  using Touch = EventReceiver<InputArea::EventData&>;

  bool hasScreen() const { return bool(go_Group); }

  // Its life
  bool InitializeBeforeGameStateStart();
  engine::Task<> DoInitializeAfterGameStateStart(bool isRestart);
  static bool HasStage();
  engine::Task<> DoInitializeStage();
  void InitializeCards();
  engine::Task<> DoRestart();
  engine::Task<> DoStartUnseen();
  void Start();
  void InitOverlayCanvas();
  void InitBackCanvas();

  // What it shows of the cards
  void InitializeCard(InGameCard& card);
  // Null when the page has no place or no template for it.
  InGamePartyStatus* CreatePartyStatus(InGameCard& card);
  InGameTimelineIcon* CreateTimelineIcon(InGameCard& card);
  InGameTargetMarker* CreateTargetMarker(InGameCard& card);
  void SetupPartyStatusActive();
  void PlaceEnemyStatus();
  float HighestPlace() const;
  engine::Task<> DoPreloadImage(); // the pictures of all cards and of their skills
  void PreloadImages(const InGameCard& card);

  // Orders
  void OnEventSkill(PageEvent& ev);
  void OnEventTrigger();
  void OnEventTriggerLock();
  void OnEventSelectTarget(PageEvent& ev);
  void OnEventLongTarget(PageEvent& ev);
  void OnEventGiveUp();
  void OnEventSkip();
  void OnEventBackKey();
  void OnEventNowhere(PageEvent& ev);
  InGameCard* ChoosingCard() const; // null while the player has nothing to choose
  void ShowSkillInformation(InGameCard& card);
  void OnUpdateSkillSelect(InGameCard& card);
  void UpdateCameraSelectTarget(InGameCard& card);
  void LookAtTarget(const InGameCard& card);
  void ResetSkillSelect();
  void InitializeUseSkill();
  void ClosePopup();
  void InitInputArea();
  void FinishInputArea();
  void OnInputLong(const InputArea::EventData& touch);
  void OnInputDown(const InputArea::EventData& touch);
  void OnInputUp(const InputArea::EventData& touch);
  InGameCard* TryGetCardRaycast(const engine::Vector2& position) const;

  // Speed and auto play
  void SetBattleOptionFirst();
  void OnPause(bool isPause);
  void ChangeAutoModeIf(InGameCard* card);
  void AutoUseSkillActionsv(InGameCard& card);
  static ActionsvGameMsgPackGen::ChangeAutoMode AutoMode();

  // Directions
  engine::Task<> DoPlayBossEntry(InGameCard* boss);
  engine::Task<> DoFade(bool isFadeOut);
  void SetupActionStart();
  void SetVisibleCards(bool isVisible, bool isFriendSide);
  void LookAtTallestOpponent();

  engine::Ref<AssetLoader> loader_;
  CanvasItem overlayCanvas_, backCanvas_;
  int playingMajorDirectionNum_ = 0;
  bool isAuto_ = false; // the player has switched it on
  engine::Connection cameraTypes_, cameraEvents_, effects_;

  engine::Ref<Touch> onInputLong_, onInputDown_, onInputUp_;
  engine::Connection buttonClicked_;
  bool isDown_ = false;             // a touch on the stage
  engine::Ref<InGameCard> touched_; // on whom it went down
};

// A part of the battle's page; null when there is no page, or it lacks that part.
template <class Part>
Part* PartOf(const InGameManager& battle, engine::Ref<Part> InGameTop::*part) {
  const InGameTop* page = battle.pageTop.Get();
  return page ? (page->*part).Get() : nullptr;
}
