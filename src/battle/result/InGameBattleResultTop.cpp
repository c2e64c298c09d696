/*
 * Runs the result page from the end of a battle until that battle is destroyed. OnPretreat takes
 * the worker type, the result and the battle from the mediator, and OnInitialize then starts the
 * jingle, the poses on the stage and DoPlayResult. That task shows the banner and panels that suit
 * resultType_, one after the other, and sets isEndPhase_ before it offers the buttons or leads on
 * by itself. Taps reach the sequence through isNextPhase_. battle_ remembers which battle the page
 * belongs to, so that a newer one is left alone.
 */
#include "battle/result/InGameBattleResultTop.h"

#include <algorithm>

#include "battle/net/InGameActionsvClient.h"
#include "battle/result/InGameBattleResult01.h"
#include "battle/result/InGameBattleResult02.h"
#include "battle/result/InGameBattleResultAuction.h"
#include "battle/result/InGameBattleResultCoop.h"
#include "battle/result/InGameBattleResultLimitedPvp.h"
#include "battle/result/InGameBattleResultTopCommonCoop.h"
#include "battle/result/InGameBattleResultTowerQuest.h"
#include "battle/screen/InGameResultCutin.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameMediator.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/StoryId.h"
#include "engine/math/Random.h"
#include "engine/tasks/Answer.h"
#include "game/arena/CompetitionManager.h"
#include "game/characters/CharaRankBenefitRewards.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "settings/FeatureSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/quests/AutoBlocker.h"
#include "shared/quests/StampSlideMenu.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageContext.h"
#include "ui/root/UIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(InGameBattleResultTop, go_Anim, go_Result, img_ResultImageWin, img_ResultImageLose,
                 img_ResultImageFinish, cmp_Sub01, cmp_Sub02, cmp_Sub03, cmp_SubCoop, cmp_EventBossLose, cmp_LimitedPvp,
                 cmp_TowerQuest, go_Button, btn_NextBattleButton, btn_SkipButton, btn_RematchButton, btn_NextButton,
                 go_Tap, go_Base, go_Waiting, go_StampPlace)

using engine::Until;

namespace {

// Collects the player's cards that meet the condition and draws one by chance. The result is null
// when none does, so callers have to check it.
InGameCard* AnyOwnCard(const InGameEntities& entities, bool (*condition)(const InGameCard& card)) {
  std::vector<InGameCard*> cards;
  std::ranges::copy_if(entities.cards, std::back_inserter(cards),
                       [condition](const InGameCard* card) { return card->player.isSelf() && condition(*card); });
  return cards.empty() ? nullptr : cards[size_t(engine::Random::instance().Int(0, int32_t(cards.size())))];
}

} // namespace

InGameBattleResultTop::InGameBattleResultTop() = default;
InGameBattleResultTop::~InGameBattleResultTop() = default;

// Its life

void InGameBattleResultTop::Initialize() {
  for (const auto& part : {go_Result, go_Button, go_Tap, go_Waiting}) Hide(part);
  const auto hide = [](const auto&... panels) { (Hide(panels), ...); };
  hide(cmp_Sub01, cmp_Sub02, cmp_Sub03, cmp_SubCoop, cmp_EventBossLose, cmp_LimitedPvp, cmp_TowerQuest);
  // The old sequence must be stopped along with the reset; running on, it would show panels again
  // and raise isEndPhase_.
  playing_.Stop();
  isEndPhase_ = false;
}

// Needs a battle in the mediator, because PlayStage uses it unchecked, and selfResult_ from
// OnPretreat. The task is kept in playing_ so that Initialize can stop it.
void InGameBattleResultTop::PlayResult() {
  PlayJingle();
  PlayStage();
  playing_ = StartTask(DoPlayResult());
}

void InGameBattleResultTop::Restart() {
  Initialize();
  if (InGameMediator::isValid()) PlayResult();
}

