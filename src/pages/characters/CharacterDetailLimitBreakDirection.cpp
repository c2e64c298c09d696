/*
 * Plays the scene after a limit break, from the card's picture through its stars to the newest
 * star, and then leaves by itself. Effects begin to load before the page opens, and the opening
 * waits for them and for the pictures. One task then runs the parts in order, each waiting for the
 * tweens, voice or text of its own. Without a card the page opens empty and goes straight back.
 */
#include "pages/characters/CharacterDetailLimitBreakDirection.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardUtility.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/CharaTables.h"
#include "game/characters/CardDetail.h"
#include "game/gacha/GachaDirectionRewardDetail.h"
#include "game/session/GameManager.h"
#include "settings/OutGameSettings.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/dialogs/PageEffect.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/text/RichText.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(CharacterDetailLimitBreakDirection, go_Profile, img_Profile, img_ProfileSdw, img_ProfilePMCLogo,
                 twn_Profile, go_SRProfile, img_SRProfile, twn_SRProfile, go_SRMaxSerif, txt_SRMaxSerif,
                 img_SRMaxSerifPMCLogo, go_LimitBreakScreen, img_LimitBreakRarityIcons, twn_LimitBreakScreen, stayTime)

namespace {

constexpr auto WipeEffectName = "ef_ui_00000_001_003_00", SRMaxEffect = "ef_ui_00600_001_002_08",
               LevelUpEffect = "ef_ui_00000_001_003_01", LevelUpEffectSE = "se_60400005";

// A missing or hidden group counts as finished, so waiting for it ends at once and cannot hold up
// the scene.
bool IsPlaying(const engine::Ref<TweenGroup>& group) {
  return group && group->Object().IsActive() && group->isUnderWay();
}

void Play(const engine::Ref<TweenGroup>& group) {
  if (group) group->PlayTweens();
}

} // namespace

engine::Task<> CharacterDetailLimitBreakDirection::OnPretreat(PageEvent&) {
  // Kept in a member, so the bars stay hidden after this method has returned.
  barsHidden_ = HideMenuBars();
  // This only starts the loading; OnInitialize waits for its end.
  for (const char* effect : {WipeEffectName, SRMaxEffect, LevelUpEffect}) EffectManager::instance()->LoadAhead(effect);
  return {};
}

engine::Task<> CharacterDetailLimitBreakDirection::OnInitialize(PageEvent& ev) {
  cardInfo_ = ev.Take<CardView>().card;
  // Every part starts hidden and is shown by the task when its turn comes.
  for (const auto& part : {go_Profile, go_SRProfile, go_SRMaxSerif, go_LimitBreakScreen}) Hide(part);
  if (cardInfo_) {
    LoadPictures();
    ShowStars();
    co_await Object().GetOrAdd<AssetLoader>().Wait(); // nothing plays without the picture
  }
  // Waits for all effects that are loading, also when there is no card.
  co_await engine::Until([] { return !EffectManager::instance()->isLoading(); });
}

void CharacterDetailLimitBreakDirection::LoadPictures() {
  const ICardData& data = *cardInfo_->data();
  // Only a card above rarity N with its last limit broken gets the other picture.
  const bool isMax = data.rarity > Rarity::N && CardUtility::IsLimitBreakMax(cardInfo_->status()->limitBreak());
  AssetLoader& loader = Object().GetOrAdd<AssetLoader>();
  const AssetPath picture = LoadSupportUtility::GetCardFullAssetPath(data.imageid, isMax);
  // All three images take the same picture, as which of them is seen is decided later by the
  // rarity.
  for (const auto& image : {img_Profile, img_ProfileSdw, img_SRProfile})
    LoadSupportUtility::LoadTexture(loader, *image, picture);
  const auto chara = CharaContainer::Find(data.charaid);
  for (const auto& logo : {img_ProfilePMCLogo, img_SRMaxSerifPMCLogo}) {
    // A logo is left out when its image is not set, the character is not found or it has no
    // organization.
    if (!logo || !chara || chara->organizationid1 < 1) continue;
    // Organization 12 leads to logo 12001.
    LoadSupportUtility::LoadSprite(loader, *logo,
                                   LoadSupportUtility::GetPMCLogoAssetPath(chara->organizationid1 * 1000 + 1), true,
                                   nullptr, false);
  }
}

// The newest one comes later.
void CharacterDetailLimitBreakDirection::ShowStars() {
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  const int32_t count = cardInfo_->status()->limitBreak();
  for (int32_t i = 0; i < std::ssize(img_LimitBreakRarityIcons); i++) {
    ImageEx& star = *img_LimitBreakRarityIcons[i];
    // With 3 limits broken, stars 0 to 2 are active. Star 2 is active but not drawn, so that
    // DoNewStar can switch it on and hang the light on its object.
    star.Object().SetActive(i < count);
    // Stars below the card's rarity take one sprite, those gained beyond it the pink one.
    star.SetSprite((i < static_cast<int32_t>(cardInfo_->data()->rarity) ? atlas.common_tmb_gacha_icon_rarity_on
                                                                        : atlas.common_tmb_gacha_icon_rarity_pink)
                       .Get());
    star.SetEnabled(i != count - 1);
  }
}

