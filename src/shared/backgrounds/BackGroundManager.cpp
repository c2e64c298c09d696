/*
 * Turns each request for a background into a change that runs in nowTask_, so that a new request
 * stops the one before. The public functions choose a path or texture and hand the work to
 * ChangeScreen, which takes a still, lets the work alter screen_ beneath it, and then fades the
 * still. Most work begins with ResetDefault, directly or through BeginLoad, which clears the
 * previous movie and template. A null screen_ means that DoInitialize hasn't finished, and
 * requests are then dropped.
 */
#include "shared/backgrounds/BackGroundManager.h"

#include <algorithm>
#include <utility>

#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"
#include "engine/device/Clock.h"
#include "engine/text/Format.h"
#include "settings/OutGameSettings.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomTop.h"
#include "stage/story/AdventureFacade.h"
#include "ui/images/ImagePaths.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageCommands.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

using engine::SceneObject;
using engine::Task;
using engine::Texture;

namespace {

float FadeTime() {
  return OutGameSettings::Current().bgFadeTime;
}

// Serves both commands below; the template argument decides about the mask. Without a manager the
// command does nothing.
template <bool isMask>
void LoadNamed(PageContext&, const CommandData& command, const PageData*) {
  if (BackGroundManager::isValid()) {
    BackGroundManager::instance()->LoadImage(FadeTime(), command.GetString(0), isMask);
  }
}
const PageCommand background("Background", PageCommand::When::After, LoadNamed<false>);
const PageCommand backgroundMask("BackgroundMask", PageCommand::When::After, LoadNamed<true>);

// A story has its own. Somebody who reacts in a room without a stage goes on before what is there.
const engine::Connection stories = AdventureFacade::onStageOpened.Connect([] {
  // Both must hold to keep the background: a reaction in a room outside this mode still hides it.
  const bool isReacting = RoomCharaManager::isValid() && RoomCharaManager::instance()->isReacting();
  if (!BackGroundManager::isValid() || (isReacting && RoomTop::isHome2DProtoMode())) return;
  BackGroundManager::instance()->Disable();
  BackGroundManager::instance()->DestroyBGScreenRenderer();
});

bool HasBackScreen() {
  return UISystemManager::isValid() && UISystemManager::instance()->backScreenCanvas.isValid();
}

// A dialog has it drawn into its blurred picture: there is nothing to take a still of until that closes.
bool IsBackScreenBlurred() {
  const UISystemManager& ui = *UISystemManager::instance();
  // The first test matters: without a camera on the effect screen, two null cameras would count as
  // equal and changes would wait.
  return ui.effectScreen->camera && ui.backScreenCanvas.canvas->GetCamera() == ui.effectScreen->camera.Get();
}

bool IsTemplate(const AssetPath& path) {
  return path.bundle.StartsWith("common_bg");
}

AssetPath GroundPath(EventPageBackgroundType type, int32_t id) {
  switch (type) {
    case EventPageBackgroundType::Event:
      return LoadSupportUtility::GetEventBackGroundAssetPath(id);
    case EventPageBackgroundType::GachaZentor:
      return LoadSupportUtility::GetZentorGachaBGAssetPath(id);
    default:
      return LoadSupportUtility::GetBackGroundAssetPath(id);
  }
}

template <class T>
T* AssetOf(const engine::Ref<AssetLoadObject>& load) {
  // A missing load becomes a null texture, so callers can pass the result on without a test.
  return load ? load->GetAsset<T>() : nullptr;
}

} // namespace

Task<> BackGroundManager::DoInitialize() {
  co_await engine::Until(HasBackScreen);
  const std::string& name = OutGameSettings::Current().bgSettings.bg_story_base.texture_name;
  auto& loader = Object().Add<AssetLoader>(); // holds it as long as there are backgrounds
  const AssetPath path = LoadSupportUtility::GetBackGroundAssetPath(name);
  const auto load = loader.Load<Texture>(path, AssetLoadFlag::IgnoreError);
  co_await loader.Wait();
  defaultTexture_ = AssetOf<Texture>(load);
  const UISystemManager& ui = *UISystemManager::instance();
  // Set only after the waits above, since other methods take a screen_ that is there as the sign
  // that they may work.
  screen_ = &BackGroundScreen::AddCover("BackGround", *ui.backScreenCanvas.gameObject).Add<BackGroundScreen>();
  fader_ = &ui.canvasContainer->Get("BackScreenFader", 0, true, false).gameObject->Add<BackGroundFader>();
  // Needs both screen_ and fader_, so it comes last. It leaves the default picture in place but
  // hidden.
  Disable();
}