engine::Task<> InGameBattleResultTop::OnPretreat(PageEvent&) {
  Initialize();
  if (const InGameManager* battle = InGameMediator::manager()) {
    const InGamePlayer* self = battle->entities->self();
    workerType_ = battle->workerType;
    // The order counts: the result is derived from the worker type, and the result type from both.
    // Without an own player the result starts from None.
    selfResult_ = ToGameResult(workerType_, self ? self->result() : GameResult::None);
    resultType_ = GetResultTypeImpl(workerType_, selfResult_, battle->isSimulator());
    if (battle->pageTop) battle->pageTop->OnInitializedBattleResult();
    battle_ = battle;
  }
  // Made once workerType_ is known, and for all worker types, since NeedsGetCoopInfo is asked
  // below in any case.
  coop_ = std::make_unique<InGameBattleResultTopCommonCoop>(*this, workerType_);
  if (isAuto()) AutoBlocker::LowerAll();
  cmp_SubCoop->onUpdateStampTime = {this, &InGameBattleResultTop::OnUpdateStampTime};
  if (coop_->NeedsGetCoopInfo()) co_await coop_->DoGetCoopInfo();
}

engine::Task<> InGameBattleResultTop::OnInitialize(PageEvent&) {
  if (const InGameManager* battle = InGameMediator::manager()) {
    PlayResult();
    if (isCoop()) {
      TakeStamps(*battle);
    } else {
      // Outside coop nothing more is exchanged, so the connection ends at once. Coop keeps it for
      // the stamps until OnUpdateStampTime sees the time run out.
      battle->actionsvClient->Disconnect();
    }
  }
  return {};
}

engine::Task<> InGameBattleResultTop::OnReturn(PageEvent& ev) {
  // The player came back without starting the story, so OnFinalize has no reason to clear it on
  // this account.
  if (ev.page == "StoryDetail") isOpenStoryDetail_ = false;
  return {};
}

// The page is left: whoever stands there stands still.
engine::Task<> InGameBattleResultTop::OnQueryFinal(PageEvent&) {
  if (const InGameManager* battle = InGameMediator::manager()) {
    for (const InGameCard* card : battle->entities->cards) {
      if (card->hasCharacterObject() && card->characterObject()->animator) {
        card->characterObject()->animator->SetEnabled(false);
      }
    }
  }
  return {};
}

// What was seen last stays behind the next page until that has its own picture.
engine::Task<> InGameBattleResultTop::OnPostProcess(PageEvent&) {
  // A picture is taken only while the page's own battle is still the current one; with a new
  // battle the stage would no longer be the one shown here.
  if (BackGroundManager::isValid() && battle_ && battle_.Get() == InGameMediator::manager()) {
    const engine::Answer<bool> isTaken;
    BackGroundManager::instance()->PretreatScreenShot({this, isTaken.Closer()});
    co_await isTaken;
  }
}

// Another battle may have begun, from here: that one goes on.
engine::Task<> InGameBattleResultTop::OnFinalize(PageEvent&) {
  isPlayedJingle_ = false; // nothing follows it any more
  RewardManager::instance()->Clear();
  if (isOpenStoryDetail_) StoryManager::instance()->ClearPlayStory();
  if (battle_ && battle_.Get() == InGameMediator::manager()) {
    if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(-1, 1, 1);
    if (StageGroundManager::isValid()) StageGroundManager::instance()->Reset();
    InGameMediator::Destroy();
    PlayerPrefsWrapper::DeleteKey("IsSkipStory");
  }
  return {};
}

bool InGameBattleResultTop::isAuto() const {
  return InGameTop::isRunningAutoCoop();
}

bool InGameBattleResultTop::isCoop() const {
  return workerType_ == WorkerType::Coop || workerType_ == WorkerType::EventFloodCoop;
}

// The players may still send some, which come up in front of this page.
void InGameBattleResultTop::TakeStamps(const InGameManager& battle) {
  InGameTop* page = battle.pageTop.Get();
  if (!page || !hierarchyData) return;
  if (page->cmp_Overlay) {
    // One above this page's canvas: if that has sorting order 20, the balloons get 21.
    page->cmp_Overlay->SetStampBalloonCanvasSortingOrder(hierarchyData->canvasItem.SortingOrder() + 1);
  }
  if (page->cmp_StampSlideMenu) page->cmp_StampSlideMenu->CloseMenu();
  if (page->go_StampSlideMenu) page->go_StampSlideMenu->SetParent(go_StampPlace.Get(), engine::KeepPlacement::Local);
}

