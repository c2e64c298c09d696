/*
 * Runs the promotion of a gacha's cards as a chain of coroutines: the table becomes groups of
 * cards, what they need is loaded, and DoGroup plays them card by card. PlayBehind repeats the
 * groups until Stop, while DoDirection goes through them once and then stops by itself. The steps
 * share loader_, music_, isBehind_ and isSkip_. isBehind_ must be set before loading, because the
 * choice of steps and pictures depends on it. Between steps the fader covers the screen, so that
 * parts can be changed unseen.
 */
#include "pages/gacha/Ads_Gacha.h"

#include <algorithm>
#include <charconv>

#include "assets/load/AssetBundleDownloader.h"
#include "assets/load/AssetLoader.h"
#include "battle/stage/GachaDirectionSp.h"
#include "engine/device/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "pages/gacha/Ads_GachaCardData.h"
#include "pages/gacha/FadeCover.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/BattleCharacterFiles.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/movies/MovieManager.h"
#include "ui/text/RichText.h"
#include "ui/tweens/TweenGroup.h"

DESCRIPTION_OF(Ads_Gacha::ImageLayer, canvasGroup, images, lines)
COMPONENT_FIELDS(Ads_Gacha, img_Fader, img_Movie, img_3DImage, go_Skill, txt_SkillName, txt_SkillText, go_Serif,
                 txt_Serif, img_SerifPMCLogo, go_Profile, img_Profile, img_ProfileBehind, twn_Profile, go_BtlCardData,
                 cmp_BtlCardData, img_BtlCardDataGachaImage, go_AstCardData, cmp_AstCardData, img_AstCardDataGachaImage,
                 img_FullImage, layers, spr_GachaLabels, spr_GachaLabels2, fadeInTime1, lastWait, bgModelDataScale,
                 bgModelDataPosition)

using engine::Clock;
using engine::Color;

namespace {

constexpr float shortFade = 0.2f;

// std::from_chars leaves the 0 in place when there is no number or it is too large, and a negative
// one becomes 0, so 0 stands for no picture. "15" gives 15, "" and "-5" give 0.
int32_t ToId(const std::string& digits) {
  int32_t id = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), id);
  return std::max(id, 0);
}

GachaAdsMovieSettingRow ToRow(const GachaAdsMovieSetting::Access& row) {
  return {.key = row.key(),
          .openingMovie = row.openingMovie(),
          .bgmID = row.bgmID(),
          .gachaImage = row.gachaImage(),
          .lastImage = row.lastImage(),
          .cardID = row.cardID(),
          .serif = row.serif(),
          .sp = row.sp(),
          .data = row.data(),
          .cv = row.cv(),
          .label = row.label(),
          .label2 = row.label2(),
          .opt = {}};
}

// The table's word goes before the usual one. A line left at Default is spoken on the whole screen
// but not behind a page; set to On it comes in both. For a special skill On is not enough:
// GachaDirectionSp must have one for the card.
bool Choose(GachaAdsOnOff chosen, bool usual) {
  return chosen == GachaAdsOnOff::Default ? usual : chosen == GachaAdsOnOff::On;
}

} // namespace

// What the table says

Ads_Gacha::Card::Card(const GachaAdsMovieSettingRow& row, bool isBehind)
    : setting(row),
      detail(row.cardID),
      needSP(Choose(row.sp, true) && GachaDirectionSp::Has(row.cardID)),
      needSerif(Choose(row.serif, !isBehind)),
      needData(Choose(row.data, true)),
      needCV(Choose(row.cv, false)) {}

// The last row of a group may be there only for the music of its end.
std::vector<Ads_Gacha::Group> Ads_Gacha::CreateGroups(const GachaAdsMovieSetting& table, bool isBehind) {
  // Rows with the cards 7, 8 and 0 make a group of two cards: the pictures come from the first
  // row, the closing music from the third.
  std::vector<Group> groups;
  for (auto rows = table.GetTop(); rows.isValid(); rows.Next()) {
    Group group;
    for (int32_t i = 0; i < rows.length(); i++) {
      const GachaAdsMovieSettingRow row = ToRow(rows.At(i));
      if (row.cardID != 0) group.cards.emplace_back(row, isBehind);
      // Overwritten by each row, so the last one counts, even when its music is 0.
      group.closingMusic = row.bgmID;
      if (i > 0) continue;
      group.gachaImage = ToId(row.gachaImage);
      group.lastImage = ToId(row.lastImage);
    }
    // A group with nothing but music is dropped, so DoGroup gets at least one card.
    if (!group.cards.empty()) groups.push_back(std::move(group));
  }
  return groups;
}

// Its life

