/*
 * Plays the steps of one card: film, line, special skill and picture. A step shows its part, lets
 * the fader reveal it and waits for its end or a tap; the line and the skill also cover the screen
 * again before they hide their parts. LoadSpecial comes before DoSerif, so that the stage loads
 * while the line is read, and DoSpecial then waits for the rest. The hold that LoadSpecial returns
 * takes the stage down. isSkip_ is set back before a step waits, so a tap counts for the step in
 * which it falls.
 */
#include "assets/load/AssetLoader.h"
#include "battle/stage/GachaDirectionSp.h"
#include "battle/state/InGameMediator.h"
#include "cards/growth/GrowSkill1CardStatus.h"
#include "core/collections/ItemAt.h"
#include "data/tables/SkillDescriptions.h"
#include "data/tables/SkillTables.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/QuorinTextProcess.h"
#include "pages/gacha/Ads_Gacha.h"
#include "pages/gacha/Ads_GachaCardData.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"
#include "ui/root/UIUtility.h"
#include "ui/text/RichText.h"
#include "ui/tweens/TweenGroup.h"

// One card of a promotion: its film, its line, its special skill, its picture.

using engine::Color;

namespace {

// The name is also how EndSpecial knows the stage for its own.
constexpr const char* emptyStage = "bg_empty";
constexpr const char* lineEffect = "ef_gacha_line_back";
constexpr float quickFade = 0.2f;

bool HasEmptyStage() {
  return StageGroundManager::isValid() && StageGroundManager::instance()->stageName == emptyStage;
}

// Another page may have put its own stage there meanwhile.
void EndSpecial() {
  GachaDirectionSp::Delete();
  // The special is deleted in either case; stage, world and quality are reset only while the empty
  // stage is still there.
  if (!HasEmptyStage()) return;
  StageGroundManager::instance()->loader->EndTasks(); // it may still be on its way
  StageGroundManager::instance()->Reset();
  engine::World::Current().Load("Empty");
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ResetSetting();
}

} // namespace

// The film

engine::Task<> Ads_Gacha::DoOpening(std::string movie) {
  if (movie.empty()) {
    ChangeBGM(music_);
    co_return;
  }
  // A festival opens in silence, behind a page too; that one has its music back afterwards.
  const bool isFestival = movie.find("_fes") != movie.npos;
  // Declared out here so that the hold lasts for the whole film. Its end brings the music back,
  // after a tap or a stop as well.
  engine::Hold music;
  if (isFestival) {
    SoundManagerEx& sound = *SoundManagerEx::instance();
    // Asked before the silence begins, or there would be nothing to go back to. Behind a page it
    // is the page's music, otherwise the card's.
    const int32_t before = isBehind_ ? sound.GetBGMID() : music_;
    sound.ChangeBGM(0, 1, 0);
    // It keeps the number and not the component, as it may run while everything is being torn
    // down; hence also the check of the manager.
    music = engine::Hold([before] {
      if (SoundManagerEx::isValid() && before > 0) SoundManagerEx::instance()->ChangeBGM(before);
    });
  } else {
    ChangeBGM(music_);
  }

  MovieManager& movies = *MovieManager::instance();
  // The settings belong to the shared manager, so what an earlier film left there is cleared
  // first.
  movies.settings.Clear();
  movies.settings.nameList = {movie};
  movies.settings.targetImage = img_Movie;
  movies.settings.bgmCtrl = false;
  isSkip_ = false;
  // Picture and cover are left to the callback, so nothing is uncovered merely because Play was
  // called.
  movie_ = movies.Play({}, {this, [this](ZunMovie*) {
                              Show(img_Movie);
                              Reveal(quickFade);
                            }});
  while (movie_ && !movie_->IsPlayEndOrError() && !isSkip_) co_await engine::NextFrame();
  // Stop may have emptied movie_ already; otherwise it is emptied here, before PlayEnd runs.
  if (movie_) movies.PlayEnd(std::exchange(movie_, nullptr).Get());
}

// The line

