/*
 * Loads one character of the stage, either a card's fighter or a story model, and lets it fade in,
 * be touched and speak. Load makes the camera at once and starts DoLoad, which leaves charaModel
 * null on failure; the stage calls Show when all are loaded and Update each frame. Talking runs
 * from PlayVoice over OnVoiceStarted to the end that Update notices, with isTalking_ and
 * isVoiceStarted_ telling which part it has reached. A fighter moves through fighter_, a story
 * model through teller_ and its adv.
 */
#include "pages/arena/LimitedPvpBGChara.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "core/text/Jamming.h"
#include "data/tables/DesignerTables.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/physics/ObjectCollider.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Format.h"
#include "pages/arena/LimitedPvpBG.h"
#include "shared/room/RoomChara.h"
#include "shared/story/AdventureTop.h"
#include "sound/SoundManagerEx.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/model/ModelParams.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/render/RenderManager.h"
#include "stage/story/FaceAdventureData.h"

using engine::SceneObject;
using Bone = CharaModel::TransformType;

namespace {

const engine::MotionName idl_01("idl_01"), idl_02("idl_02");
constexpr std::string_view speakingMotion = "buf_01_01";

} // namespace

// Its life

void LimitedPvpBGChara::Load(LimitedPvpBG& stage, int32_t index, int32_t cardId, int32_t modelId) {
  stage_ = &stage;
  index_ = index;
  modelId_ = modelId;
  // For a card that is not found, as for a story model's card of 0, card_ keeps its defaults.
  if (const auto card = BattleCardContainer::Find(cardId)) card_ = *card;
  MakeCamera();
  loading_ = StartTask(DoLoad());
}

void LimitedPvpBGChara::MakeCamera() {
  camera = &SceneObject::Create("Camera " + Object().Name(), &Object()).Add<engine::Camera>();
  // Each character has a layer of its own, so its camera sees nobody else. The layer follows the
  // index given at loading and stays the same when the stage sorts them anew.
  camera->layers = 1u << (BaseLayer + index_);
  // Only the depth is cleared: what cameras farther back have drawn stays, and this character is
  // laid over it whole.
  camera->clear = engine::CameraClear::Depth;
  if (const engine::Camera* main = LimitedPvpBG::MainCamera()) {
    camera->fieldOfView = main->fieldOfView;
    camera->nearPlane = main->nearPlane;
    camera->farPlane = main->farPlane;
  }
  TakeCameraTarget();
  SetCameraDepth(index_);
}

void LimitedPvpBGChara::TakeCameraTarget() {
  const RenderManager& render = *RenderManager::instance();
  camera->target = render.renderTex();
  camera->depthTarget = render.depthBuffer();
}

void LimitedPvpBGChara::SetCameraDepth(int32_t place) {
  // With the main camera at 0, place 0 gives -1 and place 2 gives -3; the higher depth is drawn
  // later, and the main camera last.
  if (const engine::Camera* main = LimitedPvpBG::MainCamera()) camera->depth = main->depth - float(place) - 1;
}

float LimitedPvpBGChara::DistanceToCamera() const {
  return glm::distance(camera->Object().Position(), Object().Position());
}

engine::Task<> LimitedPvpBGChara::DoLoad() {
  co_await (modelId_ != 0 ? DoLoadStoryModel() : DoLoadCard());
  // The stage removes characters without a model once loading has ended.
  if (!charaModel) co_return;
  AddColliders();
  const int layer = BaseLayer + index_;
  charaModel->hairShadowCullLayer = layer;
  charaModel->Object().SetLayerDeep(layer);
  // Hidden until Show, so that all of them appear together. SetAlpha needs the model if there is
  // no fighter, hence the check above.
  SetAlpha(0);
}

engine::Task<> LimitedPvpBGChara::DoLoadCard() {
  using enum InGameCharacterLoadFlags;
  // The callback below answers it when the fighter is loaded. Meanwhile the face data load too,
  // and the wait further down is for both.
  const engine::Answer<bool> loaded;
  fighter_ = &InGameCharacterLoader::CreateInGameCharacter(
      "Model " + Object().Name(), card_.modelid, card_.MotionId(), card_.eventid, 0, "", false, &Object(),
      {this, [done = loaded.Taker()](InGameCharacterLoader&) { done(true); }}, false,
      BlendshapeAll | NoCommonAnimCamera | NoEnemyEnter | IdleOnly);
  fighter_->ActIdle();
  fighter_->SetAlpha(0);
  auto& loader = Object().Add<AssetLoader>();
  const auto face = QuorinResourceUtility::LoadAdvFaceData(loader, card_.modelid);
  co_await loaded;
  co_await loader.Wait();

  // The fighter may be gone after the waits, so it is asked for again.
  charaModel = fighter_ ? fighter_->charaModel : nullptr;
  if (!charaModel) co_return;
  charaModel->idl2.SetActive(true);
  engine::Renderer* mouth = charaModel->GetRenderer(CharaModel::RendererType::FaceMouth);
  const auto* shapes = face ? face->GetAsset<FaceAdventureData>() : nullptr;
  // Without such a renderer mouth_ stays as it was; without face data it gets an empty list of
  // shapes.
  if (auto* skinned = mouth ? mouth->As<engine::SkinnedMeshRenderer>() : nullptr) {
    mouth_ = CharaModelMouth(skinned, shapes ? shapes->randomMouthIDs : std::vector<int32_t>());
  }
}

