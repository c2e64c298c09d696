/*
 * Stages a card's special move against a target, inside a battle manager created only for that.
 * The first load sets up the asset loader, the mediator, the stage objects and the camera, then
 * makes the main character and the target; later loads add only another main character. Both wait
 * out of sight until Play puts them on their places and starts the move. From then on the motions
 * report back here: they make the target react, switch visibility and announce the end. OnSDelete
 * undoes the setup and applies the quality settings again.
 */
#include "battle/stage/GachaDirectionSp.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "data/tables/CardId.h"
#include "settings/OutGameSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/objects/StageObjectManager.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/rig/Swinger.h"
#include "stage/scene/GachaScene.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/scene/ZWriteFloor.h"
#include "stage/settings/InGameSettings.h"

using engine::Vector3;

namespace {

// Characters stay here from their creation until Play moves them, so they can load without
// standing in the picture.
constexpr Vector3 outOfSight(0, -1000, 0);

// The motions of a model are those of its first costume.
int32_t AnimationOf(int32_t modelId) {
  // Multiples of 100 stay as they are; for others the last two digits become 01. So 1200 stays
  // 1200, while 1203 gives 1201.
  return modelId % 100 == 0 ? modelId : modelId / 100 * 100 + 1;
}

Vector3 FirstPlace(const std::vector<CharaInitPositionSettings::PositionArray>& sizes) {
  // An empty list at either level gives a default vector instead of reading an element that does
  // not exist.
  return sizes.empty() || sizes.front().positions.empty() ? Vector3() : sizes.front().positions.front();
}

// The clearing is asked for last, after the jump from far below and the turn, so that the bones do
// not take these for movement.
void Place(InGameCharacterObject& character, const Vector3& position, float yaw) {
  character.Set_position(position);
  character.Set_rotationOrigin(engine::AngleAxis(yaw, engine::Up));
  character.RequestClearBonesMove();
}

// Empties the reference before it destroys the object, so a null reference or a second call does
// nothing.
void End(engine::Ref<InGameCharacterObject>& character) {
  if (auto* ended = std::exchange(character, nullptr).Get()) {
    ended->EndAction();
    ended->outerCardItem = nullptr; // goes at once; the character may load on until the frame ends
    engine::Destroy(&ended->Object());
  }
}

} // namespace

// Its life

GachaDirectionSp::~GachaDirectionSp() {
  // Both settings live outside this object and would outlast it, so they are reset here.
  SetSilentMode(false);
  GachaScene::isShown = false;
}

// The rarity must be above R, not equal to it. An unknown card, or one whose model id is 0, is
// refused as well.
bool GachaDirectionSp::Has(int32_t cardId) {
  const auto card = CardId::IsBattle(cardId) ? BattleCardContainer::Find(cardId) : nullptr;
  return card && card->rarity > Rarity::R && card->modelid != 0;
}

// The former scene goes even if the new card is then refused, so after false there is none.
// Silence is set before anything loads.
bool GachaDirectionSp::CreateFor(int32_t cardId, engine::Component& host, bool isSilent) {
  Delete();
  if (!Has(cardId)) return false;
  Create();
  instance()->SetSilentMode(isSilent);
  instance()->InitializeAndLoad(host, *BattleCardContainer::Find(cardId));
  return true;
}

// Deletes nothing first, unlike CreateFor, so the characters of earlier calls can go on loading
// beside the new one.
void GachaDirectionSp::PreloadFor(int32_t cardId, engine::Component& host) {
  if (!Has(cardId)) return;
  Create();
  instance()->InitializeAndLoad(host, *BattleCardContainer::Find(cardId));
}

// The absence of a loader marks the first call, and must be read before Initialize sets it. On
// later calls targetModelId is ignored, since the target exists already.
void GachaDirectionSp::InitializeAndLoad(engine::Component& host, const BattleCardRow& card, int32_t targetModelId) {
  const bool isFirst = !loader_;
  if (isFirst) Initialize(host);
  LoadMain(card);
  if (isFirst) LoadTarget(targetModelId);
}

void GachaDirectionSp::Initialize(engine::Component& host) {
  GachaScene::isShown = true;
  if (InGameQualitySettings::isValid()) {
    InGameQualitySettings::instance()->ApplySetting();
    InGameQualitySettings::instance()->ApplyPostProcess();
  }
  // The order matters: the camera manager takes this loader, and the stage objects and the camera
  // both take the object of the manager that the mediator has just created.
  loader_ = &host.Object().Add<AssetLoader>();
  InGameMediator::Create(false, InGame::ReplayType::None);
  InGameManager& battle = *InGameMediator::manager();
  StageObjectManager::Create(&battle.Object());
  InGameCameraManager::Create(*loader_, &battle.Object());
  battle.characterObjectSharedParam->Preload();
}

void GachaDirectionSp::SetSilentMode(bool isSilent) {
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->isSceneSilent = isSilent;
}

// A former main character is kept in others_ until OnSDelete, and isLoading waits for it too.
void GachaDirectionSp::LoadMain(const BattleCardRow& card) {
  if (main_) others_.push_back(main_);
  // Adding at the end of a deque leaves its elements where they are, so the pointers that earlier
  // characters hold in outerCardItem stay valid. A vector could move the rows.
  cards_.push_back(card);
  main_ = &InGameCardStageObjects::CreateCharacterObject("MainChara", cards_.back(), true);
  main_->outerCardItem = &cards_.back();
  main_->Set_position(outOfSight);
}