void Ads_Gacha::Clear() {
  // The fader is left alone: DoGroup clears under its white cover, and Stop makes it transparent
  // itself.
  EndSerif();
  for (const auto& part : {go_Skill, go_Serif, go_Profile, go_BtlCardData, go_AstCardData}) Hide(part);
  for (const auto& image : {img_BtlCardDataGachaImage, img_AstCardDataGachaImage, img_FullImage}) Hide(image);
  for (const auto& image : {img_Movie, img_3DImage}) Hide(image);
  for (const ImageLayer& layer : layers) Hide(layer.canvasGroup);
  Hide(cmp_AstCardData);
}

// What the steps hold, the music and the stage among it, they give back themselves.
void Ads_Gacha::Stop() {
  // The tasks end first, or a step could show again what Clear has just hidden. play_ is the task
  // of PlayBehind alone; that of DoDirection belongs to its caller.
  play_.Stop();
  fade_.Stop();
  // movie_ is emptied before PlayEnd runs, so the same film is not ended twice. On teardown the
  // manager may be gone already.
  if (movie_ && MovieManager::isValid()) MovieManager::instance()->PlayEnd(std::exchange(movie_, nullptr).Get());
  Clear();
  img_Fader->SetColor({1, 1, 1, 0});
  // Still null if Stop comes before the first load, as it does when PlayBehind is called for the
  // first time.
  if (loader_) loader_->ReleaseAllAssetLoadObjects();
}

void Ads_Gacha::OnRectSizeChanged() {
  // Both sizes are computed and not anchored, so they have to be worked out again here.
  FitScene();
  for (const ImageLayer& layer : layers) FitColumns(layer);
}

void Ads_Gacha::PlayBehind(const std::string& path) {
  // Two plays would share the same widgets and members, so the former one must end first.
  Stop();
  play_ = StartTask(DoPlayBehind(path));
}

// The path comes by value, since the coroutine goes on after its caller's string may be gone. The
// same holds for the other steps that take strings, cards or groups.
engine::Task<> Ads_Gacha::DoPlayBehind(std::string path) {
  isBehind_ = true;
  go_BtlCardData->SetLocalScale({bgModelDataScale, bgModelDataScale, 1});
  go_BtlCardData->Get<engine::RectTransform>()->SetAnchoredPosition(bgModelDataPosition);
  const std::vector<Group> groups = co_await DoLoad(std::move(path));
  // Without groups it ends at once. The wait for a frame keeps the loop from spinning within one
  // frame, should the steps of a round all finish immediately.
  while (!groups.empty()) {
    for (const Group& group : groups) co_await DoGroup(group);
    co_await engine::NextFrame();
  }
}

void Ads_Gacha::LoadAhead(const std::vector<std::string>& paths) {
  // PictureOf reads this: without it the pictures for the whole screen would be fetched.
  isBehind_ = true;
  StartTask(DoLoadAhead(paths));
}

// Pictures are held, of the special skills the files are stored.
engine::Task<> Ads_Gacha::DoLoadAhead(std::vector<std::string> paths) {
  // A loader on an object of its own: when Stop releases what loader_ has loaded, these pictures
  // stay.
  engine::SceneObject& place = engine::SceneObject::Create("Ahead", &Object());
  AssetLoader& loader = place.Add<AssetLoader>();
  AssetBundleFiles specials;
  if (!specials.Initialize(false)) co_return;
  for (const std::string& path : paths) {
    const auto table = loader.Load<GachaAdsMovieSetting>(AssetPath(path), AssetLoadFlag::IgnoreError);
    // The table has to be there first, since its rows tell which pictures to fetch. One that fails
    // to load counts as having no groups.
    co_await loader.Wait();
    const auto* rows = table ? table->GetAsset<GachaAdsMovieSetting>() : nullptr;
    for (const Group& group : rows ? CreateGroups(*rows, true) : std::vector<Group>()) {
      for (const Card& card : group.cards) {
        if (card.needData) loader.Load<engine::Texture>(PictureOf(card), AssetLoadFlag::IgnoreError);
        if (!card.needSP) continue;
        BattleCharacterFiles::CheckAddFilesCard(specials, &*BattleCardContainer::Find(card.setting.cardID));
      }
    }
    co_await loader.Wait();
  }
  // Started after the last table, so that one download covers the special skills of all paths.
  place.Add<AssetBundleDownloader>().StartDownload(specials, 1);
}

engine::Task<> Ads_Gacha::DoDirection(std::string path, int32_t music_id) {
  isBehind_ = false;
  for (const Group& group : co_await DoLoad(std::move(path))) {
    music_ = music_id; // a card of the former group may have changed it
    co_await DoGroup(group);
  }
  // This coroutine is not play_, so Stop does not end the task that is calling it.
  Stop();
}

