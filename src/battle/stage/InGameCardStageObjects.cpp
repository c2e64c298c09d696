/*
 * Puts a card's character on the stage, keeps it in its slot and hands it the directions of the
 * battle. The layout in the settings lists positions by side and party size; the chosen one is
 * stored in basePosition and baseRotation, so that the character can be brought back after an
 * action has carried it elsewhere. InitializeStageObject makes the character first and places it
 * once its model is loaded, because the model may bring an offset. A direction that prepares
 * something for the next action ends the running one first, since that end clears what was
 * prepared.
 */
#include "battle/stage/InGameCardStageObjects.h"

#include "battle/stage/InGameCharacterLoader.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/draw/Renderer.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "settings/FeatureSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/settings/InGameSettings.h"

using engine::SceneObject;
using engine::Vector3;

namespace {

using Positions = std::vector<Vector3>;

// Needs InGameSettings to exist already. The reference leads into the settings themselves, so
// nothing is copied.
CharaInitPositionSettings& Layout() {
  return InGameSettings::instance()->inGameBattle.charaInitPositionSettings();
}

// Sizes count from 1: a party of 3 reads sizes[2]. A size of 0, below 0 or beyond the list gives
// an empty list, so callers must test for that before they index or divide. It is static because a
// reference to it is returned.
const Positions& PositionsFor(const std::vector<CharaInitPositionSettings::PositionArray>& sizes, int32_t size) {
  static const Positions none;
  return 0 < size && size_t(size) <= sizes.size() ? sizes[size - 1].positions : none;
}

// The own party is asked for first, because whoever gets past that test on the friendly side is
// taken for a teammate: a number below 1 gets friend1, from 1 on friend2.
const Positions& PositionsOf(InGamePlayer& player) {
  const CharaInitPositionSettings& layout = Layout();
  const auto& sizes = player.isSelf()               ? layout.myside
                      : !player.isFriendSide()      ? layout.opponent
                      : player.teammateNumber() < 1 ? layout.friend1
                                                    : layout.friend2;
  return PositionsFor(sizes, player.GetPartyObjectNum());
}

// Degrees about the up axis. The two sides face each other with 0 and -180, while teammates stand
// at an angle that the layout gives them.
float YawOf(InGamePlayer& player) {
  if (!player.isTeammate()) return player.isFriendSide() ? 0 : -180;
  return player.teammateNumber() < 1 ? Layout().friend1PivotRotateAngle : Layout().friend2PivotRotateAngle;
}

// Compares players by address with that of the first card. An empty list answers false without
// touching front(), as any_of then never calls the test.
bool IsMultiplePlayer(const std::vector<InGameCard*>& cards) {
  return std::ranges::any_of(cards, [&](const InGameCard* card) { return &card->player != &cards.front()->player; });
}

// Goes from the present alpha to the wanted one by game time: from 1 to 0 in 0.5 seconds, it
// stands at 0.75 after 0.125. With 0 seconds or less the loop is skipped, so nothing is divided by
// 0 and the end value is set at once. The reference is passed by value, so the task has its own to
// test after each frame.
engine::Task<> LerpAlpha(engine::Ref<InGameCharacterObject> character, float to, float seconds) {
  if (!character) co_return;
  // With this off, the character's EndAction doesn't call ResetFade, which would otherwise undo
  // the fade when an action ends in the middle of it.
  character->alphaResetFlag = false;
  const float from = character->alpha();
  const double start = engine::Clock::Current().GameTime();
  for (float passed = 0; passed < seconds; passed = float(engine::Clock::Current().GameTime() - start)) {
    character->SetAlpha(engine::Lerp(from, to, passed / seconds));
    co_await engine::EndOfFrame();
    if (!character) co_return;
  }
  // The loop stops before it has set the full value, so the last step is made here.
  character->SetAlpha(to);
  // Whoever has faded out to 0 keeps the flag off and stays unseen when a later action ends.
  if (to > 0) character->alphaResetFlag = true;
}

} // namespace

// characterObject is bound to card.model, so what is assigned or cleared through it here changes
// the card's own reference.
InGameCardStageObjects::InGameCardStageObjects(InGameCard& card)
    : card(card), characterObject(card.model), basicFx(card) {}

