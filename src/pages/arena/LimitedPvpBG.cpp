/*
 * Runs a 3D stage behind a page: OnInitialize borrows the main camera, creates the characters and
 * picks the picture, and OnFinalize gives the camera back. Characters load on their own and stay
 * hidden until OnLateFrame finds all of them done and shows them together. From then on OnFrame
 * handles taps, turning and the places of the cameras, and OnLateFrame sorts the characters, fades
 * them and starts a waiting line. Both rely on charas_ being sorted by distance, so that the first
 * is the one in front.
 */
#include "pages/arena/LimitedPvpBG.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "cards/info/CardInfos.h"
#include "core/math/PhysicsUtility.h"
#include "engine/device/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/objects/World.h"
#include "engine/physics/ObjectCollider.h"
#include "engine/ui/PointerEventData.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "net/http/HttpClient.h"
#include "pages/arena/LimitedPvpBGChara.h"
#include "records/data/PvpAndRaids.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/story/AdventureTop.h"
#include "stage/model/CharaModel.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/input/InputArea.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(LimitedPvpBG, turntableRadius, turntableTimeScale, turntableVoiceOffset, turntableDragMove,
                 turntableDragMax, turntableDragAttenuation, playBufMotion, cameraPosMin, cameraPosMax, bgUICamera,
                 bg3DCamera, go_BloomCtrl, charaHeadCollider, charaSpine01Collider, charaHipCollider, notDefenceModelID,
                 charaOtherCollider, charaOtherNodeName, charaOtherVoiceAnimIDMinMax, phaseBGImages, img_Image,
                 twn_FadeOut, twn_FadeIn)

using engine::Vector2;
using engine::Vector3;

// Its life

void LimitedPvpBG::LoadScene(AssetLoader& loader) {
  loader.LoadScene(AssetPath("xor/one/adventure/limted_pvp_01"), false);
}

engine::Camera* LimitedPvpBG::MainCamera() {
  return RenderManager::isValid() ? RenderManager::instance()->mainCamera.Get() : nullptr;
}

void LimitedPvpBG::OnCreated() {
  ComponentSingleton::OnCreated();
  // It stays off until TakeCameras has given it a texture to draw into.
  if (bgUICamera) bgUICamera->SetEnabled(false);
  AdventureTop::isNotResetSceneInPageOnAdventure = true;
}

void LimitedPvpBG::OnTeardown() {
  ComponentSingleton::OnTeardown();
  AdventureTop::isNotResetSceneInPageOnAdventure = false;
}

engine::Task<> LimitedPvpBG::OnInitialize(engine::Ref<Page> page, bool hasDefenceTeam) {
  co_await engine::Until(&HttpClient::isIdle);
  page_ = page;
  touches_ = page ? page->Object().GetBelow<InputArea>(true) : nullptr;
  // Set before any character or picture is asked for: AddChara loads through it, and UpdateBGImage
  // does nothing without it.
  loader_ = &Object().GetOrAdd<AssetLoader>();
  BackGroundManager::instance()->Disable();
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySceneSettings();
  // Goes before the characters, as each copies the main camera's field of view into its own
  // camera, and that is set here from bg3DCamera.
  TakeCameras();
  if (hasDefenceTeam) {
    CreateCharas_LimitedPvpDefence();
  } else if (notDefenceModelID != 0) {
    CreateCharas();
  }
  UpdateBGImage();
  co_await loader_->Wait();
}

void LimitedPvpBG::OnReturn() {
  BackGroundManager::instance()->Disable();
}