// Changes.

void BackGroundManager::ChangeScreen(float fade_time, const engine::Callback<void()>& on_change, FadeType fade_type) {
  // Before start-up has finished the request is dropped, and on_change isn't called.
  if (!screen_) return;
  nowTask_.Stop();
  if (fade_time > 0) {
    nowTask_ = StartTask(DoChangeScreen(fade_time, on_change, {}, fade_type));
  } else {
    // A change that was just stopped may have left its still, which would cover the new picture.
    fader_->Hide();
    on_change();
  }
}

void BackGroundManager::ChangeScreen(float fade_time, Task<> change_routine, FadeType fade_type) {
  if (!screen_) return;
  nowTask_.Stop();
  // Goes through the task even without a fade time, because the routine may have to wait for a
  // load. FadeOut then removes the still at once.
  nowTask_ = StartTask(DoChangeScreen(fade_time, nullptr, std::move(change_routine), fade_type));
}

Task<> BackGroundManager::DoChangeScreen(float fade_time, engine::Callback<void()> on_change, Task<> change_routine,
                                         FadeType fade_type) {
  // Each caller fills only one of on_change and change_routine. All parameters are values, because
  // the coroutine outlives the call that started it.
  co_await engine::Until([] { return !IsBackScreenBlurred(); });
  fader_->TakeStill();
  try {
    on_change();
    co_await change_routine;
  } catch (...) {
    engine::ReportFailure("background"); // the still must not stay
  }
  // Reached after a failure too, so the still fades to whatever the screen shows by then. The task
  // ends here while the tween runs on, so isLoading is false during the fade.
  fader_->FadeOut(fade_time);
  fader_->Flash(fade_type);
}

bool BackGroundManager::isLoading() const {
  return nowTask_.IsRunning() && !IsBackScreenBlurred();
}

void BackGroundManager::ResetDefault(bool resetTemplate) {
  if (!screen_) return;
  isAdvResetDisabled = false;
  if (MovieManager::isValid()) MovieManager::instance()->PlayEnd(std::exchange(movie_, nullptr).Get());
  // With resetTemplate false the copy stays, and isUseTemplate stays true.
  if (resetTemplate) engine::DestroyNow(std::exchange(imageObject_, nullptr).Get());
  // Undoes an earlier Disable; holds from Hide still keep the screen hidden.
  SetShown(true);
  // Taken out as it is used, so it counts for one reset only. Whoever sets it must do so before
  // the change that should show it.
  const engine::Ref<Texture> next = std::exchange(nextDefaultTexture, nullptr);
  screen_->Reset((next ? next : defaultTexture_).Get());
}

engine::Hold BackGroundManager::Hide() {
  if (!screen_) return {};
  // Holds are counted: with two of them, the first release leaves hides_ at 1 and the screen
  // hidden, and the second brings it back if isShown_ is still true.
  hides_++;
  SetShown(isShown_);
  // The hold may outlive the manager, so it keeps a Ref and tests it.
  return engine::Hold([self = engine::Ref<BackGroundManager>(this)] {
    if (!self) return;
    self->hides_--;
    self->SetShown(self->isShown_);
  });
}

// What is loaded while the screen is hidden shows later.
void BackGroundManager::SetShown(bool isShown) {
  isShown_ = isShown;
  if (screen_) screen_->Object().SetActive(isShown && hides_ == 0);
}

void BackGroundManager::Disable(bool /*reset_capture_camera*/) {
  if (!screen_) return;
  // The camera of the stills is never lent for longer than a call: there is nothing to give back.
  nowTask_.Stop();
  fader_->Hide();
  ResetDefault();
  // Follows ResetDefault, so that the screen has dropped its pictures before the loader that holds
  // them goes.
  DropLoader();
  // Has to be last, because ResetDefault shows the screen.
  SetShown(false);
}

