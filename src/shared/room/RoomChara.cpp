/*
 * Loads a character's model with its lines and makes it ready to stand in a room, speak and be
 * touched. Load gathers the assets, adds a RoomChara to the model's object and calls Initialize,
 * which connects model, OneWordPlayer, colliders and reactions. Setup or SetupHome then puts it in
 * its place, and PlayMotion starts its stance. The capsules get their size just after the first
 * motion has begun, since they are measured from the bones in that pose.
 */
#include "shared/room/RoomChara.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/CardTables.h"
#include "engine/physics/ObjectCollider.h"
#include "engine/text/Format.h"
#include "records/player/Cards.h"
#include "shared/room/OneWordPlayer.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/BlendShapeData.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/model/QuorinResourceUtility.h"

using engine::SceneObject;
using engine::Vector3;

// Loading

engine::Ref<AssetLoadObject> RoomChara::LoadListFromCharaID(AssetLoader& loader, int32_t chara_id) {
  // The id is filled up to three digits: 7 gives chr_007_001_01. Errors are ignored because a
  // character may have no lines; Load and Initialize accept null for them.
  const std::string path = engine::Format("xor/one/adv_script/chr_{0:D3}_001_01", chara_id);
  return loader.Load<CharaOneWordList>(AssetPath(path), AssetLoadFlag::IgnoreError);
}

engine::Ref<AssetLoadObject> RoomChara::LoadListFromModelID(AssetLoader& loader, int32_t model_id) {
  return LoadListFromCharaID(loader, QuorinResourceUtility::ModelIDToCharaID(model_id));
}

engine::Ref<AssetLoadObject> RoomChara::LoadListFromCardID(AssetLoader& loader, int32_t card_id) {
  // The id may belong to either kind of card; battle cards are asked first. An id that neither
  // knows gives null, so callers have to test for it.
  if (const auto battle = BattleCardContainer::Find(card_id)) return LoadListFromCharaID(loader, battle->charaid);
  if (const auto assist = AssistCardContainer::Find(card_id)) return LoadListFromCharaID(loader, assist->charaid);
  return nullptr;
}

engine::Task<engine::Ref<RoomChara>> RoomChara::Load(engine::Ref<AssetLoader> loader, engine::Ref<SceneObject> parent,
                                                     Whom whom) {
  AsciiString path;
  // Without a path for the model, nothing is requested and the caller gets null.
  if (!QuorinResourceUtility::GetCharaModelAssetPath(whom.modelID, "xor/one/chara_model_base/", "", path)) {
    co_return nullptr;
  }
  const auto model = loader->LoadAndInstantiate<SceneObject>(AssetPath(path), parent, whom.layer);
  const auto shapes = QuorinResourceUtility::LoadCharaModelAsset<BlendShapeData>(*loader, whom.modelID, "_bs_all");
  const auto lines = LoadListFromModelID(*loader, whom.modelID);
  const CharaModelAdvLoad adventure = QuorinResourceUtility::LoadAdvAssets(*loader, whom.modelID);
  // All requests are made before this one wait, so they can load side by side. Their assets are
  // read just after it.
  co_await loader->Wait();

  SceneObject* object = model ? model->GetAsset<SceneObject>() : nullptr;
  CharaModel* charaModel = object ? object->Get<CharaModel>() : nullptr;
  // The model is the one part that can't be missing. Shapes and lines may be, and are passed over
  // or handed on as null.
  if (!charaModel) co_return nullptr;
  if (const auto* data = shapes ? shapes->GetAsset<BlendShapeData>() : nullptr) data->Apply(*charaModel);
  auto& chara = object->Add<RoomChara>();
  chara.Initialize(whom.index, whom.modelID, whom.cardID, lines ? lines->GetAsset<CharaOneWordList>() : nullptr,
                   whom.seasons, adventure);
  co_return &chara;
}

void RoomChara::Initialize(int32_t tab, int32_t model_id, int32_t card_id, const CharaOneWordList* lines,
                           const std::optional<RoomSeasons>& seasons, CharaModelAdvLoad load) {
  index = tab;
  modelID = model_id;
  cardID = card_id;
  reactionList_ = lines;
  // Has to be set before the steps below: the player, the colliders and the face all work with
  // this model.
  charaModel = Get<CharaModel>();
  if (charaModel) {
    // Effects of the model report to this character unless the caller named another listener.
    if (!load.effectListener) load.effectListener = this;
    charaModel->SetupRoom(load);
  }
  // Adds a new player with every call, as MakeColliders adds new capsules, so Initialize is meant
  // for one call per object.
  oneWordPlayer = &Object().Add<OneWordPlayer>();
  oneWordPlayer->Setup(charaModel.Get());
  MakeColliders();
  reaction.emplace(card_id, lines, false, seasons);
  SetFace(FaceType::Normal);
}

void RoomChara::Setup(SceneObject& place) {
  Object().SetParent(&place, engine::KeepPlacement::Local);
  Object().SetLocalPosition({0, 0, 0});
  Object().SetLocalEulerAngles({0, 0, 0});
  // With no motion set, PlayMotion does nothing until a stance is chosen, as SetupHome does.
  advMotionID_ = NoMotion;
}

