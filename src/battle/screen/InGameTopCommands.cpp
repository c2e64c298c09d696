/*
 * Turns presses and touches into the order of the card that is choosing, and sends it. Buttons
 * arrive through OnEvent; touches on the stage go through the receivers of InitInputArea and
 * TryGetCardRaycast, and are posted as target events that OnEvent handles too. ChoosingCard is the
 * gate: it gives no card once the choice is decided. A change of skill or trigger runs
 * OnUpdateSkillSelect, which rebuilds the targets and what shows them. UseSkill sends the order
 * and ResetSkillSelect takes it back; both call InitializeUseSkill to undo the look of choosing.
 */
#include <algorithm>
#include <limits>

#include "battle/screen/InGameAutoMenu.h"
#include "battle/screen/InGameConfigs.h"
#include "battle/screen/InGameDebugWindow.h"
#include "battle/screen/InGameOption.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameSkillInformation.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "engine/draw/Camera.h"
#include "engine/objects/World.h"
#include "engine/physics/ObjectCollider.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/quests/StampSlideMenu.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonEx.h"

// What the player orders. The card whose turn it is has an order that is filled here, button by button; a second press
// on the same skill, or a tap on a target, sends it. Anything else that is touched takes the choice back.

using SkillTargetSelect = InGameSkillOrder::SkillTargetSelect;
namespace Protocol = InGameActionsvPackGenExtension;

namespace {

bool IsListed(const SkillTargetSelect& select, const InGameCard& card) {
  return std::ranges::any_of(select.objs, [&](const auto& one) { return one.objid == card.objid(); });
}

bool IsListed(const SkillTargetSelect& select, const InGamePlayer& player) {
  return std::ranges::any_of(select.parties, [&](const auto& one) { return one.userid == player.userid(); });
}

} // namespace

// Events

bool InGameTop::OnEvent(PageEvent& ev) {
  static const PageActions<InGameTop> actions{{"Skill", &InGameTop::OnEventSkill},
                                              {"Trigger", &InGameTop::OnEventTrigger},
                                              {"TriggerLock", &InGameTop::OnEventTriggerLock},
                                              {"SelectTarget", &InGameTop::OnEventSelectTarget},
                                              {"LongTarget", &InGameTop::OnEventLongTarget},
                                              {"GiveUp", &InGameTop::OnEventGiveUp},
                                              {"Skip", &InGameTop::OnEventSkip},
                                              {"BACK_KEY", &InGameTop::OnEventBackKey},
                                              {"[BLOCKER]", &InGameTop::OnEventNowhere},
                                              {"[BACK]", &InGameTop::OnEventNowhere}};
  // Without a battle and a screen only the base page sees events, since the handlers below use
  // manager unchecked.
  if (!manager || !hasScreen()) return Page::OnEvent(ev);
  const bool isForDevelopers = cmp_ForDebug->Object().IsActive();
  // The first to accept an event ends the chain, so the order is a priority: the stamp menu may
  // take it before this page's own actions do.
  return StampSlideMenu::OnEvent(ev) || actions.Run(*this, ev) || cmp_Overlay->cmp_Configs->OnEvent(ev) ||
         cmp_AutoMenu->OnEvent(ev) || cmp_MultiDeck->OnEvent(ev) || (isForDevelopers && cmp_ForDebug->OnEvent(ev)) ||
         cmp_Overlay->OnEventStamp(ev) || Page::OnEvent(ev);
}

InGameCard* InGameTop::ChoosingCard() const {
  // Null also once the order is decided, so late presses change nothing that was sent.
  const InGamePlayer* self = manager ? manager->entities->self() : nullptr;
  return self && !cmp_ActiveCharacter->isDecided ? self->selectCard : nullptr;
}