void LimitedPvpBG::OnFinalize() {
  DeleteCharas();
  // Restores only what TakeCameras has saved, and only once: the exchange clears the flag, so a
  // second call leaves the main camera alone. The kind of clearing is not part of before_ and is
  // set outright.
  if (engine::Camera* main = std::exchange(hasCameras_, false) ? MainCamera() : nullptr) {
    main->clear = engine::CameraClear::Color;
    main->layers = before_.layers;
    main->fieldOfView = before_.fieldOfView;
  }
  if (bgUICamera) bgUICamera->SetEnabled(false); // their picture goes, and the screen would take its place
  if (StageGroundManager::isValid()) StageGroundManager::instance()->Reset(); // its light and colours
  engine::World::Current().Load("Empty");
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ResetSetting();
}

// Cameras

void LimitedPvpBG::TakeCameras() {
  engine::Camera* main = MainCamera();
  if (!main) return;
  // Saved before the lines below change them. A second call without OnFinalize between would save
  // the changed values, with layers of 0.
  before_ = {main->layers, main->fieldOfView};
  hasCameras_ = true;
  main->clear = engine::CameraClear::Depth;
  main->layers = 0; // it only lays its effects over what the others draw
  if (bg3DCamera) {
    main->fieldOfView = bg3DCamera->fieldOfView;
    bg3DCamera->SetEnabled(false);
  }
  if (!bgUICamera) return;
  constexpr float behindAll = 10;
  // The characters' cameras take the depths from 1 below the main camera downwards. With the main
  // camera at 0 the picture lies at -10 and three characters at -1, -2 and -3, so up to nine stay
  // before it.
  bgUICamera->depth = main->depth - behindAll;
  bgUICamera->SetEnabled(true);
  ReconfigureCameraRenderTexture();
}

// All cameras that draw into the shared texture have to change over together; one left out would
// go on drawing into the old one.
void LimitedPvpBG::ReconfigureCameraRenderTexture() {
  if (bgUICamera) bgUICamera->target = RenderManager::instance()->renderTex();
  for (const auto& chara : charas_) {
    if (chara) chara->TakeCameraTarget();
  }
}

// The shape of the screen says from where they are seen. Around the turntable the camera goes with its turn.
void LimitedPvpBG::PlaceCamera(engine::Camera& camera) const {
  const Vector2 size = MainCamera() ? MainCamera()->PixelRect().Size() : Vector2(1);
  const float aspect = size.x / size.y, range = cameraPosMax.aspect - cameraPosMin.aspect;
  // Between an aspect of 1.5 and one of 2.0, a screen of 1.75 gets a share of 0.5, halfway between
  // both places. Screens beyond either end are held to it, and two equal ends give 0 instead of a
  // division by zero.
  const float share = range == 0 ? 0 : engine::Clamp01((aspect - cameraPosMin.aspect) / range);
  const auto place = hasTurntable_ ? &CameraPos::turntablePos : &CameraPos::pos;
  const Vector3 seenFrom = engine::Lerp(cameraPosMin.*place, cameraPosMax.*place, share);
  // The place and the view turn by the same angle, so the camera circles the origin and keeps
  // looking the same way relative to it. A turn_ of 0.25 gives -90 degrees.
  const engine::Quaternion turned = engine::AngleAxis(hasTurntable_ ? turn_ * -360 : 0, engine::Up);
  camera.Object().SetPosition(turned * seenFrom);
  camera.Object().SetRotation(turned);
}

// Who stands there

void LimitedPvpBG::CreateCharas_LimitedPvpDefence() {
  constexpr DeckType type = DeckType::EventLimitedPvpDefence;
  // Without a deck the list stays empty, and CreateCharas then clears the stage and adds nobody.
  const auto deck = DeckUtility::GetDeckInfo(type, DeckUtility::GetDeckTypeSelectDeckID(type));
  std::vector<int32_t> cards;
  if (deck) {
    for (const auto& card : UserDeckInfoEx::GetBattleCards(*deck)) cards.push_back(card ? card->cardId() : 0);
  }
  CreateCharas(cards);
}

