/*
 * Turns ids, names and enum values into the places of pictures. For many kinds a constant that
 * holds a name pattern is called like a function; the rest are declared functions, among them
 * those that need flags, enums or a second number. Several pictures come in two forms, as a
 * std::string and as an AssetPath, and an asset constant is then copied from the string one so
 * that both share a pattern. Such a constant must stand below the one it copies, as its value is
 * worked out at compile time.
 */
#pragma once

#include <cstdint>
#include <string>

#include "assets/files/AssetPath.h"
#include "records/enums/Cards.h"
#include "records/enums/Events.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"
#include "records/enums/Users.h"

// Declared without its values, so that users of this header need not include them. The int32_t has
// to match the full definition, or the two clash.
enum class PurchaseItemEffectType : int32_t;

// Where each kind of picture lies among the assets. An id without a picture gives a path, too: loading it fails then.
namespace LoadSupportUtility {

// For pictures that an id alone tells: it is put into the name, as in GetItemIconPath(5).
struct PicturePath {
  // One slot for the id in .NET style: D9 pads with zeros to at least nine digits, so 5 ends as
  // icon_item_000000005, while a longer number is not cut. The struct does not own the text; the
  // constants below point to string literals, which live as long as the program.
  const char* name;

  std::string operator()(int32_t id) const;
};
// Takes over the pattern and hides the call that gives a string with one that gives an AssetPath.
// The call is not virtual: through a PicturePath reference the same object gives a string again.
// As an aggregate it can be filled from a literal or from a whole PicturePath, and both are done
// below.
struct PictureAsset : PicturePath {
  AssetPath operator()(int32_t id) const;
};

// Cards and characters. "_e" is the picture of a card whose limits are all broken, "_a" its transparency.
std::string GetCardIconImagePath(int32_t image_id, bool is_limit_break_max = false);
// The defaults repeat those of the string form. If only one of the two changed, the same short
// call would mean different cards in the two forms.
AssetPath GetCardIconImageAssetPath(int32_t image_id, bool is_limit_break_max = false);
// A rarity can be passed only together with the flag before it, since defaults drop away from the
// right.
std::string GetCardBustImagePath(int32_t image_id, bool is_limit_break_max = false, Rarity rarity = Rarity::None);
AssetPath GetCardBustImageAssetPath(int32_t image_id, bool is_limit_break_max = false, Rarity rarity = Rarity::None);
// The two flags are both bool, so swapped arguments still compile: (7, false, true) asks for the
// transparency without the limit break.
AssetPath GetCardCutinImageAssetPath(int32_t image_id, bool is_limit_break_max = false, bool is_alpha = false);
AssetPath GetCardTimelineImageAssetPath(int32_t image_id, bool is_limit_break_max = false);
// The index stands where the other card functions take the flag, and a bool turns into a number
// unasked: (7, true) compiles and means index 1 with the flag false.
AssetPath GetCardHomeImageAssetPath(int32_t image_id, int32_t index_num, bool is_limit_break_max = false);
AssetPath GetCardCircleImageAssetPath(int32_t image_id, bool is_limit_break_max = false);
std::string GetActorPropImageName(int32_t prop_id, int32_t var = 0);
AssetPath GetActorPropImagePath(int32_t prop_id, int32_t var = 0);

// Icons and logos.
inline constexpr PicturePath GetCharacterIconPath{"xor/one/character_icon/character_icon_{0:D9}"};
inline constexpr PictureAsset GetCharacterIconAssetPath{GetCharacterIconPath};
inline constexpr PicturePath GetItemIconPath{"xor/one/icon_item/icon_item_{0:D9}"};
inline constexpr PictureAsset GetItemIconAssetPath{GetItemIconPath};
inline constexpr PictureAsset GetSkillIconAssetPath{"xor/one/skill_icon/skill_icon_{0:D9}"};
inline constexpr PictureAsset GetLatentAbilityIconAssetPath{"xor/one/potentialicon/potential_icon_{0:D9}"};
// Shares the folder of the latent ability icons and differs by the "s_": id 5 gives
// potential_icon_s_000000005.
inline constexpr PictureAsset GetCardOfficeWorkSkillTypeIcon{"xor/one/potentialicon/potential_icon_s_{0:D9}"};
inline constexpr PicturePath GetGuildBoostIconPath{"xor/one/guild_boost/guild_boost_icon_{0:D9}"};
inline constexpr PictureAsset GetGuildBoostIconAssetPath{GetGuildBoostIconPath};
inline constexpr PicturePath GetStampIconPath{"xor/one/stamp/icon_stamp_{0:D9}"};
inline constexpr PictureAsset GetStampAssetPath{GetStampIconPath};
inline constexpr PicturePath GetRunePatternPath{"xor/one/rune/rune_icon_{0:D9}"};
inline constexpr PictureAsset GetRunePatternAssetPath{GetRunePatternPath};
inline constexpr PicturePath GetPMCLogoPath{"xor/one/pmc/pmc_logo_{0:D9}"};
inline constexpr PictureAsset GetPMCLogoAssetPath{GetPMCLogoPath};
// The id fills the first six digits and the last three are fixed: 12 gives pmc_logo_000012000, the
// same name as GetPMCLogoPath(12000).
inline constexpr PicturePath GetPMCColorLogoPath{"xor/one/pmc/pmc_logo_{0:D6}000"};
inline constexpr PictureAsset GetPMCColorLogoAssetPath{GetPMCColorLogoPath};
// The twin of the colour logo with the ending 001: 12 gives pmc_logo_000012001. Both need the
// short id, not the nine-digit one that GetPMCLogoPath takes.
inline constexpr PicturePath GetPMCNoColorLogoPath{"xor/one/pmc/pmc_logo_{0:D6}001"};
inline constexpr PictureAsset GetPMCNoColorLogoAssetPath{GetPMCNoColorLogoPath};
inline constexpr PicturePath GetPMCLogoFullScreenPath{"xor/one/background/download_pmc_{0:D9}"};
inline constexpr PictureAsset GetPMCLogoFullScreenAssetPath{GetPMCLogoFullScreenPath};
inline constexpr PictureAsset GetUserTitleAssetPath{"xor/one/usertitle/usertitle_icon_{0:D4}"};
// Only two digits here, against four for the icon above: 7 gives usertitle_bg_07, and 123 would
// give usertitle_bg_123. The width is part of the file name, so it has to follow the files.
inline constexpr PictureAsset GetUserTitleBGAssetPath{"xor/one/usertitle/usertitle_bg_{0:D2}"};
inline constexpr PictureAsset GetUserTitleRankAssetPath{"xor/one/usertitle/usertitle_rankingicon_{0:D2}"};
inline constexpr PictureAsset GetLimitedPvpRankAssetPath{"xor/one/limited_pvp_logo/limited_pvp_rank_{0:D2}"};
inline constexpr PictureAsset GetLimitedPvpRankBaseAssetPath{"xor/one/limited_pvp_logo/limited_pvp_rank_base_{0:D2}"};
inline constexpr PictureAsset GetMenuDecorationIconAssetPath{"xor/one/menu_decoration/menu_decoration_{0:D9}"};
inline constexpr PictureAsset GetGuildVendingmachineAssetPath{"xor/one/guild/guild_image_vendingmachine_{0:D2}"};
inline constexpr PictureAsset GetRentalTeamImageAssetPath{"xor/one/rental_team/rental_team_{0:D9}"};

// Functions rather than pattern constants, because a scoped enum does not turn into the int32_t
// that PicturePath takes.
std::string GetPurchaseItemPath(PurchaseItemEffectType effectType);
AssetPath GetPurchaseItemAssetPath(PurchaseItemEffectType effectType);
AssetPath GetStateAssetIconPath(const std::string& icon_name);
std::string GetRuneIconPath(int32_t shapeType, int32_t colorID);
AssetPath CompetionCondIcon(int32_t image_id, int32_t elementIndex);

// Stories, quests and challenges.
inline constexpr PictureAsset GetStoryCoverIconAssetPath{"xor/one/story/cover_tmb_{0:D9}"};
// Has the same pattern as GetStoryCoverIconAssetPath, so equal ids give the same picture in both.
// A change to one pattern does not reach the other.
inline constexpr PictureAsset GetCoopChapterImageAssetPath{"xor/one/story/cover_tmb_{0:D9}"};
inline constexpr PictureAsset GetCoverSubIconAssetPath{"xor/one/story/cover_sub_tmb_{0:D9}"};
inline constexpr PictureAsset GetStoryChapterIconAssetPath{"xor/one/story/list_tmb_{0:D9}"};
inline constexpr PictureAsset GetStoryThumbnailAssetPath{"xor/one/story/story_tmb_{0:D7}"};
inline constexpr PictureAsset GetQuestThumbnailAssetPath{"xor/one/story/quest_tmb_{0:D7}"};
inline constexpr PictureAsset GetEventQuestThumbnailAssetPath{"xor/one/story/event_tmb_{0:D7}"};
// Differs from GetEventQuestThumbnailAssetPath by the padding alone: 5 gives event_tmb_000000005
// here and event_tmb_0000005 there. For ids of nine digits or more the two names are equal.
inline constexpr PictureAsset GetEventCoverListAssetPath{"xor/one/story/event_tmb_{0:D9}"};
// Ten digits hold the largest int32_t, 2147483647, so names of non-negative ids all have the same
// length.
inline constexpr PictureAsset GetTowerQuestThumbnailAssetPath{"xor/one/story/tower_tmb_{0:D10}"};
inline constexpr PictureAsset GetTipsAssetPath{"xor/one/tips/tips_{0:D9}"};

// Backgrounds and panels.
inline constexpr PictureAsset GetStoryBackGroundAssetPath{"xor/one/background/story_bg_{0:D7}"};
inline constexpr PictureAsset GetQuestBackGroundAssetPath{"xor/one/background/quest_bg_{0:D7}"};
inline constexpr PictureAsset GetEventQuestBackGroundAssetPath{"xor/one/background/event_bg_{0:D9}"};
// Gives an AssetPath, although the name ends in Path alone as the string forms do. The type of the
// constant decides, not its name.
inline constexpr PictureAsset GetSpotBGPath{"xor/one/background/bg_spot_{0:D2}"};
// The first six digits are fixed and the id fills the last three: 7 gives bg_000003007. From 1000
// on the number would grow to ten digits.
inline constexpr PictureAsset GetRecaptureBattleResultBGPath{"xor/one/recapturebattle/bg_000003{0:D3}"};
inline constexpr PictureAsset GetPrivateBGIconAssetPath{"xor/one/bg_thumbnail/bg_{0:D9}"};
inline constexpr PictureAsset GetSpotCharacterIconPath{"xor/one/spot/spot_icon_{0:D9}"};
inline constexpr PictureAsset GetSpotAreaIconPath{"xor/one/spot/spot_{0:D9}"};
inline constexpr PictureAsset GetPanelBGAssetPath{"xor/one/panel_bg/panel_bg_{0:D9}"};

AssetPath GetRecaptureBattleStegePlaceBGPath(FavoritePlace place);
AssetPath GetBossImage(const std::string& bossImgName);
AssetPath GetTemplateBGAssetPath(const std::string& bg_name);

// Gachas, home, shop and passes.
inline constexpr PicturePath GetGachaPath{"xor/one/gacha/gacha_{0:D9}"};
inline constexpr PictureAsset GetGachaAssetPath{GetGachaPath};
inline constexpr PictureAsset GetGachaBackGroundAssetPath{"xor/one/gacha/gachabg_{0:D9}"};
inline constexpr PicturePath GetHomeGachaButtonImagePath{"xor/one/gacha/home_gacha_icon_{0:D9}"};
inline constexpr PictureAsset GetHomeGachaButtonImageAssetPath{GetHomeGachaButtonImagePath};
// Lies in the home folder, while the home button above lies in the gacha folder; the folder does
// not follow from where the picture is shown.
inline constexpr PictureAsset GetGachaBannerAssetPath{"xor/one/home/banner_gacha_{0:D9}"};
inline constexpr PictureAsset GetZentorGachaBGAssetPath{"xor/one/zentorgacha/zentorgachabg_{0:D9}"};
inline constexpr PictureAsset GetZentorGachaBG2AssetPath{"xor/one/zentorgacha/zentorgachabg2_{0:D9}"};
inline constexpr PictureAsset GetQuorinCityPassBGAssetPath{"xor/one/purchase_shop/shop_quorin_pass_bg_{0:D9}"};
inline constexpr PictureAsset GetNormalPassBGAssetPath{"xor/one/purchase_shop/shop_pass_bg_{0:D9}"};
inline constexpr PictureAsset GetPassUpdateBGAssetPath{"xor/one/purchase_shop/shop_pass_popup_{0:D9}"};
inline constexpr PictureAsset GetPurchaseSaleBGAssetPath{"xor/one/purchase_shop/shop_sale_popup_{0:D9}"};
inline constexpr PicturePath GetEventPointMissionButtonBanner{"xor/one/event_img/point_mission_pass_{0:D9}"};
inline constexpr PictureAsset GetEventPointMissionButtonBannerAssetPath{GetEventPointMissionButtonBanner};

std::string GetGachaLabelPath(int32_t image_id, int32_t index = 1);
AssetPath GetGachaLabelAssetPath(int32_t image_id, int32_t index = 1);
std::string GetGachaStepImagePath(int32_t image_id, int32_t index = 1);
AssetPath GetGachaStepImageAssetPath(int32_t image_id, int32_t index = 1);
std::string GetBannerPath(const std::string& name);
AssetPath GetBannerAssetPath(const std::string& name);
std::string GetCampaignPath(const std::string& name);
AssetPath GetCampaignAssetPath(const std::string& name);

// Events. Where the settings say so, each kind lies in a bundle of its own, else each picture.
struct EventPath {
  // The kind, which several constants may share: "banner" serves ordinary and big banners alike.
  // It comes before the name in the braces, and as both are plain text the compiler would accept
  // them swapped.
  const char* bundle;
  // Only the picture's own name, without the folders that most PicturePath patterns carry.
  const char* name;