// Then the players part. Those who had come together by chance may still look for others.
void InGameBattleResultTop::OnUpdateStampTime(int32_t seconds) {
  const InGameManager* battle = battle_.Get(); // never the next one, whose room may be opening
  // Calls with time left change nothing; the parting happens when seconds reaches 0.
  if (seconds > 0 || !battle) return;
  battle->actionsvClient->Disconnect();
  if (battle->pageTop) battle->pageTop->OnTimeUpStampBattleResult();
  // GetButtons reads this. The time may run out before the buttons are shown, and hiding the
  // rematch button below would then not last.
  isRoomOver_ = true;
  if (isCoop() && CoopManager::chosen().mode != BattleJoinType::Matching) Hide(btn_RematchButton);
}

// On the stage

void InGameBattleResultTop::PlayStage() {
  if (selfResult_ == GameResult::Win) return PlayStageWin();
  if (IsLoseOrRetire(selfResult_)) return PlayStageLose();
  // Whatever is neither won, lost nor retired ends here, and the cards of both sides play the
  // draw.
  for (const InGameCard* card : InGameMediator::manager()->entities->cards) {
    if (card->stageObjects) card->stageObjects->PlayResultDraw();
  }
  if (InGameCameraManager::isValid()) InGameCameraManager::instance()->PlayDefault(true);
}

// Whoever struck the last blow, where it was one of the player's; else any of these who still stands. A friend wins
// alone when all of them have fallen.
void InGameBattleResultTop::PlayStageWin() {
  const InGameEntities& entities = *InGameMediator::manager()->entities;
  const InGamePlayer* opponent = entities.opponent();
  // The opponent's finisher is the card that struck the last blow; it may belong to a friend, or
  // be missing.
  InGameCard* winner = opponent ? entities.GetCardFromObjid(opponent->finisherObjid()) : nullptr;
  if (!winner || !winner->player.isSelf()) {
    InGameCard* own = AnyOwnCard(entities, [](const InGameCard& card) { return card.isWorking(); });
    // Nobody may be left after an endless battle.
    if (!own && !winner) own = AnyOwnCard(entities, [](const InGameCard& card) { return card.hasCharacterObject(); });
    // If a friend struck last and one of the player's cards still works, that card takes the
    // place. If none does, own stays null and the friend remains the winner.
    if (own) winner = own;
  }
  for (const InGameCard* card : entities.cards) {
    // With a winner, that card alone stays visible. Without one, the player's cards stay and the
    // others are hidden, and nobody plays the winning motion.
    const bool isShown = winner ? card == winner : card->player.isSelf();
    if (card->stageObjects && !isShown) card->stageObjects->SetModelVisible(false);
  }
  if (winner && winner->stageObjects) winner->stageObjects->PlayResultWin();
}

void InGameBattleResultTop::PlayStageLose() {
  const InGameEntities& entities = *InGameMediator::manager()->entities;
  // One of the player's cards is drawn as the speaker. All of them play the defeat, but only this
  // one is passed true.
  const InGameCard* speaker = AnyOwnCard(entities, [](const InGameCard& card) { return bool(card.stageObjects); });
  for (const InGameCard* card : entities.cards) {
    if (!card->stageObjects) continue;
    if (card->player.isSelf()) {
      card->stageObjects->PlayResultLose(card == speaker);
    } else {
      card->stageObjects->SetModelVisible(false);
    }
  }
  if (InGameCameraManager::isValid()) InGameCameraManager::instance()->Play("result_lose");
}

void InGameBattleResultTop::PlayJingle() {
  if (!SoundManagerEx::isValid()) return;
  const auto& music = SoundSettings::Current().BGM;
  // Whatever is neither a win nor a draw, retiring included, gets the losing jingle.
  const int32_t jingle = selfResult_ == GameResult::Win    ? music.ingameWin
                         : selfResult_ == GameResult::Draw ? music.ingameDraw
                                                           : music.ingameLose;
  SoundManagerEx::instance()->ChangeBGM(jingle, 1, 1);
  isPlayedJingle_ = true;
}