// Places

Vector3 InGameCardStageObjects::GetModelPositionCenter(bool isSelf) {
  // The middle is taken by index, not by distance: 5 slots give the one at index 2, and so do 4.
  // Without a player or slots it is the origin.
  const InGameEntities& entities = *InGameManager::instance()->entities;
  InGamePlayer* player = isSelf ? entities.self() : entities.opponent();
  if (!player) return {};
  const Positions& positions = PositionsOf(*player);
  return positions.empty() ? Vector3() : positions[positions.size() / 2];
}

// Reads the layout, not the characters, so neither a model's offset nor a character on its way
// moves the result. The empty case returns the zero sum before it could divide by 0.
Vector3 InGameCardStageObjects::GetPartyCenter(InGamePlayer& player) {
  const Positions& positions = PositionsOf(player);
  Vector3 sum;
  for (const Vector3& position : positions) sum += position;
  return positions.empty() ? sum : sum / float(positions.size());
}

// Uses the stored places, so a character that has left its slot for an action still counts where
// it belongs. Cards without stage objects are left out of both sum and count; if none remain, the
// result is the origin.
Vector3 InGameCardStageObjects::CalcCenterPosition(const std::vector<InGameCard*>& cards) {
  Vector3 sum;
  float count = 0;
  for (const InGameCard* card : cards) {
    if (!card->stageObjects) continue;
    sum += card->stageObjects->basePosition;
    count++;
  }
  return count > 0 ? sum / count : sum;
}

float InGameCardStageObjects::GetModelRotateY() const {
  return YawOf(card.player);
}

// Needs a character, which SetModelPosition tests beforehand.
Vector3 InGameCardStageObjects::GetModelPosition() const {
  const Positions& positions = PositionsOf(card.player);
  // A party that shows a single character uses slot 0 for each card. A negative index becomes a
  // huge number in size_t, fails the comparison below and so ends at the origin like one that is
  // too large.
  const size_t slot = card.player.isEnabledSingleChara() ? 0 : size_t(card.posIndex());
  Vector3 position = slot < positions.size() ? positions[slot] : Vector3();
  if (!characterObject->modelExtension) return position;
  const Vector3& offset = characterObject->modelExtension->modelSettings.positionOffset;
  // The offset is meant for a model that faces as the friendly side does. For an opponent at -180
  // degrees it is turned along: (1, 0, 2) becomes (-1, 0, -2).
  return position + (card.player.isFriendSide() ? offset : engine::AngleAxis(GetModelRotateY(), engine::Up) * offset);
}

void InGameCardStageObjects::SetModelPosition() {
  if (characterObject) SetModelPositionImpl(GetModelPosition(), GetModelRotateY());
}

// Stores the place besides applying it: ResetModelPosition and CalcCenterPosition depend on the
// stored values.
void InGameCardStageObjects::SetModelPositionImpl(const Vector3& position, float rotate_y) {
  if (!characterObject) return;
  basePosition = position;
  baseRotation = engine::AngleAxis(rotate_y, engine::Up);
  characterObject->Set_position(basePosition);
  characterObject->Set_rotationOrigin(baseRotation);
}

// Returns to the stored place without reading the layout again. The model has a test of its own,
// because the character exists before its model does.
void InGameCardStageObjects::ResetModelPosition() {
  if (!characterObject) return;
  characterObject->Set_position(basePosition);
  characterObject->Set_rotationOrigin(baseRotation);
  if (characterObject->charaModel) characterObject->charaModel->ClearSwingerBonesMove();
}

void InGameCardStageObjects::UpdatePositionByOrder() {
  // Stored even when the method leaves below. From 0 on it also tells the callback in
  // InitializeStageObject that the order has decided the place.
  orderCache = card.player.GetActionOrder(&card);
  const Positions& positions = PositionsOf(card.player);
  if (orderCache < 0 || positions.empty() || !characterObject) return;
  // An order beyond the slots falls back to the first: with 3 positions, order 4 takes
  // positions[0]. The model's offset isn't added here, unlike in SetModelPosition.
  SetModelPositionImpl(positions[size_t(orderCache) < positions.size() ? orderCache : 0], GetModelRotateY());
  ResetModelPosition();
}