void GachaDirectionSp::LoadTarget(int32_t modelId) {
  if (modelId == 0) modelId = OutGameSettings::Current().gachaSettings.spTargetModelID;
  const int32_t anim = AnimationOf(modelId);
  target_ = &InGameCharacterLoader::CreateInGameCharacter("TargetChara", modelId, anim, anim, 0, "", false);
  target_->Set_position(outOfSight);
}

// True while any one part is still loading. A character that is null counts as done and holds
// nothing up.
bool GachaDirectionSp::isLoading() const {
  const auto isComing = [](const auto& character) { return character && character->isLoading; };
  return (loader_ && loader_->isLoading()) || InGameCameraManager::isLoading() || isComing(main_) ||
         isComing(target_) || std::ranges::any_of(others_, isComing) ||
         (EffectManager::isValid() && EffectManager::instance()->isLoading());
}

// isPlaying_ is never set back. The end shows in whichever comes first: hasEnded_, the loss of the
// main character, or the end of its action.
bool GachaDirectionSp::isPlaying() const {
  return isPlaying_ && !hasEnded_ && main_ && !main_->IsEndAction();
}

void GachaDirectionSp::OnSDelete() {
  if (!InGameMediator::isValid()) return; // the game starts anew
  for (auto& other : others_) End(other);
  End(main_);
  End(target_);
  ZWriteFloor::Set(ZWriteFloor::Type::Outgame, false);
  InGameMediator::PlaySpecialBG(false, 0, 0);
  // The loader is a component of the host, which lives on, so it has to be destroyed by itself.
  if (loader_) engine::Destroy(loader_.Get());
  InGameCameraManager::Destroy();
  InGameMediator::Destroy();
  if (RenderManager::isValid()) RenderManager::instance()->DisableCameraEffects(true);
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySetting();
  const StageGroundManager* ground = StageGroundManager::instance().Get();
  if (ground && ground->sceneSettings) ground->sceneSettings->ApplyPostProcess();
}

// The scene

void GachaDirectionSp::Play() {
  if (!main_ || !target_ || !main_->charaModel || !target_->charaModel) return; // it is over at once
  isPlaying_ = true;
  hasEnded_ = false;
  InGameSettings::InGameBattle& settings = InGameSettings::instance()->inGameBattle;
  const Vector3 own = FirstPlace(settings.charaInitPositionSettings().myside);
  const Vector3 other = FirstPlace(settings.charaInitPositionSettings().opponent);
  Place(*main_, own, 0);
  Place(*target_, other, -180);
  InGameMediator::PlaySpecialBG(true, 0, 0);
  ZWriteFloor::Set(ZWriteFloor::Type::Outgame, true);

  main_->EndAction(); // what is set from here on counts for the next one
  main_->AddActionTarget(target_.Get());
  const float room = settings.attackTargetDistance + target_->modelRadius() + main_->modelRadius();
  // The goal lies on the line between the two, far enough from the target for both radii, but at
  // least 0.5 short of the starting place. With room 1.9 and starts 6 apart it is 1.9 from the
  // target; with starts 2 apart it is 1.5.
  const float away = std::min(std::max(room, 0.0f), distance(own, other) - 0.5f);
  main_->SetTargetPoint(other + engine::Normalized(own - other) * away, true);
  main_->ActSpecial(SKILL_MOTION::SPECIAL);
}

void GachaDirectionSp::OnReactionTarget(InGameDamageType type) {
  if (target_) target_->ActDamage(type);
}

void GachaDirectionSp::OnMotionTarget(ProceduralEventFormat::MotionTargetState_Type motion, float duration) {
  if (!target_) return;
  // The name of the enum value serves as the name of the motion, so renaming a value changes which
  // motion is asked for.
  target_->ActBase(ActionObject::ActionID::General, engine::EnumName(motion), ActBaseFlag::None, duration);
}

// The owner itself is never changed here. A type that belongs to neither group concerns both
// characters: sent by the main one, it switches just the target.
void GachaDirectionSp::SetActionModelVisible(VisibleType type, bool visible, const InGameCharacterObject* owner) {
  const bool isOfTarget = type == VisibleType::Target || type == VisibleType::MemberOther;
  const bool isOfMain = type == VisibleType::Self || type == VisibleType::MemberSelf;
  if (main_ && owner != main_.Get() && !isOfTarget) main_->SetVisibleByAction(visible);
  if (target_ && owner != target_.Get() && !isOfMain) target_->SetVisibleByAction(visible);
}

// In an attack the camera looks at the target, otherwise at the middle between both: nodes at x 0
// and 4 give 2. If one node is missing the other decides alone; without either it is a default
// vector.
Vector3 GachaDirectionSp::GetCameraGazeTargetPosition(bool isAttack) const {
  const engine::SceneObject* own = InGameCameraManager::FindGazeTargetNodeCache(main_.Get());
  const engine::SceneObject* other = InGameCameraManager::FindGazeTargetNodeCache(target_.Get());
  if (!own || !other) return own ? own->Position() : other ? other->Position() : Vector3();
  return isAttack ? other->Position() : (own->Position() + other->Position()) * 0.5f;
}
