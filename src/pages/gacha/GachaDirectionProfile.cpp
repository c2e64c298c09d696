#include <cmath>

#include "assets/load/AssetLoader.h"
#include "data/tables/TextTables.h"
#include "engine/motion/Animator.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "pages/gacha/GachaDirection.h"
#include "settings/OutGameSettings.h"
#include "shared/dialogs/PageEffect.h"
#include "shared/icons/Icon.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/WidgetPictures.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectCtrl.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/text/RichText.h"
#include "ui/tweens/TweenGroup.h"

// What the page shows of a card: its line, its picture, its profile.

using gacah_direction_settings::RarityIndex;

namespace {

constexpr size_t middle = 1, below = 4; // of the anchors

bool IsMoving(const engine::Ref<engine::Animator>& animator) {
  if (!animator || !animator->IsRunning() || !animator->Controller()) return false;
  const engine::StateMoment state = animator->Current();
  return state.nameHash != 0 && !state.loops && std::isfinite(state.length) && state.time < 1;
}

void Begin(const engine::Ref<TweenGroup>& motion) {
  if (motion) motion->PlayTweens();
}

} // namespace

void GachaDirection::StartBinderTap() {
  Show(go_Tap);
}

void GachaDirection::SetFirstCutSerif(const std::string& str) {
  Show(go_FirstCutSerif, !str.empty());
  if (!str.empty()) SetText(txt_FirstCutSerif, StringContainerEx::PageString(StringContainer::instance(), str));
}

// Effects

engine::SceneObject* GachaDirection::AnchorAt(size_t index) const {
  return index < rt_screenAnchors.size() && rt_screenAnchors[index] ? &rt_screenAnchors[index]->Object() : nullptr;
}

void GachaDirection::CreateProfileEffect(const std::string& name, int sort, engine::SceneObject* parent) {
  effects_.push_back(PlayPageEffect(*this, name, sort, parent));
}

void GachaDirection::CreateProfileEffect(RarityIndex rarity, size_t index, int sort, engine::SceneObject* parent) {
  constexpr size_t ProfileEffectNamesStep = 3;
  const size_t place = size_t(rarity) * ProfileEffectNamesStep + index;
  if (place < profileEffectNames.size()) CreateProfileEffect(profileEffectNames[place], sort, parent);
}

void GachaDirection::DeleteProfileEffects() {
  stars_.Stop();
  for (const auto& effect : std::exchange(effects_, {})) {
    if (effect) effect->Delete();
  }
}

engine::Task<> GachaDirection::DoStarEffect(int32_t count) {
  for (int32_t i = 0; i < count && size_t(i) < rt_RarityIcons.size(); i++) {
    co_await engine::Seconds(profileStarEffectSpan);
    const auto& star = rt_RarityIcons[size_t(i)];
    if (!star) continue;
    star->Get<engine::Graphic>()->SetEnabled(true);
    CreateProfileEffect(profileStarEffectName, 3, &star->Object());
  }
}

void GachaDirection::LoadLogo(const engine::Ref<ImageEx>& image, const Detail& detail) {
  Hide(image); // until it is there
  if (!image || detail.GetPMCID() <= 0) return;
  const AssetPath logo = LoadSupportUtility::GetPMCLogoAssetPath(detail.GetPMCID() * 1000 + 1);
  LoadSupportUtility::LoadSprite(*loader_, *image, logo, true);
}

// The line

engine::Task<> GachaDirection::StartSerif(Detail detail) {
  LoadLogo(img_SerifPMCLogo, detail);
  StopVoice();
  SoundManagerEx::instance()->LoadVoiceCharaCard(detail.cardId(), SoundSettings::Current().charaVoiceId.systemGacha);
  co_await loader_->Wait();
  co_await engine::Until([] { return !SoundManagerEx::instance()->isLoading(); });
  CreateProfileEffect(RarityIndex::Sr, 0, -1);
  if (detail.IsFestival()) {
    CreateProfileEffect(OutGameSettings::Current().gachaSettings.serifFesEffectName, 1, AnchorAt(below));
  }
  txt_Serif->ForceUpdateText(detail.GetSerif());
  Hide(go_Serif);
  serif_ = StartTask(DoPlaySerifVoice(detail));
  co_await engine::NextFrame();
}

engine::Task<> GachaDirection::DoPlaySerifVoice(Detail detail) {
  const float festival = detail.IsFestival() ? OutGameSettings::Current().gachaSettings.serifWaitTimeForFestival : 0;
  co_await engine::Seconds(fade4.outTime + festival);
  Show(go_Serif);
  SoundManagerEx::instance()->PlayVoiceCharaCard(detail.cardId(), SoundSettings::Current().charaVoiceId.systemGacha,
                                                 SoundManagerEx::None, voice_.Next());
}

