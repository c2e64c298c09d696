/*
 * Runs the page that presents drawn cards, in one of two modes. If the page event brings a
 * NewCard, DoGetChara plays that card alone; otherwise the draw's stage, scene and cards are
 * loaded and GachaDirectionManager plays them. OnPretreat chooses the mode and starts the stage,
 * OnInitialize waits for the loads, OnPageStart plays, and OnFinalize takes it all back. The
 * coroutines change their scenes under the cover grp_Fader, and wait on shortcutTapWait_ and
 * tapWait_, which OnEvent clears at a tap.
 */
#include "pages/gacha/GachaDirection.h"

#include "assets/load/AssetLoader.h"
#include "battle/stage/GachaDirectionSp.h"
#include "engine/device/Clock.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaManager.h"
#include "game/gacha/NewCard.h"
#include "pages/gacha/FadeCover.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/icons/ItemIcon.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/scene/RoomStageTimeZone.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PagesBelow.h"
#include "ui/root/GraphicRaycasterEx.h"
#include "ui/text/RichText.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(GachaDirection, go_SkipButton, grp_SkipFader, go_Tap, grp_Fader, go_FirstCutSerif, txt_FirstCutSerif,
                 rt_FilesRoot, rt_Files, go_Serif, txt_Serif, img_SerifPMCLogo, go_Profile, img_Profile, img_ProfileSdw,
                 img_ProfilePMCLogo, twn_Profile, go_ProfileSR, img_ProfileSR, twn_ProfileSR, anm_ProfileSR,
                 go_ProfileStatus, txt_ProfileName, txt_ProfileSecondName, txt_ProfileActorName, img_TypeLabel,
                 spr_Battle, spr_Assist, rt_RarityIcons, img_ElementIcon, go_LimitBraekIcon, cmp_ItemIcon,
                 txt_LimitBraekNum, go_New, img_Limited, cvs_ProfileStatus, cvs_Fader, cvs_Skip, rt_screenAnchors,
                 profileEffectNames, profileStarEffectName, profileStarEffectSpan, profileFesEffectName, fade4, fade5,
                 fadeSp, fadeSpEnd, serifTime)

using gacah_direction_settings::GachaDirectionSettings;
using gacah_direction_settings::RarityIndex;

namespace {

constexpr const char* BaseStageName = "bg_00_001_01";
constexpr const char* EmptyStageName = "bg_empty";
constexpr const char* AddStageName = "xor/one/stage/gacha_direction";

void PlayResultMusic() {
  const GachaManager::Gacha gacha = GachaManager::isValid() ? GachaManager::instance()->selectGachaInfo : nullptr;
  // Without a selected gacha, or with no music of its own, what is playing goes on.
  if (gacha && gacha->gacha_base.result_bgm > 0) {
    SoundManagerEx::instance()->ChangeBGM(gacha->gacha_base.result_bgm);
  }
}

GachaDirectionSettings LastDraw() {
  const GachaManager& gachas = *GachaManager::instance();
  // An empty draw is allowed: OpenDraw then leaves out the manager's setup.
  if (!gachas.result) return {};
  const GachaManager::Gacha& gacha = gachas.selectGachaInfo;
  GachaDirectionSettings draw =
      GachaDirectionSettings::Create(gachas.result->rewards, gachas.result->min_rarities,
                                     gacha && gacha->gacha_base.special_type == GachaSpecialType::Festival);
  std::erase_if(draw.rewardDetails, [](const auto& detail) { return detail.cardId() == 0; }); // things have no show
  return draw;
}

// So far before the page.
void SetOrder(const engine::Ref<engine::Canvas>& canvas, const engine::Canvas& page, int before) {
  if (!canvas) return;
  canvas->SetOverrideSorting(true);
  canvas->Object().SetLayer(page.Object().Layer()); // which its camera sees
  canvas->sortingLayer = page.sortingLayer;
  canvas->sortingOrder = page.sortingOrder + before;
}

} // namespace

// Its life

engine::Task<> GachaDirection::OnPretreat(PageEvent& ev) {
  loader_ = &Object().GetOrAdd<AssetLoader>();
  barsHidden_ = HideMenuBars();
  // Every later step relies on this choice, up to the cleanup in OnFinalize.
  isGetOnly_ = ev.Has<NewCard>();
  if (isGetOnly_) {
    const auto [card, reward] = ev.Take<NewCard>();
    detail_ = reward ? Detail(*reward) : Detail(card);
  }
  // A card alone keeps the current music, unless it comes from the exchange page.
  if (!isGetOnly_ || ev.page == "GachaExchange") PlayResultMusic();
  if (!isGetOnly_) {
    GlobalSettings::instance()->SetSleepTimeout(true, SleepMask::gacha);
    LoadStage(BaseStageName);
  }
  // A card alone needs a stage only for its special skill.
  if (isGetOnly_ && GachaDirectionSp::Has(detail_.cardId())) LoadStage(EmptyStageName);
  return {};
}