engine::Task<std::vector<Ads_Gacha::Group>> Ads_Gacha::DoLoad(std::string path) {
  // One loader serves one play after the other; Stop empties it in between.
  loader_ = &Object().GetOrAdd<AssetLoader>();
  const auto table = loader_->Load<GachaAdsMovieSetting>(AssetPath(path), AssetLoadFlag::IgnoreError);
  co_await loader_->Wait();
  const auto* rows = table ? table->GetAsset<GachaAdsMovieSetting>() : nullptr;
  const std::vector<Group> groups = rows ? CreateGroups(*rows, isBehind_) : std::vector<Group>();
  for (const Group& group : groups) Preload(group);
  // The first wait was for the table, this one is for the pictures that it names. Effects and
  // voices are not loaded by loader_ and are waited for below.
  co_await loader_->Wait();
  co_await engine::Until(
      [] { return !EffectManager::instance()->isLoading() && !SoundManagerEx::instance()->isLoading(); });
  co_return groups;
}

// So that nobody waits between the cards.
void Ads_Gacha::Preload(const Group& group) {
  EffectManager::instance()->LoadAhead("ef_gacha_line_back");
  const std::string& festival = OutGameSettings::Current().gachaSettings.serifFesEffectName;
  if (!festival.empty()) EffectManager::instance()->LoadAhead(festival);
  for (const Card& card : group.cards) {
    const int32_t image = card.detail.GetImageID();
    if (card.needData) loader_->Load<engine::Texture>(PictureOf(card), AssetLoadFlag::IgnoreError);
    // Behind a page no voice is played, so none is loaded.
    if (isBehind_) continue;
    loader_->Load<engine::Texture>(LoadSupportUtility::GetCardCutinImageAssetPath(image), AssetLoadFlag::IgnoreError);
    if (card.needSerif) {
      SoundManagerEx::instance()->LoadVoiceCharaCard(card.detail.cardId(),
                                                     SoundSettings::Current().charaVoiceId.systemGacha);
    }
  }
}

engine::Task<> Ads_Gacha::DoGroup(Group group) {
  Clear();
  for (size_t i = 0; i < group.cards.size(); i++) {
    const Card card = group.cards[i];
    // A card without music keeps that of the card before: starting from 5, cards with 0, 9 and 0
    // play to 5, 9 and 9.
    if (card.setting.bgmID != 0) music_ = card.setting.bgmID;
    co_await DoOpening(card.setting.openingMovie);
    // Loading starts before the line, so that the line fills the time. The hold also gives the
    // stage back when the task is stopped halfway.
    engine::Hold special = LoadSpecial(card); // while the card speaks; behind a page it may be silent
    if (isBehind_) co_await engine::Until([] { return !IsSpecialLoading(); });
    // Until now the former card's picture may still be in sight; it goes once the white covers it.
    co_await FadeTo(Color::White, shortFade);
    Clear();
    if (card.needSerif) co_await DoSerif(card);
    if (special) co_await DoSpecial(card);
    // Given back before the picture comes; at the end of the scope the stage would last through
    // DoData as well.
    special.GiveBack();
    if (!card.needData) continue;
    if (group.isSingle() && !isBehind_) LoadGachaImage(img_BtlCardDataGachaImage, group.gachaImage);
    co_await DoData(card);
  }
  if (isBehind_ && !group.isSingle()) co_await FadeTo(Color::White, shortFade);
  // Of one card without its picture nothing is left to look at.
  if (isBehind_ || (group.isSingle() && !group.cards.front().needData)) co_return;
  co_await DoClosing(group);
  // The end on the whole screen has no time limit: it stays until a tap.
  co_await engine::Until([this] { return isSkip_; });
  co_await FadeTo(Color::Black, shortFade);
}

// Steps

// Where nobody taps it takes its time.
engine::Task<> Ads_Gacha::DoWait(float seconds) {
  // A tap from an earlier step must not cut this one short. With frames of half a second, 3
  // seconds take six of them.
  isSkip_ = false;
  for (float rest = seconds; rest > 0 && !isSkip_; rest -= Clock::Current().FrameTime()) co_await engine::NextFrame();
}

// A new fade ends the one under way, and who waits for it.
engine::Ended Ads_Gacha::FadeTo(const Color& color, float seconds) {
  fade_.Stop();
  fade_ = StartTask(FadeCover(img_Fader, color, seconds));
  // Who does not await the result lets the fade run beside the next step.
  return engine::Ended(fade_);
}

engine::Ended Ads_Gacha::Reveal(float seconds) {
  // The cover keeps its colour and loses its alpha alone, so black does not turn white on its way
  // out.
  Color color = img_Fader->GetColor();
  color.a = 0;
  return FadeTo(color, seconds);
}

// The page that it stands behind has music of its own.
void Ads_Gacha::ChangeBGM(int32_t music_id) const {
  // 0 means that no music was chosen, and what is playing goes on.
  if (music_id > 0 && !isBehind_) SoundManagerEx::instance()->ChangeBGM(music_id);
}