// Life

InGameCharacterObject& InGameCardStageObjects::CreateCharacterObject(
    std::string_view name, const BattleCardRow& row, bool isSelf,
    engine::Callback<void(InGameCharacterLoader&)> onLoaded) {
  // An id of 0 counts as not given. The special events fall back to the normal ones and those to
  // the motion: with motion 12, eventid 0 and spEventid 0 all three are 12; with eventid 7 the
  // last two are 7.
  const auto orElse = [](int32_t id, int32_t other) { return id != 0 ? id : other; };
  const int32_t anim = row.MotionId();
  const int32_t event = orElse(row.eventid, anim);
  // Of the names found for the first skill just the first is passed on, or an empty one if there
  // are none.
  std::vector<std::string> special;
  SkillContainerEx::GetSkillSpName(SkillContainer::instance(), row.skillid1, special);
  return InGameCharacterLoader::CreateInGameCharacter(name, row.modelid, anim, event, orElse(row.spEventid, event),
                                                      special.empty() ? "" : special.front(), isSelf, nullptr,
                                                      std::move(onLoaded));
}

void InGameCardStageObjects::InitializeStageObject() {
  // Runs when the model is there, for only then can its extension add an offset. A character
  // already placed by the order of actions keeps that place; without the test it would jump back
  // to its slot by index.
  const auto place = [this](InGameCharacterLoader&) {
    if (orderCache < 0) SetModelPosition(); // the model may stand beside its slot
  };
  characterObject = &CreateCharacterObject(engine::Format("InGameCharacter:{0}", card.objid()), card.cardItem,
                                           card.player.isSelf(), {this, place});
  characterObject->inGameCard = &card;
  // A direction for the time until the callback places it, which then sets the angle of the layout
  // as well.
  characterObject->Set_rotationOrigin(engine::AngleAxis(card.player.isFriendSide() ? 0 : -180, engine::Up));
  // Where one character stands for the party and actions have an order, it starts hidden.
  if (card.player.isEnabledSingleChara() && card.player.isEnabledActionOrder()) SetModelVisible(false);
}

// The card's reference is emptied before the object is destroyed, so nobody finds the character
// through it meanwhile, and a second call does nothing.
void InGameCardStageObjects::Destroy() {
  if (auto* character = std::exchange(characterObject, nullptr).Get()) engine::Destroy(&character->Object());
}

void InGameCardStageObjects::SetModelVisible(bool isVisible) {
  if (characterObject) characterObject->SetModelActive(isVisible);
}

void InGameCardStageObjects::SetVisible(bool isVisible) {
  if (characterObject) characterObject->SetVisibleByAction(isVisible);
}

// The touches

void InGameCardStageObjects::CreateTapCollider() {
  // A second call keeps the first colliders as long as they exist.
  if (!characterObject || colliderRoot_) return;
  SceneObject& root = SceneObject::Create(engine::Format("collider:{0}", card.objid()));
  // The root must stand in its place before the boxes are measured, because their centers are
  // relative to it: bounds around (1, 1, 0) with the root at (1, 0, 0) give the center (0, 1, 0).
  // It gets its parent only afterwards, so the character's rotation plays no part in this.
  root.SetPosition(characterObject->_position());
  const float expand = InGameSettings::Current().ui.colliderExpand;
  for (const auto& renderer : characterObject->_renderers) {
    if (!renderer) continue;
    const engine::Bounds bounds = renderer->WorldBounds();
    auto& box = root.Add<engine::BoxCollider>();
    box.center = bounds.center - root.Position();
    // The extra is added to the full size, so 0.2 widens the box by 0.1 on each face.
    box.size = bounds.Size() + Vector3(expand);
  }
  root.SetParent(&characterObject->Object());
  colliderRoot_ = &root;
}

void InGameCardStageObjects::SetEnableTapCollider(bool isEnabled) {
  if (colliderRoot_) colliderRoot_->SetActive(isEnabled);
}

// Where it looks, and where it is seen

