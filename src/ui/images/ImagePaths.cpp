/*
 * Turns ids, enum values and settings into the names and paths of pictures; nothing is loaded
 * here. Many functions come in pairs, one giving the text and the other wrapping it in an
 * AssetPath, so a change to the text reaches both. Face pictures look the image id up from a card
 * id, whereas the icon, bust, cut-in and home pictures expect the image id itself. Special cases,
 * such as 0 for the player's own face or a negative background, are settled before the text is
 * built.
 */
#include "ui/images/ImagePaths.h"

#include "data/player/UserAccount.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"

using engine::Format;

namespace LoadSupportUtility {

namespace {

const char* Variant(bool isLimitBreakMax) {
  // Follows the number directly; further marks come after it, as in "_e_na".
  return isLimitBreakMax ? "_e" : "";
}

const UISettings& Settings() {
  return OutGameSettings::Current().uiSettings;
}

Sex GetUserSex() {
  // Until the account and its user info are there, Male is assumed, so a face path can be built at
  // any time.
  const bool isKnown = UserAccount::isValid() && UserAccount::instance()->userinfo;
  return isKnown ? UserAccount::instance()->userinfo->sex : Sex::Male;
}

int32_t ShownElement(ElementType element) {
  // Elements below Red borrow the number of Black; the others keep their own.
  return static_cast<int32_t>(element < ElementType::Red ? ElementType::Black : element);
}

int32_t ImageOf(const auto card, int32_t card_id) {
  // A card may name another image. Without a row, or with imageid 0, its own id serves: card 1234
  // then uses image 1234.
  return card && card->imageid != 0 ? card->imageid : card_id;
}

} // namespace

std::string PicturePath::operator()(int32_t id) const {
  // The name is itself a pattern, and the id fills its placeholder.
  return Format(name, id);
}
AssetPath PictureAsset::operator()(int32_t id) const {
  return AssetPath(PicturePath::operator()(id));
}
std::string EventPath::operator()(int32_t id) const {
  // The setting decides between one folder for each bundle and a single folder for all events; the
  // file name is the same in both.
  const bool hasBundles = GlobalSettings::Current().isEventSpriteLoadDir;
  return (hasBundles ? Format("xor/dir/event_img/{0}/", bundle) : "xor/one/event_img/") + Format(name, id);
}
AssetPath EventAsset::operator()(int32_t id) const {
  return AssetPath(EventPath::operator()(id));
}

// Cards and characters.

std::string GetCardIconImagePath(int32_t image_id, bool is_limit_break_max) {
  // Ids are padded to nine digits: 1234 gives card_icon_000001234, with "_e" behind it at full
  // limit break.
  return Format("xor/one/card_icon/card_icon_{0:D9}", image_id) + Variant(is_limit_break_max);
}
AssetPath GetCardIconImageAssetPath(int32_t image_id, bool is_limit_break_max) {
  return AssetPath(GetCardIconImagePath(image_id, is_limit_break_max));
}
std::string GetCardBustImagePath(int32_t image_id, bool is_limit_break_max, Rarity rarity) {
  // Rarities above R add "_na", after the limit break mark if there is one.
  return Format("xor/one/card_alpha/card_alpha_{0:D9}", image_id) + Variant(is_limit_break_max) +
         (rarity > Rarity::R ? "_na" : "");
}
AssetPath GetCardBustImageAssetPath(int32_t image_id, bool is_limit_break_max, Rarity rarity) {
  return AssetPath(GetCardBustImagePath(image_id, is_limit_break_max, rarity));
}
AssetPath GetCardCutinImageAssetPath(int32_t image_id, bool is_limit_break_max, bool is_alpha) {
  return AssetPath(Format("xor/one/card_cutin/card_cutin_{0:D9}", image_id) + Variant(is_limit_break_max) +
                   (is_alpha ? "_a" : ""));
}
AssetPath GetCardTimelineImageAssetPath(int32_t image_id, bool is_limit_break_max) {
  return AssetPath(Format("xor/one/ingame_icon/card_ingame_{0:D9}", image_id) + Variant(is_limit_break_max));
}
AssetPath GetCardHomeImageAssetPath(int32_t image_id, int32_t index_num, bool is_limit_break_max) {
  return AssetPath(Format("xor/one/card_home/card_home_{0:D9}_{1:D2}", image_id, index_num) +
                   Variant(is_limit_break_max));
}
AssetPath GetCardCircleImageAssetPath(int32_t image_id, bool is_limit_break_max) {
  return AssetPath(Format("xor/one/card_circle/card_circle_{0:D9}", image_id) + Variant(is_limit_break_max));
}
std::string GetActorPropImageName(int32_t prop_id, int32_t var) {
  return Format("actor_prop_{0:D9}_{1:D2}", prop_id, var);
}
AssetPath GetActorPropImagePath(int32_t prop_id, int32_t var) {
  // The id stands in the folder and again in the name: prop 5 with var 1 lies at
  // actor_prop/000000005/actor_prop_000000005_01.
  return AssetPath(Format("xor/dir/actor_prop/{0:D9}/{1}", prop_id, GetActorPropImageName(prop_id, var)));
}

// Icons and logos.

std::string GetPurchaseItemPath(PurchaseItemEffectType effectType) {
  // Files count from 1, so value 0 gives icon_item_110001001. The middle number isn't padded, so
  // only values 0 to 8 keep the whole at nine digits.
  return Format("xor/one/icon_item/icon_item_11000{0}001", static_cast<int32_t>(effectType) + 1);
}
AssetPath GetPurchaseItemAssetPath(PurchaseItemEffectType effectType) {
  return AssetPath(GetPurchaseItemPath(effectType));
}
AssetPath GetStateAssetIconPath(const std::string& icon_name) {
  return AssetPath(Format("xor/one/state_icon/state_icon_{0}", icon_name));
}
std::string GetRuneIconPath(int32_t shapeType, int32_t colorID) {
  // The colour comes before the shape, and the shape is raised by 100: shape 3 in colour 2 gives
  // rune_icon_180002103.
  return Format("xor/one/rune/rune_icon_180{0:D3}{1:D3}", colorID, shapeType + 100);
}
AssetPath CompetionCondIcon(int32_t image_id, int32_t elementIndex) {
  // The two numbers run together without a separator: image 12 with element 3 gives
  // limit_icon_123.
  return AssetPath(Format("xor/one/limit/limit_icon_{0}{1}", image_id, elementIndex));
}

// Backgrounds and panels.

AssetPath GetRecaptureBattleStegePlaceBGPath(FavoritePlace place) {
  return AssetPath(Format("xor/one/background/recapture_battle_stage_{0:D2}", static_cast<int32_t>(place)));
}
AssetPath GetBossImage(const std::string& bossImgName) {
  return AssetPath(Format("xor/one/boss_img/{0}", bossImgName));
}
AssetPath GetTemplateBGAssetPath(const std::string& bg_name) {
  return AssetPath(Format("xor/one/ui_prefab/{0}", bg_name));
}

// Gachas, home, shop and passes.

std::string GetGachaLabelPath(int32_t image_id, int32_t index) {
  return Format("xor/one/gacha/gacha_promotion_label_{0:D9}_{1:D2}", image_id, index);
}
AssetPath GetGachaLabelAssetPath(int32_t image_id, int32_t index) {
  return AssetPath(GetGachaLabelPath(image_id, index));
}
std::string GetGachaStepImagePath(int32_t image_id, int32_t index) {
  return Format("xor/one/gacha/gacha_step_{0:D9}_{1:D2}", image_id, index);
}
AssetPath GetGachaStepImageAssetPath(int32_t image_id, int32_t index) {
  return AssetPath(GetGachaStepImagePath(image_id, index));
}
std::string GetBannerPath(const std::string& name) {
  return Format("xor/one/home/{0}", name);
}
AssetPath GetBannerAssetPath(const std::string& name) {
  return AssetPath(GetBannerPath(name));
}
std::string GetCampaignPath(const std::string& name) {
  // The same folder as for banners, so equal names mean the same file.
  return Format("xor/one/home/{0}", name);
}
AssetPath GetCampaignAssetPath(const std::string& name) {
  return AssetPath(GetCampaignPath(name));
}

// With rules of their own.

AssetPath GetCardAlphaImageAssetPath(int32_t imageid, bool is_limit_break_max, Rarity rarity) {
  // Image 0 stands for the player, who is shown by a face picture; limit break and rarity then
  // play no part.
  return imageid == 0 ? GetPlayerFaceImageAssetPath(GetUserSex())
                      : GetCardBustImageAssetPath(imageid, is_limit_break_max, rarity);
}

AssetPath GetAdventureFaceImageAssetPath(int32_t imageId) {
  // An id other than 0 is treated as a card id further on, so the card tables may still replace it
  // with another image.
  return imageId == 0 ? GetPlayerFaceImageAssetPath(GetUserSex()) : GetFaceImageAssetPath(imageId);
}

AssetPath GetPlayerFaceImageAssetPath(Sex sex) {
  // Any value but Male takes the female face.
  return AssetPath(Format("xor/one/card_face/card_face_{0:D9}",
                          sex == Sex::Male ? Settings().maleFaceImageId : Settings().femaleFaceImageId));
}

AssetPath GetCardFullAssetPath(int32_t image_id, bool is_limit_break_max) {
  return GetCardHomeImageAssetPath(image_id, 1, is_limit_break_max);
}

AssetPath GetCardFullEffectAssetPath(int32_t image_id) {
  // The second home picture, with the limit break mark fixed: image 5 gives
  // card_home_000000005_02_e. The full card is the first picture of the same set.
  return GetCardHomeImageAssetPath(image_id, 2, true);
}

std::string GetFaceImageName(int32_t card_id, bool is_limit_break_max) {
  // The image id is looked up here, so the paths built on this name need no lookup of their own.
  return Format("card_face_{0:D9}", GetImageIDFromCard(card_id)) + Variant(is_limit_break_max);
}

std::string GetFaceImagePath(int32_t card_id, bool is_limit_break_max) {
  return "xor/one/card_face/" + GetFaceImageName(card_id, is_limit_break_max);
}

AssetPath GetFaceImageAssetPath(int32_t card_id, bool is_limit_break_max) {
  return AssetPath(GetFaceImagePath(card_id, is_limit_break_max));
}

AssetPath GetRuneIconAssetPath(int32_t shapeType, int32_t colorID) {
  // Colours count from 0 here but from 1 in GetRuneIconPath: colorID 1 here is 2 there, so the two
  // aren't interchangeable.
  return AssetPath(GetRuneIconPath(shapeType, colorID + 1));
}

AssetPath GetBackGroundAssetPath(int32_t image_id) {
  // The sign picks the folder: -12 gives ui_prefab/common_bg_000000012 and 12 gives
  // background/bg_000000012. 0 counts as a background.
  return AssetPath(image_id < 0 ? Format("xor/one/ui_prefab/common_bg_{0:D9}", -image_id)
                                : Format("xor/one/background/bg_{0:D9}", image_id));
}

AssetPath GetBackGroundAssetPath(const std::string& backGroundName) {
  return AssetPath("xor/one/background/" + backGroundName);
}

AssetPath GetStorySeriesKeyVisualAssetPath(int32_t series) {
  // A series is filed under a story id whose other parts are fixed. The series icon uses the same
  // parts, so change both together.
  return AssetPath(Format("xor/one/story/keyvisual_image_{0:D9}", StoryId::CreateStoryId(1, series, 0, 1)));
}

std::string GetStorySeriesIconAssetName(int32_t series) {
  return Format("series_image_{0:D9}", StoryId::CreateStoryId(1, series, 0, 1));
}

AssetPath GetStorySeriesIconAssetPath(int32_t series) {
  return AssetPath("xor/one/story/" + GetStorySeriesIconAssetName(series));
}

AssetPath GetChallengeThumbnailAssetPath(int32_t image_id, ContentType type) {
  // The type goes in by its lower-case name: Arena with image 5 gives challenge_tmb_arena_5.
  return AssetPath(Format("xor/one/story/challenge_tmb_{0}_{1}", engine::ToLower(engine::EnumName(type)), image_id));
}

AssetPath GetChallengeTmbAssetPath(ContentType type) {
  // These numbers belong to the files, not to the enum, so reordering ContentType doesn't move
  // them. Any other type gets 00.
  const int32_t number = type == ContentType::Coop                  ? 1
                         : type == ContentType::Arena               ? 2
                         : type == ContentType::EventCompetition    ? 3
                         : type == ContentType::TrainingCompetition ? 4
                                                                    : 0;
  return AssetPath(Format("xor/one/story/challenge_tmb_{0:D2}", number));
}

AssetPath GetGrowTmbAssetPath(int32_t index, ContentType /*type*/) {
  // The index counts from 0 and the files from 1: index 0 gives material_tmb_01. The type makes no
  // difference.
  return AssetPath(Format("xor/one/story/material_tmb_{0:D2}", index + 1));
}

std::string GetCardIconBGName(bool is_thumbnail, ElementType element) {
  return Format(is_thumbnail ? "deck_thumbnail_bg_{0:D2}" : "deck_bg_{0:D2}", ShownElement(element));
}

std::string GetCardIconFrameName(bool is_thumbnail, ElementType element) {
  return Format(is_thumbnail ? "deck_thumbnail_frame_{0:D2}" : "deck_frame_{0:D2}", ShownElement(element));
}

std::string GetLimitBreakIconBaseName(bool is_assist) {
  // The flag itself is the number: 00 for false and 01 for true, as in the two functions after it.
  return Format("common_limitbreak_icon_base_{0:D2}", int32_t(is_assist));
}

std::string GetLimitBreakIconDetailName(bool is_assist) {
  return Format("common_limitbreak_icon_detail_{0:D2}", int32_t(is_assist));
}

std::string GetLimitBreakIconFrameName(bool is_event) {
  return Format("common_limitbreak_icon_frame_{0:D2}", int32_t(is_event));
}

std::string GetCharacterBonusIconName(EventRewardBonusType bonus_type) {
  // A single bonus type has an icon; the others get an empty name, which callers must expect.
  return bonus_type == EventRewardBonusType::GuildBattleScorePointPer ? "common_tmb_label_cb_01" : "";
}

std::string GetBustUpImageName(int32_t /*story_chara_id*/, int32_t /*var*/) {
  return "";
}

AssetPath GetBustUpImageAssetPath(int32_t /*story_chara_id*/, int32_t /*var*/) {
  return AssetPath();
}

int32_t GetImageIDFromCard(int32_t card_id) {
  // Battle and assist cards have separate tables, and the id tells which to ask. An id of neither
  // kind comes back unchanged.
  if (CardId::IsBattle(card_id)) return ImageOf(BattleCardContainer::Find(card_id), card_id);
  if (CardId::IsAssist(card_id)) return ImageOf(AssistCardContainer::Find(card_id), card_id);
  return card_id;
}

int32_t GetStoryCharaIDFromChara(int32_t chara_id) {
  const auto chara = CharaContainer::Find(chara_id);
  // An unknown character gets the default from the settings instead of an error.
  return chara ? chara->imageid : Settings().defaultStoryCharaID;
}

int32_t GetStoryCharaIDFromCard(int32_t /*card_id*/) {
  return Settings().defaultStoryCharaID;
}

int32_t GetCharaIdFromStoryCharaID(int32_t chara_id) {
  // Whole division drops the last six digits: 12000003 gives 12, and an id below 1000000 gives 0.
  return chara_id / 1000000;
}

} // namespace LoadSupportUtility
