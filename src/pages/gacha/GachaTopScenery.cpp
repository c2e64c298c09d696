/*
 * Sets the stage for the chosen gacha: a picture or movie behind the page, promotion labels that
 * take turns, festival effects and music. The background changes in a task that is stopped and
 * started anew, while Present switches what cmp_Ads plays apart from it. Several parts remember
 * what they last showed and skip the work when asked for the same again. PauseMovie and
 * ResumeMovie are a pair: the first rests the stage, the second sets it up anew.
 */
#include "assets/load/AssetLoadManager.h"
#include "assets/load/AssetLoader.h"
#include "engine/device/Clock.h"
#include "game/gacha/IGachaPromotion.h"
#include "pages/gacha/Ads_Gacha.h"
#include "pages/gacha/GachaTop.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/dialogs/PageEffect.h"
#include "shared/icons/WidgetPictures.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectCtrl.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"

// What stands around the panel: the background, the labels, the lights of festivals, music.

namespace {

bool HasBundle(const std::string& path) {
  return AssetLoadManager::instance()->CheckBundleExist(AsciiString(path));
}

// The name is tested first, so a path is built only from one that IsPlainName accepts.
bool HasMovie(const std::string& name) {
  return IGachaPromotion::IsPlainName(name) && HasBundle(MovieManager::GetMovieAssetPath(name));
}

} // namespace

// The background

void GachaTop::SetBackground() {
  // With the name forgotten, DoSetBackground sees a change even for the same gacha. ResumeMovie
  // relies on this, since PauseMovie resets the stage but leaves the name.
  background_.clear();
  // An older task may still be waiting for its texture and would then lay its background over the
  // newer one.
  backgroundChange_.Stop();
  backgroundChange_ = StartTask(DoSetBackground(GachaManager::instance()->SelectedGacha()));
}

// A movie, or who may come, where there is one: above the ground that its kind of gacha has. Else a picture.
engine::Task<> GachaTop::DoSetBackground(GachaManager::Gacha gacha) {
  if (!gacha) co_return;
  const cache::Gacha_Base base = gacha->gacha_base;
  const bool isMovie = HasMovie(base.movie_name);
  const bool isMoving = isMovie || !IGachaPromotion::PathOf(base.movie_name).empty();
  const AssetPath picture = LoadSupportUtility::GetGachaBackGroundAssetPath(base.imageid);
  // exchange stores the new name and hands back the old, so equal names end here, before the page
  // is held busy.
  if (std::exchange(background_, isMoving ? base.movie_name : picture.ToString()) == background_) co_return;
  // Held to the end of the coroutine, with the wait for the manager at the bottom included.
  const engine::Hold busy = HoldBusy();
  BackGroundManager& behind = *BackGroundManager::instance();
  const OutGameSettings& settings = OutGameSettings::Current();
  if (!isMoving) {
    const bool isWhole = base.is_full_bg > 0 || base.gacha_type == GachaType::Step;
    behind.LoadImage(settings.bgFadeTime, picture, !isWhole);
  } else {
    // The ground has to be the next default before the movie or the empty picture is asked for,
    // hence the wait. If the texture isn't there, the default stays as it was.
    if (base.special_type == GachaSpecialType::Festival) {
      const auto ground = loader_->Load<engine::Texture>(
          LoadSupportUtility::GetBackGroundAssetPath(settings.uiSettings.fesGachaMovieBackGround));
      co_await loader_->Wait();
      if (ground) behind.SetNextDefaultImage(ground->GetAsset<engine::Texture>());
    }
    if (isMovie) {
      behind.SetMovie(settings.bgFadeTime, base.movie_name, true, true, 1, true);
    } else {
      behind.LoadImage(settings.bgFadeTime, std::string_view()); // cmp_Ads shows them above it
    }
  }
  co_await engine::Until([&behind] { return !behind.isLoading(); });
}

// Behind other pages it rests: they may need the stage, and the sound.
void GachaTop::Present(bool isPresenting) {
  isPresenting_ = isPresenting;
  const GachaManager::Gacha gacha = GachaManager::instance()->SelectedGacha();
  // Empty when the page rests, when nothing is chosen or when PathOf knows no path for the name;
  // all three stop cmp_Ads. The same path twice changes nothing, so what is playing isn't begun
  // again.
  const std::string path = isPresenting && gacha ? IGachaPromotion::PathOf(gacha->gacha_base.movie_name) : "";
  if (std::exchange(presented_, path) == path) return;
  if (path.empty()) return cmp_Ads->Stop();
  cmp_Ads->PlayBehind(path);
}