  std::string operator()(int32_t id) const;
};
// Stands to EventPath as PictureAsset does to PicturePath: the same two texts, but the call gives
// an AssetPath.
struct EventAsset : EventPath {
  AssetPath operator()(int32_t id) const;
};
inline constexpr EventAsset GetEventBackGroundAssetPath{"background", "bg_{0:D9}"};
inline constexpr EventAsset GetEventCoverTmbAssetPath{"covertmb", "cover_tmb_{0:D9}"};
inline constexpr EventAsset GetEventListTmbAssetPath{"listtmb", "list_tmb_{0:D9}"};
inline constexpr EventAsset GetEventTopTmbAssetPath{"toptmb", "top_tmb_{0:D9}_01"};
// Shares its bundle and number with the top picture above; only the ending tells them apart, as in
// top_tmb_000000005_01 and top_tmb_000000005_02.
inline constexpr EventAsset GetEventExchangeTmbAssetPath{"toptmb", "top_tmb_{0:D9}_02"};
inline constexpr EventAsset GetEventTopRewardAssetPath{"eventreward", "eventreward_{0:D9}"};
inline constexpr EventPath GetEventTopBanner{"banner", "banner_{0:D9}"};
inline constexpr EventAsset GetEventTopBannerAssetPath{GetEventTopBanner};
inline constexpr EventPath GetEventTopBigBanner{"banner", "event_top_banner_{0:D9}"};
inline constexpr EventAsset GetEventTopBigBannerAssetPath{GetEventTopBigBanner};
inline constexpr EventPath GetEventBigBanner{"banner", "banner_event_big_{0:D9}"};
// An id of 7 gives banner_000003007 in the same bundle, just what GetEventTopBanner gives for
// 3007.
inline constexpr EventPath GetRecaptureBattleBanner{"banner", "banner_000003{0:D3}"};
// The bare name without a folder, so it is no path by itself.
inline constexpr PicturePath GetEventMissionIconName{"mission_icon_{0:D9}"};
// Borrows only the pattern text from the constant above, since a PicturePath has no bundle and
// cannot be copied into an EventAsset as a whole.
inline constexpr EventAsset GetEventMissionIconAssetPath{"icon", GetEventMissionIconName.name};

// These are the player's own face where the image id is 0.
AssetPath GetCardAlphaImageAssetPath(int32_t imageid, bool is_limit_break_max = false, Rarity rarity = Rarity::None);
AssetPath GetAdventureFaceImageAssetPath(int32_t imageId);
AssetPath GetPlayerFaceImageAssetPath(Sex sex);

// The whole card, and what shines on it when all its limits are broken.
AssetPath GetCardFullAssetPath(int32_t image_id, bool is_limit_break_max = false);
AssetPath GetCardFullEffectAssetPath(int32_t image_id);

// Faces go by the card, not by its picture.
std::string GetFaceImageName(int32_t card_id, bool is_limit_break_max = false);
// Card ids and image ids are both int32_t, so the compiler does not notice a mix-up.
// GetImageIDFromCard serves the functions that take an image id; its result does not belong here.
std::string GetFaceImagePath(int32_t card_id, bool is_limit_break_max = false);
AssetPath GetFaceImageAssetPath(int32_t card_id, bool is_limit_break_max = false);

// The colour counts from 0 here, from 1 in GetRuneIconPath.
AssetPath GetRuneIconAssetPath(int32_t shapeType, int32_t colorID);

// Negative ids are the common backgrounds, which lie with the pages.
AssetPath GetBackGroundAssetPath(int32_t image_id);
// The type of the argument picks the overload: 5 goes to the one for ids, "5" to this one.
AssetPath GetBackGroundAssetPath(const std::string& backGroundName);

AssetPath GetStorySeriesKeyVisualAssetPath(int32_t series);
std::string GetStorySeriesIconAssetName(int32_t series);
AssetPath GetStorySeriesIconAssetPath(int32_t series);
AssetPath GetChallengeThumbnailAssetPath(int32_t image_id, ContentType type);
AssetPath GetChallengeTmbAssetPath(ContentType type);
// The index comes first and the type last, as with the id in GetChallengeThumbnailAssetPath.
AssetPath GetGrowTmbAssetPath(int32_t index, ContentType type);

// Names in atlases.
std::string GetCardIconBGName(bool is_thumbnail, ElementType element);
std::string GetCardIconFrameName(bool is_thumbnail, ElementType element);
std::string GetLimitBreakIconBaseName(bool is_assist);
std::string GetLimitBreakIconDetailName(bool is_assist);
std::string GetLimitBreakIconFrameName(bool is_event);
std::string GetCharacterBonusIconName(EventRewardBonusType bonus_type);

// There are no such pictures: both are empty.
std::string GetBustUpImageName(int32_t story_chara_id, int32_t var = 0);
AssetPath GetBustUpImageAssetPath(int32_t story_chara_id, int32_t var = 0);

// The picture that a card or a character has.
int32_t GetImageIDFromCard(int32_t card_id);
int32_t GetStoryCharaIDFromChara(int32_t chara_id);
int32_t GetStoryCharaIDFromCard(int32_t card_id);
int32_t GetCharaIdFromStoryCharaID(int32_t chara_id);

} // namespace LoadSupportUtility