// A tap cuts off the voice, not the words.
bool GachaDirection::IsWaitSerif() {
  const bool isSpeaking = voice_.IsPlayingOrLoadingAny();
  const bool isAppearing = !txt_Serif->compelete();
  if ((isSpeaking && shortcutTapWait_) || isAppearing) return true;
  StopVoice();
  return false;
}

void GachaDirection::EndSerif() {
  serif_.Stop(); // a skip comes before it
  Hide(go_Serif);
  DeleteProfileEffects();
}

// The profile

engine::Task<> GachaDirection::StartProfile(Detail detail) {
  detail_ = detail;
  const RarityIndex rarity = detail.GetDataRarityIndex();
  ShowStatus(detail);
  ShowPicture(detail);
  if (rarity != RarityIndex::Sr) LoadLogo(img_ProfilePMCLogo, detail);
  co_await loader_->Wait();
  if (detail.IsFestival()) CreateProfileEffect(profileFesEffectName, 1, AnchorAt(below));
  if (rarity == RarityIndex::Sr) {
    for (size_t i = 0; i < rt_screenAnchors.size(); i++) CreateProfileEffect(rarity, 1, 1, AnchorAt(i));
    CreateProfileEffect(rarity, 2, 1, AnchorAt(middle));
  } else {
    CreateProfileEffect(rarity, 0, -1);
    CreateProfileEffect(rarity, 1, 1, AnchorAt(middle));
  }
  Begin(rarity == RarityIndex::Sr ? twn_ProfileSR : twn_Profile);
}

void GachaDirection::ShowStatus(const Detail& detail) {
  Show(go_New, detail.isNew());
  detail.SetName(txt_ProfileName);
  detail.SetSecondName(txt_ProfileSecondName);
  SetText(txt_ProfileActorName, detail.GetActorName());
  img_TypeLabel->SetOverrideSprite((detail.isAssist() ? spr_Assist : spr_Battle).Get());
  LoadSupportUtility::LoadElementIcon(*img_ElementIcon, detail.GetElementType());
  Show(img_Limited, detail.IsFestival());
  for (size_t i = 0; i < rt_RarityIcons.size(); i++) {
    if (!rt_RarityIcons[i]) continue;
    Show(rt_RarityIcons[i], i <= size_t(detail.GetDataRarityIndex()));
    rt_RarityIcons[i]->Get<engine::Graphic>()->SetEnabled(false); // DoStarEffect lights it in its place
  }
  const cache::RewardCommon* item = detail.limitBreakItem();
  Show(go_LimitBraekIcon, item);
  if (!item) return;
  cmp_ItemIcon->SetRewardIcon(*item, {});
  cmp_ItemIcon->icon().HideStars();
  SetNumber(txt_LimitBraekNum, item->num);
}

void GachaDirection::ShowPicture(const Detail& detail) {
  const bool isTop = detail.GetDataRarityIndex() == RarityIndex::Sr;
  Show(go_ProfileSR, isTop);
  Show(go_Profile, !isTop);
  const AssetPath path = LoadSupportUtility::GetCardAlphaImageAssetPath(detail.GetImageID());
  std::vector<engine::Ref<SplitAlphaRawImage>> images{img_Profile, img_ProfileSdw};
  for (const auto& image : isTop ? img_ProfileSR : images) {
    if (image) LoadSupportUtility::LoadTexture(*loader_, *image, path);
  }
}

// Its name follows when the picture stands. Who taps before has seen enough of a card of the top rarity.
bool GachaDirection::IsWaitProfile() {
  const bool isTop = detail_.GetDataRarityIndex() == RarityIndex::Sr;
  if (isTop && !shortcutTapWait_) return false;
  const auto& motion = isTop ? twn_ProfileSR : twn_Profile;
  if ((isTop && IsMoving(anm_ProfileSR)) || (motion->IsRunning() && motion->isPlaying())) return true;
  if (!go_ProfileStatus->IsActiveSelf()) {
    Show(go_ProfileStatus);
    stars_ = StartTask(DoStarEffect(int32_t(detail_.GetDataRarityIndex()) + 1));
  }
  return false;
}

void GachaDirection::EndProfile() {
  for (const auto& part : {go_Profile, go_ProfileSR, go_ProfileStatus}) Hide(part);
  DeleteProfileEffects();
}
