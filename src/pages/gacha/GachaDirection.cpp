#include "pages/gacha/GachaDirection.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "data/tables/CharaTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaDirectionRewardDetail.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"

COMPONENT_FIELDS(GachaDirection, go_Serif, txt_Serif, go_ProfileSR, img_ProfileSR, go_ProfileStatus, txt_ProfileName,
                 txt_ProfileSecondName, txt_ProfileActorName, img_ElementIcon, img_TypeLabel, rt_RarityIcons, go_Tap,
                 go_SkipButton)

engine::Task<> GachaDirection::OnInitialize(PageEvent& ev) {
  CardManager::instance()->GetCard(ev.GetObject(0).Get<int32_t>(), card_);
  for (const auto& part : {go_Serif, go_ProfileSR, go_ProfileStatus, go_Tap, go_SkipButton}) Hide(part);
  if (card_) {
    ShowProfile();
    ShowMenuBars(false); // the page of a draw's results has done so already
  }
  return Page::OnInitialize(ev);
}

void GachaDirection::ShowProfile() {
  const ICardData& data = *card_->data();
  SetText(txt_ProfileName, data.name);
  SetText(txt_ProfileSecondName, data.secondName);
  const auto profile = CharaProfileDataContainer::Find(data.charaid);
  SetText(txt_ProfileActorName, profile ? profile->cv_name : "");
  SetText(txt_Serif, gacah_direction_settings::GachaDirectionRewardDetail(card_->cardId()).GetSerif());
  if (img_ElementIcon) LoadSupportUtility::LoadElementIcon(*img_ElementIcon, data.element);
  if (img_TypeLabel) LoadSupportUtility::LoadCharaDetailCardTypeIcon(*img_TypeLabel, card_->cardType());
  for (size_t i = 0; i < rt_RarityIcons.size(); i++) Show(rt_RarityIcons[i], i < static_cast<size_t>(data.rarity));
  if (!img_ProfileSR) return;
  LoadSupportUtility::LoadTexture(img_ProfileSR->Object().GetOrAdd<AssetLoader>(), *img_ProfileSR,
                                  LoadSupportUtility::GetCardAlphaImageAssetPath(data.imageid));
}

void GachaDirection::OnPageStart() {
  Page::OnPageStart();
  StartTask(DoGetChara());
}

// Whatever is missing, it comes to its end: rewards are shown only after it.
engine::Task<> GachaDirection::DoGetChara() {
  if (card_) {
    Show(go_ProfileSR);
    Show(go_Tap);
    if (txt_Serif && !txt_Serif->GetText().empty()) {
      Show(go_Serif);
      SoundManagerEx::instance()->PlayVoiceCharaCard(
          card_->cardId(), SoundSettings::instance()->charaVoiceId.systemGacha, SoundManagerEx::None,
          {this, [this](const SoundHandler& voice) { voiceHandler_ = voice; }});
      co_await engine::Until([this] { return std::exchange(isTapped_, false); });
      Hide(go_Serif);
    }
    Show(go_ProfileStatus);
    co_await engine::Until([this] { return std::exchange(isTapped_, false); });
  }
  PostEvent("[BACK]");
}

engine::Task<> GachaDirection::OnFinalize(PageEvent& ev) {
  voiceHandler_.Stop();
  if (card_) ShowMenuBars(true);
  return Page::OnFinalize(ev);
}

bool GachaDirection::OnEvent(PageEvent& ev) {
  if (ev.name == "[BACK]") return Page::OnEvent(ev);
  if (ev.name == "BLOCKER" || ev.name == "BACK_KEY" || ev.name == "Skip") isTapped_ = true;
  return true;
}