void BackGroundManager::PretreatScreenShot(const engine::Callback<void()>& on_complete) {
  // Not kept in nowTask_: a change doesn't stop it, and isLoading doesn't count it.
  StartTask(DoPretreatScreenShot(on_complete));
}

Task<> BackGroundManager::DoPretreatScreenShot(engine::Callback<void()> on_complete) {
  if (fader_) {
    co_await engine::Until([] { return !IsBackScreenBlurred(); });
    fader_->TakeStill(true);
  }
  // Runs without a fader as well, so the caller isn't left waiting.
  on_complete();
}

void BackGroundManager::DestroyBGScreenRenderer() {
  if (fader_) fader_->Hide();
}

engine::Vector3 BackGroundManager::backscreenScale() const {
  return UIUtility::ScaleOfWidePicture();
}

// Textures of others.

void BackGroundManager::SetImage(float fade_time, Texture* texture, bool isMask, FadeType fade_type,
                                 ProcessType process_type) {
  // With a fade this runs later, in the task, so the texture is kept as a Ref and not as a bare
  // pointer.
  const auto set = [this, shown = engine::Ref<Texture>(texture), isMask, process_type] {
    DoSetImage(shown.Get(), isMask, process_type);
  };
  ChangeScreen(fade_time, engine::Callback<void()>(this, set), fade_type);
}

void BackGroundManager::DoSetImage(Texture* texture, bool isMask, ProcessType process_type) {
  if (!screen_) return;
  // Ends a movie or template first, which would otherwise stay with the new picture.
  ResetDefault();
  screen_->SetBGImage(isMask, texture, process_type);
}

// Pictures and templates.

void BackGroundManager::LoadImage(float fade_time, std::string_view name, bool isMask, FadeType fade_type,
                                  ProcessType process_type) {
  if (name == "disable") return Disable();
  if (name.empty() || name == "black") {
    // A null texture stands for the default picture.
    Texture* texture = name.empty() ? nullptr : UIUtility::GetBlackTexture();
    return SetImage(fade_time, texture, isMask, fade_type, process_type);
  }
  // The word may stand anywhere: "bg_story_01" is looked up in "story_background", "bg_01" in
  // "background".
  const bool isStory = name.find("story") != std::string_view::npos;
  const AssetPath path(AssetPacking::one, AssetEncrypt::xor_, AsciiString(isStory ? "story_background" : "background"),
                       AsciiString(name));
  LoadImage(fade_time, path, isMask, fade_type, process_type);
}

void BackGroundManager::LoadImage(float fade_time, int32_t id, bool isMask, FadeType fade_type,
                                  ProcessType process_type) {
  // Pads to nine digits: 1203 becomes "bg_000001203", which then goes the way of a name.
  LoadImage(fade_time, engine::Format("bg_{0:D9}", id), isMask, fade_type, process_type);
}

void BackGroundManager::LoadImage(float fade_time, const AssetPath& path, bool isMask, FadeType fade_type,
                                  ProcessType process_type, bool is_adv_reset_disabled) {
  ChangeScreen(fade_time, DoLoadImage(path, isMask, process_type, is_adv_reset_disabled), fade_type);
}

void BackGroundManager::LoadImageMainStoryBG(int32_t series, bool is_hard, ProcessType process_type) {
  const StorySetting& story = OutGameSettings::Current().story;
  const std::vector<std::string>& names = is_hard ? story.bg_name_main_hards : story.bg_name_main_normals;
  // Series count from 1, and anything below counts as 1. With two names, series 2 takes the
  // second, while series 3 gives index 2, which is past the end and falls back to the first. An
  // empty list gives an empty name, hence the default picture.
  const auto index = size_t(std::max(series, 1) - 1);
  const std::string name = names.empty() ? "" : names[index < names.size() ? index : 0];
  LoadImage(FadeTime(), name, true, FadeType::Normal, process_type);
}

