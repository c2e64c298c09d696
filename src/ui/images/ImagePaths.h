#pragma once

#include <cstdint>
#include <string>

#include "assets/files/AssetPath.h"
#include "records/enums/Cards.h"
#include "records/enums/Events.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"
#include "records/enums/Users.h"

enum class PurchaseItemEffectType : int32_t;

// Where each kind of picture lies among the assets. An id without a picture gives a path, too: loading it fails then.
namespace LoadSupportUtility {

// Cards and characters. "_e" is the picture of a card whose limits are all broken, "_a" its transparency.
std::string GetCardIconImagePath(int32_t image_id, bool is_limit_break_max = false);
AssetPath GetCardIconImageAssetPath(int32_t image_id, bool is_limit_break_max = false);
std::string GetCardBustImagePath(int32_t image_id, bool is_limit_break_max = false, Rarity rarity = Rarity::None);
AssetPath GetCardBustImageAssetPath(int32_t image_id, bool is_limit_break_max = false, Rarity rarity = Rarity::None);
AssetPath GetCardCutinImageAssetPath(int32_t image_id, bool is_limit_break_max = false, bool is_alpha = false);
AssetPath GetCardTimelineImageAssetPath(int32_t image_id, bool is_limit_break_max = false);
AssetPath GetCardHomeImageAssetPath(int32_t image_id, int32_t index_num, bool is_limit_break_max = false);
AssetPath GetCardCircleImageAssetPath(int32_t image_id, bool is_limit_break_max = false);
std::string GetCharacterIconPath(int32_t image_id);
AssetPath GetCharacterIconAssetPath(int32_t image_id);
std::string GetActorPropImageName(int32_t prop_id, int32_t var = 0);
AssetPath GetActorPropImagePath(int32_t prop_id, int32_t var = 0);

// Icons and logos.
std::string GetItemIconPath(int32_t image_id);
AssetPath GetItemIconAssetPath(int32_t image_id);
std::string GetPurchaseItemPath(PurchaseItemEffectType effectType);
AssetPath GetPurchaseItemAssetPath(PurchaseItemEffectType effectType);
AssetPath GetSkillIconAssetPath(int32_t icon_id);
AssetPath GetLatentAbilityIconAssetPath(int32_t icon_id);
AssetPath GetCardOfficeWorkSkillTypeIcon(int32_t skill_icon_id);
std::string GetGuildBoostIconPath(int32_t image_id);
AssetPath GetGuildBoostIconAssetPath(int32_t image_id);
AssetPath GetStateAssetIconPath(const std::string& icon_name);
std::string GetStampIconPath(int32_t id);
AssetPath GetStampAssetPath(int32_t id);
std::string GetRunePatternPath(int32_t image_id);
AssetPath GetRunePatternAssetPath(int32_t image_id);
std::string GetRuneIconPath(int32_t shapeType, int32_t colorID);
std::string GetPMCLogoPath(int32_t image_id);
AssetPath GetPMCLogoAssetPath(int32_t image_id);
std::string GetPMCColorLogoPath(int32_t pmcId);
AssetPath GetPMCColorLogoAssetPath(int32_t pmcId);
std::string GetPMCNoColorLogoPath(int32_t pmcId);
AssetPath GetPMCNoColorLogoAssetPath(int32_t pmcId);
std::string GetPMCLogoFullScreenPath(int32_t image_id);
AssetPath GetPMCLogoFullScreenAssetPath(int32_t image_id);
AssetPath GetUserTitleAssetPath(int32_t image_id);
AssetPath GetUserTitleBGAssetPath(int32_t rarity);
AssetPath GetUserTitleRankAssetPath(int32_t rank);
AssetPath GetLimitedPvpRankAssetPath(int32_t rank);
AssetPath GetLimitedPvpRankBaseAssetPath(int32_t rank);
AssetPath CompetionCondIcon(int32_t image_id, int32_t elementIndex);
AssetPath GetMenuDecorationIconAssetPath(int32_t image_id);
AssetPath GetGuildVendingmachineAssetPath(int32_t image_id);
AssetPath GetRentalTeamImageAssetPath(int32_t image_id);

// Stories, quests and challenges.
AssetPath GetStoryCoverIconAssetPath(int32_t chapter_id);
AssetPath GetCoopChapterImageAssetPath(int32_t image_id);
AssetPath GetCoverSubIconAssetPath(int32_t image_id);
AssetPath GetStoryChapterIconAssetPath(int32_t chapter_id);
AssetPath GetStoryThumbnailAssetPath(int32_t image_id);
AssetPath GetQuestThumbnailAssetPath(int32_t image_id);
AssetPath GetEventQuestThumbnailAssetPath(int32_t image_id);
AssetPath GetEventCoverListAssetPath(int32_t event_top_id);
AssetPath GetTowerQuestThumbnailAssetPath(int32_t image_id);
AssetPath GetTipsAssetPath(int32_t image_id);

// Backgrounds and panels.
AssetPath GetStoryBackGroundAssetPath(int32_t image_id);
AssetPath GetQuestBackGroundAssetPath(int32_t image_id);
AssetPath GetEventQuestBackGroundAssetPath(int32_t image_id);
AssetPath GetSpotBGPath(int32_t image_id);
AssetPath GetRecaptureBattleStegePlaceBGPath(FavoritePlace place);
AssetPath GetRecaptureBattleResultBGPath(int32_t image_id);
AssetPath GetPrivateBGIconAssetPath(int32_t image_id);
AssetPath GetSpotCharacterIconPath(int32_t image_id);
AssetPath GetSpotAreaIconPath(int32_t image_id);
AssetPath GetPanelBGAssetPath(int32_t image_id);
AssetPath GetBossImage(const std::string& bossImgName);
AssetPath GetTemplateBGAssetPath(const std::string& bg_name);

// Gachas, home, shop and passes.
std::string GetGachaPath(int32_t image_id);
AssetPath GetGachaAssetPath(int32_t image_id);
AssetPath GetGachaBackGroundAssetPath(int32_t image_id);
std::string GetGachaLabelPath(int32_t image_id, int32_t index = 1);
AssetPath GetGachaLabelAssetPath(int32_t image_id, int32_t index = 1);
std::string GetGachaStepImagePath(int32_t image_id, int32_t index = 1);
AssetPath GetGachaStepImageAssetPath(int32_t image_id, int32_t index = 1);
std::string GetHomeGachaButtonImagePath(int32_t image_id);
AssetPath GetHomeGachaButtonImageAssetPath(int32_t image_id);
AssetPath GetGachaBannerAssetPath(int32_t id);
std::string GetBannerPath(const std::string& name);
AssetPath GetBannerAssetPath(const std::string& name);
std::string GetCampaignPath(const std::string& name);
AssetPath GetCampaignAssetPath(const std::string& name);
AssetPath GetZentorGachaBGAssetPath(int32_t image_id);
AssetPath GetZentorGachaBG2AssetPath(int32_t image_id);
AssetPath GetQuorinCityPassBGAssetPath(int32_t image_id);
AssetPath GetNormalPassBGAssetPath(int32_t image_id);
AssetPath GetPassUpdateBGAssetPath(int32_t image_id);
AssetPath GetPurchaseSaleBGAssetPath(int32_t image_id);
std::string GetEventPointMissionButtonBanner(int32_t event_top_id);
AssetPath GetEventPointMissionButtonBannerAssetPath(int32_t event_top_id);

// Events. Where the settings say so, each kind lies in a bundle of its own, else each picture.
AssetPath GetEventBackGroundAssetPath(int32_t event_top_id);
AssetPath GetEventCoverTmbAssetPath(int32_t event_top_id);
AssetPath GetEventListTmbAssetPath(int32_t event_top_id);
AssetPath GetEventTopTmbAssetPath(int32_t event_top_id);
AssetPath GetEventExchangeTmbAssetPath(int32_t event_top_id);
AssetPath GetEventTopRewardAssetPath(int32_t event_top_id);
std::string GetEventTopBanner(int32_t event_top_id);
AssetPath GetEventTopBannerAssetPath(int32_t event_top_id);
std::string GetEventTopBigBanner(int32_t event_top_id);
AssetPath GetEventTopBigBannerAssetPath(int32_t event_top_id);
std::string GetEventBigBanner(int32_t event_top_id);
std::string GetRecaptureBattleBanner(int32_t image_id);
std::string GetEventMissionIconName(int32_t icon_id);
AssetPath GetEventMissionIconAssetPath(int32_t icon_id);

// These are the player's own face where the image id is 0.
AssetPath GetCardAlphaImageAssetPath(int32_t imageid, bool is_limit_break_max = false, Rarity rarity = Rarity::None);
AssetPath GetAdventureFaceImageAssetPath(int32_t imageId);
AssetPath GetPlayerFaceImageAssetPath(Sex sex);

// The whole card, and what shines on it when all its limits are broken.
AssetPath GetCardFullAssetPath(int32_t image_id, bool is_limit_break_max = false);
AssetPath GetCardFullEffectAssetPath(int32_t image_id);

// Faces go by the card, not by its picture.
std::string GetFaceImageName(int32_t card_id, bool is_limit_break_max = false);
std::string GetFaceImagePath(int32_t card_id, bool is_limit_break_max = false);
AssetPath GetFaceImageAssetPath(int32_t card_id, bool is_limit_break_max = false);

// The colour counts from 0 here, from 1 in GetRuneIconPath.
AssetPath GetRuneIconAssetPath(int32_t shapeType, int32_t colorID);

// Negative ids are the common backgrounds, which lie with the pages.
AssetPath GetBackGroundAssetPath(int32_t image_id);
AssetPath GetBackGroundAssetPath(const std::string& backGroundName);

AssetPath GetStorySeriesKeyVisualAssetPath(int32_t series);
std::string GetStorySeriesIconAssetName(int32_t series);
AssetPath GetStorySeriesIconAssetPath(int32_t series);
AssetPath GetChallengeThumbnailAssetPath(int32_t image_id, ContentType type);
AssetPath GetChallengeTmbAssetPath(ContentType type);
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
