/*
 * Drives what is drawn over a battle: it hands cut-ins, fades and effects to their components,
 * plays the result and places the players' stamp balloons. SetParentCanvasItem gives it a canvas,
 * Initialize the battle, and OnInitializeAfter builds what depends on the battle's page. Longer
 * sequences run as tasks, either returned to the caller or started on the manager. The end of a
 * battle passes through a wait for popups and page changes before the caller's callback runs.
 * Balloons are placed anew from the targets that report during a frame, and their priorities are
 * reset at its end.
 */
#include "battle/screen/InGameOverlay.h"

#include <limits>

#include "battle/screen/InGameActiveCharacter.h"
#include "battle/screen/InGameAssistCutin.h"
#include "battle/screen/InGameConfigs.h"
#include "battle/screen/InGameFade.h"
#include "battle/screen/InGameGetOrderTpFx.h"
#include "battle/screen/InGameMultiLogCutin.h"
#include "battle/screen/InGameOfferCutin.h"
#include "battle/screen/InGamePassiveSkillCutin.h"
#include "battle/screen/InGameResultCutin.h"
#include "battle/screen/InGameStampBalloonTarget.h"
#include "battle/screen/InGameTextLogBreak.h"
#include "battle/screen/InGameTop.h"
#include "battle/screen/InGameTriggerScreenFx.h"
#include "battle/screen/InGameWave.h"
#include "battle/stage/InGameCEOCutin.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGameResultRules.h"
#include "data/tables/SkillTables.h"
#include "engine/text/Numbers.h"
#include "game/quests/AutoManager.h"
#include "net/http/HttpClient.h"
#include "shared/quests/StampBalloon.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UIUtility.h"

COMPONENT_FIELDS(InGameOverlay, cmp_Configs, cmp_AssistCutin, go_PassiveSkillCutin, cmp_PassiveSkillCutin,
                 cmp_BattleStart, cmp_Wave, cmp_MultiLogCutin, cmp_BossBreak, cmp_ResultCutin, cmp_Caution,
                 cmp_OfferCutin, cmp_Fade, go_ReplayOverlay, cmp_TriggerScreenFx, cmp_GetOrderTpFx,
                 go_ResultCutinLoopDummy, go_Waiting, stampBalloonPoolMove)

using engine::Until;

// Its life

void InGameOverlay::SetParentCanvasItem(const CanvasItem& canvas) {
  // PlayScreenFx draws on this canvas and gives null until it is set.
  canvas_ = canvas.canvas;
  Object().SetParent(canvas.gameObject.Get(), engine::KeepPlacement::Local);
}

bool InGameOverlay::Initialize(InGameManager& battle) {
  manager_ = &battle;
  cmp_AssistCutin->Initialize(battle);
  for (const auto& cutin : cmp_PassiveSkillCutin) {
    if (cutin) cutin->Initialize(battle);
  }
  cmp_Fade->Initialize();
  cmp_MultiLogCutin->Initialize(battle);
  // Just the speed and auto buttons can make the start fail; the other parts are set up by then.
  return cmp_Configs->Initialize(battle);
}

void InGameOverlay::OnInitializeAfter() {
  CreateCEOCutin();
  SetEnabledReplay(manager_->isReplay());
  InitializeStampBalloonCanvas();
  constexpr int32_t inFrontOfPage = 20;
  // The balloon canvas must exist before it can be ordered, hence the call after its creation. A
  // page at 100 puts the stamps at 120.
  SetStampBalloonCanvasSortingOrder(manager_->pageTop->sortingOrder() + inFrontOfPage);
}

// Beside the page, which is hidden while it shows.
void InGameOverlay::CreateCEOCutin() {
  const engine::SceneObject* cutin = manager_->pageTop->GetTemplate("InGameCEOCutin");
  // A second call keeps the cut-in that is there.
  if (ceoCutin_ || !cutin) return;
  engine::SceneObject& copy = engine::SceneObject::Clone(*cutin, manager_->pageTop->Object().Parent());
  copy.SetActive(false);
  ceoCutin_ = copy.Get<InGameCEOCutin>();
}

void InGameOverlay::OnFinalize() {
  stampBalloonCanvas_.Release();
  // The emptied item lets InitializeStampBalloonCanvas build a new canvas later. The pools were
  // cloned below the old one, so their references are dropped with it.
  stampBalloonCanvas_ = {};
  stampBalloons_ = {};
}

void InGameOverlay::OnReceive(PageEvent& ev) {
  if (manager_ && manager_->pageTop) manager_->pageTop->OnReceive(ev);
}

// What it shows

engine::Task<> InGameOverlay::DoFade(bool isFadeOut) {
  const engine::Ref<InGameFade> fade = cmp_Fade;
  if (!fade) co_return;
  isFadeOut ? fade->FadeOut() : fade->FadeIn();
  // The wait also ends when the fade itself is destroyed, or the task would never finish.
  co_await Until([fade] { return !fade || !fade->IsPlaying(); });
}