void GachaDirection::LoadStage(const std::string& name) {
  // Tells OnFinalize that there is a stage to take down.
  hasStage_ = true;
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplySetting();
  StageGroundManager::instance()->LoadStageScene(name);
}

engine::Task<> GachaDirection::OnInitialize(PageEvent& ev) {
  for (const auto& part :
       {go_Serif, go_Profile, go_ProfileSR, go_ProfileStatus, go_Tap, go_FirstCutSerif, go_SkipButton}) {
    Hide(part);
  }
  Hide(rt_FilesRoot);
  for (const auto& file : rt_Files) Hide(file);
  LoadEffects();
  if (!isGetOnly_) {
    // Settings that came with the event go before the last result of GachaManager.
    co_await OpenDraw(ev.Has<GachaDirectionSettings>() ? ev.Take<GachaDirectionSettings>() : LastDraw());
  }
  // A card alone comes here directly, and its stage and effects may still be loading.
  co_await engine::Until(
      [] { return !StageGroundManager::instance()->loader->isLoading() && !EffectManager::instance()->isLoading(); });
}

// Effects lie between them.
void GachaDirection::SortWidgets() {
  const engine::Canvas* page = hierarchyData ? hierarchyData->canvasItem.canvas.Get() : nullptr;
  if (!page) return;
  // On a page with order 10 these get 12, 14 and 15. The skip button lies above the cover, so it
  // is seen even while the screen is covered.
  SetOrder(cvs_ProfileStatus, *page, 2);
  SetOrder(cvs_Fader, *page, 4);
  SetOrder(cvs_Skip, *page, 5);
  if (const auto manager = GachaDirectionManager::instance()) manager->SortEffects(*page);
  cvs_Skip->Object().GetOrAdd<GraphicRaycasterEx>(); // its button is touched
}

void GachaDirection::HideAllBelow() {
  // The handles are kept because OnFinalize gives back through them what is hidden here.
  background_ = BackGroundManager::instance()->Hide();
  pagesBelow_ = HidePagesBelow(*this);
}

void GachaDirection::LoadEffects() const {
  std::vector<std::string> names = profileEffectNames;
  names.insert(names.end(), {profileStarEffectName, profileFesEffectName,
                             OutGameSettings::Current().gachaSettings.serifFesEffectName});
  for (const std::string& name : names) {
    if (!name.empty()) EffectManager::instance()->LoadAhead(name);
  }
}

// Without its scene the player comes to the cards at once.
engine::Task<> GachaDirection::OpenDraw(GachaDirectionSettings draw) {
  // The stage begun in OnPretreat comes first; only then is the scene of the draw asked for.
  co_await engine::Until([] { return !StageGroundManager::instance()->loader->isLoading(); });
  if (RoomStageTimeZone::isValid()) RoomStageTimeZone::instance()->SetEnabled(false);
  loader_->LoadScene(AssetPath(AddStageName), true);
  for (const Detail& detail : draw.rewardDetails) LoadAhead(detail);
  co_await loader_->Wait();
  // Voices and special skills are not loaded through loader_, so its Wait says nothing about them.
  co_await engine::Until([] {
    const auto special = GachaDirectionSp::instance();
    return !SoundManagerEx::instance()->isLoading() && (!special || !special->isLoading());
  });
  GachaDirectionSp::Delete(); // each card gets its own when its turn comes
  if (!GachaDirectionManager::isValid() || draw.rewardDetails.empty()) co_return;
  co_await GachaDirectionManager::instance()->Setup(this, loader_, draw, {fade4, fade5, fadeSp, fadeSpEnd}, serifTime);
}

void GachaDirection::LoadAhead(const Detail& detail) {
  loader_->Load<engine::Texture>(LoadSupportUtility::GetCardAlphaImageAssetPath(detail.GetImageID()),
                                 AssetLoadFlag::IgnoreError);
  SoundManagerEx::instance()->LoadVoiceCharaCard(detail.cardId(), SoundSettings::Current().charaVoiceId.systemGacha);
  GachaDirectionSp::PreloadFor(detail.cardId(), *this);
}

void GachaDirection::OnPageStart() {
  SortWidgets(); // the page has come to its place only now
  if (isGetOnly_) {
    StartTask(DoGetChara());
  } else if (GachaDirectionManager::isValid() && !GachaDirectionManager::instance()->settings.rewardDetails.empty()) {
    HideAllBelow();
    GachaDirectionManager::instance()->Play();
  } else {
    // There is nothing to play, either because the scene is missing or because the draw held no
    // cards.
    EndDirection();
  }
}

