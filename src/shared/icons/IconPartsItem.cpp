/*
 * Shows an item's picture with a number gauge, or a limit break picture put together from frame,
 * base and icon. Both kinds of picture share the visibility and the path of the base class, and
 * useLimitBreakIcon_ chooses which of them is seen. ShowPictures is where these two states meet,
 * so each change of either goes through it.
 */
#include "shared/icons/IconPartsItem.h"

#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "engine/ui/RectTransform.h"
#include "settings/OutGameSettings.h"
#include "ui/images/ImageText.h"
#include "ui/images/MeshImage.h"

COMPONENT_FIELDS(IconPartsItem, go_Gauge, img_NumImageText, go_LimitBreakIcon, img_LimitBreakFrameIcon,
                 img_LimitBreakRarityFrame, img_LimitBreakBase, img_LimitBreakIcon, numImageTextWidthSize)

namespace {

void SetSprite(const engine::Ref<SplitAlphaImage>& image, const CommonAtlas::Image& sprite) {
  if (image) image->SetSprite(sprite.Get());
}

} // namespace

void IconPartsItem::SetValue(int32_t value) {
  if (!value_.Set(value)) return;
  const std::string text = std::to_string(value);
  img_NumImageText->SetText(text);
  if (auto* rectangle = img_NumImageText->Get<engine::RectTransform>()) {
    // The width follows the number of characters, and the height is kept. For 120 with a character
    // width of 20, a scale of 0.5 and a space of 4 it is 3 * 20 * 0.5 + 4 = 34.
    const float width = static_cast<float>(text.size()) * numImageTextWidthSize * img_NumImageText->m_FontScale.x +
                        img_NumImageText->m_FontSpace.x;
    rectangle->SetSizeDelta({width, rectangle->SizeDelta().y});
  }
}

void IconPartsItem::SetVisbleGaugeup(bool isShow) {
  if (visbleGauge_.Set(isShow)) ShowObject(go_Gauge, isShow);
}

void IconPartsItem::SetVisbleGaugeLabel(bool isShow) {
  if (visbleGaugeLabel_.Set(isShow)) ShowObject(img_NumImageText, isShow);
}

void IconPartsItem::SetIconImageType(bool useLimitBreakIcon) {
  useLimitBreakIcon_ = useLimitBreakIcon;
  // Called directly, because the visibility may be unchanged while the kind of picture is not.
  ShowPictures();
}

// The base version would show the usual picture even when the limit break one is chosen.
void IconPartsItem::ShowIconImage(bool isShow) {
  if (visbleIcon_.Set(isShow)) ShowPictures();
}

void IconPartsItem::ShowPictures() {
  ShowObject(img_IconImage, visbleIcon_.Get() && !useLimitBreakIcon_);
  ShowObject(go_LimitBreakIcon, visbleIcon_.Get() && useLimitBreakIcon_);
}

void IconPartsItem::LoadLimitBreakIconImage(const AssetPath& path, const Done& onComplete) {
  // This uses the same remembered path as the usual picture, so of the two loads only the one
  // asked for last arrives.
  LoadImage(path, img_LimitBreakIcon.Get(), loader(), onComplete);
}

void IconPartsItem::SetLimitBreakFrame(int32_t itemId, int32_t cardId) {
  const auto item = ItemContainer::Find(itemId);
  const bool isBattle = ItemContainerEx::IsBattleCardLimitBreak(item, cardId);
  // An item that is no limit break item for this card leaves the frames as they were.
  if (!isBattle && !ItemContainerEx::IsAssistCardLimitBreak(item, cardId)) return;
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  // Generic, since battle and assist cards come from different tables; the caller passes the four
  // sprites of its kind.
  const auto frame = [&](const auto card, const auto& usual, const auto& usualBase, const auto& festival,
                         const auto& festivalBase) {
    if (!card) return;
    const bool isFestival = card->obtain == CardObtainType::Festival;
    SetSprite(img_LimitBreakFrameIcon, isFestival ? festival : usual);
    SetSprite(img_LimitBreakBase, isFestival ? festivalBase : usualBase);
    // The rarity frame is chosen apart from the other two. An event card gets the usual frame and
    // base with the event rarity frame, a festival card the festival ones with the usual rarity
    // frame.
    SetSprite(img_LimitBreakRarityFrame, card->obtain == CardObtainType::Event
                                             ? atlas.common_limitbreak_icon_rarity_event_frame
                                             : atlas.common_limitbreak_icon_rarity_frame);
  };
  if (isBattle) {
    frame(BattleCardContainer::Find(cardId), atlas.common_limitbreak_icon_frame_battle,
          atlas.common_limitbreak_icon_base_battle, atlas.common_limitbreak_icon_fes_frame_battle,
          atlas.common_limitbreak_icon_fes_base_battle);
  } else {
    frame(AssistCardContainer::Find(cardId), atlas.common_limitbreak_icon_frame_assist,
          atlas.common_limitbreak_icon_base_assist, atlas.common_limitbreak_icon_fes_frame_assist,
          atlas.common_limitbreak_icon_fes_base_assist);
  }
}

void IconPartsItem::ShowStarStrip(bool isShown) {
  ShowObject(img_LimitBreakRarityFrame, isShown);
}

void IconPartsItem::ShowMaterialLevel(const cache::RewardSimple& reward) {
  const auto item = reward.type == RewardType::Item ? ItemContainer::Find(reward.id) : nullptr;
  const bool isMaterial = item && (item->type == ItemType::ItemBox || item->type == ItemType::CardStatusup);
  // An ItemBox item with material_lv 3 shows the gauge with 3. Any other kind of reward counts as
  // level 0, which hides the gauge, so a reused icon keeps no old level.
  const int32_t level = isMaterial ? item->material_lv : 0;
  SetVisbleGaugeup(level > 0);
  SetValue(level);
}

void IconPartsItem::SetEmpty() {
  ClearIconImage();
  SetVisbleGaugeup(false);
  LoadElementBackImage(ElementType::None);
}