// The first line of all tells how. Who has none stands as most do.
void RoomChara::SetupHome(SceneObject& place) {
  Setup(place);
  const auto stance =
      reactionList_ ? reactionList_->Get(RoomCharaReaction::ReactIDTap).GetTop() : RoomCharaReaction::Row();
  if (stance.isValid()) {
    oneWordPlayer->defaultMotionID = stance.motionID();
    oneWordPlayer->defaultFaceType = stance.faceType();
  }
  // Setup has just set this to NoMotion, so it can't be filled in before that call. Without a
  // valid first line it takes the default that the player already has.
  advMotionID_ = oneWordPlayer->defaultMotionID;
  PlayMotion();
  SetFaceType(oneWordPlayer->defaultFaceType);
}

void RoomChara::PlayMotion(bool instant) {
  if (!IsRunning() || !charaModel || !charaModel->adv || advMotionID_ == NoMotion) return;
  charaModel->adv->PlayAnim(advMotionID_, 0, {}, false, instant);
  // exchange gives the former value, so the fitting starts with the first motion that is really
  // played, and later motions leave the capsules as they are.
  if (!std::exchange(isFitted_, true)) StartTask(DoFitColliders());
}

void RoomChara::SetFace(FaceType face) {
  if (!charaModel || !charaModel->adv) return;
  charaModel->adv->SetFace(face);
  // Ends any movement of the mouth along with the change of face.
  charaModel->adv->SetRandomMouth(false, false);
}

void RoomChara::SetFaceType(FaceType face) {
  // Remembers the face as well, while SetFace just shows one on the model.
  faceType_ = face;
  SetFace(face);
}

int32_t RoomChara::GetCpExp() const {
  std::shared_ptr<ICardInfo> card;
  // Tested from left to right: GetCard is reached just with a card id and a CardManager, and fills
  // card. Any failure counts as no experience.
  if (cardID == 0 || !CardManager::isValid() || !CardManager::instance()->GetCard(cardID, card)) return 0;
  const auto chara = UserCharaInfoEx::GetCharaInfo(card->data()->charaid);
  return chara ? chara->chara_exp : 0;
}

// Touches: one capsule around the body, one around the legs

void RoomChara::MakeColliders() {
  SceneObject* hip = charaModel ? charaModel->GetTransform(CharaModel::TransformType::Hip) : nullptr;
  if (!hip) return;
  // As children of the hip, the capsules follow the body when it moves. They lie along Z because
  // Fit turns that axis towards its goal.
  for (auto* capsule : {&body_, &legs_}) {
    *capsule = &SceneObject::Create("Capsule", hip).Add<engine::CapsuleCollider>();
    (*capsule)->radius = ColliderRadius;
    (*capsule)->axis = engine::CapsuleAxis::Z;
  }
}

// Once the character stands as it does.
engine::Task<> RoomChara::DoFitColliders() {
  // The motion was started in this frame, so the bones are read in the next one, when its pose has
  // been applied.
  co_await engine::NextFrame();
  if (!body_ || !legs_) co_return;
  using enum CharaModelTransformType;
  const auto place = [this](CharaModelTransformType bone) {
    // A bone that the model lacks is replaced by the position of the character itself, so the
    // fitting still gets a point.
    const SceneObject* transform = charaModel->GetTransform(bone);
    return transform ? transform->Position() : Object().Position();
  };
  const Vector3 hip = place(Hip), head = place(Head);
  // Left and right are averaged, so one capsule covers both legs, even when they stand apart.
  const Vector3 feet = (place(L_Foot) + place(R_Foot)) * 0.5f, knees = (place(L_Leg) + place(R_Leg)) * 0.5f;
  Fit(*body_, hip, head, head);
  // The legs' capsule is centred between hip and feet but aims halfway between feet and knees, so
  // bent legs tilt it.
  Fit(*legs_, hip, feet, (feet + knees) * 0.5f);
}

void RoomChara::Fit(engine::CapsuleCollider& capsule, const Vector3& from, const Vector3& to,
                    const Vector3& lookAt) const {
  SceneObject& object = capsule.Object();
  // The position comes first, because the direction below is taken from it. With from at height
  // 1.0, to at 1.5 and a radius of 0.1, the centre is at 1.25 and the height 0.5 + 0.2 = 0.7; the
  // added radii make room for the round ends.
  object.SetPosition((from + to) * 0.5f);
  object.SetRotation(engine::LookRotation(lookAt - object.Position()));
  capsule.height = glm::distance(from, to) + 2 * ColliderRadius;
}

// Effects

SceneObject* RoomChara::GetEffectTarget(EffectSettingsData::Target target) {
  if (!charaModel) return nullptr;
  // Root and head are answered here from the model's own object and bones; the model resolves the
  // other targets.
  if (target == EffectSettingsData::Target::Root) return &charaModel->Object();
  if (target == EffectSettingsData::Target::Head) return charaModel->GetTransform(CharaModel::TransformType::Head);
  return charaModel->GetEffectTarget(target);
}

engine::Ref<EffectCtrl> RoomChara::CreateEffect(const std::string& name) {
  // Without an EffectManager there is no effect, so the result may be null.
  return EffectManager::isValid() ? EffectManager::instance()->Create(name) : nullptr;
}

void RoomChara::GetAttachInfo(std::string& key, bool& is_mirror) {
  // Without a model or its adv, both arguments keep what the caller put in, so they need a
  // sensible value beforehand.
  if (charaModel && charaModel->adv) charaModel->adv->GetAttachInfo(key, is_mirror);
}
