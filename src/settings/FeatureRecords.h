/*
 * Gathers the designers' values for stories, decks, top pages, guilds, gachas, the room and voices
 * as plain records with defaults. Lists without an initialiser start empty. Each record passes its
 * members to DESCRIBE, and nested records do so for themselves, so a new field has to be added in
 * both places. Apart from the lookup in ZunMaterials there is no logic here, which leaves ranges,
 * list lengths and matching ids to the code that reads the records.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/math/Curve.h"
#include "records/enums/Cards.h"
#include "records/enums/Rewards.h"

// What designers set for one part of the game each. OutGameSettings holds all of them. Texts that begin with "ef_" name
// effects, with "bg_" backgrounds. Times are in seconds.

// Stories and tutorials

struct StorySetting {
  struct NameFontColor {
    engine::Color baseColor, gradientColor;
    DESCRIBE(NameFontColor, baseColor, gradientColor)
  };

  NameFontColor magic, science;
  float AutoWaitSecond_full = 0.5f;
  float AutoWaitSecond_other = 1.5f;
  std::string skipEffectCenter = "ef_ui_00900_001_001_00";
  std::string skipEffectTop = "ef_ui_00900_001_001_01";
  std::string skipEffectBottom = "ef_ui_00900_001_001_02";
  std::string bg_name_main_normal = "bg_000007001";
  std::string bg_name_main_hard = "bg_000007002";
  // These lists stand beside the single names above and start empty, while the single names have
  // defaults. Code that picks from a list has to cope with no entries.
  std::vector<std::string> bg_name_main_normals, bg_name_main_hards;
  std::string bg_name_side_chara = "bg_000004002";
  std::string bg_name_side_side = "bg_000004001";
  std::string bg_name_side_event = "bg_000004003";
  std::string bg_name_side_chapter = "bg_005003001";
  std::string bg_name_event_story_chapter = "bg_018001001";
  std::string bg_name_top_mask = "bg_000001004";
  std::string bg_name_extra = "bg_000008003";
  // The parentheses matter: this makes four entries of 0, at index 0 to 3, while {4} would make
  // one entry with the value 4.
  std::vector<int32_t> story_scenario_image_ids = std::vector<int32_t>(4);
  std::vector<int32_t> chara_rank_grow_story_book_ids, user_rank_grow_story_book_ids;

  DESCRIBE(StorySetting, magic, science, AutoWaitSecond_full, AutoWaitSecond_other, skipEffectCenter, skipEffectTop,
           skipEffectBottom, bg_name_main_normal, bg_name_main_hard, bg_name_main_normals, bg_name_main_hards,
           bg_name_side_chara, bg_name_side_side, bg_name_side_event, bg_name_side_chapter, bg_name_event_story_chapter,
           bg_name_top_mask, bg_name_extra, story_scenario_image_ids, chara_rank_grow_story_book_ids,
           user_rank_grow_story_book_ids)
};

struct TutorialSetting {
  int32_t StoryId = 0;
  std::string BookMain, BookSub, BookTitle, StoryTitle, GachaName;
  int32_t GachaId = 0, GachaTitleImageId = 0, GachaBgId = 0;
  std::string GachaMovieName;
  int32_t BookImage = 0, StoryImage = 0;
  bool IsBattle = false;
  std::vector<int32_t> Enemies;
  int32_t totalPower = 0;
  int32_t indexPrologueToHome = 7; // the first step of the prologue at home
  // With the defaults a player who skips goes on at 6, one below the 7 at which home begins. Both
  // are positions and not ids, so a step put in ahead of them means raising them.
  int32_t indexSkipTutorial = 6;   // where the player goes on who skips it

  DESCRIBE(TutorialSetting, StoryId, BookMain, BookSub, BookTitle, StoryTitle, GachaName, GachaId, GachaTitleImageId,
           GachaBgId, GachaMovieName, BookImage, StoryImage, IsBattle, Enemies, totalPower, indexPrologueToHome,
           indexSkipTutorial)
};

struct ADVSettings {
  // Room3DSettings has two rates with the same names and the same defaults, 0.4 and 3.5. They are
  // separate values, so changing the look in both places takes two edits.
  float charaModelOutlineWidthRate = 0.4f;
  float charaModelHairShadowOffsetRate = 3.5f;
  std::string noRandomMouthChars;

  DESCRIBE(ADVSettings, charaModelOutlineWidthRate, charaModelHairShadowOffsetRate, noRandomMouthChars)
};

// Decks, quests and growth

struct DeckBuildSettings {
  bool defaultStorySkip = true;

  DESCRIBE(DeckBuildSettings, defaultStorySkip)
};

struct DungeonSetting {
  std::string sategeClearEffect = "ef_ui_00900_001_000_00";
  std::string sategeClearEffectRare = "ef_ui_00900_001_000_01";
  std::string completeEffect = "ef_ui_00900_001_000_02";
  float clearEffectTime = 1;

  DESCRIBE(DungeonSetting, sategeClearEffect, sategeClearEffectRare, completeEffect, clearEffectTime)
};

struct PrivateSetting {
  std::string cpRankupEffect = "ef_ui_00000_001_001_00";
  std::string ApponitmentEffect = "ef_ui_00600_001_000_00";
  std::string ApponitmentLateEffect = "ef_ui_00600_001_000_01";

  DESCRIBE(PrivateSetting, cpRankupEffect, ApponitmentEffect, ApponitmentLateEffect)
};

struct ZunMaterials {
  std::vector<engine::Ref<engine::Material>> cardEffectMaterial;

  // Null when there is none of that name.
  engine::Material* GetCardEffectMaterial(std::string_view name) const {
    // The first match wins, so of two materials with the same name the later one is never found.
    for (const auto& material : cardEffectMaterial) {
      // Null entries are passed over, and an empty name finds nothing, even if a material has no
      // name. The pointer handed out is raw and holds no reference of its own.
      if (material && !name.empty() && material->Name() == name) return material.Get();
    }
    return nullptr;
  }

  DESCRIBE(ZunMaterials, cardEffectMaterial)
};

struct CharacterGrowSetting {
  int32_t card_active_skill_rankup_cost_item = 110086001;
  int32_t card_passive_skill_rankup_cost_item = 110087001;

  DESCRIBE(CharacterGrowSetting, card_active_skill_rankup_cost_item, card_passive_skill_rankup_cost_item)
};

// Top pages and widgets

struct UISettings {
  int32_t defaultStoryCharaID = 1000101;
  int32_t missionTopStoryCharaID = 6000101;
  int32_t missionTopBGID = 2004001;
  int32_t missionEventIconID = 1;
  int32_t charaTopStoryCharaID = 4000101;
  int32_t shopTopStoryCharaID = 30000101;
  int32_t storyEventTopStoryCharaID = 36000101;
  int32_t storyGrowBaseStoryCharaID = 37000101;
  int32_t memoriesVelkaBookCoverID = 900000100;
  float homeBannerInterbal = 5; // between two pictures
  float guildEventBannerInterbal = 5;
  float eventStoryBackgroundInterbal = 5;
  float zentorGachaBackgroundInterbal = 5;
  int32_t maleFaceImageId = 419900001;
  int32_t femaleFaceImageId = 420000001;
  std::string itemRewardEffect = "ef_ui_00000_001_002_00";
  std::string titleTopMovieName = "op_short";
  std::string titleTopBgImageName = "bg_000001005";
  std::string titleTopBgImageName2 = "bg_000001007";
  std::string titleTopBgImageNameQuorin = "bg_000001001";
  int32_t titleTopBGMID = 10010001;
  // This id needs 64 bits: 20000001010001 is far above 2147483647, the greatest int32_t. Code that
  // passes it on must not narrow it to the type of the other ids here.
  int64_t optionVoiceVolumeSampleID = 20000001010001; // plays when the volume of voices changes
  int32_t downloadDialogVoiceDefaultIndex = 0;
  int32_t usertitleRankingDisplayMax = 999;
  // Display and picture have separate limits, 999 and 3 by default. The event and tournament
  // limits for pictures below are 4, and the tournament has no display limit of its own here.
  int32_t usertitleRankingImageMax = 3;
  int32_t homeBackGround = 100000301;
  std::vector<std::string> homeEffectFront, homeEffectBack;
  std::string fesGachaEffectL = "ef_ui_00300_001_000_13";
  std::string fesGachaEffectR = "ef_ui_00300_001_000_14";
  std::string fesGachaMovieBackGround = "bg_400000001";
  int32_t usertitleTournamentRankingImageMax = 4;
  int32_t usertitleEventRankingImageMax = 4;
  int32_t usertitleEventRankingDisplayMax = 999;
  float campaignIconIntervalTime = 3;
  float deckBonusChangeIntervalTime = 3;
  // These components go beyond 1, so they aren't on the scale of engine::Color, where the code in
  // GlobalSettings.cpp uses 1 as full alpha. On a scale up to 255, 186 corresponds to about 0.73.
  engine::Vector3 defalutePMCColor{186, 158, 242};
  int32_t pmcIndependentGroupID = 901;
  float commonFadeTime = 1;
  float commonFadeInterval = 3;
  engine::Curve commonFadeCurve;
  std::string eventPointGachaEffectNormal = "ef_ui_00900_001_000_00";
  // The number at the end doesn't count up with rarity: Normal is _00, Rare is _02 and SRare is
  // _03. In DungeonSetting the same _02 is the default for completion.
  std::string eventPointGachaEffectRare = "ef_ui_00900_001_000_02";
  std::string eventPointGachaEffectSRare = "ef_ui_00900_001_000_03";

  DESCRIBE(UISettings, defaultStoryCharaID, missionTopStoryCharaID, missionTopBGID, missionEventIconID,
           charaTopStoryCharaID, shopTopStoryCharaID, storyEventTopStoryCharaID, storyGrowBaseStoryCharaID,
           memoriesVelkaBookCoverID, homeBannerInterbal, guildEventBannerInterbal, eventStoryBackgroundInterbal,
           zentorGachaBackgroundInterbal, maleFaceImageId, femaleFaceImageId, itemRewardEffect, titleTopMovieName,
           titleTopBgImageName, titleTopBgImageName2, titleTopBgImageNameQuorin, titleTopBGMID,
           optionVoiceVolumeSampleID, downloadDialogVoiceDefaultIndex, usertitleRankingDisplayMax,
           usertitleRankingImageMax, homeBackGround, homeEffectFront, homeEffectBack, fesGachaEffectL, fesGachaEffectR,
           fesGachaMovieBackGround, usertitleTournamentRankingImageMax, usertitleEventRankingImageMax,
           usertitleEventRankingDisplayMax, campaignIconIntervalTime, deckBonusChangeIntervalTime, defalutePMCColor,
           pmcIndependentGroupID, commonFadeTime, commonFadeInterval, commonFadeCurve, eventPointGachaEffectNormal,
           eventPointGachaEffectRare, eventPointGachaEffectSRare)
};

struct BackGroundSettings {
  struct BgDataName {
    bool isUseTemplate = false; // an object, not a picture
    // There is one name for each case of the flag above, a texture for a picture and a template
    // for an object. Both start empty, so setting the flag without its name leaves nothing to
    // load.
    std::string texture_name, template_name;
    DESCRIBE(BgDataName, isUseTemplate, texture_name, template_name)
  };

  BgDataName bg_login_bonus, bg_quest_base, bg_quest_hard, bg_story_base;
  BgDataName bg_coop_base, bg_coop_matching_base, bg_coop_create_base;

  DESCRIBE(BackGroundSettings, bg_login_bonus, bg_quest_base, bg_quest_hard, bg_story_base, bg_coop_base,
           bg_coop_matching_base, bg_coop_create_base)
};

struct MiscSettings {
  // Another name by which players look for somebody.
  struct AliasName {
    std::string alias, name;
    DESCRIBE(AliasName, alias, name)
  };

  bool firstAid = true;
  int32_t AppReviewGachaId = 0;
  bool isUseAppReviewGachaId = false;
  // A value is put in for {0}: 12 gives event-topid-12.html here and event-topid-12-pre.html for
  // the trailer. A new text has to keep the {0}, or different events would lead to the same page.
  std::string event_info_path = "event-topid-{0}.html";
  std::string event_info_trailer_path = "event-topid-{0}-pre.html";
  engine::Ref<engine::Texture> default_slide_banner_texture;
  std::vector<AliasName> AliasNames;

  DESCRIBE(MiscSettings, firstAid, AppReviewGachaId, isUseAppReviewGachaId, event_info_path, event_info_trailer_path,
           default_slide_banner_texture, AliasNames)
};

struct ColorSettings {
  std::vector<engine::Color> runeSetEffectColor;

  DESCRIBE(ColorSettings, runeSetEffectColor)
};

struct RankImageData {
  std::string name;
  int32_t rank = 0;

  DESCRIBE(RankImageData, name, rank)
};

// Behaviours that can be switched off where they do harm.
struct SafetySettings {
  // All ten flags start as true, so a record without data has each of these behaviours on, and
  // switching one off takes an explicit false.
  bool isGachaStar3EffectSkip = true;
  bool isShowRewardHomeTop = true;
  bool isBlockTutorialOtherPage = true; // a tutorial waits until the pages before home are closed
  bool isOptionWording = true;
  bool isShowEventInformation = true;
  bool isShowGuildBattleRankingInHome = true;
  bool isShowGuildTrounamentSimpleRanking = true;
  bool isDisableClearItemLookupDataOnLeader = true;
  bool isAdjustEventQuestTab = true;
  bool isContinueBackKeyDisablePage = true; // the back key passes over pages that are switched off

  DESCRIBE(SafetySettings, isGachaStar3EffectSkip, isShowRewardHomeTop, isBlockTutorialOtherPage, isOptionWording,
           isShowEventInformation, isShowGuildBattleRankingInHome, isShowGuildTrounamentSimpleRanking,
           isDisableClearItemLookupDataOnLeader, isAdjustEventQuestTab, isContinueBackKeyDisablePage)
};

// Guilds and events

struct GuildSettings {
  float ChatUpdateInterval = 1;
  std::vector<int32_t> BGChangeTimes;
  int32_t instantGuildBackImage = 300000202;
  float battleBGChangeInterval = 5;
  // BGChangeTimes and BGs are separate lists, and nothing here makes their lengths equal. An index
  // that is valid in one may be past the end of the other.
  std::vector<int32_t> BGs;
  int32_t contenLockWarnResendCount = 5; // how often a request goes out while the guild is locked
  int32_t stampHistoryMax = 10;
  int32_t damageLogMax = 50;
  int32_t damageLogChallengeShowMin = 10;
  bool battleStartWarning = true;
  int32_t rankingScoreDigit = 10;
  int32_t rankingPageMax = 4;
  int32_t rankingPageIndexMax = 2;
  int32_t rankingPageDisplayMax = 256;
  int32_t tournamentMatchingNum = 4;
  int32_t guildTitleTournamentRankingImageMax = 4;
  int32_t guildTitleRankingDisplayMax = 999;
  // The limits for guild titles have the same defaults as those for user titles in UISettings, 3
  // and 999, with 4 for event and tournament pictures. They are separate values, so a change to
  // one kind of title leaves the other as it was.
  int32_t guildTitleRankingImageMax = 3;
  int32_t guildTitleEventRankingDisplayMax = 999;
  int32_t guildTitleEventRankingImageMax = 4;
  std::vector<std::string> officeWorkStampFilterIDs;

  DESCRIBE(GuildSettings, ChatUpdateInterval, BGChangeTimes, instantGuildBackImage, battleBGChangeInterval, BGs,
           contenLockWarnResendCount, stampHistoryMax, damageLogMax, damageLogChallengeShowMin, battleStartWarning,
           rankingScoreDigit, rankingPageMax, rankingPageIndexMax, rankingPageDisplayMax, tournamentMatchingNum,
           guildTitleTournamentRankingImageMax, guildTitleRankingDisplayMax, guildTitleRankingImageMax,
           guildTitleEventRankingDisplayMax, guildTitleEventRankingImageMax, officeWorkStampFilterIDs)
};

struct RecaptureBattleSettings {
  int32_t startConfirmWarningPopupRemainMinutes = 0;

  DESCRIBE(RecaptureBattleSettings, startConfirmWarningPopupRemainMinutes)
};

struct EventInformationSetting {
  bool enable = false, everyday = false, halftime = false, lastday = false, showdays = false;
  int32_t countdown = 0;

  DESCRIBE(EventInformationSetting, enable, everyday, halftime, lastday, showdays, countdown)
};

struct StoryEventBoxGachaSetting {
  // These three effects are also the defaults in DungeonSetting, but as separate texts, so a new
  // effect in one record doesn't reach the other.
  std::string openEffect = "ef_ui_00900_001_000_00";
  std::string openEffectRare = "ef_ui_00900_001_000_01";
  std::string completeEffect = "ef_ui_00900_001_000_02";
  std::string boxInAnime = "AutoAnim_01";
  std::string boxOutAnime = "AutoAnim_02";

  DESCRIBE(StoryEventBoxGachaSetting, openEffect, openEffectRare, completeEffect, boxInAnime, boxOutAnime)
};

struct EventFloodCoopSettings {
  int32_t damageRankingUserMax = 100;
  int32_t ticketIconID = 0;

  DESCRIBE(EventFloodCoopSettings, damageRankingUserMax, ticketIconID)
};

struct LimitedPvpSettings {
  // Nothing ties the lengths of these four lists to each other, so an index has to be checked
  // against each list that it is used on.
  std::vector<engine::Color> rankColor, rankNumberBGColor, pvpRankBGColor, pvpRankBGSideColor;

  DESCRIBE(LimitedPvpSettings, rankColor, rankNumberBGColor, pvpRankBGColor, pvpRankBGSideColor)
};

// Gachas

struct GachaMovieNames {
  // The members have two forms: 01, 02, 04 and common can hold several movies or none, while 03
  // and 05 hold a single name. A caller that handles all the cases has to treat both.
  std::vector<std::string> chance_up_01, chance_up_02;
  std::string chance_up_03;
  std::vector<std::string> chance_up_04;
  std::string chance_up_05;
  std::vector<std::string> common;

  DESCRIBE(GachaMovieNames, chance_up_01, chance_up_02, chance_up_03, chance_up_04, chance_up_05, common)
};

// The values run from None as 0 to Vibration as 4. Where data stores the number, inserting a value
// in the middle would change what the later numbers mean, so a new one belongs at the end.
enum class BinderTapType : int32_t { None, Chara1s, Chara2s, Fes, Vibration };
ENUM_NAMES(BinderTapType, None, Chara1s, Chara2s, Fes, Vibration)

struct GachaSettings {
  struct Vibration {
    // With the defaults, three pulses 0.6 seconds apart put the last one 1.2 seconds after the
    // first.
    int32_t count = 3;
    float interval = 0.6f;
    DESCRIBE(Vibration, count, interval)
  };
  // Sets off one character of a text.
  struct TextProcess {
    std::string stringFormat, charFormat;
    int32_t charIndex = 0;
    DESCRIBE(TextProcess, stringFormat, charFormat, charIndex)
  };

  // Rates are written as fractions of 1: 0.5 is one in two, and the 0.05 for the rare kind below
  // is one in twenty.
  float suggestionRate = 0.5f;
  float tapSuggestionRareRate = 0.05f;
  BinderTapType rareTapSuggestion = BinderTapType::Fes;
  float rarityupRate = 0.5f;
  int32_t spTargetModelID = 270000101;
  Vibration vibration;
  TextProcess cardNameText, cardSecondNameText, cardSkillNameText;
  std::string serifFesEffectName;
  float serifWaitTimeForFestival = 0.4f;

  DESCRIBE(GachaSettings, suggestionRate, tapSuggestionRareRate, rareTapSuggestion, rarityupRate, spTargetModelID,
           vibration, cardNameText, cardSecondNameText, cardSkillNameText, serifFesEffectName, serifWaitTimeForFestival)
};

// The room

struct Room3DSettings {
  // Ties a season to a stage and its music. BGMVolume starts at 0, so an entry that gives a BGMID
  // needs to give a volume as well.
  struct SeasonStage {
    int32_t seasonID = 0;
    std::string stageName;
    int32_t BGMID = 0;
    float BGMVolume = 0;
    DESCRIBE(SeasonStage, seasonID, stageName, BGMID, BGMVolume)
  };

  std::string defaultStageName = "bg_00_001_01";
  std::string testStageName = "bg_00_001_03";
  std::vector<SeasonStage> seasonStages;
  engine::Vector3 cpGetEffectOffset{0, 0.5f, 0};
  std::vector<int32_t> homeDefaultModelIDs;
  float heightAdjustScale = 0;
  float charaModelOutlineWidthRate = 0.4f;
  float charaModelHairShadowOffsetRate = 3.5f;
  float autoReactTimeEnterHome = 1;
  float autoReactTime = 10;
  float reactMinTime = 5;

  DESCRIBE(Room3DSettings, defaultStageName, testStageName, seasonStages, cpGetEffectOffset, homeDefaultModelIDs,
           heightAdjustScale, charaModelOutlineWidthRate, charaModelHairShadowOffsetRate, autoReactTimeEnterHome,
           autoReactTime, reactMinTime)
};

struct OfficeWorkSuccessRate {
  int32_t startRate = 0, endRate = 0;

  DESCRIBE(OfficeWorkSuccessRate, startRate, endRate)
};

// Voices: the tabs under which they are listed, and what unlocks them.

enum class VoiceTabType : int32_t { Home, InGame, Secreat, Etc, Max };
// Max comes last, so its value, 4, is the number of tabs before it. A new tab goes before Max and
// into this list too.
ENUM_NAMES(VoiceTabType, Home, InGame, Secreat, Etc, Max)

struct CharaVoiceTabCategory {
  struct VoiceTabCategory {
    int32_t largeID = 0, middleID = 0;
    DESCRIBE(VoiceTabCategory, largeID, middleID)
  };

  VoiceTabType tabType{};
  std::vector<VoiceTabCategory> voiceTabCategories;

  DESCRIBE(CharaVoiceTabCategory, tabType, voiceTabCategories)
};

// Ties one card type and several rarities to a single pair of voice ids. Another card type needs
// an entry of its own, and an empty rarity list names no rarity at all.
struct CharaVoiceCardTypeLockCategory {
  CardType cardType{};
  std::vector<Rarity> rarity;
  int32_t largeID = 0, middleID = 0;

  DESCRIBE(CharaVoiceCardTypeLockCategory, cardType, rarity, largeID, middleID)
};

// The pair of largeID and middleID applies to the whole record, while each entry of checkCPStatus
// adds a smallID with its own amount of CP. Voices within one category can therefore have
// different conditions.
struct CharaVoiceCPLockCategory {
  struct CheckCPStatus {
    int32_t smallID = 0, checkCP = 0;
    DESCRIBE(CheckCPStatus, smallID, checkCP)
  };

  std::vector<CheckCPStatus> checkCPStatus;
  int32_t largeID = 0, middleID = 0;

  DESCRIBE(CharaVoiceCPLockCategory, checkCPStatus, largeID, middleID)
};