void InGameBattleResultTop::OnFrame() {
  Show(go_Waiting, CoopManager::isValid() && CoopManager::instance()->isWaitingRejoinRoom);
  if (!isPlayedJingle_ || !SoundManagerEx::isValid() || SoundManagerEx::instance()->isPlayingBGM()) return;
  // Lowered before the music changes, so the result's music starts once when the jingle has ended
  // and isn't started again on later frames.
  isPlayedJingle_ = false;
  SoundManagerEx::instance()->ChangeBGM(SoundSettings::Current().BGM.ingameResult, 1, 1);
}

// The sequences

engine::Ref<TweenGroup> InGameBattleResultTop::Motion(std::string_view name) const {
  return BattleMotions::Find(go_Anim.Get(), name);
}

engine::Task<> InGameBattleResultTop::DoPlayTween(engine::Ref<TweenGroup> motion) {
  // Play has to come first: a motion that hasn't begun isn't playing, and the wait below would end
  // at once.
  BattleMotions::Play(motion);
  co_await Until([motion] { return !BattleMotions::IsPlaying(motion); });
}

engine::Task<> InGameBattleResultTop::DoPlayResult() {
  const bool isWin = selfResult_ == GameResult::Win;
  switch (resultType_) {
    case ResultType::Normal:
      co_await DoPlayNormal();
      break;
    case ResultType::EventBossLose:
      HideWord();
      co_await DoShowBanner(false);
      co_await DoPlayPanel(cmp_EventBossLose);
      break;
    case ResultType::DirectOnly:
      co_await DoPlayDirectOnly();
      break;
    case ResultType::Competition:
      co_await DoShowBanner(false);
      // Without info about the finished competition battle there is nothing for the panel to show,
      // and the banner stands alone.
      if (CompetitionManager::instance()->GetEndBattleCompetitionInfo()) co_await DoPlayPanel(cmp_Sub03);
      break;
    case ResultType::Coop:
      co_await DoShowBanner(false);
      co_await DoPlayPanel(cmp_SubCoop);
      break;
    case ResultType::LimitedPvp:
      co_await DoShowBanner(true);
      co_await DoPlayPanel(cmp_LimitedPvp);
      break;
    case ResultType::Invalid:
      break;
  }
  // Must be set before the buttons appear and before LeadOn, because "Next" is acted on only in
  // the end phase.
  isEndPhase_ = true;
  // A DirectOnly battle that was lost or retired from shows no buttons and leads on by itself; a
  // win or a draw gets them.
  const bool leadsOn = resultType_ == ResultType::DirectOnly && !isWin && selfResult_ != GameResult::Draw;
  if (!leadsOn) {
    ShowButtons();
    // An automatic event on the page is waited for first. If the page's hierarchy data is gone,
    // the wait ends too.
    co_await Until([this] { return !hierarchyData || !hierarchyData->context->isAutoEventPlaying; });
  }
  if (leadsOn || isAuto()) LeadOn(); // the player may have stopped it meanwhile
}

// The one with which the battle's own page told it: it would cover the panel.
void InGameBattleResultTop::HideWord() {
  const InGameManager* battle = InGameMediator::manager();
  if (const InGameOverlay* overlay = battle ? PartOf(*battle, &InGameTop::cmp_Overlay) : nullptr)
    Hide(overlay->cmp_ResultCutin);
}

engine::Task<> InGameBattleResultTop::DoShowBanner(bool isFinish) {
  const bool isWin = selfResult_ == GameResult::Win;
  const InGameManager* battle = InGameMediator::manager();
  // A battle against a boss with infinite HP can't be won by beating it, so it gets the finish
  // image whatever the caller passed.
  const bool isFinished = isFinish || (battle && InGameExtension::IsBossHpInfinity(*battle));
  // Exactly one of the three images is shown. A draw counts as not won here, so it shows the
  // losing image unless isFinished holds.
  Show(img_ResultImageWin, isWin && !isFinished);
  Show(img_ResultImageLose, !isWin && !isFinished);
  Show(img_ResultImageFinish, isFinished);
  Show(go_Result);
  if (isWin && !isFinished) ShowWinLogo();
  // This isn't a coroutine itself: the images are set during the call, and the caller waits just
  // for the motion that is returned.
  return DoPlayTween(Motion("ShowResult"));
}