engine::Task<> InGameOverlay::DoPlayWave(int32_t now, int32_t max) {
  cmp_Wave->Setup(now, max);
  return cmp_Wave->DoPlay();
}

void InGameOverlay::PlayBossBreak(bool isBreak) {
  cmp_BossBreak->Setup(isBreak);
  // The manager runs the task, so the caller doesn't wait for it.
  manager_->StartTask(cmp_BossBreak->DoPlay());
}

void InGameOverlay::SetVisibleWaiting(bool isVisible) {
  const InGamePlayer* self = manager_ ? manager_->entities->self() : nullptr;
  const auto* side = self ? manager_->entities->GetPlayersFromSide(self->side()) : nullptr;
  // A player alone on their side has nobody to wait for, and the sign is left as it is.
  if (side && side->Count() > 1) Show(go_Waiting, isVisible);
}

void InGameOverlay::SetEnabledReplay(bool isEnabled) {
  Show(go_ReplayOverlay, isEnabled);
  if (manager_->pageTop) Show(manager_->pageTop->go_ReplayBackground, isEnabled);
}

void InGameOverlay::PlayGetOrderTpFx(int32_t gen_id) {
  const InGameActiveCharacter* panel = PartOf(*manager_, &InGameTop::cmp_ActiveCharacter);
  const auto& offers = manager_->pageTop->cmp_Offers;
  // The effect flies from the mission's row to the character panel, so both must be there, and the
  // panel must be in the state that it asks for.
  if (!offers || !panel || !panel->isBusyTpSilent()) return;
  cmp_GetOrderTpFx->Play(offers->GetOrderTpBeginPos(gen_id), panel->GetOrderTpEndPos());
}

void InGameOverlay::PlayAssistCutin(InGameCardImageLoadData image, int32_t skillid) {
  const auto row = SkillContainer::Find(skillid);
  // An unknown skill still plays the cut-in, with an empty name.
  PlayAssistCutin(image, row ? row->name : "");
}

void InGameOverlay::PlayAssistCutin(InGameCardImageLoadData image, const std::string& name) {
  cmp_AssistCutin->Play(image, name);
}

bool InGameOverlay::IsPlayingAssistCutin() const {
  return cmp_AssistCutin->isPlaying();
}

void InGameOverlay::PlayPassiveSkillCutin(const std::string& name, bool isFestival, InGameCardImageLoadData image,
                                          InGameCardImageLoadData subImage, bool isEnemy) {
  // The list is filled from the layout and may be shorter than two, so the index is checked before
  // use: 0 for the own side, 1 for the enemy.
  const size_t side = isEnemy ? 1 : 0;
  if (side >= cmp_PassiveSkillCutin.size() || !cmp_PassiveSkillCutin[side]) return;
  Show(go_PassiveSkillCutin);
  cmp_PassiveSkillCutin[side]->Push({name, isFestival, image, subImage});
}

void InGameOverlay::PushMultiLogCutin(const std::string& name, InGameCardImageLoadData image,
                                      InGameCardImageLoadData assistImage, bool isTension, bool isFestival) {
  cmp_MultiLogCutin->Push({name, image, assistImage, isTension, isFestival});
}

engine::Task<> InGameOverlay::DoPlayOfferCutin(BattleOfferMissionRarity rarity) {
  return cmp_OfferCutin->DoPlay(rarity);
}

void InGameOverlay::PlayTriggerScreenFx(bool isEnabled) {
  cmp_TriggerScreenFx->Play(isEnabled);
}

engine::Ref<EffectCtrl> InGameOverlay::PlayScreenFx(const std::string& name, engine::SceneObject* parent,
                                                    int32_t sortingOffset) {
  if (!canvas_) return nullptr;
  return InGameTelop::PlayScreenFx(name, parent ? *parent : Object(), sortingOffset, *canvas_);
}

// The result

void InGameOverlay::PlayResult(const engine::Callback<void()>& onFinish) {
  manager_->StartTask(DoPlayResult(onFinish));
}

// The callback is taken by value, since the task goes on after PlayResult has returned and the
// caller's reference may be gone.
engine::Task<> InGameOverlay::DoPlayResult(engine::Callback<void()> onFinish) {
  // This first wait has nothing to report and takes an empty callback; it merely holds the result
  // back until popups are closed. Requests under way must end too, before the rules are asked
  // whether the effect can be skipped.
  co_await DoWaitPageManager({});
  co_await Until(&HttpClient::isIdle);
  if (InGameResultRules::CanSkipPlayResultFxBefore(*manager_)) {
    co_await DoWaitPageManager(std::move(onFinish));
    co_return;
  }
  if (PageManager::instance()) PageContextBaseEx::BackToCallback(*PageManager::instance()->mainContext, "InGameTop");

  cmp_ResultCutin->Setup(*manager_);
  const InGamePlayer* self = manager_->entities->self();
  // In an event boss battle that wasn't won, the result uses the motion "MoveFx" and stays on the
  // screen. A missing own player counts as the usual case.
  const bool stays = manager_->workerType == WorkerType::EventBoss && self && self->result() != GameResult::Win;
  if (stays) cmp_ResultCutin->PresetFxTweenGroup("MoveFx");
  co_await cmp_ResultCutin->DoPlay({}, {}, !stays);
  // Started on the manager rather than awaited, so this task ends with the cut-in while the wait
  // for the pages goes on by itself.
  manager_->StartTask(DoWaitPageManager(std::move(onFinish)));
}