void LimitedPvpBG::CreateCharas(const std::vector<int32_t>& cards) {
  DeleteCharas();
  hasTurntable_ = true;
  // Counted before the first AddChara, which divides the circle by it. Empty places take no share:
  // cards 5, 0, 7 stand as two, half a turn apart.
  charaCount_ = int32_t(std::ranges::count_if(cards, [](int32_t card) { return card != 0; }));
  for (const int32_t card : cards) {
    if (card != 0) AddChara(card, 0);
  }
}

void LimitedPvpBG::CreateCharas() {
  DeleteCharas();
  hasTurntable_ = false;
  charaCount_ = 1;
  AddChara(0, notDefenceModelID);
}

void LimitedPvpBG::AddChara(int32_t cardId, int32_t modelId) {
  // Loaded once and kept when the characters change.
  if (!charaSettings_) {
    charaSettings_ = loader_->Load<LimitedPvpCharaSettings>(AssetPath("xor/one/container/limitedpvpcharasettings"));
  }
  const auto index = int32_t(charas_.size());
  engine::SceneObject& object = engine::SceneObject::Create(engine::Format("[pvp {0}]", index), &Object());
  // Three characters face 180, 300 and 420 degrees, the last being 60, and each is moved out along
  // its own view, so they look away from the centre. One alone stands in the centre. The count is
  // at least 1 here, as both callers set it first.
  const engine::Quaternion facing = engine::AngleAxis(360.0f / float(charaCount_) * float(index) + 180, engine::Up);
  object.SetPosition(facing * engine::Forward * (charaCount_ == 1 ? 0 : turntableRadius));
  object.SetRotation(facing);
  auto& chara = object.Add<Chara>();
  charas_.push_back(&chara);
  // Creates the character's camera before it returns, though the model comes later; PlaceCamera
  // below needs that camera.
  chara.Load(*this, index, cardId, modelId);
  PlaceCamera(*chara.camera);
  if (MainCamera()) PlaceCamera(*MainCamera());
}

void LimitedPvpBG::DeleteCharas() {
  for (const auto& chara : std::exchange(charas_, {})) {
    if (!chara) continue;
    chara->Object().SetActive(false); // also its camera, at once
    engine::Destroy(&chara->Object());
  }
  charaCount_ = 0;
  // With isReady_ off, OnLateFrame calls ShowCharas again until the next characters are loaded.
  isReady_ = requestVoicePlay_ = false;
}

const LimitedPvpCharaSettings* LimitedPvpBG::charaSettings() const {
  return charaSettings_ ? charaSettings_->GetAsset<LimitedPvpCharaSettings>() : nullptr;
}

// All at once. Whose model is missing leaves a gap.
void LimitedPvpBG::ShowCharas() {
  const auto isLoading = [](const auto& chara) { return chara->isLoading(); };
  // The loader has to be done as well, because Show reads the voices from the settings it loads.
  if (charas_.empty() || loader_->isLoading() || std::ranges::any_of(charas_, isLoading)) return;
  // charaCount_ stays as it was, so the others keep their places and the turntable its steps.
  std::erase_if(charas_, [](const auto& chara) {
    const bool isMissing = !chara->charaModel;
    if (isMissing) engine::Destroy(&chara->Object());
    return isMissing;
  });
  for (const auto& chara : charas_) chara->Show();
  isReady_ = requestVoicePlay_ = true;
  // Makes turntableVoiceOffset + turn_ start at 0, the beginning of the first step in Turn. The
  // first character speaks through requestVoicePlay_ instead.
  turn_ = -turntableVoiceOffset;
}

// Each frame

void LimitedPvpBG::OnFrame() {
  const engine::Camera* ui = UISystemManager::isValid() ? UISystemManager::instance()->uiCamera.Get() : nullptr;
  if (!isReady_ || charas_.empty() || !ui) return;
  // Touches count the pixels of the screen, these cameras those of their texture.
  const Vector2 scale = charas_[0]->camera->PixelRect().Size() / ui->PixelRect().Size();
  // Comes before the turn, so that the ray starts from where the camera stood when the player last
  // saw the picture.
  TakeTap(scale);
  if (hasTurntable_) Turn(scale);
  for (const auto& chara : charas_) PlaceCamera(*chara->camera);
  if (MainCamera()) PlaceCamera(*MainCamera()); // by which models turn to who sees them
}