void GachaTop::LoadPromotionsAhead() {
  std::vector<std::string> paths;
  for (const GachaManager::Gacha& gacha : GachaManager::instance()->gachaInfos) {
    const std::string path = IGachaPromotion::PathOf(gacha->gacha_base.movie_name);
    if (!path.empty()) paths.push_back(path);
  }
  if (!paths.empty()) cmp_Ads->LoadAhead(paths);
}

void GachaTop::ResumeMovie() {
  SetBackground();
  Present(true);
}

void GachaTop::PauseMovie() {
  Present(false);
  const GachaManager::Gacha gacha = GachaManager::instance()->SelectedGacha();
  // Only a bundled movie is taken off the stage; a still picture stays behind the other pages.
  if (gacha && HasMovie(gacha->gacha_base.movie_name)) BackGroundManager::instance()->ResetDefault();
}

// What it promises

void GachaTop::ShowPromotion(int32_t promotionid) {
  if (std::exchange(promotion_imageid_, promotionid) == promotionid) return;
  Hide(go_Promotion);
  LoadSupportUtility::ShowNothing(img_Promotion.Get()); // the former gacha's may still be on its way
  promotion_index_ = promotion_max_ = 0;
  // Labels are numbered from 1 and counted up to the first gap: with 1, 2 and 4 present,
  // promotion_max_ ends at 2. An id of 0 or less has none.
  while (promotionid > 0 && HasBundle(LoadSupportUtility::GetGachaLabelPath(promotionid, promotion_max_ + 1))) {
    promotion_max_++;
  }
  promotion_timer_ = engine::Clock::Current().RealTime();
  if (promotion_max_ > 0) LoadPromotion();
}

// Needs at least one label, as the step divides by promotion_max_. With three, the index goes 0,
// 1, 2, 0, and LoadPromotion adds 1 for the label's number. Without an "Out" group the next label
// is loaded at once.
void GachaTop::ShowNextPromotion() {
  promotion_timer_ = engine::Clock::Current().RealTime();
  promotion_index_ = (promotion_index_ + 1) % promotion_max_;
  TweenGroup* out = TweenGroup::Find(go_Promotion.Get(), "Out");
  if (!out) return LoadPromotion();
  out->ResetTweens();
  out->PlayTweens({this, [this] { LoadPromotion(); }});
}

void GachaTop::LoadPromotion() {
  if (promotion_max_ < 1) return; // another gacha was chosen while the last one went out
  const AssetPath label = LoadSupportUtility::GetGachaLabelAssetPath(promotion_imageid_, promotion_index_ + 1);
  // Shown from the callback, so that the label doesn't come in before its picture.
  ShowPicture(img_Promotion, label, {this, [this] {
                                       Show(go_Promotion);
                                       ::PlayTweenGroup(go_Promotion, "In");
                                     }});
}

// Festivals

void GachaTop::PlayFesEffect() {
  const GachaManager::Gacha gacha = GachaManager::instance()->SelectedGacha();
  if (!gacha || gacha->gacha_base.special_type != GachaSpecialType::Festival) return StopFesEffect();
  const UISettings& effects = OutGameSettings::Current().uiSettings;
  PlayFesEffect(fesEffectL_, effects.fesGachaEffectL, go_FesEffectL);
  PlayFesEffect(fesEffectR_, effects.fesGachaEffectR, go_FesEffectR);
  fesSound_.Stop();
  SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.gachaFes,
                                     {this, [this](const SoundHandler& sound) { fesSound_ = sound; }});
}

void GachaTop::PlayFesEffect(engine::Ref<EffectCtrl>& effect, const std::string& name,
                             const engine::Ref<engine::SceneObject>& place) {
  if (effect) return effect->ResetPlay(); // the last gacha belonged to it, too
  if (place) effect = PlayPageEffect(*this, name, 1, place.Get());
}

void GachaTop::StopFesEffect() {
  for (auto* effect : {&fesEffectL_, &fesEffectR_}) {
    // The null matters: PlayFesEffect takes a set reference for an effect that it can play again.
    if (*effect) (*effect)->Delete();
    *effect = nullptr;
  }
  fesSound_.Stop();
}

// A gacha without music of its own has that of the page.
void GachaTop::PlayBGM(const proto::GachaInfo& gacha) {
  const CommandData* usual = GetCommand("BGM_OPEN");
  // The gacha's own number wins, then the first value of BGM_OPEN. If that is missing or 0 as
  // well, the current music plays on.
  const int32_t bgm = gacha.gacha_base.bgm != 0 ? gacha.gacha_base.bgm : usual ? usual->GetInt(0) : 0;
  if (bgm != 0) SoundManagerEx::instance()->ChangeBGM(bgm);
}