void BackGroundManager::LoadEffectImage(float fade_time, const AssetPath& path, bool isMask, FadeType fade_type) {
  // The bundle stands in when the path names no asset, so "disable" works in either place.
  const AsciiString& name = path.asset.isEmpty() ? path.bundle : path.asset;
  if (name == AsciiString("disable")) return Disable();
  if (name.isEmpty()) return SetImage(fade_time, nullptr, isMask, fade_type);
  ChangeScreen(fade_time, DoLoadEffectImage(path, isMask), fade_type);
}

void BackGroundManager::LoadCardCutinImage(float fade_time, const AssetPath& cutin_path, const AssetPath& bg_path,
                                           bool isMask, FadeType fade_type) {
  if (cutin_path.isEmpty()) return LoadImage(fade_time, bg_path, isMask);
  ChangeScreen(fade_time, DoLoadCardCutin(cutin_path, bg_path, isMask), fade_type);
}

void BackGroundManager::ChangeBackGround(int32_t index, bool is_update) {
  // An index outside the list changes nothing, not even bgIndex.
  if (index < 0 || static_cast<size_t>(index) >= bgInfoList.size()) return;
  bgIndex = index;
  const BGInfo& info = bgInfoList[index];
  AssetPath ground, card;
  // Paths that aren't filled stay empty, which LoadCardCutinImage takes as no picture or no card.
  if (info.bgid != 0) ground = GroundPath(info.bgtype, info.bgid);
  if (info.cardid > 0) card = LoadSupportUtility::GetCardCutinImageAssetPath(info.cardid);
  // Must come before the load, whose BeginLoad uses it up in ResetDefault.
  nextDefaultTexture = info.default_bgtex;
  LoadCardCutinImage(FadeTime(), card, ground, info.is_mask, is_update ? FadeType::LeftFlash : FadeType::Normal);
}

void BackGroundManager::UpdateBackGround(const engine::Callback<void()>& change_cb) {
  const double now = engine::Clock::Current().RealTime();
  // The test for an empty list also protects the remainder below from a division by zero.
  if (bgInfoList.empty() || now - bgLastTime < bgInterval || !PageManager::instance()->isQuitTotal()) return;
  // Counts from the request, not from when the picture has loaded.
  bgLastTime = now;
  // Wraps around: of three, 2 is followed by 0. A list of one gives the same index again, so
  // nothing is reloaded and only the interval starts anew.
  const int32_t next = (bgIndex + 1) % static_cast<int32_t>(bgInfoList.size());
  if (next == bgIndex) return;
  ChangeBackGround(next, true);
  // Called as soon as the change is requested; the picture may still be loading.
  change_cb();
}

// With a loader of its own, each load waits for nothing that an earlier one had asked for.
void BackGroundManager::BeginLoad() {
  // The screen lets go of the old pictures before their loader is dropped. The still covers this
  // while the new ones load.
  ResetDefault();
  DropLoader();
  loader_ = &Object().Add<AssetLoader>();
}

void BackGroundManager::DropLoader() {
  engine::Destroy(std::exchange(loader_, nullptr).Get());
}

Task<> BackGroundManager::DoLoadImage(AssetPath path, bool isMask, ProcessType process_type,
                                      bool is_adv_reset_disabled) {
  BeginLoad();
  // Has to follow BeginLoad, because ResetDefault sets it to false.
  isAdvResetDisabled = is_adv_reset_disabled;
  if (IsTemplate(path)) co_return co_await DoLoadTemplate(path);
  const auto load = loader_->Load<Texture>(path);
  co_await loader_->Wait();
  screen_->SetBGImage(isMask, AssetOf<Texture>(load), process_type);
}

Task<> BackGroundManager::DoLoadEffectImage(AssetPath path, bool isMask) {
  BeginLoad();
  if (IsTemplate(path)) co_return co_await DoLoadTemplate(path);
  // All assets of the bundle are needed, as the opacity is a second texture that FindAlphaTexture
  // looks for.
  const auto load = loader_->Load<Texture>(path, AssetLoadFlag::LoadAllAssets);
  co_await loader_->Wait();
  screen_->SetEffectImage(isMask, AssetOf<Texture>(load), load ? load->FindAlphaTexture() : nullptr);
}