void InGameBattleResultTop::ShowWinLogo() {
  engine::SceneObject* place = img_ResultImageWin->Object().FindChild("FxDummy");
  const std::string& name = InGameSettings::Current().effect.resultWinLogo;
  const auto* canvas = hierarchyData ? hierarchyData->canvasItem.canvas.Get() : nullptr;
  if (!place || name.empty() || !canvas || !EffectManager::isValid()) return;
  // The effect takes the canvas's own layer and order, so that it is sorted together with the
  // page.
  EffectManager::instance()->Create(name, place, UIUtility::uiLayer, canvas->sortingLayer, canvas->sortingOrder);
}

void InGameBattleResultTop::StartPanel(InGameBattleResultPanel& panel) {
  // Kept apart from DoPlayPanel so that DoPlayNormal can start the second panel and wait for it in
  // its own way.
  panel.Object().SetActive(true);
  panel.Setup();
  panel.Play(true);
}

engine::Task<> InGameBattleResultTop::DoPlayPanel(engine::Ref<InGameBattleResultPanel> panel) {
  if (!panel) co_return;
  StartPanel(*panel);
  // The panel is checked again on each pass because it may be destroyed while the task waits.
  co_await Until([panel] { return !panel || !panel->isPlaying(); });
}

engine::Task<> InGameBattleResultTop::DoPlayNormal() {
  co_await DoShowBanner(false);
  const StoryManager& stories = *StoryManager::instance();
  const InGameManager* battle = InGameMediator::manager();
  const InGamePlayer* self = battle ? battle->entities->self() : nullptr;
  const bool isTower =
      workerType_ == WorkerType::Story && StoryId::GetStoryType(stories.storyId) == StoryType::TowerQuest;
  // This isn't waited for, so the tower's count plays alongside the first panel.
  if (isTower && self) cmp_TowerQuest->Play(self->resultInfo.actionCount);
  co_await DoPlayPanel(cmp_Sub01);
  // After a battle that wasn't won the first panel stays open, and the buttons come up next to it.
  if (selfResult_ != GameResult::Win) co_return;

  if (!isAuto()) co_await DoWaitTap();
  cmp_Sub01->Play(false);
  co_await Until([this] { return !cmp_Sub01->isPlaying(); });
  Hide(cmp_Sub01);
  // The tap that ended DoWaitTap has left this true. Without the reset it would hurry the second
  // panel from its start.
  isNextPhase_ = false;
  StartPanel(*cmp_Sub02);
  co_await Until([this] {
    if (isNextPhase_) cmp_Sub02->Hurry();
    return !cmp_Sub02->isPlaying();
  });
  const engine::Answer<bool> isTold;
  // The panels are done by now; the rank-up is awaited so that the benefits don't open on top of
  // it.
  UserManager::instance()->ShowRankup({this, isTold.Closer()});
  co_await isTold;
  ShowCharaRankBenefits();
}

void InGameBattleResultTop::ShowCharaRankBenefits() {
  CharaRankBenefitRewards benefits;
  // The rank before is enough for AddRewards, so the third value is ignored. The benefits of all
  // characters are gathered first and then opened together.
  StoryManager::instance()->EnumerateCpRankUp(
      [&benefits](int32_t charaid, int32_t before, int32_t) { benefits.AddRewards(charaid, before); });
  benefits.Open({});
}

// The word that tells the result stays on the battle's own page.
engine::Task<> InGameBattleResultTop::DoPlayDirectOnly() {
  const InGameManager* battle = InGameMediator::manager();
  if (selfResult_ == GameResult::Draw) {
    const InGamePlayer* self = battle ? battle->entities->self() : nullptr;
    const bool hasTurns = workerType_ == WorkerType::EventGuildBattleRaid || workerType_ == WorkerType::RecaptureBattle;
    // The player's own result is asked for again because selfResult_ has gone through
    // ToGameResult. A raid in which both are Draw shows the finish image; one where only
    // selfResult_ is Draw doesn't force it.
    co_await DoShowBanner(hasTurns && self && self->result() == GameResult::Draw); // all were used: nobody was beaten
    co_return;
  }
  Hide(go_Base);
  InGameOverlay* overlay = battle ? PartOf(*battle, &InGameTop::cmp_Overlay) : nullptr;
  // A loss has nothing to play here, and DoPlayResult leads on at once. A win waits for the
  // overlay's own motion.
  if (selfResult_ != GameResult::Win || !overlay) co_return;
  const engine::Answer<bool> isOver;
  overlay->PlayResultDirectOnly({this, isOver.Closer()});
  co_await isOver;
}