void InGameTop::OnEventSkill(PageEvent& ev) {
  InGameCard* card = ChoosingCard();
  // Ids in the event start at 1: id 1 becomes 0 before the conversion, and what IsValid refuses is
  // dropped.
  const GameCardSelectSkill command = Protocol::ToSelectSkill(ev.id - 1);
  if (!card || !Protocol::IsValid(command)) return;
  InGameSkillOrder& order = card->skillOrder;
  if (!InGameSkillOrder::IsActiveSkillFromCommand(card, command)) order.trigger = false;
  // The command is stored before the comparison. Going from A to B only shows B; pressing B again
  // finds previous equal to command and sends it. If it can't be sent, the display is refreshed as
  // for a new choice.
  const GameCardSelectSkill previous = std::exchange(order.command, command);
  if (previous == command && TryUseSkillFromEventSkill(order)) return;
  OnUpdateSkillSelect(*card);
  UpdateCameraSelectTarget(*card);
  ShowSkillInformation(*card);
}

void InGameTop::OnEventTrigger() {
  InGameCard* card = ChoosingCard();
  // The cool time starts only on switching on, but blocks the button in both directions.
  if (!card || cmp_ActiveCharacter->isTensionButtonCoolTime()) return;
  InGameSkillOrder& order = card->skillOrder;
  order.trigger = !order.trigger;
  if (order.trigger) {
    GameCardSelectSkill command;
    // If no tension command is found, the trigger stays on with the command chosen before.
    if (InGameSkillOrder::TryGetTensionSkillCommand(card, true, command)) {
      order.command = command;
      InGameVoicePlayer::PlayTensionReady(*card);
    }
    cmp_ActiveCharacter->StartTensionButtonCoolTime();
  }
  OnUpdateSkillSelect(*card);
  UpdateCameraSelectTarget(*card);
  ShowSkillInformation(*card);
}

void InGameTop::OnEventTriggerLock() {
  if (TutorialManager::isValid()) TutorialManager::instance()->CheckContentLock(TutorialType::SkillTrigger, true);
}

void InGameTop::OnEventLongTarget(PageEvent& ev) {
  const InGameCard* card = manager->entities->GetCardFromObjid(ev.id);
  if (card && !card->isParts()) {
    const PageEvent::Var shown = PageEvent::Make();
    shown->id = ev.id;
    PageManager::instance()->mainContext->Change("InGameBattleStatusInformation", shown.obj());
  }
}

void InGameTop::OnEventGiveUp() {
  ClosePopup();
  manager->playerGame->GiveUp();
}

void InGameTop::OnEventSkip() {
  ClosePopup();
  manager->playerGame->Skip();
}

void InGameTop::OnEventBackKey() {
  PageManager::PlayCancelSound();
  InGameOption::OpenGiveUpDialog(*manager, true);
}

void InGameTop::OnEventNowhere(PageEvent& ev) {
  ev.name.clear();
}

void InGameTop::ClosePopup() {
  PageManager& pages = *PageManager::instance();
  // While a system context is open nothing is closed; otherwise the main context goes back to
  // InGameTop.
  if (!pages.IsOpenSystemContext()) PageContextBaseEx::BackToCallback(*pages.mainContext, "InGameTop");
}

// The order

void InGameTop::ShowSkillInformation(InGameCard& card) {
  const GameCardSelectSkill command = card.skillOrder.command;
  const int32_t skillid = InGameSkillOrder::GetSkillIdFromCommand(&card, command);
  const int32_t rank = InGameSkillOrder::GetSkillRankFromCommand(&card, command);
  // Without a skill or a rank the panel keeps what it shows.
  if (skillid == 0 || rank == 0) return;
  SetVisibleSkillInformation(true);
  cmp_SkillInformation->Setup(card, skillid, rank, command);
}