engine::Task<> LimitedPvpBGChara::DoLoadStoryModel() {
  teller_ = co_await RoomChara::Load(&Object().Add<AssetLoader>(), &Object(),
                                     {.index = index_, .modelID = modelId_, .layer = BaseLayer + index_});
  if (!teller_) co_return;
  charaModel = teller_->charaModel;
  charaModel->SetOutlineWidthRate(1);
  charaModel->SetHairShadowOffsetRate(1);
  ModelParams::ApplyHandScale(modelId_, *charaModel);
  teller_->SetupHome(Object());
}

// Touches

void LimitedPvpBGChara::AddColliders() {
  bool isThere = false;
  for (const auto& [bone, shape] : {std::pair(Bone::Head, &stage_->charaHeadCollider),
                                    {Bone::Spine01, &stage_->charaSpine01Collider},
                                    {Bone::Hip, &stage_->charaHipCollider}}) {
    SceneObject* object = charaModel->GetTransform(bone);
    if (!object) continue;
    AddCollider(*object, *shape);
    isThere = true;
  }
  // One of the three bones is enough to leave this out; the other node is looked for only if the
  // model has none of them.
  SceneObject* other = isThere ? nullptr : charaModel->Object().FindDeep(stage_->charaOtherNodeName);
  if (other) AddCollider(*other, stage_->charaOtherCollider);
}

void LimitedPvpBGChara::AddCollider(SceneObject& bone, const LimitedPvpBGCollider& shape) const {
  auto& capsule = bone.Add<engine::CapsuleCollider>();
  capsule.isTrigger = true;
  capsule.radius = shape.radius;
  capsule.height = shape.haight;
  // Values outside 0 to 2 are held to the nearest axis, so 5 becomes 2, which is z.
  capsule.axis = engine::CapsuleAxis(std::clamp(shape.direction, 0, 2));
  capsule.center = shape.center;
}

// How it looks

void LimitedPvpBGChara::Show() {
  alpha_.target = 1;
  mouth_.SetActive(-1);
  // Looked up here and not while loading, because the stage's loader brings the table and is sure
  // to be done only now. The shuffle lets each visit begin with another line.
  voiceNames_ = FindVoices();
  Jamming::Shuffle(voiceNames_);
}

void LimitedPvpBGChara::SetAlpha(float alpha) {
  if (fighter_) {
    fighter_->SetAlpha(alpha);
  } else {
    charaModel->SetAlpha(alpha);
  }
}

void LimitedPvpBGChara::Update(float dt) {
  if (!charaModel) return;
  // Show only sets the target; the fade itself happens here, step by step.
  if (alpha_.isMoving()) SetAlpha(alpha_.Update(dt));
  constexpr float audible = 0.0001f, milliseconds = 1000;
  // Between PlayVoice and the start of the sound neither branch applies. Without isVoiceStarted_
  // the second would take that silence for the end and stop the line before it is heard.
  if (isTalking_ && voice_.IsPlaying()) {
    MoveMouth(true, voice_.GetNowSourceVolume() > audible);
  } else if (isTalking_ && isVoiceStarted_ && !voice_.IsPlayingOrLoadingAny()) {
    MoveMouth(false, false);
    StopVoice();
  }
  // Else the motion's own mouth shows. One that has just opened needs the second step to shut.
  if (fighter_ && (isTalking_ || isMouthMoving_)) {
    // The mouth counts in milliseconds, so a frame of 0.02 seconds gives 20. The result keeps
    // these updates going after the talk until the mouth has come to rest.
    isMouthMoving_ = mouth_.Update(dt * milliseconds) || mouth_.Update(0);
  }
}

void LimitedPvpBGChara::MoveMouth(bool isTalking, bool isLoud) {
  isTalking_ = isTalking;
  mouth_.SetRandom(isTalking, isLoud);
  // A story model's mouth is moved by its adv, so it has to be told as well.
  if (teller_ && charaModel->adv) charaModel->adv->SetRandomMouth(isTalking, isLoud);
}

// What it says