Vector3 InGameCardStageObjects::GetFacePosition() const {
  const SceneObject* face = characterObject ? characterObject->GetFaceTransform() : nullptr;
  return face ? face->Position() : Vector3();
}

// False means that nothing was changed: the target is out of action or has no stage objects, or
// there is no character to turn its head.
bool InGameCardStageObjects::SetLookAtTargetCard(const InGameCard& targetCard) {
  if (!targetCard.isWorking() || !targetCard.stageObjects || !characterObject) return false;
  // The character's EndAction switches this off again, so the look has to be set anew for a later
  // action.
  characterObject->SetIKEnabled(true);
  return characterObject->SetLookAtTarget(targetCard.stageObjects->GetFacePosition());
}

// Looks at the mean of where the opponents are now, not of their slots. Those who haven't arrived
// or have no character don't count.
void InGameCardStageObjects::SetIKLookAtOpponentCenter() {
  const auto* opponents = card.manager.entities->GetCardsByRelativeSide(&card.player, InGame::RelativeSide::Opponent);
  if (!characterObject || !opponents) return;
  Vector3 sum;
  float count = 0;
  for (const InGameCard* opponent : *opponents) {
    if (!opponent->isArrived() || !opponent->hasCharacterObject()) continue;
    sum += opponent->characterObject()->_position();
    count++;
  }
  // With nobody to look at, the present look stays as it is.
  if (count == 0) return;
  characterObject->SetIKEnabled(true);
  // The height is that of its own head, which keeps the gaze level whatever the size of the
  // opponents.
  characterObject->SetLookAtTarget({sum.x / count, characterObject->headPosition.y, sum.z / count});
}

float InGameCardStageObjects::CacheCharaHeight() {
  // Before the character is initialized this answers 0 and stores nothing, so a later call tries
  // again. Once above 0, the height stays, even if the head moves.
  if (charaHeight_ > 0 || !characterObject || !characterObject->isInitialized) return charaHeight_;
  constexpr float usual = 2;
  const InGameCharaModelExtension* extension = characterObject->modelExtension.Get();
  const float designed = extension ? extension->modelSettings.statusUIHeight : -1;
  const SceneObject* head = characterObject->headTransform.Get();
  // A designed height from 0 on wins, then the height of the head at this moment, then the usual
  // 2.
  return charaHeight_ = designed >= 0 ? designed : head ? head->Position().y : usual;
}

// What is to be seen of its state

void InGameCardStageObjects::OnUpdateSelectSkill(bool isTension) {
  // Switching off takes back the rim only; the effect isn't stopped here.
  if (!characterObject) return;
  if (!isTension) return characterObject->ResetRimSettings();
  const RimSettings& rim = InGameSettings::Current().model.triggerCharaRim;
  characterObject->SetRimSettings(rim.color, rim.scale, rim.offset, rim.time);
  PlayTensionCharaFx();
}

// An effect that still plays starts over instead of getting a second one on top.
void InGameCardStageObjects::PlayTensionCharaFx() {
  if (tensionFx_ && tensionFx_->isPlaying()) return tensionFx_->ResetPlay();
  if (!characterObject || !EffectManager::isValid()) return;
  tensionFx_ = EffectManager::instance()->Create(InGameSettings::Current().effect.triggerSkillActive,
                                                 characterObject->GetTransform("body", false));
}

void InGameCardStageObjects::UpdateWarning() {
  if (!characterObject) return;
  const auto& param = card.param();
  // The maximum is tested too, because a card without such a gauge has 0 of 0 and would count as
  // broken: 0 of 5 is broken, 0 of 0 is not.
  const bool isBroken = param.bg_max > 0 && param.bg_now == 0;
  const bool isNear = InGameCardEx::IsChargedSpUse(card) && !card.player.isFriendSide() && !isBroken;
  isNear ? characterObject->StartWarningEffect() : characterObject->StopWarningEffect();
}

void InGameCardStageObjects::OnDead() {
  if (characterObject) {
    characterObject->StopWarningEffect();
    if (FeatureSettings::IsFix(Feature::Type::InGameOnDeadEndCondition)) characterObject->EndConditionEffectAll();
  }
  SetEnableTapCollider(false);
}

void InGameCardStageObjects::PlayHealEffect() {
  if (characterObject) characterObject->ShowHealEffect();
}