void LimitedPvpBG::ShowBloomShade() const {
  if (!RenderManager::isValid()) return;
  const bool isBlooming = RenderManager::instance()->IsActiveBloom();
  if (go_BloomCtrl->IsActiveSelf() != isBlooming) go_BloomCtrl->SetActive(isBlooming);
}

void LimitedPvpBG::TakeTap(const Vector2& scale) {
  using enum InputArea::Conditions;
  const auto* touch = touches_ ? touches_->GetEventDataByConditions(Up) : nullptr;
  if (!touch) return;
  constexpr float steady = 4;
  const Vector2 place = touch->position * scale, pressed = touch->pointerEventData->pressPosition * scale;
  // A finger that has moved 4 pixels of the texture or more was dragging. At a scale of 0.5 that
  // is 8 pixels on the screen.
  if (glm::distance(place, pressed) >= steady) return;
  const engine::Ray ray = charas_[0]->camera->ScreenToRay(place);
  engine::CastHit hit;
  if (!PhysicsUtility::RayCast(hit, engine::World::Current().Physics(), ray.origin, ray.direction)) return;
  const auto* collider = dynamic_cast<const engine::Component*>(hit.owner.Get());
  // The colliders lie on bones, so the way up from the one that was hit leads to the model, and by
  // the model to its character.
  const auto* model = collider ? collider->Object().GetAbove<CharaModel>() : nullptr;
  const auto isTapped = [model](const auto& chara) { return chara->charaModel.Get() == model; };
  const auto tapped = std::ranges::find_if(charas_, isTapped);
  if (!model || tapped == charas_.end()) return;
  // The waiting line is dropped, else it would follow the one the player has asked for.
  requestVoicePlay_ = false;
  (*tapped)->PlayVoice();
}

// It turns by itself; a drag pushes it, and the push wears off.
void LimitedPvpBG::Turn(const Vector2& scale) {
  const float dt = engine::Clock::Current().FrameTime();
  const auto* touch = touches_ ? touches_->GetEventDataByConditions(InputArea::Conditions::Drag) : nullptr;
  const float drag = touch ? scale.x * (touch->position.x - touch->beforePosition.x) : 0;
  if (drag != 0) {
    // With the default values, 100 pixels in a frame of 0.02 seconds add 0.02 * 100 * -0.0002 =
    // -0.0004 turns a frame. The clamp keeps the push within 0.005 either way.
    turnInput_ = std::clamp(turnInput_ + dt * drag * turntableDragMove, -turntableDragMax, turntableDragMax);
  } else {
    // A finger held still counts as no drag, too. At 0.003 a second the strongest push of 0.005 is
    // gone after about 1.7 seconds.
    turnInput_ = engine::MoveTowards(turnInput_, 0, turntableDragAttenuation * dt);
  }
  const float pushed = turn_ + turnInput_;
  turn_ = pushed + turntableTimeScale * dt;

  // Numbers the steps of the turntable. With four characters and an offset of 0.05, step 1 begins
  // at a turn_ of 0.2, as (0.05 + 0.2) * 4 = 1; the next one is quite in front at 0.25 but has
  // been the nearest since 0.125, and so is charas_[0].
  const auto inFront = [this](float turn) { return int32_t((turntableVoiceOffset + turn) * float(charaCount_)); };
  Chara& front = *charas_[0];
  // Only a step taken by the table's own motion counts, hence the comparison with pushed. A step
  // that falls in a bad moment is let go, not made up for later.
  if (inFront(turn_) == inFront(pushed) || turnInput_ != 0 || front.isSpeaking() || !canVoicePlay()) return;
  requestVoicePlay_ = false;
  front.PlayVoice();
}