void InGameTop::OnUpdateSkillSelect(InGameCard& card) {
  InGameSkillOrder& order = card.skillOrder;
  // Old targets go first, since SetupSkillTarget works them out for the command and trigger as
  // they are now.
  order.ClearTargets();
  for (const InGameCard* one : manager->entities->cards) {
    if (!one->isWorking() && one->hasCharacterObject()) one->characterObject()->ResetRimSettings();
  }
  // The ground stays dark until InitializeUseSkill resets its colour.
  if (StageGroundManager::isValid()) StageGroundManager::instance()->SetColor({0.5f, 0.5f, 0.5f}, 0.25f);

  const bool hasTargets = order.SetupSkillTarget();
  cmp_ActiveCharacter->OnUpdateSkillOrder();
  const auto* opponents = manager->entities->GetCardsByRelativeSide(&card.player, InGame::RelativeSide::Opponent);
  for (InGameCard* one : opponents ? *opponents : InGameEntities::Cards()) {
    if (one->partyStatus) one->partyStatus->UpdateSkillSelect(Protocol::IsValid(order.command) ? &card : nullptr);
  }
  cmp_Timeline->PlayNextLineup();
  LookAtTarget(card);
  if (card.stageObjects) card.stageObjects->OnUpdateSelectSkill(order.trigger);
  cmp_Overlay->PlayTriggerScreenFx(order.trigger);
  cmp_TargetSelect->Setup(&card);
  if (!cmp_ActiveCharacter->isDecided) cmp_TargetSelect->SetVisibleFlag(hasTargets);
}

void InGameTop::LookAtTarget(const InGameCard& card) {
  // Only the first target counts, and the card isn't turned towards one of the player's own.
  InGameCard* target = card.skillOrder.targets.FrontCard();
  if (target && !target->player.isSelf() && card.stageObjects) card.stageObjects->SetLookAtTargetCard(*target);
}

void InGameTop::UpdateCameraSelectTarget(InGameCard& card) {
  const SkillTargetSelect* select =
      InGameSkillOrder::FindSelect(InGameSkillOrder::GetSkillTargetInfoFromCommand(&card));
  const InGamePlayer* opponent = manager->entities->opponent();
  // The camera stays put while the opponent has an actionCard. Otherwise the side decides; on the
  // ally side only All in multiplay gets AllPlayer, and other selections get SelectMyside.
  if (!select || !InGameCameraManager::isValid() || (opponent && opponent->actionCard)) return;
  const auto play = [](CameraType type) { InGameCameraManager::instance()->PlayCamera(type, false); };
  switch (select->side) {
    case SkillTargetSide::All:
      return play(CameraType::Default);
    case SkillTargetSide::Rival:
      return play(CameraType::SelectOpponent);
    case SkillTargetSide::Ally:
      return play(manager->isMultiPlay() && select->select_type == SkillTargetSelectType::All
                      ? CameraType::AllPlayer
                      : CameraType::SelectMyside);
    case SkillTargetSide::None:
      if (select->select_type == SkillTargetSelectType::Self) play(CameraType::SelectMyside);
      return;
    default:
      return;
  }
}

void InGameTop::OnEventSelectTarget(PageEvent& ev) {
  InGameCard* target = manager->entities->GetCardFromObjid(ev.id);
  InGameCard* card = ChoosingCard();
  if (!target || !card || !cmp_ActiveCharacter->card || target->isParts()) return;
  InGameSkillOrder& order = card->skillOrder;
  // Tested before anything changes: a tap on a card of the wrong side leaves the order and its
  // targets as they were.
  const bool fits = Protocol::IsValid(order.command) && order.IsActiveSkillFromCommand(order.command) &&
                    InGameSkillOrder::IsMatchTargetSideFromCommand(*card, order.command, order.trigger, *target);
  if (!fits) return;

  const SkillTargetSelect* select = InGameSkillOrder::FindSelect(InGameSkillOrder::GetSkillTargetInfoFromCommand(card));
  if (select) {
    const bool isParty = select->target_type == SkillTargetType::Party;
    switch (select->select_type) {
      case SkillTargetSelectType::Self:
        // For a party any card of the same side will do; otherwise it has to be the acting card
        // itself.
        if (isParty ? target->side() != card->side() : target != card) return;
        break;
      case SkillTargetSelectType::Choose:
        if (isParty ? !IsListed(*select, target->player) : !IsListed(*select, *target)) return;
        // Tapping a card that is already aimed at just confirms it. Another listed one replaces
        // the targets: with X aimed at, a tap on Y empties the list, adds Y and sends the order
        // with that same tap.
        if (order.targets.Contains(*target)) break;
        order.ClearTargets();
        if (isParty) {
          order.targets.Add(target->player);
        } else {
          order.targets.Add(*target);
          order.CacheChooseTarget(select->side, target);
        }
        break;
      default:
        // Where the player has no pick, the tapped card must already be among the order's targets.
        if (!order.targets.Contains(*target)) return;
    }
  }
  UseSkill();
  cmp_ActiveCharacter->OnUpdateSkillOrder();
  LookAtTarget(*card);
}