Task<> BackGroundManager::DoLoadTemplate(AssetPath path) {
  // Templates come from the prefabs whatever category the caller gave. The path is a copy, so the
  // caller's stays as it was.
  path.category = AsciiString("xor/one/ui_prefab");
  const auto load = loader_->Load<SceneObject>(path);
  co_await loader_->Wait();
  if (const SceneObject* found = AssetOf<SceneObject>(load)) {
    // The copy lives until ResetDefault, which BeginLoad and Disable call before they drop the
    // loader that holds its source.
    imageObject_ = &SceneObject::Clone(*found, screen_->rt_BackScreenNonScale.Get());
    // Only once a template was found; otherwise the default picture stays visible.
    screen_->img_DefaultBG->SetEnabled(false);
  }
}

Task<> BackGroundManager::DoLoadCardCutin(AssetPath cutin_path, AssetPath bg_path, bool isMask) {
  BeginLoad();
  engine::Ref<AssetLoadObject> background;
  // Both loads are requested before the one wait, so neither picture shows ahead of the other.
  if (!bg_path.isEmpty()) background = loader_->Load<Texture>(bg_path);
  constexpr AssetLoadFlag withAlpha = AssetLoadFlag::LoadAllAssets;
  const auto card = loader_->Load<engine::Sprite>(cutin_path, withAlpha);
  co_await loader_->Wait(); // and never comes back when another picture is asked for meanwhile
  if (card) {
    LoadSupportUtility::cbLoadSprite(cutin_path, withAlpha, {screen_.Get(), &BackGroundScreen::SetCardCutin}, *card);
  }
  // Without a path the default picture stays behind the card.
  if (!bg_path.isEmpty()) screen_->SetBGImage(isMask, AssetOf<Texture>(background), ProcessType::Default);
}

// Movies.

void BackGroundManager::SetMovie(float fade_time, std::string_view name, bool is_loop, bool isMask, float vol,
                                 bool is_leftshift, const engine::Callback<void()>& cb, FadeType fade_type) {
  // Unlike other requests, this one answers before start-up has finished, so that nobody waits for
  // the callback in vain.
  if (!screen_) return cb();
  // A movie that ended or failed counts as none, so asking for the same name plays it again.
  const std::string now = movie_ && !movie_->IsPlayEndOrError() ? movie_->Name() : "";
  // The same movie goes on undisturbed unless the mask differs; a new volume or loop alone changes
  // nothing. An empty name while none plays is done already.
  if (name == now && (name.empty() || screen_->IsMasked() == isMask)) return cb();
  // The view may point to text that is gone when the task runs, so the name is copied.
  ChangeScreen(fade_time, DoSetMovie(std::string(name), is_loop, isMask, vol, is_leftshift, cb), fade_type);
}

Task<> BackGroundManager::DoSetMovie(std::string name, bool is_loop, bool isMask, float vol, bool is_leftshift,
                                     engine::Callback<void()> cb) {
  ResetDefault();
  screen_->SetMask(isMask);
  screen_->PlaceMovie(is_leftshift);
  if (MovieManager::isValid() && !name.empty()) {
    MovieManager& movies = *MovieManager::instance();
    movies.settings = {.nameList = {name},
                       .targetImage = screen_->img_BGMovie.Get(),
                       .loop = is_loop,
                       .vol = vol,
                       .bgmCtrl = false,
                       .ignoreSleep = false};
    movie_ = movies.Play();
    // The still covers the screen until the movie is prepared. A null movie_ ends the wait too,
    // for instance when Play returned none.
    co_await engine::Until([this] { return !movie_ || !movie_->IsPrep(); });
  }
  // Also reached without a movie manager or with an empty name; the screen then shows the default
  // picture.
  cb();
}

engine::Ref<ZunMovie> BackGroundManager::currentPlayingMovie() const {
  // A movie that is still being prepared gives null as well.
  return movie_ && movie_->IsPlaying() ? movie_ : nullptr;
}