engine::Task<> GachaDirection::OnFinalize(PageEvent&) {
  if (!isGetOnly_) GlobalSettings::instance()->SetSleepTimeout(false, SleepMask::gacha);
  StopVoice();
  DeleteProfileEffects();
  GachaDirectionSp::Delete();
  // The flag is cleared as it is read, so a stage is taken down once.
  if (std::exchange(hasStage_, false)) {
    StageGroundManager::instance()->Reset();
    co_await engine::World::Current().LoadAndWait("Empty"); // the scene of the draw goes, too
    if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ResetSetting();
  }
  co_await PageManager::instance()->DoClearMemoryHeavy();
  // The pages below return only after the stage is gone and memory has been cleared.
  pagesBelow_.GiveBack();
  background_.GiveBack();
  barsHidden_.GiveBack();
}

bool GachaDirection::OnEvent(PageEvent& ev) {
  const auto manager = GachaDirectionManager::instance();
  if (ev.name == "BLOCKER") {
    // One tap clears every wait, whichever coroutine is in it. Code that waits for a tap must set
    // its flag again first.
    shortcutTapWait_ = tapWait_ = false;
    if (manager) manager->tapWait = false;
    Hide(go_Tap);
    return true;
  }
  if (ev.name != "BACK_KEY" && ev.name != "Skip") return Page::OnEvent(ev);
  // The event counts as handled even when nothing can be skipped, so the back key doesn't leave
  // the page during the show.
  if (!manager || !go_SkipButton->IsActive()) return true;
  Hide(go_Tap);
  if (ev.name == "BACK_KEY") SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonTap);
  manager->Skip();
  return true;
}

// One card alone

engine::Task<> GachaDirection::DoGetChara() {
  const bool isTop = detail_.GetDataRarityIndex() == RarityIndex::Sr;
  // Card id 0 stands for something that is not a card; the page then goes back at once.
  if (detail_.cardId() != 0) {
    co_await DoFadeOut(isTop ? fade4 : fade5);
    // Only now, under the full cover, so that the pages below don't vanish before the player's
    // eyes.
    HideAllBelow();
    if (isTop) co_await DoShowSerif();
    EndSerif();
    co_await StartProfile(detail_);
    co_await engine::NextFrame();
    co_await DoFadeIn(isTop ? fadeSpEnd : fade5);
    shortcutTapWait_ = true;
    co_await engine::Until([this] { return !IsWaitProfile(); });
    // For a card of rarity Sr, a tap made during the profile already counts and the page moves on.
    // For the others tapWait_ is set in any case, so they need another tap once the profile is
    // complete.
    tapWait_ = !isTop || shortcutTapWait_;
    co_await engine::Until([this] { return !tapWait_; });
    co_await DoFadeOut(fade5);
    EndProfile();
  }
  PostEvent("[BACK]");
}

// Its line, and its special skill where it has one.
engine::Task<> GachaDirection::DoShowSerif() {
  // Created before the line is spoken, so it can load meanwhile.
  const bool hasSpecial = GachaDirectionSp::CreateFor(detail_.cardId(), *this);
  co_await StartSerif(detail_);
  co_await engine::NextFrame();
  co_await DoFadeIn(fade4);
  shortcutTapWait_ = true;
  // The line stays for serifTime, or until a tap clears the flag.
  for (float rest = serifTime; rest > 0 && shortcutTapWait_; rest -= engine::Clock::Current().FrameTime()) {
    co_await engine::NextFrame();
  }
  co_await engine::Until([this] { return !IsWaitSerif(); });
  if (!hasSpecial) {
    // After a tap the cover closes at once. It stays closed on return, and DoGetChara puts up the
    // profile beneath it.
    co_await DoFadeOut(fade5, !shortcutTapWait_);
    co_return;
  }
  const auto special = [] { return GachaDirectionSp::instance(); };
  // If the special skill is gone, the wait ends too, as does the one for its playing below.
  co_await engine::Until([special] { return !special() || !special()->isLoading(); });
  co_await DoFadeOut(fadeSp);
  EndSerif();
  // It starts under the cover, which then opens on a scene in motion.
  if (special()) special()->Play();
  co_await DoFadeIn(fadeSp);
  shortcutTapWait_ = true;
  co_await engine::Until([this, special] { return !shortcutTapWait_ || !special() || !special()->isPlaying(); });
  co_await DoFadeOut(fadeSpEnd, !shortcutTapWait_);
  GachaDirectionSp::Delete();
  co_await engine::NextFrame();
}

engine::Task<> GachaDirection::DoFadeOut(Fade fade, bool is_instant) {
  if (!is_instant && fade.outDelay > 0) co_await engine::Seconds(fade.outDelay);
  // Zero seconds make FadeCover set the full colour at once; an instant fade also leaves out the
  // delay above.
  co_await FadeCover(grp_Fader, fade.color, is_instant ? 0 : fade.outTime);
}

engine::Task<> GachaDirection::DoFadeIn(Fade fade) {
  if (fade.inDelay > 0) co_await engine::Seconds(fade.inDelay);
  // The cover keeps the colour of the last fade out, so fade.color plays no part here.
  co_await FadeCoverAway(grp_Fader, fade.inTime);
}