bool InGameTop::TryUseSkillFromEventSkill(const InGameSkillOrder& order) {
  // UseSkill stands last because it acts, while the tests before it only look. The order passed in
  // is just tested: what goes out is up to UseSkill of the player's selectCard.
  if (!Protocol::IsValid(order.command) || !order.IsActiveSkillFromCommand(order.command) || !UseSkill()) return false;
  cmp_ActiveCharacter->OnUpdateSkillOrder();
  return true;
}

bool InGameTop::UseSkill() {
  InitializeUseSkill();
  const InGamePlayer* self = manager->entities->self();
  if (!self || !self->selectCard) return false;
  self->selectCard->UseSkill();
  for (const InGameCard* card : manager->entities->cards) {
    if (card->partyStatus) card->partyStatus->UpdateSkillSelect(nullptr);
  }
  return true;
}

void InGameTop::InitializeUseSkill() {
  if (StageGroundManager::isValid()) StageGroundManager::instance()->ResetColor(0.1f);
  for (const InGameCard* card : manager->entities->cards) {
    // Only enemies that are working: OnUpdateSkillSelect deals with the cards that aren't.
    if (!card->player.isFriendSide() && card->isWorking() && card->hasCharacterObject()) {
      card->characterObject()->ResetRimSettings();
    }
  }
}

void InGameTop::ResetSkillSelect() {
  InGameCard* card = ChoosingCard();
  // Without a valid command there is nothing to take back, and camera and stage stay untouched.
  if (!card || !cmp_ActiveCharacter->card || !Protocol::IsValid(card->skillOrder.command)) return;
  card->ResetSelectionSkillOrder(false);
  // This darkens the ground again, so InitializeUseSkill must come after it; the other way round
  // the stage would stay dark.
  OnUpdateSkillSelect(*card);
  InitializeUseSkill();
  const InGameCameraManager* camera = InGameCameraManager::instance();
  const CameraType seen = camera ? camera->currentCameraType : CameraType::Invalid;
  if (seen == CameraType::SelectMyside || seen == CameraType::AllPlayer) { // the enemies were out of sight
    InGameCameraManager::TryPlayCamera(CameraType::SelectOpponent);
  }
}

// Touches on the stage

void InGameTop::InitInputArea() {
  // A second call would register the receivers twice. FinishInputArea empties the field, so the
  // area can be set up again afterwards.
  if (onInputLong_) return;
  onInputLong_ = Touch::Create({this, [this](InputArea::EventData& touch) { OnInputLong(touch); }});
  onInputDown_ = Touch::Create({this, [this](InputArea::EventData& touch) { OnInputDown(touch); }});
  onInputUp_ = Touch::Create({this, [this](InputArea::EventData& touch) { OnInputUp(touch); }});
  cmp_InputArea->onInputLong += onInputLong_.Get();
  cmp_InputArea->onInputDown += onInputDown_.Get();
  cmp_InputArea->onInputUp += onInputUp_.Get();
  // Listens to ButtonEx as a whole, not to single buttons: a click that isn't one of the three
  // choices takes the order back, except in the simulator.
  buttonClicked_ = ButtonEx::onClickEventSent.Connect({this, [this](ButtonEx& button) {
                                                         const std::string& event = button.clickEventName;
                                                         const bool isChoice = event == "Skill" || event == "Trigger" ||
                                                                               event == "SelectTarget";
                                                         if (!isChoice && manager && !manager->isSimulator())
                                                           ResetSkillSelect();
                                                       }});
}