void InGameCardStageObjects::PlayFeelConditionEffect(bool isGood) {
  if (characterObject) characterObject->PlayFeelConditionEffect(isGood ? "GOOD" : "BAD");
}

// What it does

bool InGameCardStageObjects::PlayBattleStart(bool isPlayVoice) {
  if (!characterObject) return false;
  // Must come before the two flags below, as EndAction sets both to false.
  characterObject->EndAction();
  const bool hasCamera = characterObject->IsOverrideMotionCamera("ent_01");
  // Cameras from the motion's events stay off unless the entry clip brings a camera of its own;
  // the answer tells the caller which it is.
  characterObject->disableActionEventCamera = !hasCamera;
  characterObject->isVoicePickup = isPlayVoice;
  characterObject->ActEntry();
  return hasCamera;
}

void InGameCardStageObjects::PlaySkillAction(SkillType type, SKILL_MOTION motion,
                                             const std::vector<InGameCard*>& opponents,
                                             const std::vector<InGameCard*>& targets, bool isCritical, bool isCover) {
  if (!characterObject) return;
  characterObject->EndAction(); // what is set from here on counts for the next one
  // Opponents go first. A skill without them, such as one for the own party, is aimed at its
  // targets.
  const std::vector<InGameCard*>& aims = opponents.empty() ? targets : opponents;
  characterObject->SetTargetPoint(GetActionTargetPoint(aims), !aims.empty());
  // EndAction has emptied the list of targets, so they are added after it. A target without a
  // character is ignored there, and so is one that is already in the list.
  for (const InGameCard* target : targets) characterObject->AddActionTarget(target->characterObject());
  characterObject->ActSkillAction(type, motion, int32_t(opponents.size()), isCritical, isCover);
  if (type == SkillType::Special && motion != SKILL_MOTION::SKILL_ATTACK) characterObject->StopWarningEffect();
}

// Before the middle of the targets, as near as all have room.
Vector3 InGameCardStageObjects::GetActionTargetPoint(const std::vector<InGameCard*>& targets) const {
  const Vector3 own = characterObject->_position();
  if (targets.empty()) return own;
  const Vector3 center = CalcCenterPosition(targets);
  const float gap = InGameSettings::Current().inGameBattle.attackTargetDistance;
  // The target's own radius counts only when there is one; for several, the center may lie between
  // them.
  const InGameCharacterObject* single = targets.size() == 1 ? targets.front()->characterObject() : nullptr;
  const float room = gap + characterObject->modelRadius() + (single ? single->modelRadius() : 0);
  // Stops at least 0.5 ahead of its own place: with a gap of 1 and two radii of 1, room is 3, so
  // from 5 away it stops 3 before the center, but from 2 away only 1.5. The inner max keeps the
  // upper bound from falling below 0, which clamp doesn't allow.
  const float away = std::clamp(room, 0.0f, std::max(distance(own, center) - 0.5f, 0.0f));
  Vector3 point = center + engine::Normalized(own - center) * away;
  // If the point would touch the model of a target's actor, it is pushed straight out from that
  // model: radii of 1 and 1 and a gap of 0.5 put it 2.5 away. Each push starts from where the one
  // before left the point.
  for (const InGameCard* target : targets) {
    const InGameCard* actor = target->player.isSelf() ? nullptr : target->actorCard();
    const InGameCharacterObject* other = actor ? actor->characterObject() : nullptr;
    if (!other || other == characterObject.Get() || !other->IsContactModel(*characterObject, point)) continue;
    const float both = other->modelRadius() + characterObject->modelRadius() + gap;
    point = other->_position() + engine::Normalized(point - other->_position()) * both;
  }
  // Whoever strikes several parties goes straight ahead.
  return IsMultiplePlayer(targets) ? own + characterObject->_forward() * distance(own, point) : point;
}

// Once it has fallen, further blows play nothing. A fall goes before a critical hit in the choice
// of motion, but isCritical is still passed on for the effect.
void InGameCardStageObjects::PlayDamage(bool isDown, bool isCritical) {
  using Type = InGameCharacterObject::DamageType;
  if (!characterObject || isPlayedDown_) return;
  characterObject->ActDamage(isDown ? Type::Down : isCritical ? Type::Strong : Type::Normal, isCritical);
  isPlayedDown_ = isDown;
}

