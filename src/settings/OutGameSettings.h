#pragma once

#include "core/objects/ComponentSingleton.h"
#include "settings/CommonAtlas.h"
#include "settings/FeatureRecords.h"
#include "settings/HelpShortCut.h"
#include "settings/WebViewSetting.h"

struct LinkResources {
  using CommonAtlas = ::CommonAtlas;
  CommonAtlas commonAtlas;

  DESCRIBE(LinkResources, commonAtlas)
};

// What designers set for the screens outside of battles. Start-up makes it from a template.
class OutGameSettings : public ComponentSingleton<OutGameSettings> {
 public:
  float bgFadeTime = 0.5f; // seconds
  float skitFadeTime = 0.5f;
  float activeSendIntervalTime = 300; // after which a quiet client tells the server that it is still there

  // Web pages, and by which the game is known to them.
  std::string webViewUserAgentAndroid = "ostrand-vale-app__android";
  std::string webViewUserAgentIOS = "ostrand-vale-app__ios";
  WebViewSetting androidAppStore, iosAppStore, androidAppReviewURL, iosAppReviewURL;
  WebViewSetting officialWebsite, news, homeBanner, maintenanceNews;
  WebViewSetting gavrinBackupRegist, gavrinBackupRegistTest, gavrinBackupTakeOver, gavrinBackupTakeOverTest;
  WebViewSetting gavrin_tovre, twitter, credit, license, agreement, law, settlement, settlementLaw, privacyPolicy;
  WebViewSetting contact, help;
  WebViewSetting gachaDetail, gachaPointExchange, shopDetail, shopPassDetail, eventInfo, totalBeatInfo;
  WebViewSetting quorinCityPassInfo, payPointAttention, passItemAttention, quorinCityPassAttention;
  HelpShortCut helpShortCut;

  // What may be spent, by the player's age.
  int32_t purchaseLimitUnder16 = 0;
  int32_t purchaseLimitFrom16To19 = 0;
  int32_t purchaseLimitOver20 = 0;
  float purchaseTimtoutTime = 20;
  int32_t purchaseAppleApiRetryMaxCount = 0;

  StorySetting story;
  TutorialSetting tutorial;
  LinkResources linkResources;
  DeckBuildSettings deckBuild;
  DungeonSetting dungeon;
  PrivateSetting privates;
  ZunMaterials materials;
  UISettings uiSettings;
  BackGroundSettings bgSettings;
  MiscSettings miscSettings;
  GuildSettings guildSettings;
  RecaptureBattleSettings recaptureBattleSettings;
  GachaMovieNames gachaMovieNames;
  SafetySettings safetySettings;
  std::vector<EventInformationSetting> eventInformationSettings;
  std::vector<int32_t> ignoreEventInformation;
  StoryEventBoxGachaSetting storyEventBoxGachaSetting;
  CharacterGrowSetting characterGrowSetting;
  Room3DSettings room3DSettings;
  GachaSettings gachaSettings;
  ADVSettings advSettings;
  LimitedPvpSettings limitedPvpSettings;
  EventFloodCoopSettings eventFloodCoopSettings;
  ColorSettings colorSettings;
  std::vector<RankImageData> rankImageDataList;

  // What characters say on the pages of office work.
  int32_t officeWorkTopReactIDStart = 0;
  int32_t finishOfficeWorkTopReactID = 0;
  int32_t officeWorkOrderListReactID = 0;
  int32_t officeWorkOrderInfoReactID = 0;
  int32_t officeWorkDispatchedInfoReactID = 0;
  int32_t officeWorkResultReactID = 0;
  int32_t officeWorkResultAllReactID = 0;
  std::vector<OfficeWorkSuccessRate> officeWorkSuccessRates;

  int32_t initVoiceBattleVariationid = 13;
  int32_t initVoiceAssistVariationid = 23;
  std::vector<CharaVoiceTabCategory> voiceTabCategory;
  std::vector<CharaVoiceCardTypeLockCategory> voiceCardTypeLockCategory;
  std::vector<CharaVoiceCPLockCategory> voiceCPLockCategory;

  std::string tutorialComicName = "comic_tutorial";
  int32_t tutorialComicBGMID = -1; // plays while a comic is read
  int32_t competitionThumbnailID = 4000000;
  int32_t competitionBannerID = 900000001;

  // Which of several behaviours; 0 is the usual one.
  int32_t loadIconBeforeLoadCheckType = 0;
  int32_t loadIconOverrideCheckType = 0;
  int32_t itemListIconLoadFuncType = 0;
  int32_t fixCoopAutoPlay = 0;
  int32_t fixCoopAutoPlayV120 = 0;
  int32_t fixRetryMatching = 0;
  int32_t fixHomeEventPopup = 0;

  COMPONENT_CLASS(OutGameSettings, ComponentSingleton<OutGameSettings>)
};