void Ads_Gacha::ShowEffect(const std::string& name) {
  engine::Canvas* canvas = engine::Canvas::Above(Object());
  if (name.empty() || !canvas) return;
  // Behind all widgets of the page: they stay legible, and its buttons in sight.
  const engine::Canvas& page = canvas->Sorting();
  // One below the canvas that sorts the page: for order 10 the effect gets 9. It is kept in the
  // list for EndSerif to delete.
  effects_.push_back(
      EffectManager::instance()->Create(name, &Object(), UIUtility::uiLayer, page.sortingLayer, page.sortingOrder - 1));
}

engine::Task<> Ads_Gacha::DoSerif(Card card) {
  const GachaSettings& settings = OutGameSettings::Current().gachaSettings;
  // Hidden first, as the logo of the card before would stay for one that has none. The id of the
  // picture is made from the PMC's: 12 gives 12001.
  Hide(img_SerifPMCLogo);
  if (card.detail.GetPMCID() > 0) {
    LoadSupportUtility::LoadSprite(*loader_, *img_SerifPMCLogo,
                                   LoadSupportUtility::GetPMCLogoAssetPath(card.detail.GetPMCID() * 1000 + 1), true);
  }
  ShowEffect(lineEffect);
  // The cover lifts while the code goes on. A festival shows its effect alone for a set time and
  // then the line; other cards show the line at once and let the voice wait until the cover is
  // gone.
  engine::Ended revealed = Reveal(fadeInTime1);
  if (card.detail.IsFestival()) {
    ShowEffect(settings.serifFesEffectName);
    co_await engine::Seconds(settings.serifWaitTimeForFestival);
  }
  Show(go_Serif);
  txt_Serif->ForceUpdateText(card.detail.GetSerif());
  if (!card.detail.IsFestival()) co_await revealed;
  if (!isBehind_) {
    SoundManagerEx::instance()->PlayVoiceCharaCard(
        card.detail.cardId(), SoundSettings::Current().charaVoiceId.systemGacha, SoundManagerEx::None, voice_.Next());
  }
  // Taps during the reveal do not count. From here one ends even the wait for a voice that is
  // still loading.
  isSkip_ = false;
  co_await engine::Until([this] { return isSkip_ || !SoundManagerEx::instance()->isLoading(); });
  // A tap in this wait leaves isSkip_ set, so the loop below ends at once too.
  if (!isSkip_ && !voice_.IsPlaying()) co_await DoWait(lastWait); // without a voice it stays to be read
  const auto isSpeaking = [this] { return voice_.IsPlaying() || (txt_Serif->IsRunning() && !txt_Serif->compelete()); };
  while (isSpeaking() && !isSkip_) co_await engine::NextFrame();
  // Even after a tap the line stays until the stage is ready, so nobody looks at an empty black
  // screen meanwhile.
  co_await engine::Until([] { return !IsSpecialLoading(); });
  co_await FadeTo(Color::Black, quickFade);
  EndSerif();
}

void Ads_Gacha::EndSerif() {
  Hide(go_Serif);
  // The list is emptied before the deleting, so a second call, as from Clear, finds nothing left.
  // An effect may be gone by itself already.
  for (const auto& effect : std::exchange(effects_, {})) {
    if (effect) effect->Delete();
  }
  voice_.Stop();
}

// The special skill, on an empty stage

// Nothing for a card without one, and where a battle is shown already.
engine::Hold Ads_Gacha::LoadSpecial(const Card& card) {
  if (!card.needSP || InGameMediator::isValid()) return {};
  // The counterpart is ResetSetting in EndSpecial, which the returned hold calls.
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySetting();
  StageGroundManager::instance()->LoadStageScene(emptyStage);
  GachaDirectionSp::CreateFor(card.detail.cardId(), *this, isBehind_);
  return engine::Hold(EndSpecial);
}

// Without a special there is nothing to wait for, and the waits on this pass at once.
bool Ads_Gacha::IsSpecialLoading() {
  const auto special = GachaDirectionSp::instance();
  return special && (special->isLoading() || StageGroundManager::instance()->loader->isLoading());
}