void CharacterDetailLimitBreakDirection::OnPageStart() {
  StartTask(PlayDirection());
}

engine::Task<> CharacterDetailLimitBreakDirection::PlayDirection() {
  const engine::Hold stays = GameManager::KeepFromHome(); // a new day waits for its end
  if (cardInfo_) {
    // Not waited for: the picture starts while the wipe is still running.
    PlayPageEffect(*this, WipeEffectName, 2);
    co_await DoPicture();
    Show(go_LimitBreakScreen);
    Play(twn_LimitBreakScreen);
    // The stars have to be in place before the newest one lights up.
    co_await engine::Until([this] { return !IsPlaying(twn_LimitBreakScreen); });
    co_await DoNewStar();
  }
  // Posted without a card as well, or the page would stay open with nothing on it.
  PostEvent("[BACK]"); // as soon as nothing is in its way
}

engine::Task<> CharacterDetailLimitBreakDirection::DoPicture() {
  // Cards of any rarity but Sr show one picture and wait for its tween.
  if (cardInfo_->data()->rarity != Rarity::Sr) {
    Show(go_Profile);
    Play(twn_Profile);
    co_await engine::Until([this] { return !IsPlaying(twn_Profile); });
    co_return;
  }
  const bool isMax = CardUtility::IsLimitBreakMax(cardInfo_->status()->limitBreak());
  // A fully broken Sr card speaks first and then plays its picture. Any other Sr card shows the
  // picture at once, without a tween or a wait.
  if (isMax) co_await DoSRMaxDirection();
  Show(go_SRProfile);
  if (!isMax) co_return;
  Play(twn_SRProfile);
  co_await engine::Until([this] { return !IsPlaying(twn_SRProfile); });
}

// What it has to say when nothing holds it back any more.
engine::Task<> CharacterDetailLimitBreakDirection::DoSRMaxDirection() {
  const std::string serif = gacah_direction_settings::GachaDirectionRewardDetail(cardInfo_->cardId()).GetSerif();
  // Without a line to say, the effect and the voice are left out too, and the picture follows at
  // once.
  if (serif.empty()) co_return;
  co_await CharacterLevelupMessage::DoPlayEffect(SRMaxEffect, 0.3f);
  Show(go_SRMaxSerif);
  txt_SRMaxSerif->SetText(serif);
  SoundManagerEx::instance()->PlayVoiceCharaCard(cardInfo_->cardId(), SoundSettings::Current().charaVoiceId.systemGacha,
                                                 SoundManagerEx::None, voice_.Next());
  // Both must be over, the voice and the text, so the slower one decides when the line goes away.
  co_await engine::Until([this] { return !IsPlayingVoice() && txt_SRMaxSerif->compelete(); });
  Hide(go_SRMaxSerif);
}

// It shines until the screen is covered.
engine::Task<> CharacterDetailLimitBreakDirection::DoNewStar() {
  // Stars count from 0, so limit break 3 lights star 2. A limit break of 0 would wrap to a huge
  // index and fail the check below; the sound and the voice still play then.
  const auto newest = static_cast<size_t>(cardInfo_->status()->limitBreak() - 1);
  engine::Ref<EffectCtrl> light;
  if (newest < img_LimitBreakRarityIcons.size()) {
    ImageEx& star = *img_LimitBreakRarityIcons[newest];
    // The image that ShowStars left undrawn appears together with its light.
    star.SetEnabled(true);
    light = PlayPageEffect(*this, LevelUpEffect, 1, &star.Object());
  }
  SoundManagerEx::instance()->PlaySE(LevelUpEffectSE);
  SoundManagerEx::instance()->PlayVoiceChara(cardInfo_->data()->charaid,
                                             SoundSettings::Current().charaVoiceId.systemLimitBreak,
                                             SoundManagerEx::None, voice_.Next());
  // The star stays for at least this time, and longer if the voice needs it: with 2 seconds here
  // and a voice of 3, the screen is covered after 3.
  co_await engine::Seconds(stayTime);
  co_await engine::Until([this] { return !IsPlayingVoice(); });
  // A member holds the cover, so it outlasts this task and the screen stays covered while the page
  // goes back.
  cover_ = UIManager::instance()->HoldCover();
  co_await engine::Until([] { return !UIManager::instance()->isFadeAnimPlaying(); });
  // Deleted only after the fade, so the player does not see the light vanish. It is empty when no
  // star was found.
  if (light) light->Delete();
  co_await engine::Seconds(0.2f);
}

// The page may close in the middle of a line, and the voice must not go on without it.
engine::Task<> CharacterDetailLimitBreakDirection::OnFinalize(PageEvent&) {
  voice_.Stop();
  return {};
}
