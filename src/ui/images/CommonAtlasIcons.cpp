/*
 * Picks sprites from the common atlas in the settings and sets them on images straight away. Each
 * enum value leads to a slot of the atlas, by array, switch or list, and a value without a slot
 * empties the image, so that a reused widget doesn't keep an old picture. View statuses are first
 * turned into sort types, so both kinds share one table of icons. The mark for office work orders
 * is the exception: it goes through a loader and reaches the caller by callback.
 */
#include "ui/images/CommonAtlasIcons.h"

#include <array>

#include "core/collections/ItemAt.h"
#include "records/enums/OfficeWork.h"
#include "settings/OutGameSettings.h"
#include "ui/images/SplitAlphaImage.h"

namespace {

using Image = CommonAtlas::Image;

const CommonAtlas& Atlas() {
  // Looked up on every call, so the pictures come from whichever settings are current.
  return OutGameSettings::Current().linkResources.commonAtlas;
}

// One for each colour, from red on.
void SetColour(ImageEx& img, ElementType element, const std::array<const Image*, 6>& colours) {
  // The index is the distance from Red, so each list must follow the order of ElementType from Red
  // to Black. Another colour between them would need a seventh entry in every list, or the index
  // would run past the end. Values outside the range empty the image.
  const bool isColour = element >= ElementType::Red && element <= ElementType::Black;
  img.SetSprite(isColour ? colours[size_t(element) - size_t(ElementType::Red)]->Get() : nullptr);
}

// Returns the slot rather than the sprite: null means that the type has no slot, while a slot that
// is found may still be empty.
const Image* StatusIcon(CardSortType type, bool isBlack) {
  const CommonAtlas& atlas = Atlas();
// Pastes the status into the member names: hp_status gives common_black_chara_hp_status_icon or
// its white twin. It expands to a bare conditional, which suits a return but not a larger
// expression.
#define ICON(status) isBlack ? &atlas.common_black_chara_##status##_icon : &atlas.common_white_chara_##status##_icon
  switch (type) {
    case CardSortType::Level:
      return ICON(level_status);
    case CardSortType::PowerLv:
      return ICON(power_lv_status);
    case CardSortType::TotalPower:
      return ICON(total_power_status);
    case CardSortType::Hp:
      return ICON(hp_status);
    case CardSortType::Atk:
      return ICON(atk_status);
    case CardSortType::Def:
      return ICON(def_status);
    case CardSortType::Support:
      return ICON(support_status);
    case CardSortType::Agi:
      return ICON(agi_status);
    case CardSortType::Cost:
      return ICON(cost_status);
    default:
      return nullptr;
  }
#undef ICON
}

CardSortType SortTypeOf(ViewStatus status) {
  switch (status) {
    case ViewStatus::GRADE:
      return CardSortType::PowerLv;
    case ViewStatus::STR:
      return CardSortType::Atk;
    case ViewStatus::SPRT:
      return CardSortType::Support;
    case ViewStatus::DEF:
      return CardSortType::Def;
    case ViewStatus::SPD:
      return CardSortType::Agi;
    case ViewStatus::POWER:
      return CardSortType::TotalPower;
    default:
      // StatusIcon has no case for Sizeof, so a status without a counterpart empties the image and
      // leaves isSet false.
      return CardSortType::Sizeof;
  }
}

} // namespace

void LoadSupportUtility::LoadElementIcon(ImageEx& img, ElementType element) {
  const CommonAtlas& a = Atlas();
  SetColour(img, element,
            {&a.common_tmb_label_element_red, &a.common_tmb_label_element_blue, &a.common_tmb_label_element_green,
             &a.common_tmb_label_element_white, &a.common_tmb_label_element_gray, &a.common_tmb_label_element_black});
}

void LoadSupportUtility::LoadElementEffectIcon(ImageEx& img, ElementType element) {
  const CommonAtlas& a = Atlas();
  SetColour(
      img, element,
      {&a.common_tmb_effect_element_red, &a.common_tmb_effect_element_blue, &a.common_tmb_effect_element_green,
       &a.common_tmb_effect_element_white, &a.common_tmb_effect_element_gray, &a.common_tmb_effect_element_black});
}

void LoadSupportUtility::LoadElementBackImage(ImageEx& img, ElementType element) {
  const CommonAtlas& a = Atlas();
  // None has a back picture of its own, and SetColour knows only the six colours, so it is dealt
  // with first.
  if (element == ElementType::None) return img.SetSprite(a.common_element_back_img_none.Get());
  SetColour(img, element,
            {&a.common_element_back_img_red, &a.common_element_back_img_blue, &a.common_element_back_img_green,
             &a.common_element_back_img_white, &a.common_element_back_img_gray, &a.common_element_back_img_black});
}