void InGameTop::FinishInputArea() {
  for (engine::Ref<Touch>* receiver : {&onInputLong_, &onInputDown_, &onInputUp_}) {
    if (Touch* touch = std::exchange(*receiver, nullptr).Get()) Touch::Release(touch);
  }
  buttonClicked_ = {};
}

void InGameTop::OnInputLong(const InputArea::EventData& touch) {
  // Only the beginning of a long touch counts, so holding on posts one event.
  if (!touch.IsConditions(InputArea::Conditions::LongBegin) || !PageManager::instance()->isQuitTotal()) return;
  const InGameCard* card = TryGetCardRaycast(touch.position);
  if (!card) return;
  const int32_t objid = card->objid();
  cmp_InputArea->Clear(); // the touch is over: its release takes no choice back
  isDown_ = false;
  PostEvent("LongTarget", objid);
}

void InGameTop::OnInputDown(const InputArea::EventData& touch) {
  isDown_ = true;
  touched_ = TryGetCardRaycast(touch.position);
}

// A tap on a figure aims as its bar does. Whoever swipes over one doesn't mean it.
void InGameTop::OnInputUp(const InputArea::EventData& touch) {
  // The flag is cleared even if the page manager's state turns the touch away, so a release isn't
  // used twice, and one without a press does nothing.
  if (!std::exchange(isDown_, false) || !PageManager::instance()->isQuitTotal()) return;
  const engine::Ref<InGameCard> card = TryGetCardRaycast(touch.position);
  // A tap on empty ground has null on both sides, which compares equal; asking for a card first
  // makes it a reset.
  const bool isMeant = card && card == touched_;
  isMeant ? PostEvent("SelectTarget", card->objid()) : ResetSkillSelect();
}

// Of several behind each other, or behind each other's weapons, the one that stands nearest to the touch.
InGameCard* InGameTop::TryGetCardRaycast(const engine::Vector2& position) const {
  const engine::Camera* camera = RenderManager::isValid() ? RenderManager::instance()->mainCamera.Get() : nullptr;
  if (!camera) return nullptr;
  // Touches are scaled from pixels of the UI camera to those of the main camera, which casts the
  // ray. With widths of 1920 and 960, an x of 1000 becomes 500.
  const engine::Vector2 scale = camera->PixelRect().Size() / UISystemManager::instance()->uiCamera->PixelRect().Size();
  const engine::Vector2 touched = position * scale;
  const engine::Ray ray = camera->ScreenToRay(touched);
  std::array<engine::CastHit, 64> hits; // a figure has one for each of its parts
  const size_t count = engine::World::Current().Physics().RayCast(ray.origin, ray.direction, hits);
  InGameCard* nearest = nullptr;
  float least = std::numeric_limits<float>::max();
  for (const engine::CastHit& hit : std::span(hits).first(count)) {
    // The collider's parent holds the figure. Hits on anything else, and on figures hidden by the
    // Action flag, are passed over.
    const auto* collider = hit.owner ? hit.owner.As<engine::ObjectCollider>().Get() : nullptr;
    const engine::SceneObject* holder = collider ? collider->Object().Parent() : nullptr;
    const auto* model = holder ? holder->Get<InGameCharacterObject>() : nullptr;
    const bool isHidden = model && (model->rendererOffFlag & RendererOffFlag::Action) != RendererOffFlag::None;
    if (!model || !model->inGameCard || isHidden) continue;
    // Only the sideways distance counts, not the depth: with the touch at x 500, figures at 470
    // and 520 are 30 and 20 away, and the second wins. Several hits on one figure give the same
    // value, and a tie keeps the first.
    const float aside = std::abs(camera->WorldToScreen(model->_position()).x - touched.x);
    if (aside < least) std::tie(nearest, least) = std::pair(model->inGameCard.Get(), aside);
  }
  return nearest;
}
