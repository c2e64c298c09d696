/*
 * Keeps a list of characters for each tab of the room, works out who belongs there, and loads,
 * finds and removes them. A load is a task that adds the character to the end of its tab's list
 * when it is done, and Find returns the last of a list, so whoever comes later stands in for who
 * was there before. OnCreated has to run before a load, since it makes the loaders and the object
 * under which new characters wait. Clear destroys the characters and then releases what both
 * loaders hold.
 */
#include "shared/room/RoomCharaManager.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "core/math/PhysicsUtility.h"
#include "data/tables/CardTables.h"
#include "engine/motion/Animator.h"
#include "engine/objects/World.h"
#include "game/home/UserManager.h"
#include "game/story/script/RoomCharaSetCmd.h"
#include "records/methods/Home.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomTop.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelUtil.h"
#include "stage/render/RenderManager.h"
#include "ui/root/UISystemManager.h"

// Who stands in the room. RoomReactions.cpp has what they say.

using engine::SceneObject;

void RoomCharaManager::OnCreated() {
  ComponentSingleton::OnCreated();
  mainLoader_ = &Object().Add<AssetLoader>();
  subLoader_ = &Object().Add<AssetLoader>();
  waiting_ = &SceneObject::Create("RoomCharas");
  waiting_->KeepAcrossScenes(); // the stage may come later
}

void RoomCharaManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  Clear();
  engine::Destroy(waiting_.Get());
  if (EffectManager::isValid()) EffectManager::instance()->Clear();
}

void RoomCharaManager::Initialize(RoomTop& page) {
  page_ = &page;
  reactionPlayer2D_ = &Object().Add<OneWordPlayer>();
  const auto home = UserManager::isValid() ? UserManager::instance()->getHomeData : nullptr;
  // Characters loaded before this, or without home data, get no seasons.
  if (home) seasons_.emplace(home->seasonids);
}

// Who belongs there

int32_t RoomCharaManager::GetCardID(int32_t index) {
  const auto status = UserManager::isValid() ? UserManager::instance()->status : nullptr;
  if (!status) return 0;
  const int32_t cards[] = {status->homeuitab_story_battle_cardid, status->homeuitab_chara_battle_cardid,
                           status->homeuitab_home_battle_cardid, status->homeuitab_quest_battle_cardid};
  // The cast turns a negative index into a huge one, so one comparison covers both ends. Index 4
  // is a valid tab but has no card here and gives 0.
  return size_t(index) < std::size(cards) ? cards[index] : 0;
}

// A tutorial's model goes first and comes without a card. Next is the model of the chosen card, if
// both CardManager and the table know it, else the tab's usual model, or 0 beyond the end of that
// list. The usual model still carries the chosen card's id, so the two needn't belong together.
RoomCharaManager::ModelAndCard RoomCharaManager::GetModelIDAndCardID(int32_t index) {
  if (const auto model = RoomCharaSetCmd::TryGetModelIDFromTutorial(index)) return {*model, 0};
  const int32_t card = GetCardID(index);
  std::shared_ptr<BattleCardInfo> info;
  if (card != 0 && CardManager::isValid() && CardManager::instance()->GetCard(card, info)) {
    if (const auto row = BattleCardContainer::Find(card)) return {row->modelid, card};
  }
  const std::vector<int32_t>& usual = OutGameSettings::Current().room3DSettings.homeDefaultModelIDs;
  return {size_t(index) < usual.size() ? usual[size_t(index)] : 0, card};
}

// Loading

bool RoomCharaManager::isLoading() const {
  // The count covers a load until the character is in its list; the loaders alone could be done
  // before that.
  return loadingCount_ > 0 || mainLoader_->isLoading() || subLoader_->isLoading();
}

void RoomCharaManager::Load(int32_t index) {
  if (index < 0) return;
  const auto [model, card] = GetModelIDAndCardID(index);
  Load(index, model, card);
}

void RoomCharaManager::Load(int32_t index, int32_t model_id, int32_t card_id, bool is_sub_loader) {
  if (model_id > 0 && size_t(index) < TabCount) {
    StartTask(DoLoad(index, model_id, card_id, is_sub_loader ? subLoader_ : mainLoader_));
  }
}