engine::Task<> InGameBattleResultTop::DoWaitTap() {
  Show(go_Tap);
  // Reset before the motion and not after it: a tap while "ShowTap" still plays counts, and the
  // wait below then passes at once.
  isNextPhase_ = false;
  co_await DoPlayTween(Motion("ShowTap"));
  co_await Until([this] { return isNextPhase_; });
  co_await DoPlayTween(Motion("HideTap"));
  Hide(go_Tap);
}

void InGameBattleResultTop::OnEventTap() {
  // The first tap raises the flag and makes the sound. Further taps do nothing until a sequence
  // lowers it again, and in the end phase the flag isn't touched.
  if (isEndPhase_ || std::exchange(isNextPhase_, true)) return;
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonTap);
}

// The buttons

void InGameBattleResultTop::ShowButtons() {
  const Buttons buttons = GetButtons();
  const bool isMainStory = StoryId::GetStoryType(StoryManager::instance()->storyId) == StoryType::MainStory;
  Show(go_Button);
  Show(btn_NextBattleButton, buttons.hasNextBattle);
  Show(btn_SkipButton, buttons.canSkip);
  // GetButtons may allow a rematch for a main story; the button is withheld here all the same.
  Show(btn_RematchButton, buttons.canRematch && !isMainStory);
  Show(btn_NextButton);
  BattleMotions::Play(Motion("ShowButton"));
}

InGameBattleResultTop::Buttons InGameBattleResultTop::GetButtons() const {
  const InGameManager* battle = InGameMediator::manager();
  // Without a battle all three flags stay false, which leaves "Next" as the way out.
  if (!battle) return {};
  if (isCoop()) { // a guest comes back only with the others
    const bool isRandom = CoopManager::chosen().mode == BattleJoinType::Matching;
    const bool hasStayed = !battle->playerGame || !battle->playerGame->isRequestGiveUpOrSkip;
    // Matching needs neither the old room nor that the player stayed to the end. For another mode
    // either a given up battle or stamp time that has run out rules the rematch out, and mode None
    // has no room at all.
    const bool hasRoom =
        CoopManager::chosen().mode != BattleJoinType::None && (isRandom || (hasStayed && !isRoomOver_));
    return {.canRematch = hasRoom && !coop_->NeedsGetCoopInfo()};
  }
  const auto tutorial = DiffResultDataManagerGen::Current().user_tutorial();
  const int32_t storyId = StoryManager::instance()->storyId;
  const StoryType type = StoryId::GetStoryType(storyId);
  // A missing tutorial record counts as not free, so just "Next" is offered then.
  const bool isFree = tutorial && tutorial->play_tutorial_type == TutorialType::None;
  if (workerType_ != WorkerType::Story || type == StoryType::TowerQuest || !isFree) return {};

  // Grow stories go by the plays that remain: with 0 left there is no rematch. For the other types
  // it depends on whether the battle was a simulation.
  const bool canPlay = type == StoryType::Grow ? StoryManager::GetStoryGrowRemainPlayCount(StoryId::BookId(storyId)) > 0
                                               : !battle->isSimulator();
  const auto story = StoryManager::GetStory(storyId);
  if (GameManager::isCBT()) {
    // hasNextBattle keeps its default of false here. Skipping needs a story that can be played
    // again and is complete already.
    return {.canRematch = canPlay, .canSkip = canPlay && story && UserStoryInfoEx::IsComplete(*story)};
  }
  // A next id of 0 means that no story follows, so the button for it stays hidden.
  return {.canRematch = canPlay, .canSkip = false, .hasNextBattle = StoryManager::GetNextStoryId(storyId) != 0};
}