void LimitedPvpBG::OnLateFrame() {
  ShowBloomShade(); // in the very frame in which bloom comes on
  if (!isReady_) ShowCharas();
  if (isReady_ && hasTurntable_) SortCharas();
  for (const auto& chara : charas_) chara->Update(engine::Clock::Current().FrameTime());
  // The request stays until both the page and the character are free, so the first line may come
  // many frames after they appear.
  if (requestVoicePlay_ && !charas_.empty() && canVoicePlay() && charas_[0]->canPlayVoice()) {
    requestVoicePlay_ = false;
    charas_[0]->PlayVoice();
  }
  UpdateBGImage();
}

// Who stands in front is drawn last.
void LimitedPvpBG::SortCharas() {
  // The nearest gets place 0 and with it the highest depth. Being stable, the sort does not swap
  // two at the same distance.
  std::ranges::stable_sort(charas_, {}, [](const auto& chara) { return chara->DistanceToCamera(); });
  for (size_t i = 0; i < charas_.size(); i++) charas_[i]->SetCameraDepth(int32_t(i));
}

bool LimitedPvpBG::canVoicePlay() const {
  if (!PageManager::isValid()) return false; // the game ends
  const PageManager& pages = *PageManager::instance();
  const bool isBusy = AssetLoadManager::instance()->isLoading() || MovieManager::instance()->IsPlaying() ||
                      !pages.isQuitTotal() || pages.skitContext->isActive();
  // The page has to be the last in the main hierarchy, so nobody speaks while another lies above
  // it.
  return !isBusy && page_ && page_->hierarchyData && page_->hierarchyData == pages.mainContext->hierarchy.last();
}

// The place of the phase

void LimitedPvpBG::UpdateBGImage() {
  const auto info = LimitedPvpManager::isValid() ? LimitedPvpManager::instance()->eventLimitedPvpInfo : nullptr;
  if (!loader_ || !info || phaseBGImages.empty()) return;
  // With 3 pictures, battle 1 takes index 0, and battles 0 and 5 are held to indices 0 and 2.
  const int32_t index = std::clamp(info->battle_idx - 1, 0, int32_t(phaseBGImages.size()) - 1);
  // This runs each frame, so an unchanged index ends it here. The index starts at -1, which no
  // picture has, so the first call goes on.
  if (std::exchange(currentBGImageIndex_, index) == index) return;
  // Two changes at once would fight over the same fades and picture.
  imageChange_.Stop();
  imageChange_ = StartTask(DoChangeImage(phaseBGImages[size_t(index)]));
}

engine::Task<> LimitedPvpBG::DoChangeImage(std::string path) {
  // Loading starts before the fade, so that the two overlap. If it fails, the former picture fades
  // in again.
  const auto image = loader_->Load<engine::Texture>(AssetPath(path), AssetLoadFlag::IgnoreError);
  co_await DoFade(twn_FadeOut);
  co_await engine::Until([&image] { return !image || !image->isLoading(); });
  engine::Texture* texture = image ? image->GetAsset<engine::Texture>() : nullptr;
  if (texture) img_Image->SetTexture(texture);
  co_await DoFade(twn_FadeIn);
}

// At once while the screen is covered.
engine::Task<> LimitedPvpBG::DoFade(engine::Ref<TweenGroup> fade) {
  if (!fade) co_return;
  fade->PlayTweens();
  const UISystemManager& ui = *UISystemManager::instance();
  // Covered means the fade of the screen is out and no longer moving; nobody would see the tweens
  // then, and waiting would only cost time.
  if (ui.isFadeOut() && !ui.isFadeAnimPlaying()) fade->FinishImmediate();
  co_await engine::Until([fade] { return !fade || !fade->isPlaying(); });
}
