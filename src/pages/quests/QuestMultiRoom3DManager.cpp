/*
 * Puts a stage scene behind the page, points the main camera at it and keeps the models of up to
 * three players in step with a list. OnPretreat comes first: it saves the camera's view, loads the
 * scene and then makes the root object that models are created under. OnUpdatePlayer compares the
 * slots in charas_ with the players it is given, so it can be called again with each new list.
 * OnFinalize undoes this: it destroys the root, restores the camera and loads the scene named
 * "Empty" in place of the stage.
 */
#include "pages/quests/QuestMultiRoom3DManager.h"

#include <algorithm>

#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/CardTables.h"
#include "data/utility/Utility.h"
#include "engine/math/Random.h"
#include "engine/objects/World.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelIdle2.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"

COMPONENT_FIELDS(QuestMultiRoom3DManager, cameraPosition, cameraPositionIPad, cameraAngles, cameraAnglesIPad,
                 fieldOfView, fieldOfViewIPad, charaModelPositions, charaModelPositionsIPad, stageName)

namespace {

// Asked anew at each use, so a new screen shape counts from the next PlaceCamera or
// OnUpdatePlayer. Models that already stand are not moved by it.
bool IsNearlySquare() {
  return Utility::GetAspectRatioType() == Utility::AspectRatioType::Ratio4_3;
}

} // namespace

engine::Task<> QuestMultiRoom3DManager::OnPretreat() {
  const engine::Ref<InGameQualitySettings> quality = InGameQualitySettings::instance();
  if (quality) quality->ApplySetting();
  LoadCamera();
  if (BackGroundManager::isValid()) BackGroundManager::instance()->Disable();
  if (StageGroundManager::isValid()) {
    StageGroundManager::instance()->Reset();
    co_await StageGroundManager::instance()->DoLoadStageScene(stageName);
    if (quality) quality->ApplyPostProcess();
  }
  OnReload(); // the stage's scene has ended all that was there before it
}

// The old view has to be saved before PlaceCamera overwrites it. A second call without OnFinalize
// in between would save the page's own view as the old one. Without a main camera camera_ stays
// null, and PlaceCamera and the restoring then do nothing.
void QuestMultiRoom3DManager::LoadCamera() {
  if (!RenderManager::isValid() || !RenderManager::instance()->mainCamera) return;
  camera_ = RenderManager::instance()->mainCamera;
  oldPosition_ = camera_->Object().Position();
  oldRotation_ = camera_->Object().Rotation();
  oldFieldOfView_ = camera_->fieldOfView;
  PlaceCamera();
}

void QuestMultiRoom3DManager::PlaceCamera() {
  if (!camera_) return;
  const bool isSquare = IsNearlySquare();
  camera_->Object().SetPosition(isSquare ? cameraPositionIPad : cameraPosition);
  camera_->Object().SetLocalEulerAngles(isSquare ? cameraAnglesIPad : cameraAngles);
  camera_->fieldOfView = isSquare ? fieldOfViewIPad : fieldOfView;
}

engine::Task<> QuestMultiRoom3DManager::OnFinalize() {
  engine::Destroy(viewer_.Get());
  if (camera_) {
    camera_->Object().SetPosition(oldPosition_);
    camera_->Object().SetRotation(oldRotation_);
    camera_->fieldOfView = oldFieldOfView_;
    // Let go before the wait below, so that a PlaceCamera during the load finds no camera and
    // can't move it away again.
    camera_ = nullptr;
  }
  if (StageGroundManager::isValid()) StageGroundManager::instance()->Reset();
  co_await engine::World::Current().LoadAndWait("Empty");
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ResetSetting();
}

// Nobody is there yet.
void QuestMultiRoom3DManager::OnReload() {
  engine::Destroy(viewer_.Get());
  viewer_ = &engine::SceneObject::Create("QuestMultiRoom3D");
  // The slots are emptied together with the root, so the next OnUpdatePlayer builds the models
  // anew.
  charas_ = {};
}

// First frees the slots of those who left, then gives free slots to those who are new. With 7, 8,
// 9 in the slots and players 7, 9, 5, the slot of 8 is cleared and 5 takes index 1, while 7 and 9
// stay where they are.
void QuestMultiRoom3DManager::OnUpdatePlayer(const std::vector<const InGamePlayer*>& players) {
  for (CharaDesc& chara : charas_) {
    if (std::ranges::count(players, chara.userid, &InGamePlayer::userid) > 0) continue;
    if (chara.ingame_chara) chara.ingame_chara->DestroySelf();
    chara = {};
  }
  const auto& places = IsNearlySquare() ? charaModelPositionsIPad : charaModelPositions;
  for (const InGamePlayer* player : players) {
    if (std::ranges::count(charas_, player->userid(), &CharaDesc::userid) > 0) continue;
    // A userid of 0 marks a free slot, so no member may have that id.
    const auto free = std::ranges::find(charas_, 0, &CharaDesc::userid);
    // With no slot free, the players left over get no model until somebody goes and this runs
    // again.
    if (free == charas_.end()) return;
    // The slot is taken only once there is a model, so a player without one is tried again at the
    // next call.
    InGameCharacterObject* model = AddChara(*player);
    if (!model) continue; // whose cards haven't come
    *free = {player->userid(), model};
    const auto place = size_t(free - charas_.begin());
    // There may be fewer places than slots; a model beyond them keeps the position it was created
    // with.
    if (place < places.size()) model->Object().SetLocalPosition(places[place]);
  }
}

InGameCharacterObject* QuestMultiRoom3DManager::AddChara(const InGamePlayer& player) {
  if (player.cards.Count() == 0) return nullptr;
  return AddChara(player.cards.Front()->cardItem, player.isSelf(), {});
}

// This model takes no slot in charas_, so OnUpdatePlayer neither counts nor removes it.
InGameCharacterObject* QuestMultiRoom3DManager::AddChara(int32_t cardId, const Done& cb) {
  const auto card = BattleCardContainer::Find(cardId);
  return card ? AddChara(*card, false, cb) : nullptr;
}

InGameCharacterObject* QuestMultiRoom3DManager::AddCharaRandom(const Done& cb) {
  std::vector<int32_t> people;
  for (const BattleCardRow& card : BattleCardContainer::instance()->items) {
    if (QuorinResourceUtility::TryGetCategory(card.modelid) == QuorinResourceUtility::ModelCategory::Chara)
      people.push_back(card.key);
  }
  if (people.empty()) return nullptr;
  return AddChara(people[size_t(engine::Random::instance().Int(0, int32_t(people.size())))], cb);
}

InGameCharacterObject* QuestMultiRoom3DManager::AddChara(const BattleCardRow& card, bool isSelf, const Done& cb) {
  if (!viewer_) return nullptr;
  InGameCharacterObject& model = InGameCharacterLoader::CreateInGameCharacter(
      "CharaModel:" + std::to_string(card.modelid), card.modelid, card.MotionId(), card.eventid, card.spEventid, "",
      isSelf, viewer_.Get(), {this, [cb](InGameCharacterLoader& loader) {
                                // The callback runs whether or not a target or an idle component
                                // is found, so a caller can't take it as proof that there is a
                                // model.
                                auto* idle =
                                    loader.target ? loader.target->Object().GetBelow<CharaModelIdle2>() : nullptr;
                                if (idle) idle->SetActive(true);
                                cb();
                              }});
  model.Object().SetLocalEulerAngles({0, 180, 0});
  model.ActIdle(0.1f);
  return &model;
}