// Unlike PlayResult, it starts at once, without waiting for pages or requests, and places the
// cut-in where the dummy stands. The wait comes afterwards, from the cut-in's callback, which
// keeps its own copy of onFinish.
void InGameOverlay::PlayResultDirectOnly(const engine::Callback<void()>& onFinish) {
  cmp_ResultCutin->Setup(*manager_);
  cmp_ResultCutin->Object().SetLocalPosition(go_ResultCutinLoopDummy->LocalPosition());
  const auto wait = [this, onFinish] { manager_->StartTask(DoWaitPageManager(onFinish)); };
  manager_->StartTask(cmp_ResultCutin->DoPlay({this, wait}, {}, false));
}

// A popup that still opens or closes above the battle's page would take the event that leads to the result.
engine::Task<> InGameOverlay::DoWaitPageManager(engine::Callback<void()> onFinish) {
  // DoPlayResult comes through here twice for one result, before the cut-in and after it, so
  // OnEndGame is called both times.
  if (AutoManager::isValid()) AutoManager::instance()->OnEndGame();
  co_await Until([] {
    const auto pages = PageManager::instance();
    // Without a page manager nothing can be in the way, and the wait ends at once.
    if (!pages) return true;
    const PageContextBase& context = *pages->mainContext;
    return !pages->IsOpenSystemContext() && !context.isAutoEventPlaying && !context.isChanging;
  });
  onFinish();
}

// Stamps

void InGameOverlay::InitializeStampBalloonCanvas() {
  const engine::SceneObject* balloons = manager_->pageTop->GetTemplate("StampBalloonPool");
  // An existing canvas is kept, so a repeated call adds no second set of pools.
  if (stampBalloonCanvas_.isValid() || !balloons || !UISystemManager::isValid()) return;
  stampBalloonCanvas_ =
      UISystemManager::instance()->canvasContainer->Get("StampBalloon", CanvasContainer::NoGroup, true, false);
  if (!stampBalloonCanvas_.isValid()) return;
  for (StampBalloonInfo& info : stampBalloons_) {
    engine::SceneObject& copy = engine::SceneObject::Clone(*balloons, stampBalloonCanvas_.gameObject.Get());
    info.pool = copy.Get<StampBalloonPool>();
    if (info.pool) info.pool->moveVelocityOverride = stampBalloonPoolMove;
  }
  // The priorities must start at the lowest value; left at the 0 of an empty entry, they would
  // shut out a target with a negative priority.
  ResetStampBalloons();
}

// "STAMP:12" from a user plays stamp 12 in the pool of that player's view index. An event with the
// prefix counts as handled even when its number can't be read or the player has no place, so true
// doesn't mean that a balloon was shown.
bool InGameOverlay::OnEventStamp(PageEvent& ev) {
  constexpr std::string_view prefix = "STAMP:";
  if (!ev.name.starts_with(prefix)) return false;
  const auto stampid = engine::ParseInt<int32_t>(std::string_view(ev.name).substr(prefix.size()));
  InGamePlayer* player = manager_->entities->GetPlayersFromUserid(ev.id);
  const int32_t view = player ? player->GetStampViewIndex() : -1;
  if (!stampid || view < 0 || size_t(view) >= stampBalloons_.size()) return true;
  if (StampBalloonPool* pool = stampBalloons_[size_t(view)].pool.Get()) {
    pool->SetPlayerName(player->name(), player->GetPlayerNameColor());
    pool->Play(*stampid);
  }
  return true;
}

void InGameOverlay::OnUpdateStampBalloon(const InGameStampBalloonTarget& target) {
  if (target.viewIndex < 0 || size_t(target.viewIndex) >= stampBalloons_.size()) return;
  StampBalloonInfo& info = stampBalloons_[size_t(target.viewIndex)];
  // The highest priority of the frame wins, and among equals the last to report. Targets with 1, 3
  // and 2 leave the balloons at the one with 3.
  if (!info.pool || target.priority < info.priority) return;
  info.priority = target.priority;
  info.pool->Object().SetPosition(target.Object().Position());
  info.pool->SetReverseHorizontal(target.isReverseHorizontal);
}

void InGameOverlay::SetStampBalloonCanvasSortingOrder(int32_t sortingOrder) {
  if (stampBalloonCanvas_.isValid()) stampBalloonCanvas_.SetSortingOrder(sortingOrder);
}

void InGameOverlay::ResetStampBalloons() {
  for (StampBalloonInfo& info : stampBalloons_) info.priority = std::numeric_limits<int32_t>::min();
}

// In the next frame all places count again.
void InGameOverlay::OnLateFrame() {
  // Just the priorities are forgotten. A pool for which no target reports in the next frame stays
  // where it was.
  ResetStampBalloons();
}