// A model that can't be loaded leaves its place empty.
engine::Task<> RoomCharaManager::DoLoad(int32_t index, int32_t model_id, int32_t card_id,
                                        engine::Ref<AssetLoader> loader) {
  loadingCount_++;
  // Given back however the task ends, also when no model came; else isLoading would stay true and
  // whoever waits for it would never go on.
  const engine::Hold counted([self = engine::Ref<RoomCharaManager>(this)] {
    if (self) self->loadingCount_--;
  });
  const auto chara = co_await RoomChara::Load(
      loader, waiting_, {.index = index, .modelID = model_id, .cardID = card_id, .seasons = seasons_});
  if (chara) indexes_[size_t(index)].push_back(chara);
}

// Finding

const std::vector<engine::Ref<RoomChara>>& RoomCharaManager::GetList(int32_t index) const {
  static const std::vector<engine::Ref<RoomChara>> nobody;
  return size_t(index) < TabCount ? indexes_[size_t(index)] : nobody;
}

RoomChara* RoomCharaManager::Find(int32_t index) const {
  const auto& list = GetList(index);
  return list.empty() ? nullptr : list.back().Get();
}

RoomChara* RoomCharaManager::Find(const engine::Animator* animator) const {
  if (!animator) return nullptr;
  for (const auto& list : indexes_) {
    for (const auto& chara : list) {
      if (chara && chara->Get<engine::Animator>() == animator) return chara.Get();
    }
  }
  return nullptr;
}

// The touch comes in pixels of the UI camera and is scaled to those of the main camera: x 540 of
// 1080 becomes 360 of 720. The collider that is hit leads up to an Animator, and that to its
// character.
RoomChara* RoomCharaManager::RayCast(const engine::Vector2& screenPosition) const {
  const engine::Camera* camera = RenderManager::isValid() ? RenderManager::instance()->mainCamera.Get() : nullptr;
  const engine::Camera* ui = UISystemManager::isValid() ? UISystemManager::instance()->uiCamera.Get() : nullptr;
  if (!camera || !ui) return nullptr;
  const engine::Ray ray = camera->ScreenToRay(screenPosition * camera->PixelRect().Size() / ui->PixelRect().Size());
  engine::CastHit hit;
  if (!PhysicsUtility::RayCast(hit, engine::World::Current().Physics(), ray.origin, ray.direction)) return nullptr;
  const auto* collider = dynamic_cast<const engine::Component*>(hit.owner.Get());
  return collider ? Find(collider->Object().GetAbove<engine::Animator>()) : nullptr;
}

// Coming and going

void RoomCharaManager::Remove(RoomChara* chara) {
  if (!chara) return;
  for (auto& list : indexes_) std::erase(list, chara);
  engine::Destroy(&chara->Object());
}

void RoomCharaManager::Swap(int32_t index0, int32_t index1) {
  if (size_t(index0) < TabCount && size_t(index1) < TabCount)
    std::swap(indexes_[size_t(index0)], indexes_[size_t(index1)]);
}

void RoomCharaManager::Clear() {
  for (auto& list : indexes_) {
    for (const auto& chara : std::exchange(list, {})) {
      if (chara) engine::Destroy(&chara->Object());
    }
  }
  // Only after the characters, which were made from these assets.
  for (const auto& loader : {mainLoader_, subLoader_}) {
    if (loader) loader->ReleaseAllAssetLoadObjects();
  }
}

// Removes from the end until each tab has at most one, the first that came, then shows the tab
// asked for and hides the others.
void RoomCharaManager::ApplyCameraIndex(int32_t index) {
  for (int32_t i = 0; i < int32_t(TabCount); i++) {
    while (GetList(i).size() > 1) Remove(Find(i));
    RoomChara* chara = Find(i);
    const float alpha = i == index ? 1.0f : 0.0f;
    if (!chara || !chara->charaModel || chara->charaModel->alpha() == alpha) continue;
    chara->charaModel->SetAlpha(alpha);
    // Whoever has just become unseen starts its motion anew and loses its emotion effects, so
    // nothing of them is left when it is shown again.
    if (alpha > 0) continue;
    chara->PlayMotion(true);
    CharaModelUtil::DeleteEmotionEffect(chara->charaModel.Get());
  }
}