// The table's row of its own, else that of all others.
std::vector<std::string> LimitedPvpBGChara::FindVoices() const {
  const LimitedPvpCharaSettings* table = stage_->charaSettings();
  if (!table) return {};
  const auto namesIn = [](const LimitedPvpCharaSettings::Access& row) {
    std::vector<std::string> names;
    if (!row.isValid()) return names;
    for (const auto column : {&LimitedPvpCharaSettingsAccess::voice01SB, &LimitedPvpCharaSettingsAccess::voice02SB,
                              &LimitedPvpCharaSettingsAccess::voice03SB, &LimitedPvpCharaSettingsAccess::voice04SB}) {
      std::string name;
      (row.*column)(name);
      if (!name.empty()) names.push_back(std::move(name));
    }
    return names;
  };
  // Story models are looked up by their negated id, which keeps them apart from the characters of
  // cards: model 360300101 has row -360300101.
  std::vector<std::string> names = namesIn(table->Get(modelId_ != 0 ? -modelId_ : card_.charaid));
  // A story model has to do with its own row, even an empty one; only cards fall back on row 0.
  if (!names.empty() || modelId_ != 0) return names;
  names = namesIn(table->Get(0));
  constexpr std::string_view whom = "???";
  // Character 7 becomes 007, and 1234 stays as it is. The digits hold no question marks, so the
  // replacing below comes to an end.
  const std::string chara = engine::Format("{0:D3}", card_.charaid);
  for (std::string& name : names) {
    for (size_t at = name.find(whom); at != name.npos; at = name.find(whom)) name.replace(at, whom.size(), chara);
  }
  return names;
}

bool LimitedPvpBGChara::isSpeaking() const {
  return voice_.IsPlayingOrLoadingAny();
}

// Not in the midst of a motion.
bool LimitedPvpBGChara::canPlayVoice() const {
  // Without an animator there is no motion to disturb. A story model is busy as long as
  // DoSpeakingMotion runs; a fighter is free only in one of its two idle motions.
  const engine::Animator* animator = charaModel ? charaModel->animator.Get() : nullptr;
  if (!animator) return true;
  if (animator->IsFading()) return false;
  if (teller_) return !motion_.IsRunning();
  const int32_t state = animator->Current().nameHash;
  return state == idl_01.hash || state == idl_02.hash;
}

// Its lines take turns.
void LimitedPvpBGChara::PlayVoice() {
  if (voiceNames_.empty() || card_.voiceDisabled || !canPlayVoice()) return;
  // Lines a, b, c become b, c, a, and the last, a, is spoken; the next call speaks b. The check
  // for an empty list above has to come first, since begin() + 1 needs an element.
  std::ranges::rotate(voiceNames_, voiceNames_.begin() + 1);
  const std::string& name = voiceNames_.back();
  StopVoice();
  // Set before the sound is asked for, because OnVoiceStarted stops a sound that starts while
  // isTalking_ is off.
  MoveMouth(true, false);
  const SoundCallback onStart = voice_.Next({this, &LimitedPvpBGChara::OnVoiceStarted});
  if (name.starts_with("se_")) {
    SoundManagerEx::instance()->PlaySE(name, onStart);
  } else {
    AdventureTop::PlayVoice(name, onStart);
  }
}

void LimitedPvpBGChara::OnVoiceStarted() {
  isVoiceStarted_ = true;
  // A sound that starts when nobody is talking any more is silenced.
  if (!isTalking_) return StopVoice();
  if (fighter_) {
    if (stage_->playBufMotion) fighter_->ActGeneral(speakingMotion);
  } else if (charaModel->adv) {
    // Two of these motions at once would both drive the same adv.
    motion_.Stop();
    motion_ = StartTask(DoSpeakingMotion());
  }
}

// Leaves isTalking_ and the mouth alone; callers set them with MoveMouth, Update before this call
// and PlayVoice after it.
void LimitedPvpBGChara::StopVoice() {
  voice_.Stop();
  isVoiceStarted_ = false;
}

engine::Task<> LimitedPvpBGChara::DoSpeakingMotion() {
  CharaModelAdv& adv = *charaModel->adv;
  const engine::Vector2 range = stage_->charaOtherVoiceAnimIDMinMax;
  adv.PlayAnim(engine::Random::instance().Int(int32_t(range.x), int32_t(range.y) + 1));
  // The animation is asked about from the next frame on, not in the one in which it was started.
  co_await engine::NextFrame();
  co_await engine::Until([&adv] { return !adv.isPlayingLoopAnim(); });
  // A line longer than its motion is waited for before the model goes back to animation 0. The
  // last wait keeps motion_ running, and so canPlayVoice false, until that is over too.
  co_await engine::Until([this] { return !voice_.IsPlaying(); });
  adv.PlayAnim(0);
  co_await engine::Until([&adv] { return !adv.isPlayingLoopAnim(); });
}
