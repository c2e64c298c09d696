/*
 * Fills the panel about one card, setting or hiding its parts anew at each Setup, so that the same
 * panel can serve one card after another.
 */
#include "pages/gacha/Ads_GachaCardData.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaDirectionRewardDetail.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"

COMPONENT_FIELDS(Ads_GachaCardData, go_RarityIcons, txt_Name, txt_SecondName, txt_ActorName, img_TypeLabel,
                 img_GachaLabel, img_GachaLabel2, img_ElementIcon, spr_Battle, spr_Assist, cvRoot)

namespace {

void ShowLabel(const engine::Ref<ImageEx>& image, const engine::Ref<engine::Sprite>& label) {
  Show(image, bool(label));
  if (image) image->SetOverrideSprite(label.Get());
}

} // namespace

void Ads_GachaCardData::Setup(const engine::Ref<engine::Sprite>& label, const engine::Ref<engine::Sprite>& label2,
                              bool needCV, const gacah_direction_settings::GachaDirectionRewardDetail& detail) {
  detail.SetName(txt_Name);
  detail.SetSecondName(txt_SecondName);
  Show(cvRoot, needCV);
  // Emptied as well as hidden, so that no former card's actor stays in the text.
  SetText(txt_ActorName, needCV ? detail.GetActorName() : "");
  ShowLabel(img_GachaLabel, label ? label : label2);
  ShowLabel(img_GachaLabel2, label ? label2 : nullptr);
  img_TypeLabel->SetOverrideSprite((detail.isAssist() ? spr_Assist : spr_Battle).Get());
  LoadSupportUtility::LoadElementIcon(*img_ElementIcon, detail.GetElementType());
  // The index counts from 0, so one icon more than its value is shown: index 2 of five icons shows
  // the first three and hides two. Beyond the last icon it shows them all.
  for (size_t i = 0; i < go_RarityIcons.size(); i++) {
    Show(go_RarityIcons[i], i <= size_t(detail.GetDataRarityIndex()));
  }
}