void LoadSupportUtility::LoadElementDeckBackImage(ImageEx& img, ElementType element) {
  const CommonAtlas& a = Atlas();
  SetColour(img, element,
            {&a.common_element_back_deck_img_red, &a.common_element_back_deck_img_blue,
             &a.common_element_back_deck_img_green, &a.common_element_back_deck_img_white,
             &a.common_element_back_deck_img_gray, &a.common_element_back_deck_img_black});
}

void LoadSupportUtility::LoadCharaDetailCardTypeIcon(ImageEx& img, CardType cardType) {
  using enum CardType;
  // Festival and enemy cards share the mark of their side, battle or assist; a type on neither
  // side gets none.
  const bool isBattle = cardType == BattleChara || cardType == BattleFestivalChara || cardType == BattleEnemy;
  const bool isAssist = cardType == AssistChara || cardType == AssistFestivalChara || cardType == AssistEnemy;
  img.SetSprite(isBattle   ? Atlas().common_tmb_detail_battle.Get()
                : isAssist ? Atlas().common_tmb_detail_assist.Get()
                           : nullptr);
}

void LoadSupportUtility::LoadCardObtainTypeIcon(ImageEx& img, CardObtainType cardType) {
  // The list is looked up by the enum value, so its order in the settings has to follow
  // CardObtainType.
  img.SetSprite(ItemAt(Atlas().common_tmb_obtain, cardType).Get());
}

void LoadSupportUtility::LoadBattleTypeIcon(ImageEx& img, CardBattleType role) {
  const CommonAtlas& atlas = Atlas();
  switch (role) {
    case CardBattleType::Assault:
      return img.SetSprite(atlas.common_tmb_label_battle_type_assault.Get());
    case CardBattleType::Tactic:
      return img.SetSprite(atlas.common_tmb_label_battle_type_tactic.Get());
    case CardBattleType::Tank:
      return img.SetSprite(atlas.common_tmb_label_battle_type_tank.Get());
    case CardBattleType::Supporter:
      return img.SetSprite(atlas.common_tmb_label_battle_type_support.Get());
    default:
      return img.SetSprite(nullptr);
  }
}

void LoadSupportUtility::LoadStatusIcon(ImageEx& img, CardSortType sortType, bool& isSet, bool isBlack) {
  const Image* icon = StatusIcon(sortType, isBlack);
  img.SetSprite(icon ? icon->Get() : nullptr);
  // Needs both a slot for the type and a sprite linked into it.
  isSet = icon && *icon;
}

void LoadSupportUtility::LoadStatusIcon(ImageEx& img, ViewStatus viewStatus, bool& isSet, bool isBlack) {
  LoadStatusIcon(img, SortTypeOf(viewStatus), isSet, isBlack);
}

void LoadSupportUtility::GetCardSkillTagImage(ImageEx& img, SkillTagType type, int32_t effect_type) {
  const CommonAtlas& atlas = Atlas();
  const std::array tags = {&atlas.common_none_skill_tag,           &atlas.common_passive_skill_tag,
                           &atlas.common_place_passive_skill_tag,  &atlas.common_battle_start_passive_skill_tag,
                           &atlas.common_battle_passive_skill_tag, &atlas.common_officework_skill_tag};
  // The type picks the list and effect_type the picture within it, so tags must keep the order of
  // SkillTagType. A negative type turns into a huge number here and fails the size test like any
  // other beyond the last list.
  const auto tag = static_cast<size_t>(type);
  img.SetSprite(tag < tags.size() ? ItemAt(*tags[tag], effect_type).Get() : nullptr);
}

void LoadSupportUtility::LoadFavoritePlace(ImageEx& image, FavoritePlace type) {
  engine::Sprite* sprite = ItemAt(Atlas().common_character_favorite_place, type).Get();
  image.SetSprite(sprite);
  // A split image takes its opacity from a second texture, one for all places, which is set and
  // removed together with the sprite.
  if (auto* split = image.As<SplitAlphaImage>()) {
    split->SetAlphaTexture(sprite ? Atlas().common_character_a.Get() : nullptr);
  }
  // Also shows the image again if an earlier place had no picture.
  image.Object().SetActive(sprite != nullptr);
}

void LoadSupportUtility::LoadOfficeWorkerOrderTypeImage(AssetLoader& loader, OfficeWorkOrderType type,
                                                        const SpriteCallback& on_complete) {
  const char* mark = type == OfficeWorkOrderType::Event  ? "homedispatch_label_08"
                     : type == OfficeWorkOrderType::Rare ? "homedispatch_label_07"
                                                         : "";
  // Called for usual orders too, with no mark named, so the loader rather than this function
  // answers the callback in every case.
  LoadSpriteFromAtlas(loader, "homedispatch", mark, true, on_complete);
}