void Ads_Gacha::ShowSkill(const Card& card) {
  // Without a skill the texts keep their old words, but their place is hidden. One with an empty
  // name is hidden as well.
  const auto skill = SkillContainer::Find(card.detail.GetSkillID1());
  Show(go_Skill, skill && !skill->name.empty());
  if (!skill) return;
  QuorinTextProcess::Set(OutGameSettings::Current().gachaSettings.cardSkillNameText, txt_SkillName, skill->name);
  // Told for the highest rank and the lowest charge level, not for a card that the player owns.
  SetText(txt_SkillText,
          SkillDescriptionGen2ContainerEx::CreateSkillDescriptionString(
              SkillDescriptionGen2Container::instance(), false, skill->key, GrowSKill1CardEx::GetSkillRankMax(),
              SkillDescriptionGen2ContainerEx::GetSkillChargeMinLv()));
}

// The stage is drawn in the shape of the screen.
void Ads_Gacha::FitScene() const {
  // The height is that of this component and the width follows the texture: at 1000 high, a
  // texture of 1920 by 1080 gives about 1778. Before there is a texture nothing is changed, so
  // DoSpecial calls this again.
  const engine::RenderTexture* scene = RenderManager::isValid() ? RenderManager::instance()->renderTex() : nullptr;
  if (!scene) return;
  const float height = Get<engine::RectTransform>()->Size().y;
  const float width = height * float(scene->Width()) / float(scene->Height());
  img_3DImage->Get<engine::RectTransform>()->SetSizeDelta({width, height});
}

engine::Task<> Ads_Gacha::DoSpecial(Card card) {
  // Asked anew each time, because the special may be deleted during a wait.
  const auto special = [] { return GachaDirectionSp::instance(); };
  co_await engine::Until([] { return !IsSpecialLoading(); });
  if (!special()) co_return;
  special()->Play();
  if (!isBehind_) ShowSkill(card);
  // Without a texture the special still plays, but its image stays hidden.
  if (RenderManager::instance()->renderTex()) {
    FitScene();
    img_3DImage->SetTexture(RenderManager::instance()->renderTex());
    Show(img_3DImage);
  }
  isSkip_ = false;
  Reveal(quickFade);
  co_await engine::Until([this, special] { return isSkip_ || !special() || !special()->isPlaying(); });
  // Skill and stage are hidden once the white has covered them.
  co_await FadeTo(Color::White, quickFade * 2);
  Hide(go_Skill);
  Hide(img_3DImage);
}

// Its picture, and who it is

void Ads_Gacha::ShowCardData(const Card& card, const engine::Ref<Ads_GachaCardData>& panel) const {
  if (!panel) return;
  panel->Setup(ItemAt(spr_GachaLabels, card.setting.label), ItemAt(spr_GachaLabels2, card.setting.label2), card.needCV,
               card.detail);
}

// Loading ahead and showing both ask here, so the picture that was loaded is the one that is
// shown.
AssetPath Ads_Gacha::PictureOf(const Card& card) const {
  const int32_t image = card.detail.GetImageID();
  return isBehind_ ? LoadSupportUtility::GetCardAlphaImageAssetPath(image)
                   : LoadSupportUtility::GetCardFullAssetPath(image);
}

engine::Task<> Ads_Gacha::DoData(Card card) {
  Show(img_Profile, !isBehind_);
  Show(img_ProfileBehind, isBehind_);
  LoadSupportUtility::LoadTexture(*loader_, *(isBehind_ ? img_ProfileBehind : img_Profile), PictureOf(card));
  // The frame is shown once its picture is there, or that of an earlier card could flash up.
  co_await loader_->Wait();
  Show(go_Profile);
  isSkip_ = false;
  Reveal(quickFade);
  twn_Profile->PlayTweens();
  co_await engine::Until([this] { return isSkip_ || !twn_Profile->isPlaying(); });
  // After a tap this puts the tweens at their end, so that what is told appears beside a picture
  // at rest.
  twn_Profile->FinishImmediate();
  ShowCardData(card, cmp_BtlCardData);
  Show(go_BtlCardData);
  // DoWait forgets the tap that cut the tweens short, so it takes another one to go on. The
  // picture is left standing, and DoGroup covers it before the next card.
  co_await DoWait(lastWait);
}