void InGameCardStageObjects::PlayGuard() {
  if (characterObject) characterObject->ActDamage(InGameCharacterObject::DamageType::Guard);
}

// The effect hangs beside the character, not under it, so it doesn't move along. The wait comes
// from a tag marked DmgWait; without that, or without an effect, it is 0 and the blow lands at
// once.
float InGameCardStageObjects::PlayAssistSkillFx(const std::vector<InGameCard*>& targets, int32_t index) {
  if (!characterObject || !EffectManager::isValid()) return 0;
  const auto effect = EffectManager::instance()->Create(InGameExtension::GetAssistSkillFxName(index),
                                                        characterObject->Object().Parent());
  if (!effect) return 0;
  effect->Object().SetPosition(CalcCenterPosition(targets));
  const auto* tag = effect->Get<InGameFxTag>();
  return tag && tag->desc == "DmgWait" ? tag->param : 0;
}

void InGameCardStageObjects::PlayMultiSPAttack(const InGameCard& target) {
  const InGameCharacterObject* other = target.characterObject();
  if (!characterObject || !other || !EffectManager::isValid()) return;
  const auto effect = EffectManager::instance()->Create(InGameSettings::Current().effect.multiSPAttack,
                                                        characterObject->Object().Parent());
  if (!effect) return;
  // Shows at the body where the model has one, otherwise at the character's own position.
  effect->Object().SetPosition(other->bodyTransform ? other->bodyTransform->Position() : other->_position());
}

void InGameCardStageObjects::PlayResultWin() {
  if (!characterObject) return;
  SetModelVisible(true);
  characterObject->ResetFade();
  // Set directly, not by SetModelPositionImpl, so basePosition keeps the slot while the winner
  // stands at the origin. Without stage settings the direction stays as it was.
  characterObject->Set_position({});
  const StageGroundManager* ground = StageGroundManager::instance().Get();
  if (ground && ground->sceneSettings) characterObject->Set_rotationOrigin(ground->sceneSettings->GetStageWinRotate());
  characterObject->ActResult(GameResult::Win);
}

void InGameCardStageObjects::PlayResultLose(bool doPlayVoice) {
  if (!characterObject) return;
  ResetModelPosition();
  SetModelVisible(true);
  characterObject->ResetFade();
  characterObject->ResetEffectFade();
  // Before isVoicePickup is set, because EndAction clears it.
  characterObject->EndAction();
  characterObject->isVoicePickup = doPlayVoice;
  characterObject->ActResult(GameResult::Lose);
}

void InGameCardStageObjects::PlayResultDraw() {
  // A draw leaves only actors that have arrived to be seen; the others are hidden and nothing more
  // is done with them.
  const bool isShown = card.isActorCard() && card.isArrived();
  SetModelVisible(isShown);
  if (!isShown || !characterObject) return;
  ResetModelPosition();
  characterObject->ResetEffectFade();
  characterObject->ActIdle();
}

engine::Task<> InGameCardStageObjects::DoOnPlayAutoModeTensionSkill() {
  PlayTensionCharaFx();
  // Without an effect there is nothing to wait for.
  if (tensionFx_) co_await engine::Seconds(0.5);
}

engine::Task<> InGameCardStageObjects::DoPlayTeammateSpecialAction() {
  // A reference of its own, which the wait below can test after the character is gone; a lost
  // character ends the wait.
  const engine::Ref<InGameCharacterObject> character = characterObject;
  if (!character) co_return;
  // Goes back to its former value on every way out, also when the task is ended early.
  const engine::ScopedValue playing(isPlayingSimpleDirection, true);
  character->ActGeneral(engine::Random::instance().Int(0, 2) == 0 ? "buf_01_01" : "buf_02_01");
  co_await engine::Until([&character] { return !character || character->IsEndDirection(); });
}

engine::Task<> InGameCardStageObjects::DoLerpAlpha(float to, float seconds) {
  return LerpAlpha(characterObject, to, seconds);
}
